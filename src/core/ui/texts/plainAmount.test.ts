/*
 * Pins down which typed numbers are read and which are refused as unclear, both for an amount at
 * the start of a text and for a field that holds a number alone.
 */
import { expect, test } from 'vitest';
import { plainAmount, plainNumber } from './plainAmount';

// Words may follow the amount, so "120 USD" gives 120, but a k or 万 behind it would multiply it,
// so "5k" gives nothing.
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
  ['12。5', '12.5'],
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

test.each([
  ['2,000', '2000'],
  ['1，000', '1000'],
  ['12,5', '12.5'],
  ['99。5', '99.5'],
  ['99．5', '99.5'],
  ['１２３４５６７８９０', '1234567890'],
  ['١٬٢٣٤٫٥', '1234.5'],
  ['۶۷۸۹۰', '67890'],
  ['1.2345', '1.2345'],
  ['-7', '-7'],
  // Somebody goes on typing.
  ['99。', '99'],
  ['30d', undefined],
  ["99'5", undefined],
  ['5-10', undefined],
  ['1.2.3', undefined],
  ['2,0000', undefined],
])('the field with "%s" says %s, also for money', (text, number) => {
  expect([plainNumber(text), plainNumber(text, true)]).toEqual([number, number]);
});

test('only a number of other things has three digits behind its point', () => {
  // Three digits behind a lone point could be a group of thousands, so money refuses them;
  // "1.2345" above has four and passes both ways.
  expect([plainNumber('1.200'), plainNumber('1.200', true)]).toEqual(['1.200', undefined]);
});
