/*
 * Checks which label a value gets from a table, and the three ways to treat a value that the table
 * lacks.
 */
import { expect, test } from 'vitest';
import { labelOf } from './labels';

const labels = { paid: ['Paid', '已支付', 'ok'] } as const;

// Every plain object inherits `constructor`, so that row fails if the lookup accepts more than the
// table's own keys.
test.each([
  ['paid', undefined, { text: ['Paid', '已支付'], tone: 'ok' }],
  ['lost', undefined, undefined],
  ['lost', 'itself', { text: ['lost', 'lost'], tone: undefined }],
  ['constructor', 'itself', { text: ['constructor', 'constructor'], tone: undefined }],
  [undefined, 'itself', undefined],
  ['', 'itself', undefined],
] as const)('%s, else %s', (value, unknown, label) => {
  expect(labelOf(labels, value, unknown)).toEqual(label);
});

test('a table may read everything unknown alike', () => {
  expect(labelOf(labels, null, ['Failed', '失败', 'error']).text[0]).toBe('Failed');
});
