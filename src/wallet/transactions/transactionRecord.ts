import { type Language, type Text, type TextPair, textIn } from '../../core/session/texts';
import { type Label, type Labels, labelOf } from '../../core/ui/texts/labels';
import { formatAmount } from '../money';

type Id = string | number;

/** A movement of dollars in the user's wallet. */
export interface TransactionRecord {
  id?: number;
  /** The kind of movement. Kinds of the ledger name the business behind them in `businessType`. */
  type?: string;
  /** Its sign says nothing: whether the dollars came or went depends on the type. */
  amount?: number | string;
  status?: string;
  createdAt?: string;
  description?: string;
  reference?: Id;
  /** The id of the task. */
  task?: Id;
  businessType?: string;
  businessId?: Id;
  /** That of a top-up. */
  paymentOrderId?: string;
  payer?: Id;
  payee?: Id;
  payerUsername?: string;
  payeeUsername?: string;
  /** The other user of a movement in the ledger. */
  counterpartyId?: Id;
  counterpartyName?: string;
  metadata?: TransactionMetadata;
}

interface TransactionMetadata {
  taskId?: Id;
  skillHireId?: Id;
  orderId?: Id;
  orderNumber?: string;
  withdrawalId?: Id;
  [detail: string]: unknown;
}

/** By the business and the type, or by the business alone. */
const businessLabels: Labels = {
  'task expense': ['Task expense', '任务支出'],
  'task income': ['Task income', '任务收入', 'ok'],
  'skill_hire expense': ['Skill expense', '技能支出'],
  'skill_hire income': ['Skill income', '技能收入', 'ok'],
  'skill_hire freeze': ['Skill frozen', '技能冻结'],
  'cancellation expense': ['Cancellation penalty', '取消罚金', 'error'],
  'cancellation income': ['Cancellation income', '取消收入', 'ok'],
  recharge: ['Top-up', '充值', 'info'],
  withdrawal: ['Withdrawal', '提现'],
  refund: ['Refund', '退款', 'info'],
};

const transactionTypes: Labels = {
  freeze: ['Frozen', '冻结'],
  unfreeze: ['Unfrozen', '解冻', 'info'],
  penalty: ['Penalty', '罚金', 'error'],
  platform_fee: ['Platform fee', '平台服务费'],
  income: ['Income', '收入', 'ok'],
  credit: ['Income', '收入', 'ok'],
  expense: ['Expense', '支出'],
  debit: ['Expense', '支出'],
  credit_purchase: ['USD purchase', '美元购买', 'info'],
  credit_sale: ['USD sale', '美元出售'],
  task_payment: ['Task payment', '任务支付'],
  credit_withdrawal: ['Withdrawal', '提现'],
  credit_recharge: ['Top-up', '充值', 'info'],
  credit_transfer: ['Transfer', '转账'],
  task_reward: ['Task reward', '任务奖励', 'ok'],
  refund: ['Refund', '退款', 'info'],
  skill_hire: ['Skill hire', '技能雇佣'],
  skill_payment: ['Skill payment', '技能支付'],
  skill_reward: ['Skill reward', '技能奖励', 'ok'],
  skill_earning: ['Skill income', '技能收入', 'ok'],
  skill_cancellation_penalty: ['Order cancellation penalty', '订单取消罚金', 'error'],
  skill_cancellation_refund: ['Order cancellation refund', '订单取消退款'],
  skill_cancellation_income: ['Order cancellation income', '订单取消收入', 'ok'],
  task_cancellation_penalty: ['Task cancellation penalty', '任务取消罚金', 'error'],
  task_cancellation_refund: ['Task cancellation refund', '任务取消退款'],
  task_cancellation_income: ['Task cancellation income', '任务取消收入', 'ok'],
  transfer: ['Transfer', '转账'],
};

/** What kind of movement it is. */
export function transactionLabel({ type = '', businessType }: TransactionRecord): Label {
  const business = businessType?.includes('cancellation') ? 'cancellation' : businessType;
  // Some records spell these with a hyphen.
  const spelled = type.replace(/^(credit|task)-/, '$1_');
  const unknownTone = type === 'recharge' ? 'ok' : type.includes('penalty') ? 'error' : 'neutral';
  return (
    labelOf(businessLabels, `${business} ${type}`) ??
    labelOf(businessLabels, business) ??
    labelOf(transactionTypes, spelled, ['Unknown type', '未知类型', unknownTone])
  );
}

const gains = [
  'income',
  'recharge',
  'refund',
  'unfreeze',
  'credit',
  'task_reward',
  'skill_reward',
  'skill_cancellation_income',
  'task_cancellation_income',
  'credit_purchase',
];

const losses = [
  'expense',
  'debit',
  'withdraw',
  'freeze',
  'penalty',
  'task_payment',
  'skill_payment',
  'skill_cancellation_penalty',
  'task_cancellation_penalty',
  'platform_fee',
  'cancellation_penalty',
];

export const isGain = ({ type = '' }: TransactionRecord) => gains.includes(type);

