/*
 * Drives the credit page through the DOM against a simulated server, to show when a money form
 * keeps its text and when it empties. Each test opens a form by its quick button, fills it in and
 * then checks the fields and what reached the server. Order counts: `server.use` must come before
 * the request it changes, and `resetHandlers` brings back the default answers.
 */
import { act, screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, test } from 'vitest';
import { follow } from '../../testing/follow';
import { fails, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { CreditManagement } from './CreditManagement';

// `void` discards the result, because Vitest would call a function returned from `beforeEach` as a
// cleanup.
beforeEach(() => void signInAs('Mira'));

/**
 * Forms stay mounted while hidden and this lookup finds hidden fields too, so a placeholder must
 * be unique across the three forms.
 */
const field = (placeholder: string) => screen.getByPlaceholderText<HTMLInputElement>(placeholder);
const method = () => screen.getByLabelText<HTMLSelectElement>('Withdrawal method');
/**
 * Lookups by role skip hidden elements, so this finds the button of the open form only.
 */
const button = (name: string) => screen.getByRole<HTMLButtonElement>('button', { name });

async function open(form: string) {
  const { user } = show(<CreditManagement />, { at: '/credit-management' });
  await screen.findByText('Balance Management');
  // The first match in document order is the quick button, which stands before the tabs of the
  // same name.
  await user.click(screen.getAllByRole('button', { name: form })[0] as HTMLElement);
  return user;
}

test('a refused withdrawal keeps the form, and one without an answer is sent again only by who has seen the history', async () => {
  const user = await open('Withdraw USD');
  await user.type(field('Enter amount to withdraw'), '20.05');
  await user.selectOptions(method(), 'bank');
  // Amount and method are set, but the account is still empty, and only a note may be.
  expect(button('Confirm Withdrawal').disabled).toBe(true);
  await user.type(field('Enter payment account'), ' 021 ');
  server.use(fails('/credits/withdraw', 200, { message: 'Payouts rest on Sundays.' }));
  await user.click(button('Confirm Withdrawal'));
  await screen.findByText('Payouts rest on Sundays.');
  await waitFor(() => expect(button('Confirm Withdrawal').disabled).toBe(false));

  server.resetHandlers();
  const sent = follow('/credits/withdraw', 'lost');
  const confirm = button('Confirm Withdrawal');
  // Both clicks fall into one `act`, before React can draw the disabled button. They show that a
  // double click sends once.
  act(() => {
    confirm.click();
    confirm.click();
  });
  await screen.findByText(/^No answer came/);
  await waitFor(() => expect(button('Confirm Withdrawal').disabled).toBe(false));
  await user.click(button('Confirm Withdrawal'));
  await screen.findByText('• 20.05 USD', { exact: false });
  await user.click(button('Send again'));
  await waitFor(() => expect(field('Enter payment account').value).toBe(''));
  expect(method().value).toBe('alipay');
  const body = { amount: 20.05, paymentMethod: 'bank', account: ' 021 ' };
  // One body for the double click and one for 'Send again'; the click in between only brought up
  // the question. The spaces in the account arrive as typed.
  expect(sent).toEqual([body, body]);
});

test('what was sent leaves an empty form, also when the balance cannot be loaded', async () => {
  server.use(fails('/credits/balance', 500));
  const user = await open('Transfer USD');
  const recipient = field("Enter recipient's username or email");
  await user.type(recipient, 'Jun');
  await user.type(field('PleaseEnterTransferAmount'), '0.001');
  // Three amounts in the first card and four in the second; the details are not drawn while the
  // transfer tab is open.
  expect(screen.getAllByText('—')).toHaveLength(7);
  await user.click(button('ConfirmTransfer'));
  await waitFor(() => expect(recipient.value).toBe(''));
  // An amount below a cent must arrive unrounded.
  expect(platform.wallets.of(2).movements[0]).toMatchObject({ amount: 0.001, counterpartyName: 'Mira' });
  await user.click(button('History'));
  screen.getByText('To Jun');
});
