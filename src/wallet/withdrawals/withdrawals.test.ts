/*
 * Checks the rules for fees, filters and account texts as plain functions, with no server or
 * screen. Rates pass from the level table through the preview to the formatted text, so a row
 * fails if any of these steps changes.
 */
import { expect, test } from 'vitest';
import { textIn } from '../../core/session/texts';
import { formatAmount } from '../money';
import { accountInForm, accountSummary, emptyAccountForm } from './withdrawalAccounts';
import { feeRateOf, percent, previewFee } from './withdrawalFees';
import { chargedPercent, destinationOf, isListed } from './withdrawals';

// Fee and net are formatted separately: 105 at 0.009 gives 0.945 and 104.055, expected as 0.94 and
// 104.06. Level 8 is not in the table and pays the first rate.
test.each([
  ['100', 1, '1.0%', '1.00', '99.00'],
  ['150', 2, '0.9% Junior', '1.35', '148.65'],
  ['105', 2, '0.9% Junior', '0.94', '104.06'],
  ['250', 4, '0.7% Advanced', '1.75', '248.25'],
  ['1000', 6, '0.5% Expert', '5.00', '995.00'],
  ['100', 8, '1.0%', '1.00', '99.00'],
  ['', 1, '1.0%', '0.00', '0.00'],
])('%s dollars at level %i cost %s', (typed, level, shown, fee, net) => {
  const { rate, name = '' } = feeRateOf(level);
  const preview = previewFee(typed, rate);
  expect(`${percent(rate)}% ${name}`.trim()).toBe(shown);
  expect([formatAmount(preview.fee), formatAmount(preview.net)]).toEqual([fee, net]);
});

// A rate from the server wins over the fee, which would make 5.0 in the first row. A rate of 0
// counts as missing, so 1.50 of 150.00 gives 1.0.
test.each([
  [{ feeRate: 0.009, fee: 5, amount: 100 }, '0.9'],
  [{ feeRate: 0, fee: '1.50', amount: '150.00' }, '1.0'],
  [{ amount: 150 }, '0.0'],
  [{ fee: 1 }, '0'],
])('%o was charged %s per cent', (request, shown) => {
  expect(chargedPercent(request)).toBe(shown);
});

// Unreadable JSON and a parsed null both leave out the number; an unknown type counts as a bank.
test.each([
  ['venmo', '{"accountNumber":"mira-holt"}', 'Venmo ****holt'],
  ['ach', 'null', 'Bank ACH'],
  ['wise', 'no JSON', 'Bank ACH'],
  ['paypal', undefined, 'PayPal'],
])('a payout by %s with the account %s goes to "%s"', (accountType, accountInfo, shown) => {
  expect(destinationOf({ accountType, accountInfo })[0]).toBe(shown);
});

test.each([
  ['pending', 'all pending'],
  ['paid', 'all approved'],
  ['rejected', 'all rejected'],
  ['frozen', 'all'],
])('a request that is %s is found under %s', (status, shown) => {
  const filters = ['all', 'pending', 'approved', 'rejected'] as const;
  expect(filters.filter((filter) => isListed({ status }, filter)).join(' ')).toBe(shown);
});

test('the routing number is kept with the name of the bank, which only bank accounts have', () => {
  const form = { ...emptyAccountForm, routingNumber: '021000021' };
  expect(accountInForm(form).bankName).toBe('021000021');
  expect(accountInForm({ ...form, bankName: 'Harbor ' }).bankName).toBe('021000021 Harbor ');
  expect(accountInForm({ ...form, accountType: 'venmo' }).bankName).toBeNull();
});

// Without a bank name, its two surrounding spaces remain.
test.each([
  [{ accountType: 'ach' }, 'Mira (ACH:  ****6789)'],
  [{ accountType: 'venmo' }, 'Mira (Venmo: 123456789)'],
  [{ accountType: 'wise', accountName: '' }, 'Unknown ****6789'],
])('the account %o reads %s', (account, shown) => {
  // The row is spread last so that its empty name replaces Mira.
  const whole = { id: 1, accountName: 'Mira', accountNumber: '123456789', ...account };
  expect(accountSummary(whole, textIn('en'))).toBe(shown);
});
