/*
 * Takes Doctor jobs through the whole chat page, from a start elsewhere to the dismissal of the
 * result, with fake time in place of real waiting.
 */
import { screen, waitFor } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TeamChat } from '../../app/chat/TeamChat';
import { apiClient } from '../../core/api/clients';
import { emitApp } from '../../core/realtime/events';
import { signInAs } from '../../testing/platform';
import { show } from '../../testing/show';

// With shouldAdvanceTime the fake clock also moves along with the real one, so the polling of
// findByText and waitFor does not stand still.
beforeEach(() => void vi.useFakeTimers({ shouldAdvanceTime: true }));
afterEach(() => void vi.useRealTimers());

/** A job that begins somewhere else. */
const begin = (action: string) => apiClient.act('/personal-ai/11/doctor/run', { action, source: 'chat' });

test('the chat tells what the Doctor does and how it ended, until that is dismissed', async () => {
  signInAs('Mira');
  await begin('diagnose');
  // The first job has to be over before the chat opens, because only a job that ends afterwards
  // may be told of.
  vi.setSystemTime(Date.now() + 60_000);
  const { user } = show(<TeamChat />, { at: '/team-chat?teamId=11', route: '/team-chat' });
  await screen.findByText('That works beautifully, thank you!');
  await vi.advanceTimersByTimeAsync(1000);
  expect(screen.queryByText(/^Doctor/)).toBeNull();
  await begin('repair');
  emitApp('kovalo:resync', { reason: 'visibility_visible' });
  await screen.findByText(/^Doctor is running check & safe repair on your AI Computer/);
  // Twelve seconds span four periods of JOB_PERIOD_MS, the pace set for reading the status while a
  // job is active.
  await vi.advanceTimersByTimeAsync(12_000);
  await screen.findByText('Doctor check & safe repair completed.');

  await user.click(screen.getByRole('button', { name: 'View Report / Export Bundle' }));
  await screen.findByText('Latest Health Report');
  await user.click(screen.getByRole('button', { name: 'Close settings' }));
  // The notice about an update, at the top of the page, has such a button as well.
  await user.click(screen.getAllByRole('button', { name: 'Dismiss' }).at(-1) as HTMLElement);
  await waitFor(() => expect(screen.queryByText(/^Doctor .* completed\.$/)).toBeNull());
});
