import { act, configure, screen, waitFor } from '@testing-library/react';
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import '../../../platform/paymentElements.js';
import { fails, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { Deposit } from './Deposit';

// A return is told once and the provider's fields stand once, also where effects run twice.
beforeAll(() => configure({ reactStrictMode: true }));
afterAll(() => configure({ reactStrictMode: false }));

beforeEach(() => void signInAs('Mira'));

const button = (name: string | RegExp) => screen.findByRole('button', { name });
const figure = (label: string) => screen.getByText(label, { selector: 'dt' }).nextSibling?.textContent;
const topUps = () =>
  platform.wallets.of(1).movements.filter(({ description }) => /^Top-up: /.test(description));

/** The second press comes before the page can be drawn anew. */
const pressTwice = (pressed: HTMLElement) =>
  act(() => {
    pressed.click();
    pressed.click();
  });

/** Opens the page and goes on to the ways of paying. */
async function chooseAmount(amount: string, query = '') {
  const view = show(<Deposit />, { at: `/wallet/deposit${query}` });
  await view.user.type(await screen.findByLabelText('Amount in USD'), `${amount}{Enter}`);
  return view;
}

test('a declined card is told and nothing is credited; the next one pays the same order once', async () => {
  const { user } = await chooseAmount('1200.5');
  pressTwice(await button('Continue to payment'));
  const pay = await button('Pay US$1200.50');
  const number = screen.getByLabelText('Card number');
  await user.type(number, '4111 1111 1111 2222');
  await user.click(pay);
  await screen.findByText('Payment failed, please retry');
  expect(topUps()).toEqual([]);

  await user.clear(number);
  await user.type(number, '4111 1111 1111 1111');
  pressTwice(pay);
  expect(screen.getByRole<HTMLButtonElement>('button', { name: /^Choose another/ }).disabled).toBe(true);
  await screen.findByText('Top-up successful');
  expect([figure('Credited'), figure('Paid')]).toEqual(['+US$1,200.5', 'US$1200.50']);
  screen.getByText(`${platform.wallets.balanceOf(1).balance.toFixed(2)} USD`);
  expect(topUps()).toMatchObject([{ amount: 1200.5, paymentOrderId: 'PO-2001' }]);
});

test('a payment counts that succeeds after the person has turned to another', async () => {
  const { user } = await chooseAmount('50');
  await user.click(await button(/Google Pay/));
  await user.click(await button('Continue to payment'));
  const payThere = await button('Pay with googlepay');
  await user.click(await button('Choose another payment method'));
  act(() => payThere.click());
  await screen.findByText('Top-up successful');
  expect(figure('Credited')).toBe('+US$50');
});

test('after a return from the provider the result stands, also without a balance', async () => {
  server.use(fails('/wallet/balance', 500), fails('/payments/channels', 500));
  const query = '?payment_intent_id=PO-1&status=PENDING';
  const { user, address } = show(<Deposit />, { at: `/wallet/deposit${query}` });
  await screen.findByText('Top-up successful');
  expect(address()).toBe('/wallet/deposit');
  expect([figure('Credited'), figure('Paid')]).toEqual(['+US$0', 'US$0']);
  expect(figure('Current balance')).toBe('0.00 USD');

  server.resetHandlers();
  await user.click(await button('Retry'));
  const { balance } = platform.wallets.balanceOf(1);
  await waitFor(() => expect(figure('Current balance')).toBe(`${balance.toFixed(2)} USD`));
});

test('an incomplete payment is told where the next one begins', async () => {
  server.use(fails('/payments/channels', 500));
  const { user } = await chooseAmount('50', '?awx_return_result=cancel');
  screen.getByText('Payment incomplete, please retry');
  await screen.findByText('No available payment channels, please contact admin');
  server.resetHandlers();
  await user.click(await button('Retry'));
  expect((await button(/Bank card/)).getAttribute('aria-pressed')).toBe('true');

  server.use(fails('/payments/create-order', 400, { message: 'Not today.' }));
  await user.click(await button('Continue to payment'));
  await screen.findByText('Not today.');
});
