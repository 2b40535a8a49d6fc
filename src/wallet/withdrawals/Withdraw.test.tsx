import { screen, waitFor } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import { fails, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { Withdraw } from './Withdraw';

async function open() {
  signInAs('Mira');
  const { user } = show(<Withdraw />, { at: '/withdraw' });
  await screen.findByRole('heading', { name: 'Withdraw' });
  return user;
}
const press = (name: string | RegExp) => screen.getByRole('button', { name });
const amount = () => screen.getByLabelText<HTMLInputElement>(/^Amount/);

test('a refused payout keeps what was typed, and one whose answer got lost is not sent again', async () => {
  const user = await open();
  await user.click(press(/^Bank ACH/));
  await user.type(amount(), '150');
  server.use(fails('/wallet/withdraw', 200, { message: 'Payouts rest on Sundays.' }));
  await user.click(press('Confirm withdrawal'));
  await screen.findByText('Payouts rest on Sundays.');
  await waitFor(() => expect(amount().value).toBe('150'));
  expect(press(/^Bank ACH/).getAttribute('aria-pressed')).toBe('true');

  server.resetHandlers();
  server.use(
    http.post('*/api/wallet/withdraw', async ({ request }) => {
      await platform.fetch(request);
      return HttpResponse.error();
    }),
  );
  await user.click(press('Confirm withdrawal'));
  await screen.findByText('Withdrawal request submitted');
  screen.getByText('148.80 USD', { selector: 'strong' });
  expect(amount().value).toBe('');
  expect(press(/^PayPal/).getAttribute('aria-pressed')).toBe('true');
  await screen.findByText(`Balance: ${platform.wallets.balanceOf(1).balance.toFixed(2)} · Locked: 183.00`);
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
  expect(screen.queryByRole('button', { name: 'Save' })).toBeNull();
  await user.click(press('Add account'));
  await user.click(screen.getByLabelText('Set as default withdrawal account'));
  await user.click(press('Save'));
  await screen.findByText('Account added.');
  const added = await screen.findByRole('button', { name: /^Venmo.*mira-holt/ });
  await waitFor(() => expect(added.getAttribute('aria-pressed')).toBe('true'));
});
