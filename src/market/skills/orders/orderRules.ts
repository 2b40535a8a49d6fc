import { plainAmount } from '../../../core/ui/texts/plainAmount';
import type { OrderRole, SkillHireRequest } from './records';
import { progressSteps } from './vocabulary';

/** On which side of an order somebody stands. Whoever hired themselves is the buyer; the empty text is a guest. */
export function roleIn({ buyerId, sellerId }: SkillHireRequest, viewer: string): OrderRole | undefined {
  if (!viewer) return undefined;
  if (String(buyerId ?? '') === viewer) return 'buyer';
  return String(sellerId ?? '') === viewer ? 'seller' : undefined;
}

/** The price that one side wants, by default the seller's, which the buyer may accept: only the newest offer counts. */
export function openOffer({ status, negotiationHistory }: SkillHireRequest, from: OrderRole = 'seller') {
  const newest = negotiationHistory.at(-1);
  return status === 'pending' && newest?.role === from ? newest.newBudget : undefined;
}

/** How far an order has come, from 0; -1 where that can't be said. */
export const progressOf = ({ status }: SkillHireRequest) =>
  progressSteps.findIndex((step) => step.status === status);

/** What it costs the buyer to cancel. */
export const penaltyFor = ({ budget }: SkillHireRequest) => (Number.parseFloat(String(budget)) || 0) * 0.5;

/** The penalty of a cancellation that was asked for. */
export const penaltyOf = (order: SkillHireRequest) => Number(order.cancellationPenalty) || penaltyFor(order);

export const rejectionsOf = ({ rejectCount }: SkillHireRequest) => Number(rejectCount) || 0;

export type OrderStep =
  | 'accept'
  | 'reject'
  | 'cancel'
  | 'negotiate'
  | 'acceptCounter'
  | 'deliver'
  | 'complete'
  | 'rejectDelivery'
  | 'applyCancellation'
  | 'acceptCancellation'
  | 'applyArbitration';

const steps: Record<OrderRole, Record<string, OrderStep[]>> = {
  buyer: {
    pending: ['acceptCounter', 'negotiate', 'cancel'],
    pending_payment: ['cancel'],
    in_progress: ['applyCancellation', 'applyArbitration'],
    delivered: ['applyArbitration', 'complete', 'rejectDelivery'],
  },
  seller: {
    pending: ['negotiate', 'accept', 'reject'],
    in_progress: ['deliver', 'applyArbitration'],
    delivered: ['applyArbitration'],
    cancellation_pending: ['acceptCancellation'],
  },
};

/** What each side may do with an order in its present state, in the order of the buttons. */
export function stepsFor(order: SkillHireRequest, role: OrderRole | undefined): OrderStep[] {
  const { status = '' } = order;
  const possible = role && Object.hasOwn(steps[role], status) ? steps[role][status] : undefined;
  return (possible ?? []).filter((step) => {
    if (step === 'acceptCounter') return openOffer(order) !== undefined;
    return step !== 'applyArbitration' || rejectionsOf(order) >= 3;
  });
}

/** A price as somebody types it, if that is one to pay. */
export function readPrice(text: string): number | undefined {
  const price = Number(plainAmount(text));
  return price > 0 ? price : undefined;
}
