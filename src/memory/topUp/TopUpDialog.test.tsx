/*
 * Drives the top-up dialog of private channel 13 inside the whole chat against a mocked platform.
 * The tests lose, refuse or hold back the answer to a purchase, close and reopen the dialog, and
 * buy again. The businessId sent, the balance of wallet 1 and the token limit on the screen then
 * tell whether it was the same purchase or a new one.
 */
import { screen, waitFor } from '@testing-library/react';
import { http } from 'msw';
import { expect, test } from 'vitest';
import { TeamChat } from '../../app/chat/TeamChat';
import { follow } from '../../testing/follow';
import { platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';

const address = '/team-chat/13/usage/topup';
const confirm = () => screen.findByRole('button', { name: 'Confirm top-up' });

/**
 * Looks for the dialog by its name, so another dialog may stay open behind it.
 */
const isClosed = () =>
  waitFor(() => expect(screen.queryByRole('dialog', { name: 'Top up analysis allowance' })).toBeNull());

async function open() {
  signInAs('Mira');
  platform.wallets.of(1).available = 100;
  const chat = show(<TeamChat />, { at: '/team-chat?teamId=13', route: '/team-chat' });
  await chat.user.click(await screen.findByRole('button', { name: 'Private channel settings' }));
  await chat.user.click(await screen.findByRole('button', { name: 'Top up quota' }));
  return chat;
}

test('tokens whose answer was lost are paid once, also after the dialog was closed', async () => {
  const sent = follow(address, 'lost');
  const { user } = await open();
  await user.click(await confirm());
  await screen.findByText('Network error, please try again');
  await user.click(screen.getByRole('button', { name: 'Cancel' }));
  // Their number has been read again meanwhile.
  await screen.findByText(/\/ 6,000,000$/);

  await user.click(screen.getByRole('button', { name: 'Top up quota' }));
  await user.click(await confirm());
  await isClosed();
  expect(sent).toHaveLength(2);
  // The repeated request equals the first one, id included, so the wallet goes from 100 to 90
  // once, although two requests were sent.
  expect(sent[1]).toEqual(sent[0]);
  expect(platform.wallets.of(1).available).toBe(90);

  // The next purchase is another one.
  await user.click(screen.getByRole('button', { name: 'Top up quota' }));
  await user.click(await confirm());
  // One more package takes the limit from 6,000,000 to 11,000,000 and the wallet from 90 to 80.
  // The repeat before it had added nothing.
  await screen.findByText(/\/ 11,000,000$/);
  expect(platform.wallets.of(1).available).toBe(80);
});

test('each package has an id of its own, which only a refusal of the id itself changes', async () => {
  const refusal = (code: string) => ({ success: false, code }) as const;
  // The first two requests are refused with these codes in turn, and the later ones go through.
  const sent = follow(address, refusal('wallet_closed'), refusal('topup_business_conflict'));
  const { user } = await open();
  const buy = async () => {
    await user.click(await confirm());
    await screen.findByText('Top-up failed');
  };
  await buy();
  await buy();
  await user.click(await confirm());
  await user.click(await screen.findByRole('button', { name: 'Top up quota' }));
  await user.click(await screen.findByRole('button', { name: /^Large top-up/ }));
  await user.click(await confirm());
  await isClosed();
  const [first, second, third, large] = sent.map(({ businessId }) => businessId);
  // 'wallet_closed' says nothing against the id, so the next attempt keeps it.
  expect(second).toBe(first);
  // The third request has a new id because the second was refused for its id, and the large
  // package has one of its own.
  expect(new Set([second, third, large]).size).toBe(3);
  expect(first).toMatch(/^token-topup:/);
});

test('a dialog that is opened again follows the purchase that is on its way', async () => {
  const { user } = await open();
  let answer = () => {};
  server.use(
    http.post(`*/api${address}`, async () => {
      // Holds the purchase until answer() is called; then the usual handler carries it out. Each
      // request puts its own resolver into answer.
      await new Promise<void>((resolve) => (answer = resolve));
    }),
  );
  await user.click(screen.getByRole('button', { name: /^Large top-up/ }));
  await user.click(await confirm());
  await user.click(screen.getByRole('button', { name: 'Cancel' }));
  await user.click(screen.getByRole('button', { name: 'Top up quota' }));
  expect(await screen.findByRole('button', { name: 'Processing...' })).toHaveProperty('disabled', true);
  // The reopened dialog also shows the package that is being bought, not its default choice.
  expect(screen.getByRole('button', { name: /^Large top-up/ })).toHaveProperty('ariaPressed', 'true');
  answer();
  await isClosed();
  // The large package costs 39: 100 − 39 = 61.
  expect(platform.wallets.of(1).available).toBe(61);

  await user.click(screen.getByRole('button', { name: 'Top up quota' }));
  await user.click(await confirm());
  await user.click(screen.getByRole('button', { name: 'Cancel' }));
  answer();
  // This time the dialog is closed when the answer comes, so a message reports the success.
  await screen.findByText('Top-up successful');
});