/** The amount with the sign of its type; some types have none. */
export function transactionSign({ type = '', amount }: TransactionRecord) {
  const comes = gains.includes(type) || type === 'cancellation_income';
  return `${comes ? '+' : losses.includes(type) ? '-' : ''}${formatAmount(Math.abs(Number(amount)))}`;
}

/** Orders the rows of an answer: the largest first whatever their sign, by the words for their type, or not at all. */
export function sortTransactions(rows: TransactionRecord[], by: string, language: Language) {
  const t = textIn(language);
  const size = ({ amount }: TransactionRecord) => Math.abs(Number(amount)) || 0;
  const kind = (record: TransactionRecord) => t(...transactionLabel(record).text);
  if (by === 'amount') return rows.toSorted((one, other) => size(other) - size(one));
  if (by === 'type') return rows.toSorted((one, other) => kind(one).localeCompare(kind(other), language));
  return rows;
}

const completed = ['Completed', '已完成', 'ok'] as const;

const statuses: Labels = {
  pending: ['Pending', '待处理', 'warn'],
  failed: ['Failed', '失败', 'error'],
  cancelled: ['Cancelled', '已取消', 'neutral'],
  processing: ['Processing', '处理中', 'info'],
};

export const transactionStatus = ({ type, status }: TransactionRecord) =>
  labelOf(statuses, status || (type === 'credit_purchase' ? 'pending' : 'completed'), completed);

/** The dialog words them in another way, and has no word for a missing one. */
export const detailStatuses: Labels = {
  completed,
  pending: ['Processing', '处理中'],
  failed: ['Failed', '失败'],
};

const categories: Labels = {
  task_payment: ['Task', '任务'],
  task_reward: ['Task', '任务'],
  skill_hire: ['Skill services', '技能服务'],
  skill_payment: ['Skill services', '技能服务'],
  skill_earning: ['Skill services', '技能服务'],
  credit_recharge: ['Top-up', '充值'],
  credit_purchase: ['Top-up', '充值'],
  credit_withdrawal: ['Withdrawal', '提现'],
  refund: ['Refund', '退款'],
  transfer: ['Transfer', '转账'],
  transfer_in: ['Agent to owner (in)', 'Agent 转给主人（转入）'],
  transfer_out: ['Agent to owner (out)', 'Agent 转给主人（转出）'],
  unfreeze: ['Unfrozen', '解冻'],
  freeze: ['Frozen', '冻结'],
  debit: ['Deduction', '扣款'],
  penalty: ['Deduction', '扣款'],
  credit: ['Income', '收入'],
  platform_fee: ['Platform fee', '平台服务费'],
};

export const transactionCategory = ({ type }: TransactionRecord) =>
  labelOf(categories, type, ['Other', '其他']).text;

interface PartyOptions {
  /** The signed-in user's id. */
  me: string;
  /** Those that have been looked up, by the user's id. */
  names: Record<string, string>;
  t: Text;
}

/** Who paid and who received, as far as the record tells. */
export function transactionParties(record: TransactionRecord, { me, names, t }: PartyOptions) {
  const { type = '', payer, payee, counterpartyId, counterpartyName } = record;
  const unnamed = (id: Id) => t(`User #${id}`, `用户 #${id}`);
  const party = (id: Id | undefined, username: string | undefined, counterpartyTypes: string[]) => {
    if (id) {
      if (!username && String(id) === me) return t('Me', '我');
      const name = username || names[id];
      return name ? `${name} (${id})` : unnamed(id);
    }
    if (!counterpartyId || !counterpartyTypes.includes(type)) return undefined;
    return counterpartyName || unnamed(counterpartyId);
  };
  return {
    payer: party(payer, record.payerUsername, ['expense', 'debit', 'freeze', 'penalty']),
    payee: party(payee, record.payeeUsername, ['income', 'credit', 'unfreeze']),
  };
}

interface MetadataRow {
  label: TextPair;
  value: string;
  tone?: 'ok' | 'error';
}

const metadataRows: [key: string, label: TextPair, sign?: string, tone?: MetadataRow['tone']][] = [
  ['budget', ['Amount', '金额']],
  ['workerPayment', ['Worker receives', '接单方所得'], '+', 'ok'],
  ['sellerPayment', ['Provider receives', '服务方所得'], '+', 'ok'],
  ['platformFee', ['Platform fee', '平台服务费'], '-'],
  ['commission', ['Commission', '佣金'], '-'],
  ['penalty', ['Penalty', '罚金'], '', 'error'],
  ['refundAmount', ['Refund amount', '退款金额'], '+', 'ok'],
  ['taskTitle', ['Task title', '任务标题']],
];

/** The details of a movement that have something to say, as the server gives them. */
export const transactionDetails = ({ metadata }: TransactionRecord): MetadataRow[] =>
  metadataRows.flatMap(([key, label, sign = '', tone]) => {
    const value = metadata?.[key];
    return value ? [{ label, value: `${sign}${value}`, tone }] : [];
  });
