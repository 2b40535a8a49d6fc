/*
 * Lists the achievements of the account under a summary and a category filter, and opens one of
 * them in a dialog. Two queries feed it, the achievements and the progress records, and
 * StandingPage holds the content back until both have been fetched. The chosen category and the
 * open achievement are the local state; the shown list and the counts are worked out from the
 * loaded data on each render. A card sets the open achievement, and closing the dialog clears it.
 */
import { useState } from 'react';
import { useText } from '../../core/session/language';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Card } from '../../core/ui/controls/Card';
import { ChoiceButtons } from '../../core/ui/controls/ChoiceButtons';
import { EmptyState } from '../../core/ui/controls/EmptyState';
import { UsageBar } from '../../core/ui/controls/UsageBar';
import { AchievementCard } from './AchievementCard';
import { AchievementDialog } from './AchievementDialog';
import { achievementCategories } from './achievementCategories';
import { type Achievement, countEarned, useAchievementProgress, useAchievements } from './achievements';
import { StandingPage } from './StandingPage';

/** The milestones of the account: those that are reached, and how far the others are. */
export function Achievements() {
  const t = useText();
  const achievements = useAchievements();
  // Progress comes apart from the achievements, and the two are joined by code, not by id. An
  // achievement without a match gets undefined.
  const progress = useAchievementProgress();
  // Either a category's key or 'all', which inCategory treats as no filter.
  const [category, setCategory] = useState('all');
  // Holds the achievement itself, not its id: a dialog that is open goes on showing this object
  // even if the list is loaded anew. Undefined means closed.
  const [open, setOpen] = useState<Achievement>();

  // Empty if the query failed without data. The page is still drawn then, with zero counts and the
  // empty state under the failure notice.
  const all = achievements.data?.achievements ?? [];
  // Serves both the list and the counts on the buttons, so a button can't promise another number
  // than its category shows.
  const inCategory = (key: string) => all.filter((one) => key === 'all' || one.category === key);
  const shown = inCategory(category);
  return (
    <StandingPage
      tab="achievements"
      title={t('Achievements', '成就')}
      line={t('Explore your account milestones and recorded progress.', '查看你的账户里程碑和已记录的进度。')}
      loads={[achievements, progress]}
    >
      <SummaryCard achievements={all} />
      <ChoiceButtons
        look="chips"
        label={t('Category', '分类')}
        value={category}
        onChange={setCategory}
        options={[
          ['all', `${t('All', '全部')} (${all.length})`],
          ...achievementCategories.map(({ key, name, Icon }) => {
            // Counted within this category whichever one is chosen: 2 earned out of 5 reads
            // "(2/5)".
            const { earned, total } = countEarned(inCategory(key));
            const label = (
              <>
                <Icon aria-hidden="true" className="size-4" />
                {t(...name)} ({earned}/{total})
              </>
            );
            // Without "as const" TypeScript would widen this to an array of mixed elements, and
            // the pair of key and label would be lost.
            return [key, label] as const;
          }),
        ]}
      />
      {shown.length === 0 && (
        <EmptyState description={t('No achievements in this category yet.', '这个分类还没有成就。')} />
      )}
      <ul className="grid gap-3 empty:hidden sm:grid-cols-2 lg:grid-cols-3">
        {drawEach(shown, (one) => (
          <li key={one.id}>
            <AchievementCard
              achievement={one}
              progress={progress.data?.find(({ code }) => code === one.code)}
              onOpen={() => setOpen(one)}
            />
          </li>
        ))}
      </ul>
      {open && <AchievementDialog achievement={open} onClose={() => setOpen(undefined)} />}
    </StandingPage>
  );
}

/**
 * Gets the full list, not the filtered one, so choosing a category leaves these figures alone. The
 * percentage and the bar share one value from countEarned.
 */
function SummaryCard({ achievements }: { achievements: readonly Achievement[] }) {
  const t = useText();
  const { earned, total, percent } = countEarned(achievements);
  return (
    <Card as="section">
      <dl className="flex justify-between gap-6">
        <div>
          <dt className="text-sm text-kv-muted">{t('Earned', '已获得')}</dt>
          <dd className="text-3xl font-semibold tabular-nums">
            {earned} <span className="text-base font-medium text-kv-muted">/ {total}</span>
          </dd>
        </div>
        <div className="text-right">
          <dt className="text-sm text-kv-muted">{t('Completion', '完成度')}</dt>
          <dd className="text-3xl font-semibold tabular-nums">{percent}%</dd>
        </div>
      </dl>
      <UsageBar value={percent} name={t('Completion', '完成度')} className="mt-4" />
    </Card>
  );
}
