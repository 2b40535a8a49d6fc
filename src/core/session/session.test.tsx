import { act, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { RequireAuth, useAuth } from './auth';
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
  hear('accessToken');
  expect(screen.getByLabelText<HTMLInputElement>('Mira').value).toBe('My secret');

  signInAs('Jun');
  hear('accessToken');
  hear('user');
  expect(screen.getByLabelText<HTMLInputElement>('Jun').value).toBe('');
  expect(sessionStorage.length).toBe(0);
});
