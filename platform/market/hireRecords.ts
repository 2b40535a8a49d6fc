/*
 * Runs hire orders as a small state machine over an in-memory list, and moves the buyer's money
 * along with the states. The action functions first check the status with expect, then touch the
 * wallet or the order's fields, and finish in record, which appends to the history and sets the
 * new status. The price is frozen when work begins and released again on payment, confirmed
 * cancellation or an operator's cancel. The sample orders are loaded while the market is being
 * created, so people, wallets and listings must be filled before that. The returned functions
 * share the same lists and the same id counter.
 */
import { refuse } from '../answers.ts';
import type { Person, Store } from '../store.ts';
import { cents, splitPayment, type Wallets } from '../wallet/walletRecords.ts';
import { type HireSample, hireSamples } from './hireSamples.ts';
import { isOffered, type Listing } from './listingSamples.ts';

/**
 * One day in milliseconds: 24 * 60 * 60 * 1000.
 */
const day = 86_400_000;

interface StoredFile {
  url: string;
  name: string;
  size: number;
}

type Side = 'buyer' | 'seller';
/**
 * Actions that are missing in doers, such as confirm_lock, count as done by the system.
 */
type Doer = Side | 'system';

interface Offer {
  role: Side;
  newBudget: number;
  message: string | null;
}

interface Operation {
  action: string;
  operator_role: Doer;
  /**
   * Null when the system acted, otherwise the buyerId or sellerId of the order.
   */
  operator_id: number | null;
  content: string;
  createdAt: string;
}

/** The contract between the buyer and the seller of a listing. */
export interface Hire {
  id: number;
  skillId: number;
  buyerId: number;
  sellerId: number;
  requirements: string;
  /**
   * The price that hold freezes and complete pays out. It stays as ordered during negotiation and
   * changes when acceptCounter takes over the seller's offer.
   */
  budget: number;
  deadline: string | null;
  contact: string;
  status: string;
  /** The newest comes last, here and in the two lists below. */
  offers: Offer[];
  operations: Operation[];
  /**
   * One entry for a delivery that was sent back. The list is not emptied when work goes on, and
   * its length decides whether a dispute may be opened.
   */
  rejections: { reason: string; time: string }[];
  rejectedReason: string | null;
  deliveryMessage: string;
  previewFiles: StoredFile[];
  deliveryFiles: StoredFile[];
  cancellationReason: string | null;
  /**
   * Half of the budget, fixed when the buyer asks for cancellation; null until then.
   */
  cancellationPenalty: number | null;
  createdAt: string;
  /** When something was done about it last. */
  since: number;
  /** Something a person did here has to be answered by those who play the other side. */
  isLive: boolean;
}

export interface HireReview {
  id: number;
  skillHireId: number;
  sellerId: number;
  reviewerId: number;
  rating: number;
  comment: string | null;
  tags?: string[];
  response?: string;
  response_at?: string;
  created_at: string;
}

/** Who does what; the platform does the rest. */
const doers: Record<string, Side> = {
  create: 'buyer',
  accept_counter: 'buyer',
  reject_deliver: 'buyer',
  complete: 'buyer',
  cancel: 'buyer',
  apply_cancellation: 'buyer',
  accept: 'seller',
  accept_pending_payment: 'seller',
  reject: 'seller',
  deliver: 'seller',
  confirm_skills_cancellation: 'seller',
};

/** What led to a state. A delivery that was sent back comes in between. */
const roads: Record<string, string> = {
  pending: 'create',
  pending_payment: 'create accept_pending_payment',
  rejected: 'create reject',
  cancelled: 'create accept apply_cancellation confirm_skills_cancellation',
  in_progress: 'create accept',
  delivered: 'create accept deliver',
  completed: 'create accept deliver complete',
  cancellation_pending: 'create accept apply_cancellation',
  disputed: 'create accept',
};

/**
 * The states in which the price lies frozen in the buyer's wallet. Sample orders in one of them
 * need a hold of their own, because they did not pass through begin.
 */
