import { expect, test } from 'vitest';
import { plainAmount } from './plainAmount';

test.each([
  ['1,200', '1200'],
  ['1 200', '1200'],
  ['1,234,567.5', '1234567.5'],
  ['1 200,50', '1200.50'],
  ['12,50', '12.50'],
  [' 12. ', '12'],
  ['-.5', '-.5'],
  ['12abc', '12'],
  ['120 USD', '120'],
  // Could be 1.2 or 1200, 1200.5 or a typing error, 5 or 5000.
  ['1.200', undefined],
  ['1,200,50', undefined],
  ['1,2000', undefined],
  ['1 2', undefined],
  ['5k', undefined],
  ['3 万', undefined],
  ['1e3', undefined],
  ['.', undefined],
  ['$5', undefined],
])('"%s" is %s', (text, amount) => expect(plainAmount(text)).toBe(amount));
