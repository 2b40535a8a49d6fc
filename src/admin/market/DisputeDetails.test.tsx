/*
 * These tests open a dispute from the console's list and check what its dialog does when the
 * server's state isn't what the list suggested. They cover a dispute changed by somebody else, a
 * load that is refused, and one whose task is no longer known. All start through the same helper,
 * which opens the first row and confines later lookups to the dialog.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import { toasts } from '../../core/ui/dialogs/toasts';
import { fails, platform, server } from '../../testing/platform';
import { showInConsole } from '../../testing/showInConsole';
import { AdminDisputeManagement } from './AdminDisputeManagement';

async function openFirst() {
  const { user } = showInConsole(<AdminDisputeManagement />, '/admin/disputes');
  const [button] = await screen.findAllByRole('button', { name: 'Details' });
  // The list has one Details button per row, and the first is taken; findAllByRole has already
  // waited for the rows.
  await user.click(button as HTMLElement);
  return { user, dialog: within(await screen.findByRole('dialog')) };
}

test('nobody undoes what somebody else has decided meanwhile; the dialog shows it', async () => {
  const { user, dialog } = await openFirst();
  const press = async (name: string) => user.click(await dialog.findByRole('button', { name }));
  await dialog.findByRole('button', { name: 'Start Investigation' });
  const dispute = platform.taskMarket.tasks.find((task) => task.dispute?.status === 'opened')?.dispute;
  // Changes the platform's own record behind the open dialog. It has to happen after the button is
  // shown, so that the dialog still holds the old status when it is pressed.
  Object.assign(dispute ?? {}, { status: 'arbitrating' });
  await press('Start Investigation');
  await screen.findByText(/^This dispute has changed meanwhile/);
  expect(toasts.getState().items).toMatchObject([{ type: 'error' }]);
  await dialog.findByText('Arbitrating');
  expect(dispute?.status).toBe('arbitrating');
  // The dialog has loaded the new status by now, so the same step is a decision based on what is
  // shown, and goes through.
  await press('Start Investigation');
  await screen.findByText('The dispute has been updated.');
});

test('a load that the server refuses leaves the dialog empty, and says nothing', async () => {
  server.use(fails('/admin/disputes/task/:id', 403));
  const { dialog } = await openFirst();
  await waitFor(() => expect(dialog.queryByText('Loading...')).toBeNull());
  // A 403 must not raise a toast; the dialog simply lacks its contents, such as the priority.
  expect(toasts.getState().items).toEqual([]);
  expect(dialog.queryByText('Priority')).toBeNull();
});

test('a dispute about a task that nobody knows any more shows the title alone', async () => {
  const dispute = { id: 7, related_type: 'task', related_id: null, related_title: 'A lost lamp' };
  // The row carries the source's type and id, which together lead to the details at task/7. The
  // missing related_id concerns only the task behind it.
  const row = { ...dispute, dispute_key: 'task-7', source_type: 'task', source_id: 7 };
  server.use(
    http.get('*/api/admin/disputes', () => HttpResponse.json({ success: true, data: { list: [row] } })),
    http.get('*/api/admin/disputes/task/7', () => HttpResponse.json({ success: true, data: { dispute } })),
  );
  const { dialog } = await openFirst();
  await dialog.findByText('A lost lamp');
  // The title stands once in the list's row and once in the dialog.
  expect(screen.getAllByText('A lost lamp')).toHaveLength(2);
});
