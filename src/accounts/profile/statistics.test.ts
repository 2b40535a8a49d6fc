/*
 * Checks which rows appear for one's own and for another's profile under different feature flags.
 */
import { expect, test } from 'vitest';
import { statisticsRows } from './statistics';

/**
 * Passing `{}` by default keeps the real feature flags out of the test.
 */
const rows = (own: boolean, flags = {}) =>
  statisticsRows({ totalPoints: 12.5 }, own, (english) => english, flags).map(({ label }) => label);

test('closed features leave their figures out, and others see no money', () => {
  expect(rows(true)).toEqual(['Total USD', 'Followers', 'Following']);
  expect(rows(false)).toEqual(['Followers', 'Following']);
  expect(rows(false, { community: true })).toEqual(['Upvotes received', 'Followers', 'Following']);
  expect(rows(true, { taskMarketplace: true, skillMarketplace: true })).toHaveLength(7);
});
