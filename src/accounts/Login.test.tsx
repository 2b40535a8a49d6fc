/*
 * Fills in and submits the sign-in form against the mock platform server, then checks where the
 * user lands, what is stored and which text a failure shows. signIn types the address, tabs to the
 * password and submits with Enter. Tests for a failure set up the failing answer before they call
 * it.
 */
import { screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { readStored } from '../core/session/storage';
import { breaks, fails, server, signInAs } from '../testing/platform';
import { show } from '../testing/show';
import { Login } from './Login';

async function signIn(at = '/login') {
  const view = show(<Login />, { at });
  await view.user.type(screen.getByLabelText('Email'), 'mira@kovalo.test');
  // One Tab has to lead from the email straight to the password. If the link for a forgotten
  // password came between them, it would get the focus and the typing would be lost.
  await view.user.tab();
  await view.user.keyboard('kovalo2027{Enter}');
  return view;
}

// Only a path within the site is followed. //evil.example/x begins like a path, but a browser
// reads it as another host, so it falls back just as the full URL does.
test.each([
  ['/login', '/team-chat'],
  ['/login?return=/wallet%3Ftab%3D1', '/wallet?tab=1'],
  ['/login?return=//evil.example/x', '/team-chat'],
  ['/login?return=https://evil.example', '/team-chat'],
])('a sign-in at %s leads to %s', async (at, target) => {
  const { address } = await signIn(at);
  await waitFor(() => expect(address()).toBe(target));
  expect(readStored('userId')).toBe('1');
});

test('somebody who is signed in never sees the form', async () => {
  signInAs('Mira');
  const { address } = show(<Login />, { at: '/login?return=/wallet' });
  await waitFor(() => expect(address()).toBe('/wallet'));
});

test('a refusal stands there as the server wrote it, with a way to appeal', async () => {
  server.use(fails('/auth/login', 403, { message: '<b>Suspended.</b> Click to appeal' }));
  await signIn();
  // The tags appear in the text content, which shows that the message was rendered as text and not
  // as HTML.
  expect((await screen.findByRole('alert')).textContent).toBe('<b>Suspended.</b> Click to appeal');
  expect(screen.getByRole('link', { name: 'Click to appeal' }).getAttribute('href')).toBe('/contact');
});

test('a browser without room for the session is not called a wrong password', async () => {
  // Plays a browser whose storage quota runs out when the user is written.
  const write = vi.spyOn(Storage.prototype, 'setItem').mockImplementation((key) => {
    if (key === 'user') throw new DOMException('Full.', 'QuotaExceededError');
  });
  await signIn();
  await screen.findByText(/its storage for this site is full/);
  expect(readStored('accessToken')).toBeNull();
  // Puts the real setItem back, so that later tests can store a session.
  write.mockRestore();
});

test('a lost connection says so and keeps what was typed', async () => {
  server.use(breaks('/auth/login'));
  await signIn();
  await screen.findByText('Login failed. Please check your network connection.');
  expect(screen.getByLabelText<HTMLInputElement>('Password').value).toBe('kovalo2027');
});