const withMoney = ['in_progress', 'delivered', 'cancellation_pending', 'disputed'];

interface MarketContext {
  store: Store;
  wallets: Wallets;
  files: Map<string, File>;
  listings: Listing[];
  now: () => number;
}

/** The hire orders of all people, and each way from one state to the next, with the money that it moves. */
export function createHireMarket({ store, wallets, files, listings, now }: MarketContext) {
  // Orders and reviews draw from this one counter, so the first new id is 841. It starts above the
  // highest id that the samples name, 832, to avoid duplicates.
  let lastId = 840;
  const nextId = () => {
    lastId += 1;
    return lastId;
  };
  const time = (at = now()) => new Date(at).toISOString();
  const nameOf = (id: number) => store.people.find((person) => person.id === id)?.username ?? `User ${id}`;
  // It asks for no more than a skillId, so create can look up a listing before there is an order.
  const listingOf = ({ skillId }: Pick<Hire, 'skillId'>) => listings.find(({ id }) => id === skillId);
  // A listing can be taken out of the list while its orders live on, hence the fallback title.
  const titleOf = (hire: Hire) => listingOf(hire)?.title ?? 'Skill service';

  // New orders go to the front, while samples are appended at load.
  const hires: Hire[] = [];
  const reviews: HireReview[] = [];

  // Builds a history entry without storing it. The side follows from the action unless the caller
  // names one: 'deliver' gives the seller, 'confirm_lock' the system. An action open to both
  // sides, such as 'negotiate', needs the side passed in.
  function operation(
    hire: Hire,
    action: string,
    content = '',
    side: Doer = doers[action] ?? 'system',
    at = now(),
  ): Operation {
    // The side's name forms the key, so 'buyer' reads buyerId. The system has no such key and gets
    // null.
    const operator_id = side === 'system' ? null : hire[`${side}Id`];
    return { action, operator_role: side, operator_id, content, createdAt: time(at) };
  }

  /** Writes down what was done, and the state that it led to. */
  function record(hire: Hire, status: string, action: string, content?: string | null, side?: Doer) {
    // A side left undefined makes operation fall back to doers; a content of null becomes an empty
    // text.
    hire.operations.push(operation(hire, action, content ?? '', side));
    Object.assign(hire, { status, since: now() });
  }

  // The guard against stale requests. The code after a call counts on refuse not returning, so it
  // must stand before the first change to the order or a wallet.
  function expect(hire: Hire, ...statuses: string[]) {
    if (!statuses.includes(hire.status)) refuse(409, 'The order has changed meanwhile.');
  }

  const spaceOf = (hire: Hire) => store.spaces.find(({ hireId }) => hireId === hire.id);

  // Clearing scheduledDismissAt takes away the date that begin had set. An order that has no space
  // is left as it is.
  const archive = (hire: Hire) => {
    const space = spaceOf(hire);
    if (space) Object.assign(space, { status: 'archived', scheduledDismissAt: undefined });
  };

  // Freezes the budget under the order's id, by which release finds it again. Samples pass their
  // own date, so that the hold looks as old as the order.
  function hold(hire: Hire, frozenAt = time()) {
    // An order may cost nothing, and then there is nothing to freeze.
    if (hire.budget === 0) return;
    wallets.freeze(hire.buyerId, {
      taskId: hire.id,
      taskTitle: titleOf(hire),
      // A getter, because hold runs before record: a plain value would stay at 'pending' or
      // 'pending_payment'. Copying the object by spreading would fix the value in the same way.
      get taskStatus() {
        return hire.status;
      },
      taskBudget: hire.budget,
      amount: hire.budget,
      freezeType: 'skill_hire',
      source: 'skill_hire',
      frozenAt,
    });
  }

  const release = (hire: Hire) => wallets.release(hire.buyerId, 'skill_hire', hire.id);
  // An exact match is enough: 36 available covers a price of 36.
  const isCovered = ({ buyerId }: Hire, price: number) => wallets.of(buyerId).available >= price;

  /** The price is held, and both sides get a chat space. */
  function begin(hire: Hire, action: string) {
    // The money comes first. If freezing throws, the order keeps its old status and no chat space
    // is opened.
    hold(hire);
    record(hire, 'in_progress', action);
    // The space is to be dismissed after 30 days unless archive clears that date earlier.
    store.addSpace(hire.buyerId, titleOf(hire), {
      memberIds: [hire.buyerId, hire.sellerId],
      hireSource: 'hire',
      hireId: hire.id,
      createdAt: time(),
      scheduledDismissAt: time(now() + 30 * day),
    });
  }

  // Picks requirements, deadline, contact and budget from the details and ignores other fields, so
  // a request cannot set a status or a seller. No money is checked or held yet; that waits for the
  // seller's answer.
  function create(buyer: Person, skillId: number, details: Partial<Hire>) {
    const listing = listingOf({ skillId }) ?? refuse(404, 'This skill does not exist.');
    if (!isOffered(listing)) refuse(409, 'This skill is not offered any more.');
    if (listing.userId === buyer.id) refuse(400, 'This is your own skill.');
    if (!details.requirements) refuse(400, 'The requirements are missing.');
    const budget = cents(Number(details.budget));
    // Negated on purpose: NaN fails every comparison, so "budget < 0" would let it through. Zero
    // is a valid price here.
    if (!(budget >= 0)) refuse(400, 'This is no price.');
    const hire: Hire = {
      ...blank(nextId(), listing, buyer.id, budget),
      requirements: details.requirements,
      deadline: details.deadline ?? null,
      contact: details.contact ?? '',
      isLive: true,
    };
    record(hire, 'pending', 'create');
    // This comes after the checks, so a refused request leaves no order behind.
    hires.unshift(hire);
    return hire;
  }

  // Gives an order with its lists empty and isLive off; create and addSample overwrite what they
  // know better. The seller's id is copied from the listing, so the order still knows its seller
  // when the listing is gone. A past date affects createdAt, while since is the present moment.
  const blank = (id: number, listing: Listing, buyerId: number, budget: number, at = now()): Hire => ({
    ...{ id, buyerId, budget, skillId: listing.id, sellerId: listing.userId },
    ...{ requirements: '', deadline: null, contact: '', status: 'pending', deliveryMessage: '' },
    ...{ offers: [], operations: [], rejections: [], previewFiles: [], deliveryFiles: [] },
    ...{ rejectedReason: null, cancellationReason: null, cancellationPenalty: null },
    ...{ createdAt: time(at), since: now(), isLive: false },
  });

  // An offer is noted but leaves the budget alone, and the status stays 'pending'. Unlike create,
  // it refuses a price of zero.
  function negotiate(hire: Hire, role: Side, price: number, message: string | null) {
    expect(hire, 'pending');
    const newBudget = cents(price);
    if (!(newBudget > 0)) refuse(400, 'This is no price.');
    hire.offers.push({ role, newBudget, message });
    // With a message the entry reads "36 USD: It has eleven claims."; without one the filter drops
    // the null and leaves "38 USD".
    record(hire, 'pending', 'negotiate', [`${newBudget} USD`, message].filter(Boolean).join(': '), role);
  }

  // The last offer alone counts, so a later offer by the buyer replaces the seller's. With a
  // budget of 30 and a last seller offer of 36, the wallet must cover 36, which then becomes the
  // budget and is frozen.
  function acceptCounter(hire: Hire) {
    expect(hire, 'pending');
    const offer = hire.offers.at(-1);
    // Without offers the role is undefined, which is refused too. The return lets TypeScript know
    // that offer exists below.
    if (offer?.role !== 'seller') return refuse(409, 'The seller has made no offer.');
    if (!isCovered(hire, offer.newBudget)) {
      refuse(400, 'Insufficient balance, please top up first.', 'INSUFFICIENT_BALANCE');
    }
    // This must precede begin, because hold freezes whatever the budget is at that moment.
    hire.budget = offer.newBudget;
    begin(hire, 'accept_counter');
  }

  /** The seller agrees to the price that the order has. Another offer becomes it when the buyer accepts that. */
  function accept(hire: Hire) {
    expect(hire, 'pending');
    // A lack of money is no error here, since the seller cannot cure it. The order waits in
    // 'pending_payment' with nothing frozen until lock succeeds.
    if (isCovered(hire, hire.budget)) begin(hire, 'accept');
    else record(hire, 'pending_payment', 'accept_pending_payment');
  }

  /** An order that waits for a deposit goes on as soon as the wallet holds enough. */
  function lock(hire: Hire) {
    expect(hire, 'pending_payment');
    if (!isCovered(hire, hire.budget)) refuse(400, 'Insufficient balance, please top up first.');
    begin(hire, 'confirm_lock');
  }

  // Coverage is asked anew for each waiting order, since locking one may use up what the next
  // would need. Orders nearer the front get the money first. Testing before the call keeps lock
  // from refusing and ending the loop.
  function settleDeposits() {
    for (const hire of hires) {
      if (hire.status === 'pending_payment' && isCovered(hire, hire.budget)) lock(hire);
    }
  }

  // A missing reason stays null on the order but is an empty text in the history.
  function reject(hire: Hire, reason: string | null) {
    expect(hire, 'pending');
    hire.rejectedReason = reason;
    record(hire, 'rejected', 'reject', reason);
  }

  // Possible in the two states where no money is frozen, so there is nothing to release. Once work
  // has begun, the buyer has to go through askCancellation.
  function withdraw(hire: Hire) {
    expect(hire, 'pending', 'pending_payment');
    record(hire, 'cancelled', 'cancel');
  }

  function deliver(hire: Hire, delivery: Partial<Hire>) {
    expect(hire, 'in_progress');
    // The defaults replace missing lists by empty ones, so that an earlier delivery's files do not
    // remain beside a new text. Other fields of the request are left behind here.
    const { deliveryMessage = '', previewFiles = [], deliveryFiles = [] } = delivery;
    if (!deliveryMessage.trim()) refuse(400, 'The description is missing.');
    Object.assign(hire, { deliveryMessage, previewFiles, deliveryFiles });
    record(hire, 'delivered', 'deliver', deliveryMessage);
  }

  /** The seller is paid. */
  function complete(hire: Hire, side: Doer = 'buyer', note = '') {
    // The hold has to go before the payment, or the buyer would pay and still have the same sum
    // frozen. The status is not checked here: callers must do that first, as acceptDelivery does.
    release(hire);
    const { id: skillHireId, buyerId, sellerId, budget } = hire;
    // The buyer pays the full budget and the seller receives the part that remains after the fee.
    // The fee is noted in the metadata of both entries.
    const { fee: commission, earned: sellerPayment } = splitPayment(budget);
    const both = {
      payer: buyerId,
      payee: sellerId,
      description: titleOf(hire),
      metadata: { skillHireId, sellerPayment, commission },
    };
    wallets.move(buyerId, -budget, { ...both, type: 'skill_payment', payeeUsername: nameOf(sellerId) });
    wallets.move(sellerId, sellerPayment, { ...both, type: 'skill_reward', payerUsername: nameOf(buyerId) });
    record(hire, 'completed', 'complete', note, side);
    archive(hire);
  }

  // Takes nothing but the order, so it can serve as a request handler; complete would take the
  // second argument for a side.
  function acceptDelivery(hire: Hire) {
    expect(hire, 'delivered');
    complete(hire);
  }

  // Work resumes and the money stays frozen. After two earlier rejections the third one returns
  // needDispute: true, the same limit that complain uses.
  function rejectDelivery(hire: Hire, reason: string) {
    expect(hire, 'delivered');
    hire.rejections.push({ reason, time: time() });
    record(hire, 'in_progress', 'reject_deliver', reason);
    return { needDispute: hire.rejections.length >= 3 };
  }

  // The seller still has to confirm, and until then the full budget stays frozen. A budget of 90
  // fixes a penalty of 45.
  function askCancellation(hire: Hire, reason: string | null) {
    expect(hire, 'in_progress');
    Object.assign(hire, { cancellationReason: reason, cancellationPenalty: cents(hire.budget / 2) });
    record(hire, 'cancellation_pending', 'apply_cancellation', reason);
  }

  /** The seller gets the penalty, the buyer the rest. */
  function confirmCancellation(hire: Hire) {
    expect(hire, 'cancellation_pending');
    // The whole hold is released, and then the penalty alone leaves the buyer's wallet. Of 90
    // frozen, 45 go to the seller without a fee, and the other 45 simply stay with the buyer.
    release(hire);
    const { id: skillHireId, cancellationPenalty } = hire;
    const penalty = cancellationPenalty ?? 0;
    const details = { description: titleOf(hire), metadata: { skillHireId } };
    wallets.move(hire.buyerId, -penalty, { ...details, type: 'skill_cancellation_penalty' });
    wallets.move(hire.sellerId, penalty, { ...details, type: 'skill_cancellation_income' });
    record(hire, 'cancelled', 'confirm_skills_cancellation');
    archive(hire);
  }

  // Either side may do this, even right after the third rejection, when the order is back in
  // progress. The money stays frozen until an operator decides.
  function complain(hire: Hire, side: Side) {
    expect(hire, 'in_progress', 'delivered');
    if (hire.rejections.length < 3) refuse(409, 'Please try to agree first.');
    record(hire, 'disputed', 'apply_arbitration', '', side);
  }

  /** An operator ends the order; whatever is held goes back. */
  function cancel(hire: Hire, note = '') {
    release(hire);
    // The side must be named, because doers gives 'cancel' to the buyer.
    record(hire, 'cancelled', 'cancel', note, 'system');
    archive(hire);
  }

  /** An operator sends both sides back to work. The order's history shows this action in these words. */
  function resume(hire: Hire, note = '') {
    expect(hire, 'disputed');
    // The rejections are kept, so either side may open a dispute again without three new ones.
    record(hire, 'in_progress', 'Closed dispute', note);
  }

  const reviewOf = (hire: Hire) => reviews.find(({ skillHireId }) => skillHireId === hire.id);

  // Accepts one review for a completed order. The extra fields are spread last, so that samples
  // can replace created_at with a past date.
  function addReview(hire: Hire, written: Pick<HireReview, 'rating' | 'comment'>, more = {}) {
    expect(hire, 'completed');
    if (reviewOf(hire)) refuse(409, 'You have already written a review.');
    const { id: skillHireId, sellerId, buyerId: reviewerId } = hire;
    const review = {
      ...{ id: nextId(), skillHireId, sellerId, reviewerId, created_at: time() },
      ...written,
      ...more,
    };
    reviews.unshift(review);
    return review;
  }

  // Puts a small text file under a URL made of the order's id and the name; the same name for the
  // same order replaces the earlier file. The size is in bytes.
  function fileFor(hire: Hire, name: string): StoredFile {
    const stored = new File([`${titleOf(hire)}: ${name}`], name, { type: 'text/plain' });
    const url = `/uploads/hire-${hire.id}-${name}`;
    files.set(url, stored);
    return { url, name, size: stored.size };
  }

  const sampleFiles = (hire: Hire) => ({
    previewFiles: [fileFor(hire, 'preview.txt')],
    deliveryFiles: [fileFor(hire, 'complete.txt')],
  });

  // Rebuilds a past order without the action functions, because those would stamp everything with
  // the present time. History, rejections, delivery, hold and review are derived from the sample's
  // status and age.
  function addSample(sample: HireSample) {
    const { id = nextId(), buyer, status, daysAgo, offers = [], rejections = 0, reason, review } = sample;
    const listing = listingOf({ skillId: sample.listing });
    // A sample whose listing is not there is left out.
    if (!listing) return;
    const began = now() - daysAgo * day;
    const hire = {
      ...blank(id, listing, buyer, sample.budget ?? listing.price, began),
      ...{ status, requirements: sample.requirements, contact: sample.contact ?? '' },
      offers: offers.map(([role, newBudget, message = null]) => ({ role, newBudget, message })),
    };
    const words: Record<string, string | undefined> = {
      reject: reason,
      apply_cancellation: reason,
      deliver: 'Here is everything.',
      reject_deliver: 'Please look at the requirements again.',
    };
    // The road is cut up because offers belong between the order and the seller's answer, and
    // rejected deliveries between that answer and the rest. 'delivered' with two rejections gives
    // create, accept, two pairs of deliver and reject_deliver, then deliver: seven steps. An
    // unknown status gets 'create' alone.
    const [first = '', second, ...rest] = (roads[status] ?? 'create').split(' ');
    const steps: [action: string, content?: string, side?: Side][] = [
      [first],
      ...hire.offers.map(({ role, newBudget, message }): [string, string, Side] => [
        'negotiate',
        [`${newBudget} USD`, message].filter(Boolean).join(': '),
        role,
      ]),
      ...(second ? [[second] as [string]] : []),
      ...Array.from({ length: rejections }, () => [['deliver'], ['reject_deliver']] as [string][]).flat(),
      ...rest.map((action) => [action] as [string]),
    ];
    if (status === 'disputed') steps.push(['apply_arbitration', '', 'buyer']);
    // Spreads the steps evenly over the first half of the order's age. Seven steps in 9 days lie
    // 9/14 of a day apart, the last one about 3.9 days after the start.
    hire.operations = steps.map(([action, content = words[action], side], place) =>
      operation(hire, action, content, side, began + (place * daysAgo * day) / steps.length / 2),
    );
    // Taken from the history, so that texts and times agree in both places.
    hire.rejections = hire.operations
      .filter(({ action }) => action === 'reject_deliver')
      .map(({ content, createdAt }) => ({ reason: content, time: createdAt }));
    if (status === 'rejected') hire.rejectedReason = reason ?? null;
    if (status === 'cancellation_pending') {
      Object.assign(hire, { cancellationReason: reason, cancellationPenalty: cents(hire.budget / 2) });
    }
    // An order back in progress after a rejection also shows its last delivery.
    if (steps.some(([action]) => action === 'deliver')) {
      Object.assign(hire, { deliveryMessage: words.deliver, ...sampleFiles(hire) });
    }
    // The wallet may already hold money for this order id; freezing again would tie it up twice.
    const isHeld = wallets.heldFor(buyer, 'skill_hire', id) > 0;
    if (withMoney.includes(status) && !isHeld) hold(hire, hire.createdAt);
    hires.push(hire);
    if (!review) return;
    const [rating, comment, tags, response] = review;
    // At 80 percent of the age, after the steps, which end before the half. An order from 25 days
    // ago is reviewed 5 days ago.
    const created_at = time(began + 0.8 * daysAgo * day);
    addReview(
      hire,
      { rating, comment },
      { created_at, ...(tags && { tags }), ...(response && { response, response_at: time(now() - day) }) },
    );
  }
  for (const sample of hireSamples) addSample(sample);
  // Samples do not load in order of their review dates. ISO times in UTC sort correctly as text,
  // and addReview keeps the newest in front from here on.
  reviews.sort((one, other) => other.created_at.localeCompare(one.created_at));

  // These are closures that do not use "this", so they can be handed on singly as handlers.
  return {
    hires,
    reviews,
    create,
    negotiate,
    acceptCounter,
    accept,
    lock,
    settleDeposits,
    reject,
    withdraw,
    deliver,
    complete,
    acceptDelivery,
    rejectDelivery,
    askCancellation,
    confirmCancellation,
    complain,
    cancel,
    resume,
    addReview,
    reviewOf,
    listingOf,
    spaceOf,
    sampleFiles,
  };
}

export type HireMarket = ReturnType<typeof createHireMarket>;
