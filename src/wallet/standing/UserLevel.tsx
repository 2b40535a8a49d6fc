/*
 * Draws the account-level page from four queries: the list of levels, the account's own level, the
 * experience log and the achievements. All four are handed to StandingPage as its loads, while the
 * sections read their own data and fall back to nothing or an empty list when it is missing. The
 * number of the current level travels from the account's own answer into the boxes, and there it
 * decides which level looks passed, current or still ahead.
 */
import { Check } from 'lucide-react';
import { useText } from '../../core/session/language';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Card } from '../../core/ui/controls/Card';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { useAchievements } from './achievements';
import { ExpRules, LevelBenefits } from './ExpRules';
import { HistoryCard } from './HistoryCard';
import { LevelCard } from './LevelCard';
import { LevelDisc, LevelTerms } from './LevelParts';
import { StandingPage } from './StandingPage';
import { type LevelDefinition, useExpLogs, useLevels, useUserLevel } from './userLevel';

/** The account's level, what it takes to reach the next one, and what brought the experience. */
export function UserLevel() {
  const t = useText();
  const levels = useLevels();
  const own = useUserLevel();
  const logs = useExpLogs();
  const achievements = useAchievements();
  // Without an answer both counts are 0, and a total of 0 leaves the achieved text undefined, so
  // the page never claims "0/0". With 8 of 12 reached the text is "8/12".
  const { achieved, total } = achievements.data ?? { achieved: 0, total: 0 };
  return (
    <StandingPage
      tab="level"
      title={t('Account level', '账户级别')}
      line={t(
        'Your account progress and existing level record, separate from AI plan allowances.',
        '你的账户进度和已有级别记录，与 AI 套餐额度无关。',
      )}
      loads={[levels, own, logs, achievements]}
      achieved={total > 0 ? `${achieved}/${total}` : undefined}
    >
      {own.data && <LevelCard info={own.data} />}
      <Card as="section">
        <h2>{t('Levels', '级别')}</h2>
        <ul className="mt-4 grid gap-2.5 empty:hidden sm:grid-cols-2 lg:grid-cols-4">
          {drawEach(levels.data, (level) => (
            <LevelBox key={level.id} definition={level} own={own.data?.currentLevel?.level} />
          ))}
        </ul>
      </Card>
      <HistoryCard
        title={t('Experience history', '经验记录')}
        empty={t('No experience records yet.', '还没有经验记录。')}
        entries={(logs.data ?? []).map(({ expChange, ...log }) => ({ ...log, change: expChange }))}
        unit=" EXP"
      />
      <ExpRules />
      <LevelBenefits />
    </StandingPage>
  );
}

interface LevelBoxProps {
  definition: LevelDefinition;
  /** The level that the account has. */
  own: number | undefined;
}

/**
 * An unknown own level counts as 0, so no level from 1 up is marked as current or passed until the
 * account's level is there.
 */
function LevelBox({ definition: { level = 0, name, requiredExp, description }, own = 0 }: LevelBoxProps) {
  const t = useText();
  // For an account at level 2, box 1 gets the soft background because 2 > 1, box 2 gets the strong
  // border, the dark disc and the check mark, and box 3 stays plain.
  const isCurrent = level === own;
  return (
    <li
      className={mergeClasses(
        'rounded-2xl border border-kv-line p-3.5 text-[13px]',
        own > level && 'bg-kv-soft',
        isCurrent && 'border-kv-ink ring-1 ring-kv-ink',
      )}
    >
      <div className="flex items-center gap-2.5">
        <LevelDisc level={level} isDark={isCurrent} className="size-10 text-xs" />
        <h3 title={name} className="min-w-0 flex-1 truncate">
          {name}
        </h3>
        {isCurrent && (
          <Check
            role="img"
            aria-label={t('Current level', '当前级别')}
            className="size-5 shrink-0 text-kv-ok"
          />
        )}
      </div>
      <p className="mt-2.5">
        {t('Required', '所需经验')}: {requiredExp} EXP
      </p>
      {description && <p className="mt-1 text-kv-muted">{description}</p>}
      <LevelTerms level={level} />
    </li>
  );
}
