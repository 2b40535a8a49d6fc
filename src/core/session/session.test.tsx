/*
 * Covers how a session passes between tabs and how it ends on the server. The first test changes
 * localStorage and then sends the storage event by hand, since a browser fires it only in the
 * other tabs; the second compares two sign-ins of one user.
 */
import { act, screen, waitFor } from '@testing-library/react';
import { expect, test } from 'vitest';
import { platform, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { RequireAuth, useAuth } from './auth';
import { signOut } from './session';
import { readStored } from './storage';
import { unsentTexts } from './unsentTexts';

const Name = () => (
  <label>
    {useAuth().user?.username}
    <input />
  </label>
);

/** Tells this tab what another one has stored. */
const hear = (key: string) =>
  act(() => window.dispatchEvent(new StorageEvent('storage', { key, newValue: localStorage.getItem(key) })));

test('a tab follows the others to another user, who finds nothing of the former one', async () => {
  signInAs('Mira');
  const { user } = show(
    <RequireAuth>
      <Name />
    </RequireAuth>,
  );
  await user.type(screen.getByLabelText('Mira'), 'My secret');
  unsentTexts('1').set('12', 'My secret');

  // A renewed token changes nothing.
  signInAs('Mira');
  // readSession finds the same user id and leaves the state alone, so the uncontrolled input keeps
  // its text.
  hear('accessToken');
  expect(screen.getByLabelText<HTMLInputElement>('Mira').value).toBe('My secret');

  signInAs('Jun');
  hear('accessToken');
  hear('user');
  expect(screen.getByLabelText<HTMLInputElement>('Jun').value).toBe('');
  // keepUser stores Jun's id before show runs, so writer '1' is no longer a current one and
  // forgetUnsentTexts removes that text.
  expect(sessionStorage.length).toBe(0);
});

test('a sign-out ends this sign-in on the server and no other, also with a token that has expired', async () => {
  signInAs('Mira');
  const elsewhere = readStored('refreshToken') ?? '';
  signInAs('Mira');
  const here = readStored('refreshToken') ?? '';
  platform.tokens.withdraw('access');
  // Not awaited, because the stored token must be gone at once, before the server has answered.
  void signOut();
  expect(readStored('refreshToken')).toBeNull();
  await waitFor(() => expect(platform.tokens.read('refresh', here)).toBeUndefined());
  expect(platform.tokens.read('refresh', elsewhere)).toBe(1);
});
