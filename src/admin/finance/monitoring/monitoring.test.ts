/*
 * Pins the words that the monitoring console writes for one record: its signed amount, its label,
 * its note and its two parties. Each case calls the pure functions directly, without server or
 * page.
 */
import { expect, test } from 'vitest';
import {
  compact,
  type MonitoredTransaction,
  movementLabel,
  partiesOf,
  transactionNote,
  withSign,
} from './monitoring';

// The limit looks at the signed value, so -25,000 is written in full. A missing amount reads as a
// gain of 0.
test.each([
  [10_000, '+1.0万'],
  ['123456', '+12.3万'],
  [9999.99, '+9999.99'],
  [-25_000, '-25000.00'],
  [undefined, '+0.00'],
])('%s reads %s', (amount, text) => {
  expect(withSign(amount, compact).text).toBe(text);
});

// The last case is a key that plain objects inherit: a bare lookup would return a function instead
// of the text.
test.each<[Partial<MonitoredTransaction>, label: string, note: string]>([
  [{ businessType: 'task', type: 'expense', businessId: 7 }, 'task支出', 'taskID: 7'],
  [{ businessType: 'task', type: 'freeze' }, 'task收入', '-'],
  [{ businessType: 'skill_hire', type: 'income', businessId: 8 }, '技能收入', '雇佣订单ID: 8'],
  [{ businessType: 'recharge', metadata: { paymentMethod: 'alipay' } }, 'recharge', 'recharge方式: alipay'],
  [{ businessType: 'recharge', businessId: 9, metadata: null }, 'recharge', 'recharge'],
  [{ businessType: 'invite_reward', type: 'freeze', businessId: 9 }, '冻结', 'ID: 9'],
  [{ type: 'constructor' }, 'constructor', '-'],
])('%o is %s with the note %s', (transaction, label, note) => {
  expect([movementLabel({ id: 1, ...transaction }), transactionNote({ id: 1, ...transaction })]).toEqual([
    label,
    note,
  ]);
});

test('the parties have other names in the ledger', () => {
  const [one, other] = [{ username: 'Ada', email: 'a@x' }, { email: 'b@x' }];
  expect(partiesOf({ id: 1, source: 'ledger', user: one, counterparty: null })).toEqual(['Ada <a@x>', '-']);
  expect(partiesOf({ id: 1, payerUser: other, payeeUser: one })).toEqual(['-', 'Ada <a@x>']);
});
