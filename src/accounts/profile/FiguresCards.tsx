import { useText } from '../../core/session/language';
import type { UserStats } from '../people/userStats';
import { Section } from './Section';
import { creditOf, statisticsRows } from './statistics';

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

export function AchievementsCard({ achievements = [] }: Pick<UserStats, 'achievements'>) {
  const t = useText();
  if (!achievements?.length) return null;
  return (
    <Section title={t('Achievements', '成就')}>
      <ul className="grid grid-cols-2 gap-2.5 sm:grid-cols-3 md:grid-cols-2 xl:grid-cols-3">
        {achievements.map(({ id, icon, name, description }) => (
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

export function ReputationCard({ stats }: { stats: UserStats }) {
  const t = useText();
  const { levelInfo } = stats;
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
          <CreditRing stats={stats} />
        </div>
      </div>
    </Section>
  );
}

/** Filled clockwise from the top, in the colour that the platform gives the level. */
function CreditRing({ stats }: { stats: UserStats }) {
  const t = useText();
  const { score, share } = creditOf(stats);
  const color = stats.creditLevelInfo?.color || '#30d158';
  return (
    <div className="relative size-32 rounded-full border-2 bg-white" style={{ borderColor: color }}>
      <svg viewBox="0 0 100 100" aria-hidden="true" className="size-full -rotate-90">
        <circle cx="50" cy="50" r="43" fill="none" stroke="#e6e8ef" strokeWidth="10" />
        <circle
          cx="50"
          cy="50"
          r="43"
          fill="none"
          stroke={color}
          strokeWidth="10"
          pathLength="100"
          strokeDasharray={`${share * 100} 100`}
        />
      </svg>
      <p className="absolute inset-0 flex flex-col items-center justify-center">
        <span className="text-2xl font-semibold tabular-nums">{score}</span>
        <span className="text-xs text-kv-muted">{t('Credit score', '信用分')}</span>
      </p>
    </div>
  );
}
