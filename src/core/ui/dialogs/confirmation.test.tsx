/*
 * Asks through `confirmAction` and `chooseWay` and answers as a user would: by key, by click or by
 * leaving the address. The tests cover the order of the queue, the focus, and the time for which a
 * question takes no answer. Where that time matters, a test sets `readingMs` to the store's
 * initial value and moves a fake clock.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { afterEach, expect, test, vi } from 'vitest';
import { show } from '../../../testing/show';
import { confirmations } from './ConfirmHost';
import { chooseWay, confirmAction } from './confirmation';

// Runs after a failed test too, so that no fake clock reaches the next one.
afterEach(() => void vi.useRealTimers());

function Disband() {
  const navigate = useNavigate();
  const [answer, setAnswer] = useState('');
  const ask = async () => setAnswer(String(await confirmAction('Disband this space?')));
  return (
    <>
      <button type="button" onClick={ask}>
        Disband {answer}
      </button>
      <button type="button" onClick={() => navigate('?mode=pc')}>
        Leave
      </button>
    </>
  );
}

test('a question ends with its page', async () => {
  const { user } = show(<Disband />);
  await user.click(screen.getByRole('button', { name: 'Disband' }));
  await screen.findByRole('alertdialog');
  // Only the search part of the address changes, which is enough for `ConfirmHost` to answer the
  // whole queue with false.
  fireEvent.click(screen.getByText('Leave'));
  await screen.findByRole('button', { name: 'Disband false' });
  expect(screen.queryByRole('alertdialog')).toBeNull();
});

test('questions are asked one after the other, and each gets its own answer', async () => {
  const { user } = show(<button type="button">Behind</button>);
  screen.getByRole('button', { name: 'Behind' }).focus();
  // All three wait at once, so each answer below has to reach its own promise.
  const answers = [confirmAction('Delete this post?'), confirmAction('Go on?'), confirmAction('And again?')];
  await screen.findByText('Delete this post?');
  expect(document.activeElement).toBe(screen.getByRole('button', { name: 'OK' }));
  await user.keyboard('{Enter}');
  await screen.findByText('Go on?');
  await user.keyboard('{Escape}');
  await screen.findByText('And again?');
  await user.tab();
  await user.keyboard('{Enter}');
  expect(await Promise.all(answers)).toEqual([true, false, false]);
  await waitFor(() => expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Behind' })));
});

test('nobody answers a question before it was read', async () => {
  // The fake clock also moves on with real time; otherwise the `find` queries could wait forever.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  confirmations.setState({ readingMs: confirmations.getInitialState().readingMs });
  const { user } = show(null);
  const answer = confirmAction('Delete this post?');
  const dialog = await screen.findByRole('alertdialog');
  await user.keyboard('{Enter}{Escape}');
  await user.click(screen.getByRole('button', { name: 'Cancel' }));
  await user.click(dialog.parentElement as HTMLElement);
  vi.advanceTimersByTime(500);
  // The early presses were dropped, not kept until the 500 ms were over.
  expect(dialog.isConnected).toBe(true);
  await user.keyboard('{Escape}');
  expect(await answer).toBe(false);
});

test('what may have been done is done again by nobody who goes on pressing', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  confirmations.setState({ readingMs: confirmations.getInitialState().readingMs });
  const { user } = show(null);
  const ask = () =>
    chooseWay('Send it again?', { yes: 'Send again', mayBeDone: true }).catch(() => 'called off');

  const byFinger = ask();
  const again = await screen.findByRole('button', { name: 'Send again' });
  // The taps come after about 1500, 3000 and 4500 ms, and each still finds the button disabled,
  // long after the reading time. Only the 2000 ms without a tap that follow enable it.
  for (let tap = 0; tap < 3; tap += 1) {
    vi.advanceTimersByTime(1500);
    expect(again.getAttribute('aria-disabled')).toBe('true');
    await user.click(again);
  }
  vi.advanceTimersByTime(2000);
  await waitFor(() => expect(again.getAttribute('aria-disabled')).toBe('false'));
  await user.click(again);
  expect(await byFinger).toBe('yes');

  const byEnter = ask();
  await screen.findByRole('alertdialog');
  vi.advanceTimersByTime(1500);
  // The reading time is over, so this Enter counts, and it calls the question off: the promise
  // rejects, and `ask` turns that into text.
  await user.keyboard('{Enter}');
  expect(await byEnter).toBe('called off');
});
