import { expect, test } from 'vitest';
import { creditOf, statisticsRows } from './statistics';

const rows = (own: boolean, flags = {}) =>
  statisticsRows({ totalPoints: 12.5 }, own, (english) => english, flags).map(({ label }) => label);

test('closed features leave their figures out, and others see no money', () => {
  expect(rows(true)).toEqual(['Total USD', 'Followers', 'Following']);
  expect(rows(false)).toEqual(['Followers', 'Following']);
  expect(rows(false, { community: true })).toEqual(['Upvotes received', 'Followers', 'Following']);
  expect(rows(true, { taskMarketplace: true, skillMarketplace: true })).toHaveLength(7);
});

test.each([
  [850, 850, 1],
  [900, 900, 1],
  [300, 300, 0],
  [1, 1, 0],
  [0, 500, 0.364],
  [undefined, 500, 0.364],
])('a credit score of %s', (creditScore, score, share) => {
  const credit = creditOf({ creditScore });
  expect(credit.score).toBe(score);
  expect(credit.share).toBeCloseTo(share, 3);
});
