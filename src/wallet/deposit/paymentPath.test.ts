/*
 * Checks the three places where a provider's or platform's answer is turned into a decision: the
 * answer to a card confirmation, the order for a channel, and the address after a return. Each is
 * a plain function, so a table of inputs and results covers it.
 */
import { expect, test } from 'vitest';
import { pathOf, paymentOutcome, paymentReturn } from './paymentPath';

const bank = 'https://bank.example/3ds';
const failed = { error: 'Payment failed, please retry' };
const noLink = { error: 'Requires further verification, but could not fetch verification link' };

// The order of the checks shows here. SUCCEEDED wins over a link, while PENDING with a link leads
// to that page and counts as paid only without one. A link that is no web address still counts as
// a link, so PENDING with "javascript:" ends in an error and not in a payment. An unknown status
// without a link counts as paid.
test.each([
  [{ status: 'SUCCEEDED', next_action: { url: bank } }, { paid: true }],
  [{ status: 'CAPTURED' }, { paid: true }],
  [{ status: 'PENDING' }, { paid: true }],
  [{ status: 'SOMETHING_NEW', next_action: null }, { paid: true }],
  [{ status: 'REQUIRES_PAYMENT_METHOD' }, failed],
  [{ status: 'CANCELLED' }, failed],
  [{ status: 'FAILED' }, failed],
  [{ status: 'EXPIRED' }, failed],
  [{ status: 'REQUIRES_CUSTOMER_ACTION', next_action: {} }, failed],
  [null, failed],
  [{}, failed],
  [{ status: 'REQUIRES_CUSTOMER_ACTION', next_action: { url: bank } }, { page: bank }],
  [{ status: 'PENDING', redirect_url: bank }, { page: bank }],
  [{ status: 'REQUIRES_FURTHER_ACTION', next_action: { redirect_url: bank } }, { page: bank }],
  [{ status: 'REQUIRES_FURTHER_ACTION', next_action: {} }, noLink],
  [{ status: 'PENDING', next_action: { url: 'javascript:alert(1)' } }, noLink],
  [{ status: 'REQUIRES_FURTHER_ACTION' }, { error: 'Payment requires further verification, please retry' }],
])('the provider answers %j: %j', (answer, outcome) => expect(paymentOutcome(answer)).toEqual(outcome));

const missing = { error: 'Fetch payment parameters failed, please wait and retry' };
const intent = { intent_id: 'int_1' };

// The mock flag is looked at before the channel, so it wins even with good parameters. Any channel
// that starts with "airwallex_" gets the elements; "cash" has no path, whatever its order holds.
test.each([
  ['airwallex_card', { payParams: intent }, { elements: intent }],
  ['airwallex_new', { payParams: intent }, { elements: intent }],
  ['airwallex_card', { payParams: intent, mock: true }, { error: expect.stringMatching(/^Simulation/) }],
  ['airwallex_card', {}, missing],
  ['alipay', { payParams: bank }, { page: bank }],
  ['alipay', { payParams: 'javascript:alert(1)' }, { toast: expect.stringMatching(/^Payment link/) }],
  ['alipay', { payParams: null }, missing],
  ['wechat', { prepay_id: 'wx1' }, { toast: expect.any(String), error: expect.stringMatching(/SDK$/) }],
  ['cash', { payParams: bank }, missing],
])('an order for %s, %j, leads to %j', (channel, order, path) =>
  expect(pathOf(channel, order)).toEqual(path),
);

// A status alone says nothing: without a payment id or a return result the visit is an ordinary
// one. With an id but no status, the outcome stays open.
test.each([
  ['', undefined],
  ['?status=FAILED', undefined],
  ['?payment_intent_id=1&status=PENDING', 'paid'],
  ['?awx_return_result=success', 'paid'],
  ['?payment_intent_id=1&status=CANCELLED', 'incomplete'],
  ['?awx_return_result=cancel', 'incomplete'],
  ['?payment_intent_id=1', 'unclear'],
])('a return to "%s" is %s', (query, what) => expect(paymentReturn(query)).toBe(what));
