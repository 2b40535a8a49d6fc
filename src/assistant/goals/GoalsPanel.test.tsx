/*
 * Runs the goals panel and the goal strip of the chat against a mocked server. The handlers change
 * in the middle of a test to play the next report, and a resync event makes the chat read it.
 * Handlers added later are asked first, so each server.use overrides what was there before.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { afterEach, expect, test, vi } from 'vitest';
import { TeamChat } from '../../app/chat/TeamChat';
import { queryClient } from '../../core/api/queries';
import { emitApp } from '../../core/realtime/events';
import { server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { showInChat } from '../../testing/showInChat';
import { GoalsPanel } from './GoalsPanel';

// The confirm spy sits on window and would otherwise carry over to the next test.
afterEach(() => void vi.restoreAllMocks());

const address = '*/api/private-agent-channels/11/goals';
const answers = (data: object) => http.get(address, () => HttpResponse.json({ success: true, data }));

test('a goal is dropped after a question, and a refusal is told', async () => {
  const confirm = vi.spyOn(window, 'confirm').mockReturnValue(true);
  // Refuses just the first attempt. The second click passes this handler by and reaches the usual
  // ones of the mocked server.
  server.use(
    http.post(`${address}/:goal/action`, () => HttpResponse.json({ success: false }), { once: true }),
  );
  const { user } = showInChat(<GoalsPanel />);
  const title = 'Hold a 10-minute conversation in Spanish';
  // Each card in progress has its own "Drop" button, so the search is kept to the list item of
  // this goal.
  const goal = within((await screen.findByText(title)).closest('li') as HTMLElement);
  await user.click(goal.getByRole('button', { name: 'Drop' }));
  expect(confirm).toHaveBeenCalledWith(`Drop "${title}"? Your AI stops working on it.`);
  await screen.findByText('Could not send this. Please retry.');
  await user.click(goal.getByRole('button', { name: 'Drop' }));
  await goal.findByText('Dropping…');

  await user.click(screen.getByRole('button', { name: 'Show finished goals (1)' }));
  screen.getByText('Bring the bees through the winter');
});

// A null reportedAt counts as old, while a missing one says nothing about age and brings no note.
// The goal without an id is left out on reading, which is why the first row finds no goals in
// progress either.
test.each([
  [{ available: true, reportedAt: null, goals: [{ title: 'Without an id', status: 'active' }] }, true],
  [{ available: true }, false],
])('the report %j is old: %s', async (data, isOld) => {
  server.use(answers(data));
  showInChat(<GoalsPanel />);
  await screen.findByText('No goals in progress.');
  expect(!!screen.queryByText(/has not reported for a while/)).toBe(isOld);
});

test('the chat stops a goal without a question, and keeps what it knows while the assistant is silent', async () => {
  const juggle = { id: 'juggle', title: 'Juggle', status: 'active' };
  // Neither may show in the strip: one is no goal, the other has a rhythm. The search for a single
  // button below would fail if a second strip were drawn.
  const others = [null, { id: 'read', title: 'Read', status: 'active', cadence: 'daily' }];
  server.use(
    answers({ available: true, goals: [juggle, ...others] }),
    http.post(`${address}/juggle/action`, () => HttpResponse.error(), { once: true }),
    http.post(`${address}/juggle/action`, async ({ request }) => {
      // The answer gives the action back as pending, as a server does that has passed it on but
      // not yet heard from the assistant. Later reads get the same data, so the strip doesn't fall
      // back to "Stop".
      const { action: pending } = (await request.json()) as { action: string };
      const data = { available: true, goals: [{ ...juggle, pending }] };
      server.use(answers(data));
      return HttpResponse.json({ success: true, data });
    }),
  );
  signInAs('Mira');
  const { user } = show(<TeamChat />, { at: '/team-chat?teamId=11', route: '/team-chat' });
  const strip = within(await screen.findByRole('region', { name: 'Goals' }));
  await user.click(strip.getByRole('button'));
  await strip.findByText('Could not stop this goal. Please retry.');
  await user.click(strip.getByRole('button', { name: 'Stop' }));
  await strip.findByRole('button', { name: 'Stopping…' });
  // The action is no longer pending and has failed, so the strip shows the failure text of "drop"
  // from goalSource instead of the one for a request that didn't get through.
  server.use(answers({ available: true, goals: [{ ...juggle, failed: { action: 'drop' } }] }));
  emitApp('kovalo:resync', { reason: 'visibility_visible' });
  await strip.findByText('Could not drop this goal. Please retry.');

  const silent = vi.fn(() => HttpResponse.json({ success: true, data: { available: false } }));
  server.use(http.get(address, silent));
  emitApp('kovalo:resync', { reason: 'visibility_visible' });
  await waitFor(() => expect(silent).toHaveBeenCalled());
  // Without waiting for the request and then for its end, the last check could pass on the old
  // list before the silent answer had arrived.
  await waitFor(() => expect(queryClient.isFetching()).toBe(0));
  strip.getByText('Goal in progress: Juggle');
});
