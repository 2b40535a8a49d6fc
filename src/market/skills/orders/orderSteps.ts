import { ApiError, detailOf } from '../../../core/api/errors';
import { expectUnchanged } from '../../../core/api/queries';
import { skillHireAPI, type UploadedFile } from '../../../core/api/services';
import { textOf } from '../../../core/records';
import { session } from '../../../core/session/session';
import { useAction } from '../../../core/ui/controls/useAction';
import { ask, askFor, spoken, tell } from '../../../core/ui/dialogs/browserDialogs';
import { orderKey, orderQuery } from './order';
import { type OrderStep, openOffer, penaltyFor, readPrice, rejectionsOf } from './orderRules';
import type { OrderRole, SkillHireRequest } from './records';

export interface Delivery {
  deliveryMessage: string;
  previewFiles: UploadedFile[];
  deliveryFiles: UploadedFile[];
}

type Answer = { data: unknown };
type Request = () => Promise<Answer>;

interface StepRow {
  /** The text of the button. */
  label: string | ((order: SkillHireRequest, role: OrderRole) => string);
  /** Asks what has to be asked, and gives the request; nothing when somebody changed their mind. */
  begin: (order: SkillHireRequest, delivery?: Delivery) => Request | false | undefined;
  success?: string | ((order: SkillHireRequest, answer: Answer) => string);
}

function negotiate({ id, budget = 0 }: SkillHireRequest) {
  const text = askFor(`Current budget: ${budget} USD\n\nEnter new price: `, String(budget));
  if (!text) return;
  const price = readPrice(text);
  if (price === undefined) return tell('Please enter valid amount');
  const note = askFor('Enter price note (optional): ');
  return () => skillHireAPI.negotiate(id, price, note);
}

/** The seller accepts the budget, whatever the buyer has offered since. */
function accept(order: SkillHireRequest) {
  const { id, budget = 0 } = order;
  const offer = openOffer(order, 'buyer');
  const question = ['OK to accept this Hire application?'];
  if (offer !== undefined && Number(offer) !== Number(budget)) {
    question.push(
      `⚠️ You accept the current budget of ${budget} USD, not the ${offer} USD that the Buyer offers. `,
      `To agree to ${offer} USD, send this price with "Negotiation" instead. Then the Buyer can accept it. `,
    );
  }
  return ask(question.join('\n\n')) && (() => skillHireAPI.accept(id));
}

function rejectDelivery({ id }: SkillHireRequest) {
  const reason = askFor('Enter rejection reason: ');
  return reason ? () => skillHireAPI.rejectDeliverable<unknown>(id, reason) : undefined;
}

function applyCancellation(order: SkillHireRequest) {
  const question = [
    `⚠️ Seller is working on task. If Cancel now, Need to deduct ${penaltyFor(order)} USD(50%)as penalty. `,
    'Recommend contacting the other party first. ',
    'Confirm Cancel?',
  ];
  if (!ask(question.join('\n\n'))) return;
  const reason = askFor('Enter cancel reason (optional): ');
  return () => skillHireAPI.applyCancellation<unknown>(order.id, reason);
}

/** Everything that a side can do with an order: what is asked, what is sent, and what is told of it. */
export const orderSteps: Record<OrderStep, StepRow> = {
  accept: {
    label: 'AcceptHire',
    begin: accept,
  },
  reject: {
    label: 'RejectHire',
    // Whoever dismisses the question declines all the same, without a reason.
    begin({ id }) {
      const reason = askFor('Enter rejection reason (optional):');
      return () => skillHireAPI.reject(id, reason);
    },
  },
  cancel: {
    label: 'Cancelled request',
    begin: ({ id }) => ask('OK to cancel this Hire application?') && (() => skillHireAPI.cancel(id)),
  },
  negotiate: {
    label: (_, role) => (role === 'buyer' ? 'Continue Negotiation' : 'Negotiation'),
    begin: negotiate,
    success: 'Price submitted',
  },
  acceptCounter: {
    label: (order) => `Accept New Price (${openOffer(order)}USD)`,
    begin: ({ id }) =>
      ask('OK to accept the Seller new price? USD will be locked. ') &&
      (() => skillHireAPI.acceptCounter(id)),
    success: 'New price accepted, USD locked',
  },
  deliver: {
    label: 'Submitted deliverables',
    begin({ id }, delivery) {
      if (!delivery?.deliveryMessage.trim()) return tell('Please enter delivery description');
      return () => skillHireAPI.deliver(id, delivery);
    },
    success: 'Deliverable submitted',
  },
  complete: {
    label: 'ConfirmAccepted',
    begin: ({ id }) =>
      ask('OK to accept? USD will be released to Seller. ') && (() => skillHireAPI.complete(id)),
  },
  rejectDelivery: {
    label: 'Reject',
    begin: rejectDelivery,
    success: (_, { data }) =>
      (data as { needDispute?: boolean } | null)?.needDispute
        ? 'Reached 3x rejection limit, recommend platform mediation'
        : 'Rejected, please resubmit',
  },
  applyCancellation: {
    label: 'ApplyCancel(Pay penalty)',
    begin: applyCancellation,
    success: 'Cancellation request submitted!',
  },
  acceptCancellation: {
    label: 'AcceptCancelled request',
    begin: ({ id }) =>
      ask('OK to accept cancellation request?') && (() => skillHireAPI.acceptCancellation(id)),
    success: 'Cancellation request accepted!',
  },
  applyArbitration: {
    label: 'Requested platform mediation ',
    begin: ({ id }) => ask('OKRequested platform mediation?') && (() => skillHireAPI.applyArbitration(id)),
    success: 'CSIntervene application submitted',
  },
};

interface Agreement {
  /** Grows with each new one of what somebody agrees to. */
  turn: (order: SkillHireRequest) => number;
  changed: string;
}

const price: Agreement = {
  turn: ({ negotiationHistory }) => negotiationHistory.length,
  changed: 'There is a new offer. Please look at it first.',
};

const delivery: Agreement = {
  turn: rejectionsOf,
  changed: 'This delivery has been sent back meanwhile. Please look at the order first.',
};

/** The requests for these don't say what they are about: it has to be what is on screen. */
const agreements: Partial<Record<OrderStep, Agreement>> = {
  accept: price,
  acceptCounter: price,
  complete: delivery,
  rejectDelivery: delivery,
};

/** A refusal may say why in either of two fields. */
const whyFailed = (error: unknown) =>
  (error instanceof ApiError && (error.message || textOf(error.body.error))) || detailOf(error);

/** Takes one step at a time with an order. `busy` holds the step that goes on. */
export function useOrderSteps(order: SkillHireRequest) {
  const key = orderKey(order.id);
  const { run, pending } = useAction(
    async (step: OrderStep, request: Request) => {
      const { turn, changed } = agreements[step] ?? {};
      if (turn) await expectUnchanged(orderQuery(order.id), order, turn, changed);
      return request();
    },
    {
      report: (text) => text && spoken.report(text),
      success(answer, step) {
        const { success = '' } = orderSteps[step];
        return typeof success === 'function' ? success(order, answer) : success;
      },
      // The sign-in that follows the end of a session says why it is there.
      failure: (error) => (session.getState().expired ? '' : `Operation failed: ${whyFailed(error)}`),
      reloads: [key],
    },
  );

  /** Tells whether the step was made. */
  async function take(step: OrderStep, delivery?: Delivery) {
    if (pending) return false;
    const request = orderSteps[step].begin(order, delivery);
    return request ? run(step, request) : false;
  }

  return { take, busy: pending?.[0] };
}
