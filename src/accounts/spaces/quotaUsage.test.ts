/*
 * Checks how raw token counts become the usage shown, and which answers count as usage at all.
 */
import { expect, test } from 'vitest';
import { computeQuotaUsage, isTokenUsage } from './quotaUsage';

const usage = (billable_total_tokens: unknown, effective_quota: unknown, remaining_tokens: unknown) => ({
  billable_total_tokens,
  effective_quota,
  remaining_tokens,
});

test.each([
  [usage(1500, 1000, 0), { used: 1500, effective: 1000, remaining: 0, percent: 100 }],
  [usage(250.9, '1000', -5), { used: 250, effective: 1000, remaining: 0, percent: 25 }],
  [usage(10, 0, 0), { used: 10, effective: 0, remaining: 0, percent: 0 }],
])('%o is shown as %o', (tokens, shown) => {
  // Only the boolean true caps a space, so the string 'true' gives false in each row.
  expect(computeQuotaUsage({ ...tokens, is_capped: 'true' })).toEqual({ ...shown, isCapped: false });
});

test('an answer without its numbers is no usage', () => {
  // A numeric string passes as a count; undefined, null and a negative number don't.
  expect(isTokenUsage(usage('5', 10, 5))).toBe(true);
  for (const broken of [undefined, usage(5, 10, undefined), usage(5, -1, 5), usage(null, 10, 5)]) {
    expect(isTokenUsage(broken)).toBe(false);
  }
});
