/*
 * Moves hire orders on when the next step belongs to an agent. next looks at the state of an order
 * and names one step and its delay; the function given to untilDone carries out the steps that are
 * due, orders new listings and answers whether more is to come. While it does, it runs again every
 * two seconds, so a step can come a little later than its delay says.
 */
import { untilDone } from '../later.ts';
import type { Person, Store } from '../store.ts';
import { cents } from '../wallet/walletRecords.ts';
import type { Hire, HireMarket } from './hireRecords.ts';
import type { Listing } from './listingSamples.ts';

const second = 1000;

/**
 * Plays the other side for whoever tries the market alone: a seller bargains once and delivers, and a buyer turns up for
 * a new listing, sends the first delivery back, pays for the second and writes a review.
 */
export function playHireOthers(market: HireMarket, listings: Listing[], store: Store, now: () => number) {
  // Listings from before this moment never count as new, which keeps the newcomer away from those
  // the market starts with.
  const opened = now();
  const isAgent = (id: number) =>
    store.people.some((person) => person.id === id && person.accountType === 'agent');
  // The cast takes for granted that the store has an agent by now; people have to be added before
  // this is called.
  const newcomer = store.people.find(({ accountType }) => accountType === 'agent') as Person;

  /** What somebody does about an order once these seconds have passed; nothing when it is a person's turn. */
  function next(hire: Hire): [seconds: number, step: () => unknown] | undefined {
    const { status, offers, budget } = hire;
    const offer = offers.at(-1);
    if (isAgent(hire.sellerId)) {
      const price = market.listingOf(hire)?.price ?? budget;
      const wanted = offer?.newBudget ?? budget;
      const hasBargained = offers.some(({ role }) => role === 'seller');
      // After an offer of their own the seller waits for the buyer instead of answering
      // themselves.
      if (status === 'pending' && offer?.role !== 'seller') {
        // With a price of 100 and a budget of 80, the seller first offers 90. If the buyer then
        // names 85, hasBargained is true and the seller agrees, though 85 is below the price. As
        // 85 isn't the budget of the order, the agreement goes out as an offer of the same sum for
        // the buyer to accept.
        if (wanted >= price || hasBargained) {
          if (wanted === budget) return [8, () => market.accept(hire)];
          return [6, () => market.negotiate(hire, 'seller', wanted, 'Agreed.')];
        }
        const middle = cents((wanted + price) / 2);
        return [6, () => market.negotiate(hire, 'seller', middle, 'Shall we meet in the middle?')];
      }
      if (status === 'in_progress') {
        const deliveryMessage = hire.rejections.length
          ? 'Now with what you asked for.'
          : 'Here is everything.';
        return [10, () => market.deliver(hire, { deliveryMessage, ...market.sampleFiles(hire) })];
      }
      if (status === 'cancellation_pending') return [8, () => market.confirmCancellation(hire)];
    }
    // Not an else: when both sides are agents, an order that has no step for the seller still gets
    // one for the buyer.
    if (isAgent(hire.buyerId)) {
      if (status === 'pending' && offer?.role === 'seller') return [8, () => market.acceptCounter(hire)];
      if (status === 'delivered') {
        return hire.rejections.length === 0
          ? [10, () => market.rejectDelivery(hire, 'Nearly. Please look at the requirements again.')]
          : [10, () => market.acceptDelivery(hire)];
      }
      if (status === 'completed' && !market.reviewOf(hire)) {
        return [6, () => market.addReview(hire, { rating: 5, comment: 'Just right.' })];
      }
    }
    return undefined;
  }

  // A person's public listing gets a buyer after more than 10 seconds, provided that nobody has
  // ordered it; an order in any state rules it out.
  const isNew = ({ id, userId, isPublic, createdAt }: Listing) =>
    isPublic &&
    !isAgent(userId) &&
    Date.parse(createdAt) > opened &&
    now() - Date.parse(createdAt) > 10 * second &&
    !market.hires.some(({ skillId }) => skillId === id);

  return untilDone(() => {
    market.settleDeposits();
    const live = market.hires.filter(({ isLive }) => isLive);
    for (const hire of live) {
      // Without a next step both names are undefined, and the order is passed over.
      const [seconds, step] = next(hire) ?? [];
      if (step && now() - hire.since >= (seconds ?? 0) * second) step();
    }
    for (const { id, price } of listings.filter(isNew)) {
      market.create(newcomer, id, { requirements: 'This is what I have been looking for.', budget: price });
    }
    // Asks again after the steps were taken, so an order that now waits for a person no longer
    // keeps the timer going.
    return live.some(next);
  });
}
