/*
 * Checks the wallet page against the figures of the test's own platform: what is frozen and for
 * what, how a failed load looks, and where the buttons lead. Expected amounts are read from the
 * platform, not written down, so they follow its data as long as the number of decimals stays the
 * same.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { expect, test } from 'vitest';
import { fails, platform, server, signInAs } from '../testing/platform';
import { show } from '../testing/show';
import { Wallet } from './Wallet';

const open = () => show(<Wallet />, { at: '/wallet' });
/**
 * Relies on the value standing directly after its dt. The selector passes over the same word
 * elsewhere on the page, and a missing label throws.
 */
const figure = (label: string) => screen.getByText(label, { selector: 'dt' }).nextSibling?.textContent;

test('the wallet tells what is frozen for which task or hire', async () => {
  signInAs('Mira');
  const { balance, locked } = platform.wallets.balanceOf(1);
  const { user } = open();
  // The added 0 fits only a balance with one decimal, as 712.5 is shown as 712.50; the locked sum
  // below has to be whole.
  await screen.findByText(`US$${balance}0`);
  expect(figure('Frozen')).toBe(`US$${locked}.00`);

  // Limits the search to one entry, since the entries share their labels.
  const entry = (title: string) => {
    const heading = screen.getByRole('heading', { name: title });
    return within(heading.closest('li') as HTMLElement);
  };
  const hire = entry('Product photographs for the spring lamps');
  hire.getByText('Skill hire');
  expect(hire.getByRole('link', { name: 'View hire order' }).getAttribute('href')).toBe('/hire-order/831');
  expect(hire.queryByText('Task budget')).toBeNull();
  const task = entry('Somebody to carry a lamp to Astoria');
  task.getByText('Post task (10%)');
  // An active task carries no badge, so its raw status must not appear either.
  expect(task.queryByText('active')).toBeNull();
  expect(task.getByRole('link', { name: 'View task' }).getAttribute('href')).toBe('/tasks/307');

  // Changes the balance without the page knowing, so the new figure can only come from Refresh.
  platform.wallets.move(1, 1000, { type: 'credit', description: 'A prize' });
  await user.click(screen.getByRole('button', { name: 'Refresh' }));
  await screen.findByText(/^US\$1,7/);
});

test('a balance that could not be loaded does not pass for an empty wallet', async () => {
  signInAs('Mira');
  // The :record part stands for any single segment, so balance and other records at that depth
  // fail together.
  server.use(fails('/wallet/:record', 500));
  const { user } = open();
  await screen.findByText(/^Unable to load your wallet/);
  expect(figure('Available')).toBe('—');
  // Neither an amount nor a sentence about nothing being frozen may show, as both would claim
  // knowledge of the account.
  expect(screen.queryByText(/US\$|No frozen|Nothing frozen/)).toBeNull();

  server.resetHandlers();
  await user.click(screen.getByRole('button', { name: 'Retry' }));
  await waitFor(() => expect(figure('Available')).toBe(`US$${platform.wallets.of(1).available}0`));
  expect(screen.queryByRole('alert')).toBeNull();
});

// An undefined answer means that no question is expected. Theo is asked first: OK leads him to
// verify his email, Cancel leaves him on the wallet.
test.each([
  ['Mira', 'Top up', undefined, '/wallet/deposit'],
  ['Theo', 'Top up', 'OK', '/verify-email'],
  ['Theo', 'Withdraw', 'Cancel', '/wallet'],
])('%s presses %s, answers %s and comes to %s', async (name, button, answer, address) => {
  signInAs(name);
  const view = open();
  await view.user.click(await screen.findByRole('button', { name: button }));
  if (answer) await view.user.click(await screen.findByRole('button', { name: answer }));
  // The address is read only once the dialog has gone.
  await waitFor(() => expect(screen.queryByRole('alertdialog')).toBeNull());
  expect(view.address()).toBe(address);
});
