/*
 * Tests the two ways to speak to the user: toasts, whose tone follows from their text and which
 * leave by themselves, and questions, which wait in a queue for their answers.
 */
import { act, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { show } from '../../testing/show';
import { confirmAction } from './confirmation';
import { notify, toasts } from './toasts';

// The third text reports both a failure and a success; the failure decides.
test.each([
  ['Saved', 'success'],
  ['Upload failed. Message not sent.', 'error'],
  ['无法保存，已复制', 'error'],
  ['Your order is on its way', 'info'],
])('"%s" is a toast of the tone %s', (text, type) => {
  vi.useFakeTimers();
  show(null);
  act(() => notify(text));
  expect(toasts.getState().items).toMatchObject([{ message: text, type }]);
  // One millisecond before 3000 the toast is still there, and the next one takes it away.
  act(() => vi.advanceTimersByTime(2999));
  expect(toasts.getState().items).toHaveLength(1);
  act(() => vi.advanceTimersByTime(1));
  expect(toasts.getState().items).toHaveLength(0);
  vi.useRealTimers();
});

test('questions are asked one after the other, and each gets its own answer', async () => {
  const { user } = show(<button type="button">Behind</button>);
  screen.getByRole('button', { name: 'Behind' }).focus();
  // All three are asked before the first is answered, so they have to queue.
  const answers = [confirmAction('Delete this post?'), confirmAction('Go on?'), confirmAction('And again?')];
  await screen.findByText('Delete this post?');
  expect(document.activeElement).toBe(screen.getByRole('button', { name: 'OK' }));
  await user.keyboard('{Enter}');
  await screen.findByText('Go on?');
  await user.keyboard('{Escape}');
  await screen.findByText('And again?');
  // Tab leaves OK for the button that declines, so this Enter answers false.
  await user.tab();
  await user.keyboard('{Enter}');
  expect(await Promise.all(answers)).toEqual([true, false, false]);
  // After the last question the focus returns to where it was before the first.
  await waitFor(() => expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Behind' })));
});
