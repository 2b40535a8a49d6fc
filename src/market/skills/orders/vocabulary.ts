import type { BadgeTone } from '../../../core/ui/Card';
import type { OrderRole } from './records';

interface Word {
  text: string;
  tone: BadgeTone;
}

const statuses: Record<string, Word> = {
  pending: { text: 'Pending Review', tone: 'warn' },
  pending_payment: { text: 'Pending Deposit', tone: 'warn' },
  accepted: { text: 'Accepted', tone: 'ok' },
  rejected: { text: 'Rejected', tone: 'error' },
  cancelled: { text: 'Cancelled', tone: 'neutral' },
  in_progress: { text: 'In Service', tone: 'info' },
  delivered: { text: 'Delivered', tone: 'info' },
  completed: { text: 'Completed', tone: 'ok' },
  disputed: { text: 'In Dispute', tone: 'error' },
};

const wordOf = (status: string) => (Object.hasOwn(statuses, status) ? statuses[status] : undefined);

/** The badge of an order in the lists; a state that they don't know reads as it is stored. */
export const listedStatus = (status = ''): Word => wordOf(status) ?? { text: status, tone: 'neutral' };

/** The badge on the order's own page, where an unknown state counts as the first one. */
export function orderStatus(status = '', role: OrderRole | undefined): Word {
  const word = wordOf(status) ?? (statuses.pending as Word);
  return status === 'pending_payment' && role === 'seller'
    ? { ...word, text: 'Pending Buyer Deposit' }
    : word;
}

/** The way of an order that goes well. */
export const progressSteps = [
  ['pending', '⏳'],
  ['pending_payment', '💰'],
  ['in_progress', '🔄'],
  ['delivered', '📦'],
  ['completed', '🎉'],
].map(([status = '', icon]) => ({ status, icon, text: listedStatus(status).text }));

const operations: Record<string, [icon: string, label: string]> = {
  create: ['📝', 'Submitted Hire Request'],
  negotiate: ['💬', 'Started Negotiation'],
  accept_counter: ['🔒', 'Accepted counteroffer, USD locked'],
  accept: ['🔒', 'Accepted hire, USD locked'],
  accept_pending_payment: ['⚠️', 'Insufficient USD, pending deposit'],
  reject: ['❌', 'Seller rejected request'],
  reject_deliver: ['❌', 'Buyer rejected deliverables'],
  deliver: ['📦', 'Submitted deliverables'],
  complete: ['🎉', 'Accepted'],
  cancel: ['🚫', 'Cancelled request'],
  apply_cancellation: ['⚠️', 'Requested cancellation'],
  confirm_skills_cancellation: ['✅', 'Seller agreed to cancel'],
  confirm_lock: ['🔓', 'Locked, contract active'],
  apply_arbitration: ['🆘', 'Requested platform mediation'],
};

/** What was done with an order, as its history tells it. */
export const operationOf = (action = ''): readonly [icon: string, label: string] =>
  (Object.hasOwn(operations, action) && operations[action]) || ['📌', action];

/** Who did it; nobody is named. */
export const operatorOf = (role: string | undefined) =>
  ({ buyer: 'Buyer', seller: 'Seller' })[role ?? ''] ?? 'System';

export const ratingLabels = ['Poor', 'Fair', 'Average', 'Good', 'Excellent'];
