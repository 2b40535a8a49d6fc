/*
 * Finds the label and the id that tell what a movement belongs to. Ledger types are settled first,
 * by the business that the server names; the rest go by the first word of a listed type, then by
 * the exact type. Every path ends in a label with a value, "N/A" if there is no id.
 */
import type { TextPair } from '../../core/session/texts';
import type { TransactionRecord } from './transactionRecord';
import { findType } from './transactionTypes';

interface Reference {
  label: TextPair;
  value: TextPair;
}

const taskId: TextPair = ['Task ID', '任务 ID'];
const hireOrder: TextPair = ['Hire Order No', '雇佣订单号'];

/** The businesses of the ledger that have an id, and how it is written. */
const businesses: Record<string, readonly [label: TextPair, prefix: string]> = {
  task: [taskId, 'task #'],
  skill_hire: [hireOrder, 'Order #'],
  team_group_extension: [['Group ID', '群 ID'], 'Group #'],
  transfer: [['Transfer', '转账'], '#'],
};

/** The first id that there is, the same in both languages. */
function written(prefix: string, ...ids: unknown[]): TextPair {
  // The order of the arguments is the order of preference; empty text and 0 count as no id.
  const id = ids.find(Boolean);
  const text = id ? `${prefix}${id}` : 'N/A';
  return [text, text];
}

/** To which task, order or transfer a movement belongs. */
export function transactionReference(record: TransactionRecord): Reference {
  const { type = '', reference, task, paymentOrderId, metadata } = record;
  const known = findType(type);
  // Must come before the checks below, which read the type and not the business.
  if (known?.isLedger) return ledgerReference(record);
  // Only a listed type has a subject: "skill_hire" gives "skill", while an unlisted one that
  // begins with "task_" falls to the default.
  const subject = known && type.split('_')[0];
  // Worked out ahead of the branches, as a refund needs it too.
  const ofTask = written('task #', task, metadata?.taskId, reference);
  if (subject === 'task') return { label: taskId, value: ofTask };
  if (subject === 'skill') {
    const ofHire = written('Order #', metadata?.skillHireId, metadata?.orderId, reference);
    return { label: hireOrder, value: ofHire };
  }
  switch (type) {
    case 'refund':
      return { label: ['Related Task', '关联任务'], value: ofTask };
    case 'credit_recharge':
    case 'credit_purchase':
      return {
        label: ['Recharge Order No', '充值订单号'],
        value: written('', paymentOrderId, metadata?.orderId),
      };
    case 'credit_withdrawal':
      return {
        label: ['Withdrawal Order No', '提现订单号'],
        value: written('', metadata?.orderNumber, reference, metadata?.withdrawalId),
      };
    case 'transfer':
      return { label: ['Transfer ID', '转账 ID'], value: written('', reference) };
    default:
      return { label: ['Reference ID', '关联编号'], value: written('', reference) };
  }
}

function ledgerReference({ businessType = '', businessId }: TransactionRecord): Reference {
  // A top-up or withdrawal is told in words, even when it has an id.
  if (businessType === 'recharge') return { label: ['Top-up', '充值'], value: ['USD top-up', '美元充值'] };
  if (businessType === 'withdrawal')
    return { label: ['Withdrawal', '提现'], value: ['Withdrawal request', '提现申请'] };
  // `hasOwn` keeps a name such as "constructor" from finding what every object inherits.
  const business = Object.hasOwn(businesses, businessType) ? businesses[businessType] : undefined;
  // Without an id a task falls through to "Business ID" with "N/A"; a transfer keeps its own
  // label.
  if (business && (businessId || businessType === 'transfer')) {
    const [label, prefix] = business;
    return { label, value: written(prefix, businessId) };
  }
  // A business that isn't listed shows its bare id, 12 as "12".
  return { label: ['Business ID', '业务 ID'], value: written('', businessId) };
}
