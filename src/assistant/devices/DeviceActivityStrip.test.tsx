/*
 * Follows steps on a device through the chat page: told live, merged with the list from the
 * server, shown below a reply or above the text box, and dropped with time. The answer with the
 * list is held back by a promise, so that live steps arrive first.
 */
import { act, screen, waitFor } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { afterEach, expect, test, vi } from 'vitest';
import { TeamChat } from '../../app/chat/TeamChat';
import { emitApp } from '../../core/realtime/events';
import { server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';

afterEach(() => void vi.useRealTimers());

const minutesAgo = (minutes: number) => new Date(Date.now() - minutes * 60_000).toISOString();
const step = (id: number, fields: object = {}) => ({
  ...{ id, teamId: 11, createdAt: minutesAgo(0), deviceLabel: 'Laptop', action: 'scan' },
  ...fields,
});
const tell = (activity: object) => act(() => emitApp('kovalo:device-activity', activity));
const headers = () =>
  screen.queryAllByRole('button', { name: /^Multi-device activity/ }).map(({ textContent }) => textContent);

test('steps are shown as they come, and below their reply', async () => {
  // The fake clock still moves along with real time, so the polling of `findBy` and `waitFor`
  // works while the test can also jump ahead.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  let answer = (_: Response) => {};
  const listed = new Promise<Response>((resolve) => {
    answer = resolve;
  });
  server.use(http.get('*/api/device-nodes/activities', () => listed));
  signInAs('Mira');
  const { user } = show(<TeamChat />, { at: '/team-chat?teamId=11', route: '/team-chat' });
  await screen.findByText('That works beautifully, thank you!');
  await waitFor(() => {
    // Told anew on each try, yet still counted as one step, because a step replaces the one with
    // the same id. Step 2 belongs to another space and must not be counted.
    tell(step(1, { status: 'running' }));
    tell(step(2, { teamId: 12 }));
    expect(headers()).toEqual(['Multi-device activity· Laptop · 1 stepsRunningDetails']);
  });
  // The list was read before that step.
  answer(HttpResponse.json({ success: true, items: [null, step(3, { createdAt: minutesAgo(8) })] }));
  await waitFor(() => expect(headers()).toHaveLength(2));
  tell(step(1, { status: 'error', targetSummary: '~/Lamps' }));
  expect(headers().at(-1)).toBe('Multi-device activity· Laptop · 1 stepsDetails');
  await user.click(screen.getAllByRole('button', { name: /^Multi-device activity/ }).at(-1) as Element);
  screen.getByText('Laptop · ~/Lamps');
  screen.getByText('Failed');
  // A finished step without a reply is shown for ten minutes; the extra half minute leaves room
  // for the ten-second clock to tick.
  await act(() => vi.advanceTimersByTimeAsync(10.5 * 60_000));
  expect(headers()).toHaveLength(1);
});
