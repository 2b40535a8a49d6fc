/*
 * Checks bonusOf where campaigns overlap and at their ends: 100 fits both, and the first one
 * listed gives 10, not 20.
 */
import { expect, test } from 'vitest';
import { bonusOf } from './rechargeCampaigns';

const campaigns = [
  { id: 1, min_amount: 100, max_amount: 499, bonus_percentage: 10 },
  { id: 2, min_amount: 50, max_amount: 1000, bonus_percentage: 20 },
];

test.each([
  [100, 10],
  [333, 33],
  [499, 49],
  [50, 10],
  [1000, 200],
  [1001, 0],
  [0, 0],
])('%i dollars earn %i', (amount, bonus) => {
  expect(bonusOf(amount, campaigns)).toBe(bonus);
});
