/*
 * Exercises the scheduled tasks against a simulated platform on which an action is first accepted
 * and then carried out later, or fails. Cards are found by the task's name and queried on their
 * own, since the same buttons recur in other cards. The tests also cover keyboard focus, the guard
 * against leaving, late answers and the texts for empty, old or unreadable reports.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { LeavingContext } from '../../core/ui/controls/leaveGuards';
import { follow } from '../../testing/follow';
import { platform, server } from '../../testing/platform';
import { showInChat } from '../../testing/showInChat';
import { ScheduledTasksPanel } from './ScheduledTasksPanel';
import { ScheduleSection } from './ScheduleSection';

// Polling and the computer's delay are skipped by advancing this clock, which also runs on with
// real time so that waiting queries still resolve.
beforeEach(() => void vi.useFakeTimers({ shouldAdvanceTime: true }));

// Restores the spy on window.confirm as well, so its prepared answers don't reach another test.
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const address = '*/api/personal-ai/11/schedules';
const open = () => showInChat(<ScheduledTasksPanel />);
/**
 * Resolves to queries bound to one list item; the item must stay mounted for them to remain valid.
 */
const card = async (name: string) => within((await screen.findByText(name)).closest('li') as HTMLElement);
const brass = 'Watch the price of brass';

test('a task waits for its computer, which may fail, and keeps the keyboard meanwhile', async () => {
  const { user } = open();
  const task = await card(brass);
  await user.click(task.getByRole('button', { name: 'Pause' }));
  await task.findByText('Pausing…');
  // Pressed while the pause is pending. The button keeps focus but must ignore the key.
  await user.keyboard('{Enter}');
  await vi.advanceTimersByTimeAsync(10_000);
  await task.findByText('Could not pause this task. Please retry.');
  // No click comes before this, so the retry works only if focus survived the wait and the
  // failure.
  await user.keyboard('{Enter}');
  await task.findByText('Pausing…');
  await vi.advanceTimersByTimeAsync(10_000);
  // Pause and Resume share one place in the card, so the focused button changes its label instead
  // of being replaced.
  expect(document.activeElement).toBe(await task.findByRole('button', { name: 'Resume' }));
  await task.findByText('Paused');
});

test('a task is deleted after a question, and allowed to read by its tick', async () => {
  // The first question is declined and later ones are accepted.
  const confirm = vi.spyOn(window, 'confirm').mockReturnValueOnce(false).mockReturnValue(true);
  const { user } = open();
  const task = await card(brass);
  const remove = () => user.click(task.getByRole('button', { name: 'Delete' }));
  await remove();
  expect(confirm).toHaveBeenCalledWith(`Delete "${brass}"? This cannot be undone.`);
  // A declined question must send nothing.
  expect(task.queryByText('Deleting…')).toBeNull();
  await user.click(task.getByRole('checkbox'));
  await task.findByText('Allowing…');
  await remove();
  // Still one call: the pending permission blocks the delete before its question is asked.
  expect(confirm).toHaveBeenCalledOnce();

  const reminder = await card('Water the tomatoes');
  // The checkbox is left out for a task of kind at.
  expect(reminder.queryByRole('checkbox')).toBeNull();
  await user.click(reminder.getByRole('button', { name: 'Delete' }));
  await vi.advanceTimersByTimeAsync(15_000);
  await waitFor(() => expect(screen.queryByText('Water the tomatoes')).toBeNull());
  // The focused button vanished with its card; the next Tab must still land in the Morning news
  // card.
  await user.tab();
  expect(document.activeElement?.closest('li')?.textContent).toMatch(/^Morning news/);
});

test('the assistant stops writing first when its owner says so', async () => {
  const { user } = showInChat(<ScheduleSection />);
  const sent = follow('/personal-ai/11/proactive');
  await user.click(await screen.findByRole('button', { name: 'Turn off' }));
  await screen.findByRole('button', { name: 'Turn on' });
  // Comparing the whole list also proves that a single click sent a single request.
  expect(sent).toEqual([{ enabled: false }]);
});

test('nobody leaves while an action is on its way', async () => {
  const release = vi.fn();
  // Taking the guard hands back the function that lifts it, so both moments can be observed.
  const hold = vi.fn(() => release);
  const { user } = showInChat(
    <LeavingContext value={{ hold, leave() {} }}>
      <ScheduledTasksPanel />
    </LeavingContext>,
  );
  let answer = () => {};
  server.use(
    http.post(`${address}/:task/:action`, async () => {
      // The request hangs until the test calls answer, which keeps the action on its way as long
      // as needed.
      await new Promise<void>((resolve) => {
        answer = resolve;
      });
      return HttpResponse.error();
    }),
  );
  const pause = (await card(brass)).getByRole('button', { name: 'Pause' });
  expect(hold).not.toHaveBeenCalled();
  await user.click(pause);
  await waitFor(() => expect(hold).toHaveBeenCalled());
  expect(release).not.toHaveBeenCalled();
  answer();
  await screen.findByText('Could not send this. Please retry.');
  // The guard must be lifted after a failed request too, or the reader would stay locked in.
  expect(release).toHaveBeenCalled();
});

test('an answer from before an action does not bring the old list back', async () => {
  const { user } = open();
  const task = await card(brass);
  let release: (() => void) | undefined;
  server.use(
    http.get(
      address,
      async ({ request }) => {
        // The list is taken from the platform before the pause and then held back, so it is out of
        // date when it arrives. Only one read is held; later ones pass normally.
        const old = await platform.fetch(request);
        await new Promise<void>((resolve) => {
          release = resolve;
        });
        return old;
      },
      { once: true },
    ),
  );
  // With nothing pending the list is read every 30 seconds, so this jump sets off the read to be
  // held.
  await vi.advanceTimersByTimeAsync(30_000);
  await waitFor(() => expect(release).toBeDefined());
  await user.click(task.getByRole('button', { name: 'Pause' }));
  await task.findByText('Pausing…');
  release?.();
  // Leaves the outdated answer time to arrive; the pending state must still be there afterwards.
  await vi.advanceTimersByTimeAsync(1000);
  task.getByText('Pausing…');
});

const minutesAgo = (minutes: number) => new Date(Date.now() - minutes * 60_000).toISOString();

// The limit is three minutes: a report 4 minutes old (240,000 ms > 180,000 ms) gets the warning,
// one 2 minutes old doesn't. Missing jobs and a null entry both read as an empty list, whereas
// data that is null counts as a failed load.
test.each([
  [{ jobs: [] }, /^Waiting for your AI computer/],
  [{ reportedAt: minutesAgo(4), jobs: null }, /^Your AI computer has not reported for a while.*No scheduled/],
  [{ reportedAt: minutesAgo(2), jobs: [null] }, /^No scheduled tasks/],
  [null, /^Could not load scheduled tasks/],
])('the report %j reads "%s"', async (data, text) => {
  server.use(http.get(address, () => HttpResponse.json({ success: true, data })));
  const { container } = open();
  await waitFor(() => expect(container.textContent).toMatch(text));
});
