import { screen, waitFor, within } from '@testing-library/react';
import { expect, test } from 'vitest';
import { fails, server } from '../../testing/platform';
import { showInConsole } from '../../testing/showInConsole';
import { AuditLogs } from './AuditLogs';
import { actionLabel, actionTone } from './auditLog';

test.each([
  ['user.unban', 'Unban User', 'ok'],
  ['user.ban', 'Ban User', 'error'],
  ['task.force_cancel', 'Force Cancel Task', 'error'],
  ['kyc.approve', 'kyc.approve', 'ok'],
  ['', 'Unknown Action', 'neutral'],
])('the action "%s" reads "%s" in the tone %s', (action, label, tone) => {
  expect([actionLabel(action), actionTone(action)]).toEqual([label, tone]);
});

/** Opens page 2 of the log and notes every request for a page from then on. */
async function openSecondPage() {
  const view = showInConsole(<AuditLogs />, '/admin/audit', 'otto');
  await view.user.click(await screen.findByRole('button', { name: 'Next' }));
  await screen.findByText('Page 2 of 3');
  await waitFor(() => expect(screen.getAllByText('Approve Task')).toHaveLength(4));
  const requests: string[] = [];
  server.events.on('request:start', ({ request }) => {
    const { pathname, search } = new URL(request.url);
    if (pathname.endsWith('/audit')) requests.push(search);
  });
  return { ...view, requests };
}

test('a filter keeps the page number, a search waits for Enter and starts at page 1', async () => {
  const { user, requests } = await openSecondPage();
  await user.type(screen.getByRole('searchbox'), 'spam');
  await user.selectOptions(screen.getByLabelText('Target'), 'user');
  await waitFor(() => expect(requests).toEqual(['?page=2&limit=20&search=spam&targetType=user']));
  await user.type(await screen.findByRole('searchbox'), '{Enter}');
  await screen.findByText('Page 1 of 1');
  expect(requests.slice(1)).toEqual(['?page=1&limit=20&search=spam&targetType=user']);
  server.events.removeAllListeners();
});

test('a page that cannot be loaded is told, and can be tried again', async () => {
  const { user } = await openSecondPage();
  server.use(fails('/admin/audit', 500));
  await user.click(screen.getByRole('button', { name: 'Next' }));
  await screen.findByText('Failed to load audit logs');
  expect(screen.queryByRole('table')).toBeNull();
  server.resetHandlers();
  await user.click(screen.getByRole('button', { name: 'Retry' }));
  await screen.findByText('Page 3 of 3');
  server.events.removeAllListeners();
});

test('a filter without its choices leaves the other alone', async () => {
  server.use(fails('/admin/audit/meta/actions', 403));
  showInConsole(<AuditLogs />, '/admin/audit', 'otto');
  await screen.findByRole('option', { name: 'user' });
  expect(screen.getByRole('main').lang).toBe('en');
});

test('an entry opens with its details', async () => {
  const { user } = showInConsole(<AuditLogs />, '/admin/audit', 'otto');
  await user.click((await screen.findAllByRole('button', { name: 'Details' }))[0] as HTMLElement);
  const dialog = within(await screen.findByRole('dialog'));
  expect(dialog.getByText(/Spam in three spaces/)).toBeDefined();
  await user.click(dialog.getByRole('button', { name: 'Close' }));
  expect(screen.queryByRole('dialog')).toBeNull();
  server.use(fails('/admin/audit/46', 404));
  await user.click(screen.getAllByRole('button', { name: 'Details' })[0] as HTMLElement);
  await screen.findByText('Failed to load log details');
});
