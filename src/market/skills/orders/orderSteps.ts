/*
 * Describes each step of a hire order as data and runs them all through one hook. take asks for
 * confirmation, then for a text where the step needs one, and hands both to run. There, steps that
 * agree to a price or judge a delivery are first checked against the server's current order, and
 * only then does the row's send make its request. Afterwards the outcome is reported and the
 * order's query is reloaded. A new step needs a row here as well as a place in the table of
 * orderRules.
 */
import { ApiError, detailOf, ExplainedError } from '../../../core/api/errors';
import { expectUnchanged } from '../../../core/api/queries';
import { skillHireAPI, type UploadedFile } from '../../../core/api/services';
import { textOf } from '../../../core/records';
import { session } from '../../../core/session/session';
import { useAction } from '../../../core/ui/controls/useAction';
import { ask, spoken } from '../../../core/ui/dialogs/browserDialogs';
import { type Prompt, withTyped } from '../../../core/ui/dialogs/withTyped';
import { orderKey, orderQuery } from './order';
import { type OrderStep, openOffer, penaltyFor, readPrice, rejectionsOf } from './orderRules';
import type { OrderRole, SkillHireRequest } from './records';

export interface Delivery {
  deliveryMessage: string;
  previewFiles: UploadedFile[];
  deliveryFiles: UploadedFile[];
}

/**
 * The false is there for a send that asks for something itself, as negotiate does, so a success
 * function has to test the answer before reading its data.
 */
type Answer = { data: unknown } | false;

interface StepRow {
  /** The text of the button. */
  label: string | ((order: SkillHireRequest, role: OrderRole) => string);
  /** What has to be confirmed first. */
  ask?: (order: SkillHireRequest) => string;
  /** Asks for a text next. */
  prompt?: (order: SkillHireRequest) => Omit<Prompt, 'place'>;
  /**
   * typed is null for a step without a prompt, and delivery is set only when the caller of take
   * passed one.
   */
  send: (order: SkillHireRequest, typed: string | null, delivery?: Delivery) => Promise<Answer>;
  success?: string | ((order: SkillHireRequest, answer: Answer) => string);
}

/** The seller accepts the budget, whatever the buyer has offered since. */
function questionOfAccepting(order: SkillHireRequest) {
  // Naming "buyer" makes openOffer return the buyer's price, and only if theirs is the newest
  // offer of a pending order. With a budget of 25 and an offer of 20, the warning is added.
  const { budget = 0 } = order;
  const offer = openOffer(order, 'buyer');
  const question = ['OK to accept this Hire application?'];
  // Both sides go through Number because amounts may come as text: "25" and 25 are the same price
  // and need no warning.
  if (offer !== undefined && Number(offer) !== Number(budget)) {
    question.push(
      `⚠️ You accept the current budget of ${budget} USD, not the ${offer} USD that the Buyer offers. `,
      `To agree to ${offer} USD, send this price with "Negotiation" instead. Then the Buyer can accept it. `,
    );
  }
  return question.join('\n\n');
}

