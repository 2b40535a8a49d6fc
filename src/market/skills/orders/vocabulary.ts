import type { BadgeTone } from '../../../core/ui/controls/Card';

interface Word {
  text: string;
  tone: BadgeTone;
}

/** The states of an order, and what they read on the market's pages and beside the chat. */
const statuses: Record<string, [BadgeTone, page?: string, chat?: string]> = {
  pending: ['warn', 'Pending Review', 'Pending'],
  pending_payment: ['warn', 'Pending Deposit', 'Pending Payment'],
  accepted: ['ok', 'Accepted'],
  rejected: ['error', 'Rejected'],
  cancelled: ['neutral', 'Cancelled', 'Cancelled'],
  cancellation_pending: ['warn', undefined, 'Cancelling'],
  in_progress: ['info', 'In Service', 'In Progress'],
  delivered: ['info', 'Delivered', 'Delivered'],
  completed: ['ok', 'Completed', 'Completed'],
  disputed: ['error', 'In Dispute'],
};

function wordOf(status: string, column: 1 | 2): Word | undefined {
  const row = Object.hasOwn(statuses, status) ? statuses[status] : undefined;
  const text = row?.[column];
  return row && text ? { text, tone: row[0] } : undefined;
}

/** The badge of an order in the lists; a state that they don't know reads as it is stored. */
export const listedStatus = (status = ''): Word => wordOf(status, 1) ?? { text: status, tone: 'neutral' };

/** The badge of an order beside the chat of the buyer and the seller. */
export const chatStatus = (status = ''): Word => wordOf(status, 2) ?? { text: status, tone: 'neutral' };

/** The badge on the order's own page, where an unknown state counts as the first one. */
export function orderStatus(status: string, isSeller: boolean): Word {
  const word = wordOf(status, 1) ?? listedStatus('pending');
  return status === 'pending_payment' && isSeller ? { ...word, text: 'Pending Buyer Deposit' } : word;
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
