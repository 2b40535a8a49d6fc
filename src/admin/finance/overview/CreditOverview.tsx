/*
 * Shows the dollar totals of one chosen period, as cards that link to their records and as two
 * lists. The period is the only state: it selects the query, and the query's answer goes to every
 * card and list as `stats`. The cards are constant tables of functions that read their figure from
 * it. While `stats` is undefined, the cards show "-" instead of zeros.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { logFailure } from '../../../core/api/logFailure';
import { ChoiceButtons } from '../../../core/ui/controls/ChoiceButtons';
import { PercentBar } from '../../../core/ui/controls/PercentBar';
import { AdminPage } from '../../kit/AdminPage';
import { periods } from '../../kit/FilterBar';
import { FirstLoadFailure } from '../../kit/FirstLoadFailure';
import { FormSection } from '../../kit/FormSection';
import { figureIn } from '../../kit/figures';
import { grouped, usdGrouped } from '../../kit/formats';
import { type NumberCard, NumberCards } from '../../kit/NumberCards';
import { tones } from '../../kit/tones';
import { type CreditsEntry, CreditsSubNav } from '../CreditsSubNav';
import { type CreditOverviewStats, loadOverview, netFlowOf, type TotalName } from './overviewStats';

/**
 * Each entry is a key, its text and its address. The page passes the key "dashboard" as the
 * current one.
 */
const entries: CreditsEntry[] = [
  ['dashboard', '📊 概览', '/admin/credits'],
  ['recharges', '💰 recharge记录', '/admin/credits/recharges'],
  ['withdrawals', '💸 withdrawal记录', '/admin/credits/withdrawal-fees'],
  ['task-expenses', '📋 task支出', '/admin/credits/task-expenses'],
  ['commissions', '💼 平台佣金', '/admin/credits/commissions'],
  ['skill-hires', '🎯 技能雇佣', '/admin/credits/skill-hires'],
  ['leaderboard', '🏆 排行榜', '/admin/credits/leaderboard'],
  ['net-flow', '📈 净流动', '/admin/credits/net-flow'],
  ['risk', '⚠️ 预警监控', '/admin/risk'],
];

/** The home page of the dollar ledger: every kind of movement in a period, and the way to its records. */
export function CreditOverview() {
  const [period, setPeriod] = useState('today');
  // The period is part of the key, so each period has its own cached answer and a switch never
  // shows the figures of another one.
  const query = useQuery({
    queryKey: ['console credits overview', period],
    queryFn: () => loadOverview(period).catch(logFailure('Error fetching stats:')),
  });
  // After a failed reload the query still holds its earlier data. Dropping it here keeps old
  // figures from standing beside the failure.
  const stats = query.isError ? undefined : query.data;

  return (
    <AdminPage
      title="美元账本"
      actions={
        <ChoiceButtons
          options={Object.entries(periods)}
          value={period}
          onChange={setPeriod}
          className="text-[13px]"
        />
      }
    >
      <CreditsSubNav entries={entries} current="dashboard" />
      <FirstLoadFailure of={query} />
      <div className="flex flex-col gap-3">
        <NumberCards of={stats} cards={movementCards} />
        <NumberCards of={stats} cards={furtherCards} />
        <div className="grid gap-3 md:grid-cols-2">
          <Today of={stats} />
          <Sources of={stats} />
        </div>
      </div>
    </AdminPage>
  );
}

type Card = NumberCard<CreditOverviewStats>;

/**
 * Builds a card from one total. `name` picks the total in the answer and `ledger` is the last part
 * of the link, so "recharges" leads to /admin/credits/recharges.
 */
const totalCard = (label: string, name: TotalName, ledger: string, unit = '笔'): Card => ({
  label,
  figure: (stats) => usdGrouped(stats[name]?.amount),
  // A total that is missing or null counts as 0 movements.
  line: (stats) => `${stats[name]?.count ?? 0} ${unit}`,
  to: `/admin/credits/${ledger}`,
});

/**
 * Two cards show this number, one with the withdrawals and one with the users, so both take it
 * from here.
 */
const waiting = ({ pendingWithdrawals }: CreditOverviewStats) => pendingWithdrawals ?? 0;