/** Everything that a side can do with an order: what is asked, what is sent, and what is told of it. */
export const orderSteps: Record<OrderStep, StepRow> = {
  accept: {
    label: 'AcceptHire',
    ask: questionOfAccepting,
    send: ({ id }) => skillHireAPI.accept(id),
  },
  reject: {
    label: 'RejectHire',
    // Whoever dismisses the question declines all the same, without a reason.
    prompt: () => ({ question: 'Enter rejection reason (optional):', mayBe: 'dismissed' }),
    send: ({ id }, reason) => skillHireAPI.reject(id, reason),
  },
  cancel: {
    label: 'Cancelled request',
    ask: () => 'OK to cancel this Hire application?',
    send: ({ id }) => skillHireAPI.cancel(id),
  },
  negotiate: {
    label: (_, role) => (role === 'buyer' ? 'Continue Negotiation' : 'Negotiation'),
    prompt: ({ budget = 0 }) => ({
      question: `Current budget: ${budget} USD\n\nEnter new price: `,
      first: String(budget),
    }),
    // The price is checked before the note is asked for, so nobody writes a note for an amount
    // that is then refused: "1,200" goes on as 1200, while "0" or an empty text throws. The
    // request is sent from within the second prompt.
    async send({ id }, text) {
      const price = readPrice(text ?? '');
      if (price === undefined) throw new ExplainedError('Please enter valid amount');
      return withTyped(
        {
          question: 'Enter price note (optional): ',
          place: `price note for order ${id}`,
          mayBe: 'dismissed',
        },
        (note) => skillHireAPI.negotiate(id, price, note),
      );
    },
    success: 'Price submitted',
  },
  acceptCounter: {
    // stepsFor offers this step only while the seller's offer is open, so there is a price to
    // show.
    label: (order) => `Accept New Price (${openOffer(order)}USD)`,
    ask: () => 'OK to accept the Seller new price? USD will be locked. ',
    send: ({ id }) => skillHireAPI.acceptCounter(id),
    success: 'New price accepted, USD locked',
  },
  deliver: {
    label: 'Submitted deliverables',
    // A missing delivery and a description of mere spaces both end here, before a request is made.
    async send({ id }, _, delivery) {
      if (!delivery?.deliveryMessage.trim()) throw new ExplainedError('Please enter delivery description');
      return skillHireAPI.deliver(id, delivery);
    },
    success: 'Deliverable submitted',
  },
  complete: {
    label: 'ConfirmAccepted',
    ask: () => 'OK to accept? USD will be released to Seller. ',
    send: ({ id }) => skillHireAPI.complete(id),
  },
  rejectDelivery: {
    label: 'Reject',
    prompt: () => ({ question: 'Enter rejection reason: ' }),
    send: ({ id }, reason) => skillHireAPI.rejectDeliverable(id, reason),
    // Reads the answer to this rejection, since the order at hand still holds the count from
    // before it.
    success: (_, answer) =>
      answer && (answer.data as { needDispute?: boolean } | null)?.needDispute
        ? 'Reached 3x rejection limit, recommend platform mediation'
        : 'Rejected, please resubmit',
  },
  applyCancellation: {
    label: 'ApplyCancel(Pay penalty)',
    // penaltyFor, not penaltyOf: no cancellation has been requested yet, so the amount is worked
    // out from the budget, 12.5 for one of 25.
    ask: (order) =>
      [
        `⚠️ Seller is working on task. If Cancel now, Need to deduct ${penaltyFor(order)} USD(50%)as penalty. `,
        'Recommend contacting the other party first. ',
        'Confirm Cancel?',
      ].join('\n\n'),
    prompt: () => ({ question: 'Enter cancel reason (optional): ', mayBe: 'dismissed' }),
    send: ({ id }, reason) => skillHireAPI.applyCancellation(id, reason),
    success: 'Cancellation request submitted!',
  },
  acceptCancellation: {
    label: 'AcceptCancelled request',
    ask: () => 'OK to accept cancellation request?',
    send: ({ id }) => skillHireAPI.acceptCancellation(id),
    success: 'Cancellation request accepted!',
  },
  applyArbitration: {
    label: 'Requested platform mediation ',
    ask: () => 'OKRequested platform mediation?',
    send: ({ id }) => skillHireAPI.applyArbitration(id),
    success: 'CSIntervene application submitted',
  },
};

/**
 * Ties a step to a counter in the order. Comparing the counter on screen with the current one
 * shows whether the user is about to agree to something they haven't seen.
 */
interface Agreement {
  /** Grows with each new one of what somebody agrees to. */
  turn: (order: SkillHireRequest) => number;
  changed: string;
}

/**
 * Each offer adds an entry to the history, so 2 entries on screen against 3 now mean a newer
 * price.
 */
const price: Agreement = {
  turn: ({ negotiationHistory }) => negotiationHistory.length,
  changed: 'There is a new offer. Please look at it first.',
};

/**
 * The status can't tell two deliveries apart: after a rejection and a new delivery it is
 * "delivered" again. The number of rejections does differ.
 */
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
  // The same key as in orderQuery, so the reload after a step reaches the order that useOrder
  // shows.
  const key = orderKey(order.id);
  const { run, pending } = useAction(
    async (step: OrderStep, typed: string | null, delivery?: Delivery) => {
      // Steps without an agreement, such as cancel, get no turn and are sent without the extra
      // check.
      const { turn, changed } = agreements[step] ?? {};
      // Has to be awaited before the send, so that a failed check keeps the request from going
      // out.
      if (turn) await expectUnchanged(orderQuery(order.id), order, turn, changed);
      return orderSteps[step].send(order, typed, delivery);
    },
    {
      // An empty text means there is nothing to tell: a step without a success text, or a failure
      // after the session has expired.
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
    const { ask: question, prompt } = orderSteps[step];
    // A running step is tested first, so a second click brings up no question. Declining the
    // question ends here too, with nothing sent.
    if (pending || (question && !ask(question(order)))) return false;
    const send = (typed: string | null) => run(step, typed, delivery);
    // Holds the budget and the step as well as the order, so a prompt opened after a price change
    // has a place of its own.
    const place = `order ${order.id} at ${order.budget}, ${step}`;
    return prompt ? withTyped({ ...prompt(order), place }, send) : send(null);
  }

  // pending holds the arguments of the current run, of which the first is the step; busy is
  // undefined when nothing runs.
  return { take, busy: pending?.[0] };
}
