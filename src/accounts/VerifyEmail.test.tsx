/*
 * Plays the email verification page against a fake server: asking for a code, typing it, and the
 * ways in which an answer can fail or get lost. Each case signs in as Theo, and some change the
 * server's answers or his verified mark at a chosen moment to set what the page finds when it asks
 * again.
 */
import { cleanup, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { RequireAuth } from '../core/session/auth';
import { session } from '../core/session/session';
import { readStored } from '../core/session/storage';
import { breaks, fails, losesAnswer, server, signInAs } from '../testing/platform';
import { show } from '../testing/show';
import { VerifyEmail } from './VerifyEmail';

const guarded = (
  <RequireAuth>
    <VerifyEmail />
  </RequireAuth>
);
const open = () => show(guarded, { at: '/verify-email' });
const button = (name: string) => screen.findByRole<HTMLButtonElement>('button', { name });

test('the mailed code can be typed after a reload, verifies the address everywhere and leads on', async () => {
  // Silences the console and records it at once; the mailed code is read from the last recorded
  // call further down.
  const mails = vi.spyOn(console, 'info').mockImplementation(() => {});
  signInAs('Theo');
  const first = open();
  await screen.findByText('theo@kovalo.test');
  await first.user.click(await button('Send verification code'));
  await screen.findByLabelText('Enter the 6-digit code');
  // Unmounts the page but leaves what it stored, much like a reload. The second `open` must show
  // the code field without another sending.
  cleanup();
  const { user, address } = open();
  const field = await screen.findByLabelText('Enter the 6-digit code');
  // The seconds are rounded up, so the button still says 60 within the first second after the
  // sending.
  expect((await button('Resend in 60s')).disabled).toBe(true);

  // Only 123 is left of this, too short for the button.
  await user.type(field, '12 3a');
  expect((await button('Verify')).disabled).toBe(true);
  await user.clear(field);
  await user.click(field);
  // Takes the six digits at the end of the mail and pastes them with a hyphen, as in `123-456`,
  // which the field has to remove.
  await user.paste(String(mails.mock.lastCall).replace(/.* (\d{3})(\d{3})$/, '$1-$2'));
  await user.click(await button('Verify'));

  await screen.findByText('Your email is verified.');
  expect(session.getState().user?.emailVerified).toBe(true);
  expect(JSON.parse(readStored('user') ?? '').emailVerified).toBe(true);
  // The page waits 1.5 seconds before it leaves, longer than the usual one-second limit of
  // `waitFor`.
  await waitFor(() => expect(address()).toBe('/'), { timeout: 3000 });
});

test('an address that was verified on another device is known when the page opens', async () => {
  signInAs('Theo').emailVerified = true;
  open();
  await screen.findByText('Your email is verified.');
});

test('a verification whose answer got lost is one', async () => {
  const theo = signInAs('Theo');
  const { user } = open();
  await user.click(await button('Send verification code'));
  await user.type(await screen.findByLabelText('Enter the 6-digit code'), '123456');
  server.use(breaks('/auth/verify-email'));
  // Stands for a request that got through although its answer did not: the attempt fails, and the
  // refresh after it finds the address verified.
  theo.emailVerified = true;
  await user.click(await button('Verify'));
  await screen.findByText('Your email is verified.');
});

test('a code whose answer got lost can be typed, and another one asked for', async () => {
  server.use(losesAnswer('/auth/send-verification-email'));
  signInAs('Theo');
  const { user } = open();
  await user.click(await button('Send verification code'));
  // No countdown here, unlike after an answered sending: whoever got no mail need not wait.
  expect((await button('Resend code')).disabled).toBe(false);
  screen.getByPlaceholderText('000000');
});

// Status 200 with an empty body counts as a refusal and has its own wording. No row leaves a
// sending time behind, so the first button stays.
test.each([
  [500, {}, 'Could not send the verification code.'],
  [200, {}, 'Could not send the code.'],
  [429, { message: 'Slow down.' }, 'Slow down.'],
])('a code that was not sent can be asked for again (%i)', async (status, body, text) => {
  server.use(fails('/auth/send-verification-email', status, body));
  signInAs('Theo');
  const { user } = open();
  await user.click(await button('Send verification code'));
  await screen.findByText(text);
  expect((await button('Send verification code')).disabled).toBe(false);
});
