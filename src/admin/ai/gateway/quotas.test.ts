/*
 * Checks the sums behind the quota forms: chat windows, units there and back, and batch names.
 */
import { expect, test } from 'vitest';
import { bodyOf, chatWindowsFromMonth, formatWan, formOf, newBatchId } from './quotas';

// 1,000,000 × 7 / 30 is cut to 233,333, and a fifth of that to 46,666.
test('a month of 1,000,000 tokens leaves 23.3 万 for a week and 4.7 万 for five hours', () => {
  const { week, fiveHours } = chatWindowsFromMonth(1_000_000);
  expect([formatWan(week), formatWan(fiveHours)]).toEqual(['23.3 万', '4.7 万']);
});

// 3600 seconds become 60 minutes and return as 3600; the missing single limit becomes 5 minutes,
// so 300. A freeFirst of 1 isn't true itself and returns as false.
test.each([
  ['speech', 3600, {}, { monthlyUnits: 3600, limits: { maxSingleSec: 300 } }],
  ['speech', '7200', { maxSingleSec: 600 }, { monthlyUnits: 7200, limits: { maxSingleSec: 600 } }],
  ['video', 10, undefined, { monthlyUnits: 10, limits: { maxDurationSec: 6, maxResolution: '768P' } }],
  ['search', 0, { freeFirst: 1 }, { monthlyUnits: 0, limits: { freeFirst: false } }],
  ['image', 200, undefined, { monthlyUnits: 200 }],
  ['chat', 25_000, undefined, { monthlyUnits: 25_000 }],
])('a quota of %s goes back in the units that it came in', (capability, monthly_units, limits, body) => {
  const form = formOf({ plan: 'pro', capability, monthly_units, limits: limits as object });
  expect(bodyOf(capability, form)).toEqual(body);
});

test('a batch has a name of ten characters', () => {
  expect(newBatchId()).toMatch(/^[a-z0-9]{10}$/);
});
