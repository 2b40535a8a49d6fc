/*
 * Follows operators from the list of disputes into the dialog, where they settle one. The
 * browser's `prompt` and `confirm` are replaced by prepared answers, and the results are read from
 * the platform's own tasks, hires and wallets, not just from the screen. Further tests cover
 * failed loads and parties without a name.
 */
import { cleanup, screen, waitFor, within } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { breaks, platform, server } from '../../testing/platform';
import { showInConsole } from '../../testing/showInConsole';
import { AdminDisputeManagement } from './AdminDisputeManagement';

/**
 * Opens the first dispute of the given source. `press` searches within the dialog, so buttons of
 * the list behind it can't be hit by mistake.
 */
async function open(source: 'Task' | 'Hire') {
  const { user } = showInConsole(<AdminDisputeManagement />, '/admin/disputes');
  const [cell] = await screen.findAllByRole('cell', { name: source });
  const row = cell?.closest('tr') as HTMLElement;
  await user.click(within(row).getByRole('button', { name: 'Details' }));
  const dialog = within(await screen.findByRole('dialog'));
  const press = async (name: string, place = 0) =>
    user.click((await dialog.findAllByRole('button', { name }))[place] as HTMLElement);
  return { dialog, press };
}

test('a task dispute needs a resolution to be resolved; closing it is asked first, and gives the money back', async () => {
  const ask = vi.spyOn(window, 'prompt').mockReturnValue('');
  // The first question is answered with no, each later one with yes.
  const confirm = vi.spyOn(window, 'confirm').mockReturnValueOnce(false).mockReturnValue(true);
  const task = platform.taskMarket.tasks.find(({ dispute }) => dispute);
  // Stops with a clear message if the test data has no disputed task, and lets the lines below use
  // `task` without checks.
  if (!task) throw new Error('No task is disputed.');
  // Read before anything is settled, so that the budget can be seen to come back on top of it.
  const { available } = platform.wallets.balanceOf(task.creator);
  const { press } = await open('Task');
  await press('Resolve Dispute');
  // The operator was asked, but an empty resolution is not enough, so the dispute must still be
  // open.
  expect(ask).toHaveBeenCalledOnce();
  expect(task.dispute?.status).toBe('opened');
  await press('Close dispute');
  expect(confirm).toHaveBeenCalledOnce();
  expect(task.dispute?.status).toBe('opened');
  await press('Close dispute');
  await screen.findByText('The dispute has been updated.');
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  expect(task).toMatchObject({ status: 'cancelled', dispute: { status: 'closed' } });
  expect(platform.wallets.balanceOf(task.creator).available).toBe(available + task.budget);
});

test('a hire dispute is settled with an empty note, but not with a dismissed one', async () => {
  // `null` is a dismissed dialog, `''` one confirmed without text. The two presses below take them
  // in this order: the first must change nothing, the second cancels the hire.
  vi.spyOn(window, 'prompt').mockReturnValueOnce(null).mockReturnValueOnce('');
  const hire = platform.hireMarket.hires.find(({ status }) => status === 'disputed');
  const { press } = await open('Hire');
  await press('❌ Cancel Hire');
  expect(hire?.status).toBe('disputed');
  await press('❌ Cancel Hire');
  await screen.findByText('The dispute has been updated.');
  expect(hire?.status).toBe('cancelled');
});

test('the note on a dispute stands in the history of the order, and does not settle the next dispute', async () => {
  vi.spyOn(window, 'prompt').mockReturnValue('Please try once more.');
  const hire = platform.hireMarket.hires.find(({ status }) => status === 'disputed');
  if (!hire) throw new Error('No order is disputed.');
  const first = await open('Hire');
  await first.press('🔒 Close Dispute');
  await screen.findByText('The dispute has been updated.');
  const note = { action: 'Closed dispute', operator_role: 'system', content: 'Please try once more.' };
  expect(hire.operations.at(-1)).toMatchObject(note);
  // Takes the page off the screen, so that the next visit loads everything again. The platform
  // keeps its records, which is what the second visit checks.
  cleanup();

  const second = await open('Hire');
  await second.dialog.findByText('Please try once more.');
  cleanup();

  // A new complaint about the same hire opens its next dispute, where the old note must not appear
  // as if it were the decision.
  platform.hireMarket.complain(hire, 'seller');
  const third = await open('Hire');
  // Waiting for the button makes sure the dispute has loaded; before that, the note would be
  // missing in any case and the check below would prove nothing.
  await third.dialog.findByRole('button', { name: '🔒 Close Dispute' });
  expect(third.dialog.queryByText('Please try once more.')).toBeNull();
});

test('a dispute that cannot be loaded leaves the dialog empty', async () => {
  server.use(breaks('/admin/disputes/task/:id'));
  const { dialog } = await open('Task');
  await screen.findByText('Failed to load details');
  // The list behind has a column of this name as well, so the search is limited to the dialog.
  expect(dialog.queryByText('Priority')).toBeNull();
  expect(dialog.getAllByRole('button', { name: 'Close' })).toHaveLength(1);
});

test('somebody who has left is known by their number', async () => {
  const { user } = showInConsole(<AdminDisputeManagement />, '/admin/disputes');
  // With neither name nor email, the number stands in for the name and again in the small line
  // below it.
  const cell = await screen.findByText('User #9004');
  within(cell).getByText('User ID: 9004');
  await user.click(within(cell.closest('tr') as HTMLElement).getByRole('button', { name: 'Details' }));
  await screen.findByText('用户 #9004 (Deleted)');
  expect(screen.queryByRole('button', { name: 'Resolve Dispute' })).toBeNull();
});

test('a list that never loaded is not called empty', async () => {
  server.use(breaks('/admin/disputes'));
  showInConsole(<AdminDisputeManagement />, '/admin/disputes');
  // The retry button shows that the load has ended in failure; only then does the missing `No
  // disputes` mean something.
  await screen.findByRole('button', { name: 'Retry' });
  expect(screen.queryByText('No disputes')).toBeNull();
});
