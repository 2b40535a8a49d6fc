/*
 * Pins down how a raw record is put into words: its label, amount, reference, status, parties,
 * details and place in the order. The functions are called directly with small records, without a
 * page or a server. Most cases are tables of a record and what it should read as, with the English
 * text taken as the first of each pair.
 */
import { expect, test } from 'vitest';
import { textIn } from '../../core/session/texts';
import {
  isGain,
  sortTransactions,
  type TransactionRecord,
  transactionCategory,
  transactionDetails,
  transactionLabel,
  transactionParties,
  transactionSign,
  transactionStatus,
} from './transactionRecord';
import { transactionReference } from './transactionReference';

// Business and type together come first, then the business alone, then the type: "recharge
// penalty" has no words, so "recharge" makes it a top-up. "credit-recharge" is respelled with an
// underscore, but "skill-hire" isn't and stays unknown. An unlisted type is red only if it
// contains "penalty".
test.each<[TransactionRecord, label: string, tone: string | undefined]>([
  [{ type: 'expense', businessType: 'task' }, 'Task expense', undefined],
  [{ type: 'freeze', businessType: 'skill_hire' }, 'Skill frozen', undefined],
  [{ type: 'penalty', businessType: 'recharge' }, 'Top-up', 'info'],
  [{ type: 'income', businessType: 'task_cancellation' }, 'Cancellation income', 'ok'],
  [{ type: 'freeze', businessType: 'task' }, 'Frozen', undefined],
  [{ type: 'debit' }, 'Expense', undefined],
  [{ type: 'credit-recharge' }, 'Top-up', 'info'],
  [{ type: 'skill-hire' }, 'Unknown type', 'neutral'],
  [{ type: 'recharge' }, 'Unknown type', 'ok'],
  [{ type: 'odd_penalty' }, 'Unknown type', 'error'],
  [{}, 'Unknown type', 'neutral'],
])('%o is a movement of the kind "%s"', (record, label, tone) => {
  const { text, tone: shown } = transactionLabel(record);
  expect([text[0], shown]).toEqual([label, tone]);
});

// The sign comes from the type, never from the amount: a refund of -35 reads +35.00. A top-up has
// no sign, and an amount that is no number reads as zero. Cancellation income has a plus but isn't
// shown as a gain.
test.each<[TransactionRecord, amount: string, gain: boolean]>([
  [{ type: 'refund', amount: '-35' }, '+35.00', true],
  [{ type: 'debit', amount: 4 }, '-4.00', false],
  [{ type: 'cancellation_income', amount: 2 }, '+2.00', false],
  [{ type: 'credit_recharge', amount: 50 }, '50.00', false],
  [{ type: 'income', amount: 'much' }, '+0.00', true],
])('%o reads %s', (record, amount, gain) => {
  expect([transactionSign(record), isGain(record)]).toEqual([amount, gain]);
});

// Ledger types go by their business, the others by their own type. The order of the ids counts:
// the refund takes task 7 from the metadata before its reference "R", while a purchase doesn't
// look at the reference at all.
test.each<[TransactionRecord, label: string, value: string]>([
  [{ type: 'income', businessType: 'task', businessId: 9 }, 'Task ID', 'task #9'],
  [{ type: 'income', businessType: 'task' }, 'Business ID', 'N/A'],
  [{ type: 'expense', businessType: 'transfer' }, 'Transfer', 'N/A'],
  [{ type: 'debit', businessType: 'withdrawal', businessId: 3 }, 'Withdrawal', 'Withdrawal request'],
  [{ type: 'refund', metadata: { taskId: 7 }, reference: 'R' }, 'Related Task', 'task #7'],
  [{ type: 'skill_earning', metadata: { orderId: 5 } }, 'Hire Order No', 'Order #5'],
  [{ type: 'credit_purchase', reference: 'R' }, 'Recharge Order No', 'N/A'],
  [
    { type: 'credit_withdrawal', reference: 'R', metadata: { orderNumber: 'W1' } },
    'Withdrawal Order No',
    'W1',
  ],
  [{ type: 'credit_sale', reference: 'R' }, 'Reference ID', 'R'],
])('%o belongs to "%s" %s', (record, label, value) => {
  const reference = transactionReference(record);
  expect([reference.label[0], reference.value[0]]).toEqual([label, value]);
});

test('a missing status has a word, and an unknown one is that of what is done', () => {
  const read = (record: TransactionRecord) => transactionStatus(record).text[0];
  expect(read({ type: 'credit_purchase' })).toBe('Pending');
  expect(read({ type: 'refund' })).toBe('Completed');
  // "settled" isn't in the list of statuses, so the fallback applies.
  expect(read({ status: 'settled' })).toBe('Completed');
  // This type is listed but has no category.
  expect(transactionCategory({ type: 'skill_reward' })[0]).toBe('Other');
});

// A user is "Me" only without a username in the record. A counterparty pays where the sign is plus
// and receives where it is minus; its name comes from the record alone, so user 2 stays "User #2"
// although `names` has Jun. A refund isn't a ledger type, so its counterparty isn't placed.
test.each<[TransactionRecord, payer: string | undefined, payee: string | undefined]>([
  [{ payer: 1, payee: 2 }, 'Me', 'Jun (2)'],
  [{ payer: '1', payerUsername: 'Mira', payee: 9 }, 'Mira (1)', 'User #9'],
  [{ type: 'debit', counterpartyId: 2 }, undefined, 'User #2'],
  [{ type: 'income', counterpartyId: 2, counterpartyName: 'Jun' }, 'Jun', undefined],
  [{ type: 'refund', counterpartyId: 2 }, undefined, undefined],
])('%o is between %s and %s', (record, payer, payee) => {
  const options = { me: '1', names: { 1: 'Mira', 2: 'Jun' }, t: textIn('en') };
  expect(transactionParties(record, options)).toEqual({ payer, payee });
});

test('only details with a value are told', () => {
  const metadata = { refundAmount: '35.5', budget: 60, penalty: 0, taskTitle: '', colour: 'red' };
  // The order is that of the rows in the code, not of the metadata, so the budget precedes the
  // refund. Zero and empty text are left out, as is "colour", which has no row.
  expect(transactionDetails({ metadata }).map(({ value }) => value)).toEqual(['60', '+35.5']);
  expect(transactionDetails({})).toEqual([]);
});

// By date the rows stay as the server sent them. By amount the sizes are 20, 30 and 0, the missing
// one counting as zero. By type the words decide: Frozen, Refund, Transfer.
test.each([
  ['date', '1 2 3'],
  ['amount', '2 1 3'],
  ['type', '3 1 2'],
])('rows are ordered by %s', (by, order) => {
  const rows = [
    { id: 1, type: 'refund', amount: 20 },
    { id: 2, type: 'transfer', amount: '-30' },
    { id: 3, type: 'freeze' },
  ];
  expect(
    sortTransactions(rows, by, 'en')
      .map(({ id }) => id)
      .join(' '),
  ).toBe(order);
});
