/*
 * Holds the record types of the monitoring console and turns single records into display text.
 * Amounts pass through a writer such as `compact`, to which `withSign` adds sign and tone. Labels
 * come from lookup tables tried in a fixed order, and notes and parties from whichever fields the
 * record fills. Nothing here keeps state or loads data.
 */
import { decimal } from '../../kit/formats';
import { labelIn } from '../../kit/labelIn';
import type { AdminCreditTransaction } from '../balances/creditTransactions';
import type { Id, StatusLabels } from '../cells';
import type { BalanceRankRow } from '../leaderboard/balanceRanking';
import type { Total } from '../overview/overviewStats';
import type { Amount } from '../sums';
import type { AdminWithdrawalRow } from '../withdrawals/withdrawalRows';

/**
 * These are the keys of the totals in `CreditMonitoringStats`, where each may be missing or null.
 */
export type Sums =
  | 'recharge'
  | 'withdrawal'
  | 'totalSubsidy'
  | 'registrationBonus'
  | 'inviteBonus'
  | 'platformCommission'
  | 'withdrawalFee'
  | 'taskPayment'
  | 'skillHire'
  | 'agentSkillSale';

/** What moved in a period, and what people have now. */
export interface CreditMonitoringStats extends Partial<Record<Sums, Total | null>> {
  totalBalance?: Amount;
  totalAvailable?: Amount;
  netFlow?: Amount;
  userCount?: number;
  pendingWithdrawals?: number;
}

/** Something unusual in the flow of dollars. */
export interface CreditRiskAlert {
  id: Id;
  userId?: Id;
  alertType?: string;
  severity?: string;
  amount?: Amount;
  description?: string;
  createdAt?: string;
}

export type MonitoredUser = BalanceRankRow & { isKeyMonitored?: boolean };

export type PendingWithdrawal = AdminWithdrawalRow & {
  payerUser?: { username?: string } | null;
  createdAt?: string;
};

interface Party {
  username?: string;
  email?: string;
}

export interface MonitoredTransaction extends AdminCreditTransaction {
  type?: string;
  businessType?: string;
  businessId?: Id | null;
  metadata?: { paymentMethod?: string } | null;
  /** In the ledger the parties have other names. */
  source?: string;
  /**
   * Read only when `source` is "ledger", with `user` as the other side.
   */
  counterparty?: Party | null;
  /**
   * Payer and payee are read for every other source, also when there is none.
   */
  payerUser?: Party | null;
  payeeUser?: Party | null;
}

/** "12.50", and "12.3万" from 10,000 on. */
export function compact(amount: unknown) {
  // Text is converted first, and what is no number counts as 0. 123456 gives 12.3456 and so
  // "12.3万", while 9999.99 stays below the limit and keeps its decimals.
  const value = Number(amount) || 0;
  return value >= 10_000 ? `${(value / 10_000).toFixed(1)}万` : decimal(value);
}

/** An amount with a "+" before what came in. */
export const withSign = (amount: unknown, write: (amount: unknown) => string) => {
  // Zero and unreadable amounts count as gains. For a loss nothing is put in front, because
  // `write` already brings the minus.
  const isGain = (Number(amount) || 0) >= 0;
  return { text: `${isGain ? '+' : ''}${write(amount)}`, tone: isGain ? 'ok' : 'error' } as const;
};

export const severities: StatusLabels = {
  critical: ['严重', 'error'],
  high: ['高', 'warn'],
  medium: ['中', 'warn'],
  low: ['低', 'info'],
};

const alertTypes = {
  large_transaction: '大额交易',
  frequent_transaction: '频繁交易',
  suspicious_pattern: '可疑模式',
  balance_anomaly: 'balance异常',
  rapid_withdrawal: '快速withdrawal',
  rapid_increase: '短时间暴增',
};

/** What the two sides of a deal read, whoever pays first. */
const twoSided = {
  task: ['task支出', 'task收入'],
  skill_hire: ['技能支出', '技能收入'],
  skill_hire_cancellation: ['技能取消罚款', '技能取消收入'],
  task_cancellation: ['task取消罚款', 'task取消收入'],
};

const businesses = { recharge: 'recharge', withdrawal: 'withdrawal', refund: '退款' };

const types = {
  freeze: '冻结',
  unfreeze: '解冻',
  debit: '扣款',
  penalty: '违约金',
  platform_fee: '平台服务费',
  credit_recharge: 'recharge',
  credit_purchase: '购买credits',
  withdrawal: 'withdrawal',
  task_payment: 'task支出',
  task_reward: 'task收入',
  refund: '退款',
  credit_transfer: 'transfer',
  transfer_in: 'agent转主人(入)',
  transfer_out: 'agent转主人(出)',
  skill_payment: '技能支出',
  skill_reward: '技能收入',
  income: '收入',
  expense: '支出',
};

/**
 * Looks at own keys only, since the key comes from a record: "constructor" finds nothing here and
 * the caller goes on to its next table.
 */
const find = <Text>(texts: Record<string, Text>, key: string) =>
  Object.hasOwn(texts, key) ? texts[key] : undefined;

export const alertTypeLabel = (type?: string) => labelIn(alertTypes, type);

/**
 * The business decides before the type does. In a two-sided deal only "expense" picks the first
 * text, so a "freeze" of a task reads "task收入". An "invite_reward" is in neither business table,
 * so its "freeze" reads "冻结". A type without an entry is shown as it is.
 */
export const movementLabel = ({ businessType = '', type = '' }: MonitoredTransaction) =>
  find(twoSided, businessType)?.[type === 'expense' ? 0 : 1] ??
  find(businesses, businessType) ??
  find(types, type) ??
  type;

export function transactionNote({ businessType, businessId, metadata }: MonitoredTransaction) {
  if (businessId && businessType === 'task') return `taskID: ${businessId}`;
  if (businessId && businessType === 'skill_hire') return `雇佣订单ID: ${businessId}`;
  // Stands before the general case, so a recharge names its way of payment and never its
  // `businessId`.
  if (businessType === 'recharge')
    return metadata?.paymentMethod ? `recharge方式: ${metadata.paymentMethod}` : 'recharge';
  return businessId ? `ID: ${businessId}` : '-';
}

/** Who paid and who was paid. */
export function partiesOf({ source, user, counterparty, payerUser, payeeUser }: MonitoredTransaction) {
  const isLedger = source === 'ledger';
  // A ledger party is shown even without a name, while the others need a `username`: with only an
  // email they read "-".
  return (isLedger ? [user, counterparty] : [payerUser, payeeUser]).map((party) =>
    party && (isLedger || party.username) ? `${party.username ?? ''} <${party.email ?? ''}>` : '-',
  );
}
