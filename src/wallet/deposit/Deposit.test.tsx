/*
 * Plays whole top-ups against a simulated platform, from the typed amount through the way of
 * paying to the result, and checks both what the page says and what the wallet's movements record.
 * Tests change single answers with server.use: an error status, a lost answer or one that is held
 * back. chooseAmount and payCard take the common first steps, and paymentElements.js is imported
 * for its effects alone.
 */
import { act, cleanup, configure, screen, waitFor } from '@testing-library/react';
import { http } from 'msw';
import { afterAll, beforeAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import '../../../platform/wallet/paymentElements.js';
import { queryClient } from '../../core/api/queries';
import { fails, losesAnswer, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { balanceKey } from '../balance';
import { formatUsd } from '../money';
import { Deposit } from './Deposit';

// A return is told once and the provider's fields stand once, also where effects run twice.
beforeAll(() => configure({ reactStrictMode: true }));
afterAll(() => configure({ reactStrictMode: false }));

// With void, nothing that signInAs returns reaches Vitest, which would wait for a promise and take
// a function for a teardown.
beforeEach(() => void signInAs('Mira'));

/**
 * Waits for the button to appear, whereas figure below reads at once and needs the page to be
 * there already.
 */
const button = (name: string | RegExp) => screen.findByRole('button', { name });
/**
 * Reads the value next to its label. getByText throws when two labels match, so 'Current balance'
 * can be read only where a single one is shown, as after a return that counts as paid.
 */
const figure = (label: string) => screen.getByText(label, { selector: 'dt' }).nextSibling?.textContent;
const topUps = () =>
  platform.wallets.of(1).movements.filter(({ description }) => /^Top-up: /.test(description));

/** The second press comes before the page can be drawn anew. */
const pressTwice = (pressed: HTMLElement) =>
  act(() => {
    // A disabled button cannot stop the second click, as it is not drawn yet; the guard against
    // paying twice has to lie outside the drawing.
    pressed.click();
    pressed.click();
  });

/** Opens the page and goes on to the ways of paying. */
async function chooseAmount(amount: string, query = '') {
  // Enter submits the amount form, so this ends at the choice of a method, provided the amount is
  // accepted.
  const view = show(<Deposit />, { at: `/wallet/deposit${query}` });
  await view.user.type(await screen.findByLabelText('Amount in USD'), `${amount}{Enter}`);
  return view;
}

test('a declined card is told and nothing is credited; the next one pays the same order once', async () => {
  const { user } = await chooseAmount('1200.5');
  pressTwice(await button('Continue to payment'));
  const pay = await button('Pay US$1200.50');
  const number = screen.getByLabelText('Card number');
  // The simulated provider declines this number and takes the one typed further down.
  await user.type(number, '4111 1111 1111 2222');
  await user.click(pay);
  await screen.findByText('Payment failed, please retry');
  expect(topUps()).toEqual([]);

  // number and pay are still the elements found before the decline, so the form has to stay
  // mounted for the second try.
  await user.clear(number);
  expect(screen.queryByText('Payment failed, please retry')).toBeNull();
  await user.type(number, '4111 1111 1111 1111');
  pressTwice(pay);
  // While the payment is under way the person cannot turn to another method.
  expect(screen.getByRole<HTMLButtonElement>('button', { name: /^Choose another/ }).disabled).toBe(true);
  await screen.findByText('Top-up successful');
  // The two figures are formatted differently: 1200.5 is credited as 1,200.5 but paid as 1200.50.
  expect([figure('Credited'), figure('Paid')]).toEqual(['+US$1,200.5', 'US$1200.50']);
  screen.getByText(`${platform.wallets.balanceOf(1).balance.toFixed(2)} USD`);
  // toMatchObject also compares the length of the list, so a second credit from the double presses
  // would fail here.
  expect(topUps()).toMatchObject([{ amount: 1200.5, paymentOrderId: 'PO-2001' }]);
});

/**
 * total is the text on the button, with two decimals: '70.00' for a typed '70'.
 */
const payCard = async (user: Awaited<ReturnType<typeof chooseAmount>>['user'], total: string) => {
  await user.click(await button('Continue to payment'));
  const pay = await button(`Pay US$${total}`);
  await user.type(screen.getByLabelText('Card number'), '4111 1111 1111 1111');
  await user.click(pay);
};

test('on a phone Return after the name on the card charges nothing', async () => {
  // Set before the page is drawn, and put back through onTestFinished so that a failing test does
  // not leave it to the next ones.
  const phone = vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('iPhone');
  onTestFinished(() => phone.mockRestore());
  const { user } = await chooseAmount('70');
  await user.click(await button('Continue to payment'));
  const pay = await button('Pay US$70.00');
  await user.type(screen.getByLabelText('Card number'), '4111 1111 1111 1111');
  await user.type(screen.getByLabelText('Cardholder name'), 'Mira{Enter}');
  // An enabled button shows that the form is complete and idle; without this wait the empty list
  // could just mean that the test looked too early.
  await waitFor(() => expect(pay.matches(':enabled')).toBe(true));
  expect(topUps()).toEqual([]);
  await user.click(pay);
  await screen.findByText('Top-up successful');
});

test('a card payment without an answer is not called failed, and no other order is opened before the balance was looked at', async () => {
  const { user } = await chooseAmount('70');
  // The payment is carried out and only its answer is lost, which is why one top-up is counted at
  // the end.
  server.use(losesAnswer('/payments/intents/:id/confirm'));
  await payCard(user, '70.00');
  await screen.findByText(/may have gone through/);
  await screen.findByText(formatUsd(platform.wallets.balanceOf(1).balance));
  await user.click(await button(/^Choose another/));
  await screen.findByText(/^Your last payment has no answer yet/);
  expect(screen.queryByRole('button', { name: 'Continue to payment' })).toBeNull();
  await user.click(await button('I have checked my balance'));
  await button('Continue to payment');
  expect(topUps()).toHaveLength(1);
});

test('a payment that is under way when the page is left is shown by the next visit, and its success is told', async () => {
  const { user } = await chooseAmount('70');
  let arrive = () => {};
  const arrival = new Promise<void>((resolve) => (arrive = resolve));
  // The resolver ends without a response, so MSW passes the request on to the platform's usual
  // handler, but not before arrive() is called.
  server.use(http.post('*/api/payments/intents/:id/confirm', () => arrival));
  await payCard(user, '70.00');
  // Unmounts the page while the confirmation is still held back.
  cleanup();

  show(<Deposit />, { at: '/wallet/deposit' });
  await screen.findByText(/^Your last payment has no answer yet/);
  expect(screen.queryByLabelText('Amount in USD')).toBeNull();
  arrive();
  // The news may take longer than the second that findBy waits by default.
  await screen.findByText('Top-up successful: +US$70.00', {}, { timeout: 4000 });
  await screen.findByLabelText('Amount in USD');
});

test('a result outlives an expired session', async () => {
  // The refresh has to fail as well, or the session could be renewed and the balance asked for
  // again.
  server.use(fails('/wallet/balance', 401), fails('/auth/refresh', 401));
  const query = '?payment_intent_id=PO-1&status=SUCCEEDED';
  const { address } = show(<Deposit />, { at: `/wallet/deposit${query}` });
  // Until the balance has failed, the address would be unchanged in any case and the next check
  // would prove nothing.
  await waitFor(() => expect(queryClient.getQueryState(balanceKey)?.status).toBe('error'));
  expect(address()).toBe(`/wallet/deposit${query}`);
});

test('a payment counts that succeeds after the person has turned to another', async () => {
  const { user } = await chooseAmount('50');
  await user.click(await button(/Google Pay/));
  await user.click(await button('Continue to payment'));
  const payThere = await button('Pay with googlepay');
  await user.click(await button('Choose another payment method'));
  // The button was found before the person left, so the provider reports success for an attempt
  // that is no longer on the screen.
  act(() => payThere.click());
  await screen.findByText('Top-up successful');
  expect(figure('Credited')).toBe('+US$50');
});

test('after a return from the provider the result stands, also without a balance', async () => {
  server.use(fails('/wallet/balance', 500), fails('/payments/channels', 500));
  const query = '?payment_intent_id=PO-1&status=PENDING';
  const { user, address } = show(<Deposit />, { at: `/wallet/deposit${query}` });
  await screen.findByText('Top-up successful');
  await waitFor(() => expect(address()).toBe('/wallet/deposit'));
  // The address carries no amounts, so the result leaves out both rows.
  expect(screen.queryByText(/Credited|Paid/)).toBeNull();
  expect(figure('Current balance')).toBe('— USD');

  // Drops the failures set above, so that Retry gets the platform's real answer.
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
  // Nobody has chosen a channel yet: the first one offered counts as chosen.
  expect((await button(/Bank card/)).getAttribute('aria-pressed')).toBe('true');

  // The server's own message is expected on the page, word for word.
  server.use(fails('/payments/create-order', 400, { message: 'Not today.' }));
  await user.click(await button('Continue to payment'));
  await screen.findByText('Not today.');
});
