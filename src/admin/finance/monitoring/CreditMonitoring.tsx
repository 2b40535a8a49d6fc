// No address leads here yet.

import type { ComponentType } from 'react';
import { Badge } from '../../../core/ui/controls/Card';
import { AdminPage } from '../../kit/AdminPage';
import { FirstLoadFailure } from '../../kit/FirstLoadFailure';
import { WaitingLine } from '../../kit/WaitingLine';
import { type CreditsEntry, CreditsSubNav } from '../CreditsSubNav';
import { MonitoringDashboard } from './MonitoringDashboard';
import { MonitoringRisks } from './MonitoringRisks';
import { MonitoringBoard, MonitoringTransactions, MonitoringWithdrawals } from './MonitoringTables';
import { type Monitoring, useMonitoring, type View } from './useMonitoring';

/**
 * Record asks for a component for each View, so a new view does not compile until it is entered
 * here. The components take the same monitoring object, and each reads the part that it shows.
 */
const views: Record<View, ComponentType<{ of: Monitoring }>> = {
  dashboard: MonitoringDashboard,
  leaderboard: MonitoringBoard,
  transactions: MonitoringTransactions,
  withdrawals: MonitoringWithdrawals,
  risk: MonitoringRisks,
};

/**
 * A function, because the badge depends on the number that waits; at 0 there is none. Five of the
 * keys are the names of views, which the page passes as current, so a renamed view has to be
 * renamed here too.
 */
const entriesWith = (waiting: number): CreditsEntry[] => [
  ['dashboard', '仪表盘', '/admin/credits'],
  ['leaderboard', '排行榜', '/admin/credits/leaderboard'],
  ['transactions', 'recharge记录', '/admin/credits/recharges'],
  [
    'withdrawals',
    <>
      withdrawal记录
      {waiting > 0 && <Badge tone="error">{waiting}</Badge>}
    </>,
    '/admin/credits/withdrawals',
  ],
  ['task-expenses', 'task支出', '/admin/credits/task-expenses'],
  ['commissions', '平台佣金', '/admin/credits/commissions'],
  ['skill-hires', '技能雇佣', '/admin/credits/skill-hires'],
  ['net-flow', '净流动', '/admin/credits/net-flow'],
  ['risk', '风控预警', '/admin/risk'],
];

/** The flow of dollars at a glance, with what waits for an operator. */
export function CreditMonitoring({ view = 'dashboard' }: { view?: View }) {
  // Called once for the whole page, so the badge and the view share their lists: when a decision
  // reloads the withdrawals, the badge changes as well. Until rows are there it counts 0.
  const monitoring = useMonitoring(view);
  // The capital letter is needed, since JSX takes a lower-case name for an HTML element. The type
  // of the same name is not disturbed: types and values have separate names.
  const View = views[view];
  return (
    <AdminPage title="美元管理">
      <CreditsSubNav entries={entriesWith(monitoring.withdrawals.rows?.length ?? 0)} current={view} />
      <FirstLoadFailure of={monitoring} />
      {monitoring.loading ? <WaitingLine /> : <View of={monitoring} />}
    </AdminPage>
  );
}
