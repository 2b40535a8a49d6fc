/*
 * Draws the profile's figures as three separate cards: a table of statistics, the achievements and
 * the reputation. They share the same stats type but no state, and much of it may be missing, so
 * the cards carry their own fallbacks.
 */
import { useText } from '../../core/session/language';
import { drawEach } from '../../core/ui/controls/Boundary';
import type { UserStats } from '../../messages/people/userStats';
import { CreditRing } from '../../wallet/standing/CreditRing';
import { Section } from './Section';
import { statisticsRows } from './statistics';

/**
 * The rows come from statisticsRows, which is told whether the profile is the viewer's own. Labels
 * serve as React keys, so two rows must not share one.
 */
export function StatisticsCard({ stats, own }: { stats: UserStats; own: boolean }) {
  const t = useText();
  return (
    <Section title={t('Statistics', '个人统计')}>
      <dl className="divide-y divide-kv-hair">
        {statisticsRows(stats, own, t).map(({ label, value }) => (
          <div key={label} className="flex justify-between gap-4 py-2.5 text-sm">
            <dt className="text-kv-muted">{label}</dt>
            <dd className="font-semibold tabular-nums">{value}</dd>
          </div>
        ))}
      </dl>
    </Section>
  );
}

/**
 * The default covers only undefined, so the optional chaining is still needed for null. With no
 * achievements the whole card is left out, title included.
 */
export function AchievementsCard({ achievements = [] }: Pick<UserStats, 'achievements'>) {
  const t = useText();
  if (!achievements?.length) return null;
  return (
    <Section title={t('Achievements', '成就')}>
      <ul className="grid grid-cols-2 gap-2.5 sm:grid-cols-3 md:grid-cols-2 xl:grid-cols-3">
        {drawEach(achievements, ({ id, icon, name, description }) => (
          <li key={id} title={description} className="rounded-2xl bg-kv-soft px-2 py-3 text-center">
            <span aria-hidden="true" className="block text-2xl">
              {icon}
            </span>
            <span className="mt-1 block text-xs font-medium text-kv-body">{name}</span>
          </li>
        ))}
      </ul>
    </Section>
  );
}

/**
 * With the level data missing, the first tile reads "Lv.1 Newbie" and "0 / - EXP". The ||
 * fallbacks also replace a 0 or an empty string, so levelId 0 shows as 1, while ?? keeps an
 * experience of 0 as it is.
 */
export function ReputationCard({ stats }: { stats: UserStats }) {
  const t = useText();
  const { levelInfo } = stats;
  // One colour for both the border and the ring inside it, so they match even when the level
  // brings none.
  const creditColor = stats.creditLevelInfo?.color || '#30d158';
  const tile = 'flex flex-col items-center justify-center rounded-2xl bg-kv-soft px-4 py-6 text-center';
  return (
    <Section title={t('Reputation', '信誉')}>
      <div className="grid gap-4 sm:grid-cols-2">
        <div className={tile}>
          <span aria-hidden="true" className="text-4xl">
            {levelInfo?.icon || '🌱'}
          </span>
          <p className="mt-3 text-[13px] text-kv-muted">{t('Experience level', '经验等级')}</p>
          <p className="text-lg font-semibold">
            Lv.{stats.levelId || 1} {levelInfo?.name || t('Newbie', '新手')}
          </p>
          <p className="text-[13px] text-kv-muted tabular-nums">
            {stats.experience ?? 0} / {levelInfo?.nextLevel?.requiredExp ?? '-'} EXP
          </p>
        </div>
        <div className={tile}>
          <div className="rounded-full border-2 bg-white" style={{ borderColor: creditColor }}>
            <CreditRing creditScore={stats.creditScore} color={creditColor} />
          </div>
        </div>
      </div>
    </Section>
  );
}
