import { type Language, type Text, type TextPair, textIn } from '../../core/session/texts';
import { type Label, type Labels, labelOf } from '../../core/ui/texts/labels';
import { formatAmount } from '../money';
import { businessLabels, findType } from './transactionTypes';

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

/** What kind of movement it is. */
export function transactionLabel({ type = '', businessType }: TransactionRecord): Label {
  const business = businessType?.includes('cancellation') ? 'cancellation' : businessType;
  // Some records spell these with a hyphen.
  const label = findType(type.replace(/^(credit|task)-/, '$1_'))?.label;
  const unknownTone = type.includes('penalty') ? 'error' : 'neutral';
  return (
    labelOf(businessLabels, `${business} ${type}`) ??
    labelOf(businessLabels, business, label ?? ['Unknown type', '未知类型', unknownTone])
  );
}

/** Whether the amount is green, as all gains are but one. */
export const isGain = ({ type }: TransactionRecord) =>
  findType(type)?.sign === '+' && type !== 'cancellation_income';

/** The amount with the sign of its type; some types have none. */
export const transactionSign = ({ type, amount }: TransactionRecord) =>
  `${findType(type)?.sign ?? ''}${formatAmount(Math.abs(Number(amount)))}`;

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

export function transactionCategory({ type }: TransactionRecord): TextPair {
  const [english, chinese] = findType(type)?.category ?? ['Other', '其他'];
  return [english, chinese];
}

interface PartyOptions {
  /** The signed-in user's id. */
  me: string;
  /** Those that have been looked up, by the user's id. */
  names: Record<string, string>;
  t: Text;
}

/** Who paid and who received, as far as the record tells. */
export function transactionParties(record: TransactionRecord, { me, names, t }: PartyOptions) {
  const { type, payer, payee, counterpartyId, counterpartyName } = record;
  const { isLedger, sign } = findType(type) ?? {};
  // A fee has no counterparty.
  const side = isLedger && type !== 'platform_fee' ? sign : undefined;
  const unnamed = (id: Id) => t(`User #${id}`, `用户 #${id}`);
  const party = (id: Id | undefined, username: string | undefined, isCounterparty: boolean) => {
    if (id) {
      if (!username && String(id) === me) return t('Me', '我');
      const name = username || names[id];
      return name ? `${name} (${id})` : unnamed(id);
    }
    if (!counterpartyId || !isCounterparty) return undefined;
    return counterpartyName || unnamed(counterpartyId);
  };
  return {
    payer: party(payer, record.payerUsername, side === '+'),
    payee: party(payee, record.payeeUsername, side === '-'),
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
