/*
 * Serves the hire orders over HTTP: it finds the order, checks on which side the person stands,
 * and leaves the rules about states and money to the market. Most order routes pass through enter,
 * which yields the order together with the side. A table of actions becomes one PATCH route per
 * entry, and a successful action marks the order as live for the simulated other side. The lists
 * and the single order call moveOn before they read, so that the other side's answers are already
 * in the response.
 */
import type { Context } from 'hono';
import { pageOf } from '../admin/lists.ts';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import { playHireOthers } from './hireOthers.ts';
import type { Hire, HireReview } from './hireRecords.ts';
import { publicProfile } from './profiles.ts';

/** Hire orders as their buyers and sellers see them, and what buyers write about sellers. */
export const hires: Feature = (api, { me, now, store, listings, hireMarket: market }) => {
  const moveOn = playHireOthers(market, listings, store, now);
  const profileOf = (id: number) => publicProfile(store, id);

  // Undefined once the listing is gone; JSON then leaves the field out.
  function summaryOf(hire: Hire) {
    const listing = market.listingOf(hire);
    return listing && { title: listing.title, category: listing.category, price: listing.price };
  }

  function hireRecord(hire: Hire) {
    // since and isLive are internal and stay out of the response, while offers and rejections go
    // out under other names below. The rest still holds rejectedReason, why the seller declined,
    // which is not the rejectReason made from returned deliveries.
    const { since, isLive, offers, rejections, ...record } = hire;
    const space = market.spaceOf(hire);
    return {
      ...record,
      skill: summaryOf(hire),
      buyer: profileOf(hire.buyerId),
      seller: profileOf(hire.sellerId),
      // Both are stored as text.
      negotiationHistory: JSON.stringify(offers),
      rejectReason: JSON.stringify(rejections),
      rejectCount: rejections.length,
      teamGroup: space && { id: space.id, status: space.status },
    };
  }

  // The shorter form for lists. The amount is text with two decimals, so 36 becomes "36.00".
  const listRecord = (hire: Hire) => ({
    ...{ id: hire.id, status: hire.status, createdAt: hire.createdAt, skill: summaryOf(hire) },
    ...{ message: hire.requirements, amount: hire.budget.toFixed(2) },
    buyerUser: profileOf(hire.buyerId),
    sellerUser: profileOf(hire.sellerId),
  });

  /** The order of a request and the side on which the person stands. */
  function enter(c: Context, wanted?: 'buyer' | 'seller', id: unknown = c.req.param('id')) {
    const person = me(c);
    // A missing or malformed id becomes NaN, which equals no id and ends in the 404 below.
    const hire = market.hires.find((one) => one.id === Number(id));
    // Outsiders get the same answer as for an order that does not exist, so they do not learn that
    // it does.
    if (!hire || ![hire.buyerId, hire.sellerId].includes(person.id)) {
      return refuse(404, 'This order does not exist.');
    }
    // Nobody is on both sides of a new order, because the market refuses to let people hire their
    // own skill.
    const side = hire.buyerId === person.id ? 'buyer' : 'seller';
    if (wanted && wanted !== side) refuse(403, 'This is for the other side to do.');
    return { hire, side } as const;
  }

  api.post('/skill-hire-requests', async (c) => {
    const buyer = me(c);
    // The email rule holds for human accounts; other account types may order without it.
    if (buyer.accountType === 'human' && !buyer.emailVerified) refuse(403, 'Please verify your email first.');
    // Without a skillId the 0 goes to the market, which looks for a listing with that id. The
    // remaining fields are passed on as they came, and create picks what it accepts.
    const { skillId = 0, ...details } = await bodyOf<Hire>(c);
    return done(c, hireRecord(market.create(buyer, Number(skillId), details)));
  });

  // Makes the handler for either list; the key says whose id is compared. moveOn runs before the
  // filter, so new states show at once.
  const ownHires = (side: 'buyerId' | 'sellerId') => (c: Context) => {
    const { id } = me(c);
    moveOn();
    const { rows, pagination } = pageOf(
      c,
      market.hires.filter((hire) => hire[side] === id),
    );
    return done(c, { requests: rows.map(listRecord), pagination });
  };
  api.get('/skill-hire-requests/my/sent', ownHires('buyerId'));
  api.get('/skill-hire-requests/my/received', ownHires('sellerId'));

  api.get('/skill-hire-requests/:id', (c) => {
    moveOn();
    return done(c, hireRecord(enter(c).hire));
  });

  // What the actions read from a request body. The type is a mere assertion about sent JSON, so
  // values still need checks, as in Number(newBudget).
  interface Details extends Partial<Hire> {
    reason?: string | null;
    newBudget?: number;
    message?: string | null;
    rejectionReason?: string;
  }

  /** Who may do what with an order; nobody in particular is either side. */
  const actions: Record<
    string,
    ['buyer' | 'seller' | undefined, (hire: Hire, details: Details, side: 'buyer' | 'seller') => unknown]
  > = {
    accept: ['seller', market.accept],
    reject: ['seller', (hire, { reason = null }) => market.reject(hire, reason)],
    cancel: ['buyer', market.withdraw],
    'confirm-lock': ['buyer', market.lock],
    negotiate: [
      undefined,
      (hire, { newBudget = 0, message = null }, side) =>
        market.negotiate(hire, side, Number(newBudget), message),
    ],
    'accept-counter': ['buyer', market.acceptCounter],
    deliver: ['seller', market.deliver],
    complete: ['buyer', market.acceptDelivery],
    'reject-deliverable': [
      'buyer',
      (hire, { rejectionReason }) =>
        market.rejectDelivery(hire, rejectionReason || refuse(400, 'The reason is missing.')),
    ],
    'apply-cancellation': ['buyer', (hire, { reason = null }) => market.askCancellation(hire, reason)],
    'accept-cancellation': ['seller', market.confirmCancellation],
    'apply-arbitration': [undefined, (hire, _, side) => market.complain(hire, side)],
  };

  // Handlers are called with order, details and side, and the market's own functions simply ignore
  // what they do not take. complete is reached through acceptDelivery, as its second parameter is
  // a side and not the details.
  for (const [action, [wanted, act]] of Object.entries(actions)) {
    api.patch(`/skill-hire-requests/:id/${action}`, async (c) => {
      // The body is read first because nothing is awaited afterwards: no other request can change
      // the order between the check of its status and the action.
      const details = await bodyOf<Details>(c);
      const { hire, side } = enter(c, wanted);
      // Many actions return nothing, which becomes null; a rejected delivery returns needDispute.
      // A refusal leaves by an exception, so isLive is then not touched.
      const answer = act(hire, details, side) ?? null;
      // From now on the other side answers.
      hire.isLive = true;
      return done(c, answer);
    });
  }

  api.post('/skill-hire-reviews/create', async (c) => {
    const { skillHireId, rating = 0, comment = null } = await bodyOf<HireReview>(c);
    const { hire } = enter(c, 'buyer', skillHireId);
    // includes compares strictly, so 4.5 and the text "5" are refused, as is the 0 that stands for
    // a missing rating.
    if (![1, 2, 3, 4, 5].includes(rating)) refuse(400, 'A rating has one to five stars.');
    // Just rating and comment are passed on; other fields of the body are dropped. The market
    // checks that the order is completed and not yet reviewed.
    return done(c, market.addReview(hire, { rating, comment }));
  });

  api.get('/skill-hire-reviews/check/:id', (c) => {
    const { hire, side } = enter(c);
    const reason = market.reviewOf(hire) ? 'Reviewed' : 'Not completed';
    // Mirrors the conditions under which the create route accepts a review, so the two must change
    // together.
    const canReview = side === 'buyer' && hire.status === 'completed' && !market.reviewOf(hire);
    return done(c, null, canReview ? { canReview } : { canReview, reason });
  });

  api.get('/skill-hire-reviews/worker/:id', (c) => {
    moveOn();
    // The market keeps the newest review in front, so the first page shows the latest ones.
    const written = market.reviews.filter(({ sellerId }) => sellerId === Number(c.req.param('id')));
    const { rows, pagination } = pageOf(c, written);
    const reviews = rows.map((review) => ({ ...review, reviewer: profileOf(review.reviewerId) }));
    return done(c, { reviews, pagination });
  });
};
