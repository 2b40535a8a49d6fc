/*
 * Plays the withdrawal page through against a server mocked with msw. The tests render it with
 * `open`, override single answers through `server.use`, and read the outcome from the screen or,
 * for payouts, from the wallet the mocked platform keeps. Some call `cleanup` and then `open`
 * again to act out a second visit, which shows what outlives the page: a typed amount, a payout
 * still under way, changes to an account.
 */
import { cleanup, screen, waitFor } from '@testing-library/react';
import { http as msw } from 'msw';
import { expect, test } from 'vitest';
import { breaks, fails, losesAnswer, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { Withdraw } from './Withdraw';

/**
 * The heading is drawn once balance, accounts and history have each been answered or have failed,
 * so callers may use `getBy…` at once.
 */
async function open(who = 'Mira') {
  signInAs(who);
  const { user } = show(<Withdraw />, { at: '/withdraw' });
  await screen.findByRole('heading', { name: 'Withdraw' });
  return user;
}
const press = (name: string | RegExp) => screen.getByRole('button', { name });
const amount = () => screen.getByLabelText<HTMLInputElement>(/^Amount/);

test('a refused payout keeps what was typed, and one that went through leaves an empty form', async () => {
  const user = await open();
  await user.click(press(/^Bank ACH/));
  await user.type(amount(), '150');
  // This refusal comes with status 200, so the message alone tells it from a success.
  server.use(fails('/wallet/withdraw', 200, { message: 'Payouts rest on Sundays.' }));
  await user.click(press('Confirm withdrawal'));
  await screen.findByText('Payouts rest on Sundays.');
  await waitFor(() => expect(amount().value).toBe('150'));
  expect(press(/^Bank ACH/).getAttribute('aria-pressed')).toBe('true');

  server.resetHandlers();
  await user.click(press('Confirm withdrawal'));
  await screen.findByText('Withdrawal request submitted');
  // 150 USD less a fee of 1.20 (0.8%) leaves 148.80.
  screen.getByText('148.8 USD', { selector: 'strong' });
  expect(amount().value).toBe('');
  // Bank ACH was chosen for the payout; after the success the choice is back at PayPal.
  expect(press(/^PayPal/).getAttribute('aria-pressed')).toBe('true');
  await screen.findByText(`Balance: ${platform.wallets.balanceOf(1).balance.toFixed(2)} · Locked: 259.00`);
});

test('whoever has less than the least amount reads that', async () => {
  await open('Theo');
  expect(amount().validationMessage).toMatch(/^Withdrawals begin at 100 USD/);
});

test('while the balance cannot be read, the server decides about a payout', async () => {
  // Has to be set before `open`, because the page asks for the balance as soon as it is drawn.
  server.use(fails('/wallet/balance', 500));
  const user = await open();
  screen.getByText('Balance: — · Locked: —');
  await user.type(amount(), '150');
  await user.click(press('Confirm withdrawal'));
  await screen.findByText('Withdrawal request submitted');
});

test('accounts that could not be read are not called none', async () => {
  server.use(fails('/wallet/accounts', 500));
  await open();
  // Unread accounts are undefined, not an empty list, and the hint belongs to the empty list.
  expect(screen.queryByText('No withdrawal account yet')).toBeNull();
});

test('an amount that could be 100 or 100,000 is not paid out', async () => {
  const user = await open();
  await user.type(amount(), '100.000');
  expect(amount().validationMessage).toBe('Please enter a number like 1250');
});

/**
 * Counts what the platform booked, whatever the page says about it.
 */
const payouts = () =>
  platform.wallets.of(1).movements.filter(({ type }) => type === 'credit_withdrawal').length;

test('after a lost answer nothing is paid out before the person has seen the payouts, also on the next visit', async () => {
  let user = await open();
  const before = payouts();
  await user.type(amount(), '150');
  // The payout is booked but its answer is lost, and from then on the list of payouts breaks too,
  // so the page cannot look up what happened.
  server.use(losesAnswer('/wallet/withdraw', () => server.use(breaks('/wallet/withdrawals'))));
  await user.click(press('Confirm withdrawal'));
  await screen.findByText(/^No answer came/);
  expect(amount().value).toBe('150');
  cleanup();

  user = await open();
  expect(amount().value).toBe('150');
  // With the list still broken the page can't show the earlier payouts, so it doesn't send.
  await user.click(press('Confirm withdrawal'));
  await screen.findByText(/could not be loaded/);
  await user.click(press('Cancel'));
  server.resetHandlers();
  // Another amount asks as well.
  await user.clear(amount());
  await user.type(amount(), '120');
  await user.click(press('Confirm withdrawal'));
  // The question names the 150 USD that went unanswered and lists the payout found for it. The
  // count below is up by one: the lost request had been booked, and the second visit has sent
  // nothing yet.
  await screen.findByText(/“150.00 USD.*• 150.00 USD · PayPal/s);
  expect(payouts()).toBe(before + 1);
  await user.click(screen.getByRole('button', { name: /^Send “120.00 USD/ }));
  await screen.findByText('Withdrawal request submitted');
  expect(payouts()).toBe(before + 2);
});

test('a payout that is on its way when the page is left cannot be sent again by the next visit', async () => {
  const user = await open();
  const before = payouts();
  await user.type(amount(), '150');
  let arrive = () => {};
  const arrival = new Promise<void>((resolve) => (arrive = resolve));
  // The handler waits for `arrival` and then returns nothing, so msw passes the request on to the
  // usual handler, which books it.
  server.use(msw.post('*/api/wallet/withdraw', () => arrival));
  await user.click(press('Confirm withdrawal'));
  // Leaving before this label shows could mean leaving before the request has begun.
  await waitFor(() => press('Submitting…'));
  cleanup();

  await open();
  await user.click(press('Confirm withdrawal'));
  arrive();
  await screen.findByText('Withdrawal request submitted');
  expect(payouts()).toBe(before + 1);
});

test('changes to an account wait, and its number has to be typed again', async () => {
  let user = await open();
  // The first visit finds the stored number. Typing "!" leaves a change waiting, so the second
  // visit finds that change and an empty number.
  for (const number of ['000123456789', '']) {
    await user.click(screen.getAllByRole('button', { name: 'Edit' })[0] as HTMLElement);
    expect(screen.getByLabelText<HTMLInputElement>(/^Account number/).value).toBe(number);
    await user.type(screen.getByLabelText('Account holder name'), '!');
    cleanup();
    user = await open();
  }
});

test('an account is added, hidden while it is edited, and chosen once it is the default', async () => {
  const user = await open();
  await user.click(press('Add account'));
  await user.click(press('Save'));
  await screen.findByText('Please fill in all the details.');
  await user.selectOptions(screen.getByLabelText('Account type'), 'Venmo');
  await user.type(screen.getByLabelText('Account holder name'), 'Mira');
  await user.type(screen.getByLabelText('Venmo ID / phone'), 'mira-holt');
  await user.click(press('Add account'));
  // Pressing "Add account" again hides the form but keeps its contents; the later save succeeds
  // without typing them anew.
  expect(screen.queryByRole('button', { name: 'Save' })).toBeNull();
  await user.click(press('Add account'));
  await user.click(screen.getByLabelText('Set as default withdrawal account'));
  await user.click(press('Save'));
  await screen.findByText('Account added.');
  const added = await screen.findByRole('button', { name: /^Venmo.*mira-holt/ });
  await waitFor(() => expect(added.getAttribute('aria-pressed')).toBe('true'));
});
