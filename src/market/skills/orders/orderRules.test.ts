/*
 * Checks the order rules, the reading of orders and the status badges without a server or a
 * screen. Most cases build an order with the helper below, which sends it through readOrder, so
 * the rules see the same cleaned shape as in the running program. Tables pair a state with the
 * expected result for each side.
 */
import { expect, test } from 'vitest';
import { readOrder } from './order';
import { openOffer, penaltyFor, penaltyOf, progressOf, readPrice, roleIn, stepsFor } from './orderRules';
import type { SkillHireRequest } from './records';
import { orderStatus } from './vocabulary';

/**
 * One id is a number and the other a text on purpose, since roleIn has to match both against a
 * viewer given as text.
 */
const order = (more: object = {}) => readOrder({ id: 7, buyerId: 1, sellerId: '2', ...more });

// The last case has an empty buyerId: without the early return for an empty viewer, the two empty
// texts would match and make a guest the buyer.
test('whoever stands on both sides is the buyer, and a guest stands on none', () => {
  const cases: [string, Partial<SkillHireRequest>, ReturnType<typeof roleIn>][] = [
    ['1', {}, 'buyer'],
    ['2', {}, 'seller'],
    ['1', { sellerId: 1 }, 'buyer'],
    ['3', {}, undefined],
    ['', { buyerId: '' }, undefined],
  ];
  for (const [viewer, more, role] of cases) expect(roleIn(order(more), viewer)).toBe(role);
});

const offer = (role: string, newBudget: number) => ({ role, newBudget, message: null });

test.each<[what: string, history: unknown, open: number | undefined]>([
  ['the newest one is the seller’s', [offer('buyer', 20), offer('seller', 25)], 25],
  ['it comes as text', JSON.stringify([offer('seller', 25)]), 25],
  ['the buyer has answered', [offer('seller', 25), offer('buyer', 20)], undefined],
  ['there is none', '[]', undefined],
  ['there is no list', null, undefined],
  ['it is an object', '{}', undefined],
  ['it cannot be read', 'seller: 25', undefined],
])('an offer may be open: %s', (_, negotiationHistory, open) => {
  // The same history is tried in two states, because an offer stays open only while the order is
  // pending.
  expect(openOffer(order({ status: 'pending', negotiationHistory }))).toBe(open);
  expect(openOffer(order({ status: 'in_progress', negotiationHistory }))).toBeUndefined();
});

// Steps are joined into one text, so their sequence is tested too, and with it that of the
// buttons. Rejection counts of 2 and 3 lie on either side of the limit for mediation, and "3"
// shows that a count may come as text. The status "constructor" guards the Object.hasOwn check in
// stepsFor: a plain lookup would find the inherited function instead of a list.
test.each<[status: string, more: object, buyer: string, seller: string]>([
  ['pending', {}, 'negotiate cancel', 'negotiate accept reject'],
  [
    'pending',
    { negotiationHistory: [offer('seller', 9)] },
    'acceptCounter negotiate cancel',
    'negotiate accept reject',
  ],
  ['pending_payment', {}, 'cancel', ''],
  ['in_progress', { rejectCount: 2 }, 'applyCancellation', 'deliver'],
  ['in_progress', { rejectCount: 3 }, 'applyCancellation applyArbitration', 'deliver applyArbitration'],
  ['delivered', {}, 'complete rejectDelivery', ''],
  ['delivered', { rejectCount: '3' }, 'applyArbitration complete rejectDelivery', 'applyArbitration'],
  ['cancellation_pending', { rejectCount: 3 }, '', 'acceptCancellation'],
  ...['accepted', 'rejected', 'cancelled', 'completed', 'disputed', 'constructor'].map(
    (status): [string, object, string, string] => [status, { rejectCount: 3 }, '', ''],
  ),
])('what can be done while an order is %s %o', (status, more, buyer, seller) => {
  const shown = order({ status, ...more });
  expect(stepsFor(shown, 'buyer').join(' ')).toBe(buyer);
  expect(stepsFor(shown, 'seller').join(' ')).toBe(seller);
  expect(stepsFor(shown, undefined)).toEqual([]);
});

// 100.50 × 0.5 is 50.25. A stored penalty of 0 counts as none, so a budget of 25 gives 12.5, while
// "10" is taken as it is.
test('a penalty is half the price, unless the server named another one', () => {
  expect(penaltyFor(order({ budget: '100.50' }))).toBe(50.25);
  expect(penaltyOf(order({ budget: 25, cancellationPenalty: 0 }))).toBe(12.5);
  expect(penaltyOf(order({ budget: 25, cancellationPenalty: '10' }))).toBe(10);
});

// cancellation_pending and accepted are known to the badges but missing from the progress steps,
// hence -1.
test('a state outside the five steps has a badge but no progress', () => {
  const seen = ['pending', 'completed', 'cancellation_pending', 'accepted'].map((status) => [
    progressOf(order({ status })),
    orderStatus(status, false).text,
  ]);
  expect(seen).toEqual([
    [0, 'Pending Review'],
    [4, 'Completed'],
    [-1, 'Pending Review'],
    [-1, 'Accepted'],
  ]);
  expect(orderStatus('pending_payment', true).text).toBe('Pending Buyer Deposit');
});

// "1,200" loses its comma and "12abc" its tail. Zero and negative amounts are refused like texts
// without a number, as a price has to be above 0.
test('a price is the amount at the start of what was typed', () => {
  expect(['12.5', '12abc', '1,200', '0', '-5', 'abc', ''].map(readPrice)).toEqual([
    ...[12.5, 12, 1200],
    ...[undefined, undefined, undefined, undefined],
  ]);
});

// A record with a url is kept unchanged, even without a name; a name without a url is not enough.
test('files come as records or as bare addresses, and what names none is left out', () => {
  const previewFiles = ['/uploads/bee.png', { url: '/uploads/hive.png' }, { name: 'lost.png' }, null, ''];
  expect(order({ previewFiles }).previewFiles).toEqual([
    { url: '/uploads/bee.png', name: 'bee.png' },
    { url: '/uploads/hive.png' },
  ]);
});
