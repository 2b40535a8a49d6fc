/*
 * Checks that the open conversation picks up an answer by polling, and that its loading line
 * doesn't come back meanwhile.
 */
import { screen, waitFor } from '@testing-library/react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { signInAs } from '../testing/platform';
import { show } from '../testing/show';
import { Messages } from './Messages';

test('the open conversation shows what is new, without a sign of loading', async () => {
  // The faked clock also moves with real time, without which the waiting queries could hang.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  onTestFinished(() => void vi.useRealTimers());
  signInAs('Mira');
  const { user } = show(<Messages />);
  await screen.findByText('3 unread messages');
  await user.click(await screen.findByRole('button', { name: /^Atlas/ }));
  await screen.findByText('Which lamp fairs are there in autumn?');
  await user.type(screen.getByRole('textbox'), 'And in spring?{Enter}');
  await screen.findByText('And in spring?', { selector: 'p' });
  let hasWaited = false;
  // Looks at each change of the page, since a line that flashed up briefly would escape a check at
  // the end.
  const observer = new MutationObserver(() => {
    hasWaited ||= screen.queryByText('Loading...') !== null;
  });
  observer.observe(document.body, { subtree: true, childList: true });
  // Spans two refreshes of 5000 ms.
  await vi.advanceTimersByTimeAsync(10_000);
  await waitFor(() => screen.getByText(/^I have read "And in spring/, { selector: 'p' }));
  observer.disconnect();
  expect(hasWaited).toBe(false);
});
