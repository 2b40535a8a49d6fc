/*
 * Runs both formatters over the same values: null is 0.00 to each, while undefined and 'abc' are a
 * dash to formatUsd and 0.00 to formatAmount.
 */
import { expect, test } from 'vitest';
import { formatAmount, formatUsd } from './money';

test.each([
  [1234.5, 'US$1,234.50', '1234.50'],
  [1_000_000, 'US$1,000,000.00', '1000000.00'],
  ['12', 'US$12.00', '12.00'],
  [0.1 + 0.2, 'US$0.30', '0.30'],
  [-3, 'US$-3.00', '-3.00'],
  [null, 'US$0.00', '0.00'],
  [undefined, '—', '0.00'],
  ['abc', '—', '0.00'],
])('%s reads %s, or %s', (value, usd, plain) => {
  expect([formatUsd(value), formatAmount(value)]).toEqual([usd, plain]);
});
