/*
 * Pins the sign of ledger amounts and the names of their kinds.
 */
import { expect, test } from 'vitest';
import { type AdminLedgerEntry, ledgerTypeLabel, signedAmount } from './userLedger';

// The description alone can turn a transfer negative. A missing amount becomes -0 in an expense
// and must still read without a sign.
test.each<[Partial<AdminLedgerEntry>, string]>([
  [{ type: 'withdraw', amount: '100' }, '+100.00'],
  [{ type: 'withdraw', amount: -100 }, '-100.00'],
  [{ type: 'expense', amount: 9.5 }, '-9.50'],
  [{ type: 'expense', amount: -9.5 }, '-9.50'],
  [{ type: 'transfer', amount: 5, description: '团队支出' }, '-5.00'],
  [{ type: 'expense' }, '0.00'],
])('%o reads %s', (entry, text) => {
  expect(signedAmount({ createdAt: '', ...entry }).text).toBe(text);
});

// 'constructor' exists on every plain object, so a lookup without the own-property check would
// find a function.
test('a kind without a name shows itself', () => {
  expect(['refund', 'platform_fee', 'constructor', ''].map(ledgerTypeLabel)).toEqual([
    '退款',
    'platform_fee',
    'constructor',
    '未知',
  ]);
});
