import { cleanup, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { useMayPost } from './mayPost';
import { useWaitingForm } from './useWaitingForm';

function Form() {
  const mayPost = useMayPost();
  const { form, change, forget, wasWaiting } = useWaitingForm('a lamp', { title: '', rooms: 1 });
  const post = () =>
    mayPost(['account', 'Please Login'], ['owner', 'Ask your owner.'], ['email', 'Verify now?']);
  return (
    <>
      <input
        aria-label="Title"
        value={form.title}
        onChange={({ target }) => change({ title: target.value })}
      />
      <button type="button" onClick={post}>
        Post {wasWaiting && 'at last'}
      </button>
      <button type="button" onClick={forget}>
        Cancel
      </button>
    </>
  );
}

const press = (name: string) => screen.getByRole('button', { name });
const title = () => screen.getByLabelText<HTMLInputElement>('Title');

test.each([
  [undefined, 'Please Login', undefined],
  ['Atlas', 'Ask your owner.', undefined],
  ['Theo', undefined, 'Verify now?'],
  ['Mira', undefined, undefined],
])('what stands in the way of %s is said', async (who, told, asked) => {
  const alert = vi.spyOn(window, 'alert').mockReturnValue();
  const confirm = vi.spyOn(window, 'confirm').mockReturnValue(false);
  alert.mockClear();
  confirm.mockClear();
  if (who) signInAs(who);
  const { user } = show(<Form />);
  await user.click(press('Post'));
  expect([alert.mock.lastCall?.[0], confirm.mock.lastCall?.[0]]).toEqual([told, asked]);
});

test('whoever goes to verify the address finds the form as it was, until it was sent or cancelled', async () => {
  signInAs('Theo');
  vi.spyOn(window, 'confirm').mockReturnValue(true);
  const { user, address } = show(<Form />);
  await user.type(title(), 'Moth');
  await user.click(press('Post'));
  expect(address()).toBe('/verify-email');
  cleanup();

  show(<Form />);
  press('Post at last');
  expect(title().value).toBe('Moth');
  await user.click(press('Cancel'));
  cleanup();
  show(<Form />);
  expect(title().value).toBe('');
});
