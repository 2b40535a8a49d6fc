/*
 * Builds the overview of the dollar ledger for a chosen period. One request, repeated for the
 * period that is marked, brings all the figures; they are kept as a single `stats` object and
 * handed to plain functions that turn them into cards and to two panels. Most cards link to the
 * page with the records behind their figure. Until something is loaded the object is empty, so
 * each part must cope with missing fields.
 */
import { PercentBar } from '../../core/ui/PercentBar';
import { AdminPage } from '../kit/AdminPage';
import { FilterButtons, periods } from '../kit/FilterBar';
import { FormSection } from '../kit/FormSection';
import { grouped, usdGrouped } from '../kit/formats';
import { type NumberCard, NumberCards } from '../kit/NumberCards';
import { useAdminList } from '../kit/useAdminList';
import { LedgerFailure } from './AdminLedgerPage';
import { type CreditsEntry, CreditsSubNav } from './CreditsSubNav';
import { type CreditOverviewStats, loadOverview, netFlowOf, type Total } from './overviewStats';

/**
 * Each entry is a key, a label and an address. The page names itself by the key `dashboard` when
 * it draws the bar.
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
  // The list hook is used for its filter and its failure states, not for rows: `read` returns only
  // `stats`, which comes back as `list.stats`.
  const list = useAdminList({
    load: ({ period }) => loadOverview(period),
    read: (stats) => ({ stats }),
    filters: { period: 'today' },
    failed: (error) => console.error('Error fetching stats:', error),
  });
  // The empty object lets the cards and panels be drawn before the first answer, with their counts
  // at 0.
  const stats = list.stats ?? {};

  return (
    <AdminPage title="美元账本" actions={<FilterButtons list={list} name="period" options={periods} />}>
      <CreditsSubNav entries={entries} current="dashboard" />
      <LedgerFailure of={list} />
      <div className="flex flex-col gap-3">
        <NumberCards cards={movementCards(stats)} />
        <NumberCards cards={furtherCards(stats)} />
        <div className="grid gap-3 md:grid-cols-2">
          <Today {...stats} />
          <Sources of={stats.sourceDistribution ?? {}} />
        </div>
      </div>
    </AdminPage>
  );
}

/**
 * For a count of 3 and the ledger `recharges` this gives the line "3 笔" and the address
 * `/admin/credits/recharges`. A null or missing total counts as 0. `ledger` is the last part of
 * the address, so it must match an existing page.
 */
const totalCard = (label: string, total: Total | null | undefined, ledger: string, unit = '笔') => ({
  label,
  figure: usdGrouped(total?.amount),
  line: `${total?.count ?? 0} ${unit}`,
  to: `/admin/credits/${ledger}`,
});

function movementCards(stats: CreditOverviewStats): NumberCard[] {
  // Built first because its line is extended: 5 withdrawals with 2 pending read "5 笔 | 待处理: 2".
  // The new `line` has to follow the spread, or the short one would win.
  const withdrawals = totalCard('总withdrawal', stats.totalWithdraw, 'withdrawal-fees');
  return [
    totalCard('总recharge', stats.totalRecharge, 'recharges'),
    { ...withdrawals, line: `${withdrawals.line} | 待处理: ${stats.pendingWithdrawals ?? 0}` },
    totalCard('task支出', stats.taskExpense, 'task-expenses'),
    totalCard('平台佣金', stats.platformCommission, 'commissions'),
  ];
}

/**
 * The balance, user and net flow cards are written out because their figures are not a pair of
 * amount and count, as `totalCard` expects. The fee card leads to the same page as the withdrawals
 * in `movementCards`.
 */
function furtherCards(stats: CreditOverviewStats): NumberCard[] {
  // Text and tone come from one call, so the colour fits the figure. The formula on the card is
  // fixed text and has to be kept in step with `netFlowOf` by hand.
  const { text, tone } = netFlowOf(stats);
  return [
    {
      label: '全站总balance',
      figure: usdGrouped(stats.totalBalance),
      line: `可用: ${usdGrouped(stats.availableBalance)}`,
      to: '/admin/credits/leaderboard',
    },
    {
      label: '用户数',
      figure: grouped(stats.totalUsers),
      line: `待处理withdrawal: ${stats.pendingWithdrawals ?? 0}`,
      to: '/admin/users',
    },
    {
      label: '净流动',
      figure: text,
      tone,
      line: 'recharge - withdrawal - 支出 + 收入',
      to: '/admin/credits/net-flow',
    },
    totalCard('技能雇佣', stats.skillHire, 'skill-hires'),
    totalCard('withdrawal手续费', stats.withdrawalFee, 'withdrawal-fees'),
    totalCard('Agent Skills Store', stats.agentSkillSale, 'agent-skill-sales', '笔销售'),
    totalCard('总补贴（register+邀请）', stats.totalSubsidy, 'subsidies'),
  ];
}

/**
 * Both panels share these classes and add their own column template, two columns for `Today` and
 * three for `Sources`.
 */
const rows = 'grid items-center gap-x-4 gap-y-3 text-sm';

/**
 * The `contents` class takes each wrapping div out of the layout, so label and count become cells
 * of the common grid and line up across the rows. A missing count shows as 0.
 */
function Today({ todayNewUsers, todayNewTasks, todayCompletedTasks, activeUsers }: CreditOverviewStats) {
  const lines = [
    ['新register用户', todayNewUsers],
    ['新发布task', todayNewTasks],
    ['完成task', todayCompletedTasks],
    ['活跃用户', activeUsers],
  ] as const;
  return (
    <FormSection title="今日概况">
      <dl className={`${rows} grid-cols-[1fr_auto]`}>
        {lines.map(([label, count]) => (
          <div key={label} className="contents">
            <dt className="text-kv-muted">{label}</dt>
            <dd className="text-right font-medium tabular-nums">{count ?? 0}</dd>
          </div>
        ))}
      </dl>
    </FormSection>
  );
}

/**
 * The second item names the field with the amount and is also the stem of its share: `taskIncome`
 * leads to `taskIncome` and `taskIncomePercent`. Renaming one therefore affects both lookups.
 */
const sources = [
  ['rechargeUSD', 'recharge'],
  ['task收入', 'taskIncome'],
  ['技能雇佣', 'skillHire'],
  ['其他', 'other'],
] as const;

/**
 * The share may be missing or not a number. `Number(...) || 0` turns undefined and NaN into 0,
 * while a text such as "12.5" becomes 12.5, so the bar gets a usable number.
 */
function Sources({ of }: { of: NonNullable<CreditOverviewStats['sourceDistribution']> }) {
  return (
    <FormSection title="USD来源分布">
      <dl className={`${rows} grid-cols-[auto_1fr_auto]`}>
        {sources.map(([label, source]) => (
          <div key={source} className="contents">
            <dt className="text-kv-muted">{label}</dt>
            <dd>
              <PercentBar percent={Number(of[`${source}Percent`]) || 0} label={label} />
            </dd>
            <dd className="text-right font-medium tabular-nums">{usdGrouped(of[source])}</dd>
          </div>
        ))}
      </dl>
    </FormSection>
  );
}