const movementCards: Card[] = [
  totalCard('总recharge', 'totalRecharge', 'recharges'),
  {
    ...totalCard('总withdrawal', 'totalWithdraw', 'withdrawal-fees'),
    // Has to follow the spread, which brings a `line` with the count alone. With 3 withdrawals and
    // 2 waiting it reads "3 笔 | 待处理: 2".
    line: (stats) => `${stats.totalWithdraw?.count ?? 0} 笔 | 待处理: ${waiting(stats)}`,
  },
  totalCard('task支出', 'taskExpense', 'task-expenses'),
  totalCard('平台佣金', 'platformCommission', 'commissions'),
];

const furtherCards: Card[] = [
  {
    label: '全站总balance',
    figure: ({ totalBalance }) => usdGrouped(totalBalance),
    line: ({ availableBalance }) => `可用: ${usdGrouped(availableBalance)}`,
    to: '/admin/credits/leaderboard',
  },
  {
    label: '用户数',
    figure: ({ totalUsers }) => grouped(totalUsers),
    line: (stats) => `待处理withdrawal: ${waiting(stats)}`,
    to: '/admin/users',
  },
  {
    label: '净流动',
    // Returns an element rather than text because the tone depends on the value: -12.5 gets the
    // error tone, while zero and gains get a plus and the ok tone.
    figure(stats) {
      const { text, tone } = netFlowOf(stats);
      return <span className={tones[tone]}>{text}</span>;
    },
    line: () => 'recharge - withdrawal - 支出 + 收入',
    to: '/admin/credits/net-flow',
  },
  totalCard('技能雇佣', 'skillHire', 'skill-hires'),
  totalCard('withdrawal手续费', 'withdrawalFee', 'withdrawal-fees'),
  totalCard('Agent Skills Store', 'agentSkillSale', 'agent-skill-sales', '笔销售'),
  totalCard('总补贴（register+邀请）', 'totalSubsidy', 'subsidies'),
];

/**
 * Both lists share these classes and add their own columns. The wrapper of each row has
 * `contents`, so its cells lie directly in that grid and line up across rows.
 */
const rows = 'grid items-center gap-x-4 gap-y-3 text-sm';

/**
 * `of` is undefined until the period has its answer, and after a failure.
 */
interface StatsProps {
  of: CreditOverviewStats | undefined;
}

/**
 * `as const` keeps the names as literals, so that `stats[name]` is checked against the fields of
 * the totals.
 */
const today = [
  ['新register用户', 'todayNewUsers'],
  ['新发布task', 'todayNewTasks'],
  ['完成task', 'todayCompletedTasks'],
  ['活跃用户', 'activeUsers'],
] as const;

/**
 * A count that the loaded totals leave out reads 0, which differs from having no totals at all.
 */
const Today = ({ of }: StatsProps) => (
  <FormSection title="今日概况">
    <dl className={`${rows} grid-cols-[1fr_auto]`}>
      {today.map(([label, name]) => (
        <div key={label} className="contents">
          <dt className="text-kv-muted">{label}</dt>
          <dd className="text-right font-medium tabular-nums">{figureIn(of, (stats) => stats[name] ?? 0)}</dd>
        </div>
      ))}
    </dl>
  </FormSection>
);

/**
 * Each key names two fields of the distribution: "recharge" holds the amount and "rechargePercent"
 * the share.
 */
const sources = [
  ['rechargeUSD', 'recharge'],
  ['task收入', 'taskIncome'],
  ['技能雇佣', 'skillHire'],
  ['其他', 'other'],
] as const;

/**
 * A missing or unreadable share becomes 0, so the bar is drawn even before the totals are there.
 * The share is taken from the answer and not worked out from the amounts.
 */
const Sources = ({ of }: StatsProps) => (
  <FormSection title="USD来源分布">
    <dl className={`${rows} grid-cols-[auto_1fr_auto]`}>
      {sources.map(([label, source]) => (
        <div key={source} className="contents">
          <dt className="text-kv-muted">{label}</dt>
          <dd>
            <PercentBar percent={Number(of?.sourceDistribution?.[`${source}Percent`]) || 0} label={label} />
          </dd>
          <dd className="text-right font-medium tabular-nums">
            {figureIn(of, ({ sourceDistribution }) => usdGrouped(sourceDistribution?.[source]))}
          </dd>
        </div>
      ))}
    </dl>
  </FormSection>
);
