/*
 * Checks the panel beside a task's chat, above all the paid extension of the space for task 31.
 * `chooseThreeDays` opens the dialog as Mira and stops before confirming, so each test can first
 * arrange a lost answer, a change by others or a refusal. Results are read from the platform
 * through `space`, `end` and `paid`, besides what the panel shows.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http as msw } from 'msw';
import { expect, test, vi } from 'vitest';
import { fails, losesAnswer, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { TaskTeamPanel } from './TaskTeamPanel';

const DAY_MS = 86_400_000;
/**
 * Looks the space up on each call, so `end` sees the current date even after an extension.
 */
const space = () => platform.store.spaces.find(({ taskId }) => taskId === 31);
const end = () => Date.parse(space()?.scheduledDismissAt ?? '');
/**
 * Positive once money has left Mira's wallet; `before` must be read before the payment.
 */
const paid = (before: number) => before - platform.wallets.of(1).available;

function openPanel(who = 'Mira') {
  signInAs(who);
  const onClose = vi.fn();
  const { user } = show(<TaskTeamPanel teamId={String(space()?.id)} onClose={onClose} />);
  return { user, onClose };
}

async function chooseThreeDays() {
  const { user } = openPanel();
  await user.click(await screen.findByRole('button', { name: 'Extend Dissolution Time' }));
  const dialog = within(screen.getByRole('dialog'));
  // The count cannot fall below 1, so one step down lands on 1 and two steps up give 3 days, at 3
  // USD.
  await user.click(dialog.getByRole('button', { name: 'One day less' }));
  for (const _ of [1, 2]) await user.click(dialog.getByRole('button', { name: 'One day more' }));
  dialog.getByText('3 USD');
  const confirm = () => user.click(dialog.getByRole('button', { name: 'Confirm Extension' }));
  return { user, dialog, confirm };
}

const extension = '/team-groups/:id/extend-dismiss';

test('days whose answer got lost are paid again only by somebody who has seen the new end', async () => {
  const balance = platform.wallets.of(1).available;
  const before = end();
  server.use(losesAnswer(extension));
  const { user, confirm, dialog } = await chooseThreeDays();
  await confirm();
  await dialog.findByText(/^No answer came/);
  // Three days are 72 hours, so 76 or 77 means that about five hours were left before. Two values
  // are allowed because time passes during the test.
  await dialog.findByText(/Remaining: 7[67]h/);
  server.resetHandlers();

  // In both rounds the check runs while the question is open: still three days and 3 USD, so
  // neither asking nor cancelling costs anything. Only "Send again" pays once more, which makes 6.
  for (const answer of ['Cancel', 'Send again']) {
    await confirm();
    const question = within(await screen.findByRole('alertdialog'));
    question.getByText(/• Dissolution on /);
    expect([end() - before, paid(balance)]).toEqual([3 * DAY_MS, 3]);
    await user.click(question.getByRole('button', { name: answer }));
  }
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  expect(paid(balance)).toBe(6);
});

test('whoever pays sees first what others have paid meanwhile', async () => {
  const { confirm, dialog } = await chooseThreeDays();
  const balance = platform.wallets.of(1).available;
  // Extends the space behind the open dialog, as another member's payment would. The confirmation
  // must then show the new end and take nothing.
  Object.assign(space() ?? {}, { scheduledDismissAt: new Date(end() + 3 * DAY_MS).toISOString() });
  await confirm();
  await dialog.findByText(/^This has changed meanwhile/);
  dialog.getByText(/Remaining: 7[67]h/);
  expect(paid(balance)).toBe(0);
});

test('a refusal says why and keeps the chosen days', async () => {
  const { confirm, dialog } = await chooseThreeDays();
  // This refusal brings no message and gets the general text; the next one has its own, which is
  // shown word for word.
  server.use(fails(extension, 200));
  await confirm();
  await dialog.findByText('Extension failed');
  server.use(fails(extension, 400, { message: 'Not enough dollars.' }));
  await confirm();
  await dialog.findByText('Not enough dollars.');
  dialog.getByText('3 USD');
});

test('members without a part in the task read along, and a context that is none can be closed', async () => {
  // Theo's panel has no buttons, so the "Close" found later can only belong to the second panel,
  // whose context is null.
  const { user, onClose } = openPanel('Theo');
  await screen.findByText('Only Publisher and Worker can take actions');
  expect(screen.queryByRole('button')).toBeNull();
  expect(screen.getByRole('link').getAttribute('href')).toBe('/tasks/31');

  server.use(
    msw.get('*/api/team-groups/:id/task-context', () => HttpResponse.json({ success: true, data: null })),
  );
  show(<TaskTeamPanel teamId="7" onClose={onClose} />);
  await screen.findByText('Cannot load task information');
  await user.click(screen.getByRole('button', { name: 'Close' }));
  expect(onClose).toHaveBeenCalled();
});

test('three deliveries are listed and all are counted; whatever is missing leaves no trace', async () => {
  // The null entry must be neither drawn nor counted: four remain for the title, and three are
  // listed. The unknown statuses `lost` and `paused` appear as they are.
  const deliverables = [null, ...[1, 2, 3, 4].map((id) => ({ id, status: 'lost', content: `No. ${id}` }))];
  server.use(
    msw.get('*/api/team-groups/:id/task-context', () =>
      HttpResponse.json({ success: true, data: { taskStatus: 'paused', deliverables, publisher: null } }),
    ),
  );
  openPanel();
  await screen.findByText('Deliverable Records (4)');
  expect(screen.getAllByText('lost')).toHaveLength(3);
  screen.getByText('paused');
  expect(screen.queryByRole('link')).toBeNull();
});
