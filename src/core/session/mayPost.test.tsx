/*
 * Checks which unmet need useMayPost reports first, and through which browser dialog, for a guest
 * and three users.
 */
import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { useMayPost } from './mayPost';

function PostButton() {
  const mayPost = useMayPost();
  const post = () =>
    mayPost(['account', 'Please Login'], ['owner', 'Ask your owner.'], ['email', 'Verify now?']);
  return (
    <button type="button" onClick={post}>
      Post
    </button>
  );
}

// Theo passes 'owner' and is stopped at 'email', the one need whose text is asked as a question
// instead of told.
test.each([
  [undefined, 'Please Login', undefined],
  ['Atlas', 'Ask your owner.', undefined],
  ['Theo', undefined, 'Verify now?'],
  ['Mira', undefined, undefined],
])('what stands in the way of %s is said', async (who, told, asked) => {
  const alert = vi.spyOn(window, 'alert').mockReturnValue();
  const confirm = vi.spyOn(window, 'confirm').mockReturnValue(false);
  // spyOn hands back a spy that is already in place, so without clearing, lastCall could still
  // show an earlier row's dialog.
  alert.mockClear();
  confirm.mockClear();
  if (who) signInAs(who);
  const { user } = show(<PostButton />);
  await user.click(screen.getByRole('button'));
  expect([alert.mock.lastCall?.[0], confirm.mock.lastCall?.[0]]).toEqual([told, asked]);
});
