import { creditsApi } from '../../kit/adminServices';
import { grouped } from '../../kit/formats';
import type { Amount } from '../sums';

/** One kind of dollar movement in a period. */
export interface Total {
  amount?: Amount;
  count?: number | null;
}

export type TotalName =
  | 'totalRecharge'
  | 'totalWithdraw'
  | 'taskExpense'
  | 'platformCommission'
  | 'skillHire'
  | 'withdrawalFee'
  | 'agentSkillSale'
  /** Rewards for registrations and invitations. */
  | 'totalSubsidy';

/** The totals of the dollar ledger for a period. Whatever is missing counts as 0. */
export interface CreditOverviewStats extends Partial<Record<TotalName, Total | null>> {
  totalBalance?: Amount;
  availableBalance?: Amount;
  netFlow?: Amount;
  totalUsers?: number | null;
  pendingWithdrawals?: number | null;
  todayNewUsers?: number | null;
  todayNewTasks?: number | null;
  todayCompletedTasks?: number | null;
  activeUsers?: number | null;
  /** Where people's dollars came from: the amounts, and their shares in per cent. */
  sourceDistribution?: Partial<
    Record<`${'recharge' | 'taskIncome' | 'skillHire' | 'other'}${'' | 'Percent'}`, Amount>
  > | null;
}

/** An answer without totals is none: its zeros would look like an empty ledger. */
export async function loadOverview(period = 'all') {
  const answer = await creditsApi.overview<CreditOverviewStats | null>({ period });
  if (!answer.data) throw new Error('The answer holds no totals.');
  return answer.data;
}

/** A net flow with its sign, and the tone that it has. */
export function netFlowOf(stats: CreditOverviewStats) {
  const flow = Number(stats.netFlow) || 0;
  return flow < 0
    ? ({ text: grouped(flow), tone: 'error' } as const)
    : ({ text: `+${grouped(flow)}`, tone: 'ok' } as const);
}
