/*
 * These tests take operators' work on market tasks through the whole console page: filtering,
 * approving, cancelling with a refund, and deleting in batches. They press the same buttons a
 * person would and then look into the mocked platform to see what really changed. The platform's
 * tasks are live objects, so values needed for a comparison are read before the action. Failures
 * are put in as extra handlers and taken away with resetHandlers before the retry.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test, vi } from 'vitest';
import { fails, platform, server } from '../../testing/platform';
import { showInConsole } from '../../testing/showInConsole';
import { AdminTaskManagement } from './AdminTaskManagement';

function open() {
  const view = showInConsole(<AdminTaskManagement />, '/admin/tasks');
  // findByRole waits for the button but rejects when several match, so a name that every row
  // repeats needs a narrower search first.
  const press = async (name: string | RegExp) => view.user.click(await screen.findByRole('button', { name }));
  return { ...view, press };
}

const tasksThatAre = (status: string) => platform.taskMarket.tasks.filter((task) => task.status === status);
const statusOf = (id: number) => platform.taskMarket.tasks.find((task) => task.id === id)?.status;

test('filters keep the page, a search leads back to the first one', async () => {
  const asked: string[] = [];
  server.use(
    http.get('*/api/admin/tasks', ({ request }) => void asked.push(new URL(request.url).search.slice(1))),
  );
  const { user, press } = open();
  await press('下一页');
  await screen.findByText(/第 2 页/);
  await user.selectOptions(screen.getByLabelText('状态'), 'pending');
  // The status filter keeps page 2 although only one page is left, and the pager says just that.
  await screen.findByText('第 2 页，共 1 页');
  await user.type(screen.getByRole('searchbox'), 'swifts{Enter}');
  await screen.findByText('Count the swifts');
  expect(asked.slice(2)).toEqual([
    'page=2&limit=10&period=all&status=pending',
    'page=1&limit=10&period=all&search=swifts&status=pending',
  ]);
});

test('a task is let into the market; after a refusal the reason is still there', async () => {
  // This is the platform's own object, not a copy from the screen, so the last assertion sees what
  // the approval did to it.
  const [task] = tasksThatAre('pending');
  const { user, press } = open();
  await user.selectOptions(await screen.findByLabelText('状态'), 'pending');
  // Every row has a 查看 button, so the click is confined to the row that shows this task's number.
  const row = (await screen.findByText(`#${task?.id}`)).closest('tr') as HTMLElement;
  await user.click(within(row).getByRole('button', { name: '查看' }));
  await press('审核通过');
  const field = await screen.findByLabelText('操作原因 (可选)');
  await user.type(field, ' fine ');
  server.use(fails('/admin/tasks/:id/approve', 409, { message: '任务状态已变化' }));
  await press('确认操作');
  await screen.findByText('任务状态已变化');
  server.resetHandlers();
  // The refusal must leave both the dialog and the typed reason, spaces included. The second
  // attempt then sends it untrimmed, as reviewNote shows.
  expect(field).toHaveProperty('value', ' fine ');
  await press('确认操作');
  await screen.findByText('任务已通过审核');
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  expect(task).toMatchObject({ status: 'active', reviewNote: ' fine ' });
});

test('a cancelled task gives the publisher the money back', async () => {
  const task = tasksThatAre('in_progress').find(({ creator }) => creator === 1);
  if (!task) throw new Error('Nobody works for Mira.');
  // The held amount and the balance are taken before the cancellation, which changes both. The
  // publisher should end up with their sum.
  const held = platform.wallets.heldFor(1, 'task', task.id);
  const { available } = platform.wallets.balanceOf(1);
  const { user, press } = open();
  await user.type(await screen.findByRole('searchbox'), `${task.title}{Enter}`);
  // The old rows stay on the screen while the search runs. Only when a single 查看 is left does the
  // next press hit the right task.
  await waitFor(() => expect(screen.getAllByRole('button', { name: '查看' })).toHaveLength(1));
  await press('查看');
  await press('强制取消');
  await user.click(await screen.findByLabelText(/退还发布者预算/));
  await press('确认操作');
  await screen.findByText('任务已强制取消');
  // Sums of money in floating point may differ in the last digits, so the comparison is
  // approximate.
  expect(platform.wallets.balanceOf(1).available).toBeCloseTo(available + held);
});

test('a batch that broke off says so and can be finished', async () => {
  vi.spyOn(window, 'confirm').mockReturnValue(true);
  const ids = platform.taskMarket.tasks.slice(0, 3).map(({ id }) => id);
  const { user, press } = open();
  for (const id of ids) await user.click(await screen.findByLabelText(`选择 ${id}`));
  // The rows on the screen are those before the search.
  await user.type(screen.getByRole('searchbox'), 'not sent yet');
  server.use(http.post(`*/api/admin/tasks/${ids[1]}/delete`, () => HttpResponse.json({}, { status: 500 })));
  await press('批量删除 (3)');
  await screen.findByText('批量删除失败');
  // The first task is gone, the second was refused, and the third was never reached.
  expect(ids.map(statusOf)).toEqual([undefined, expect.any(String), expect.any(String)]);
  server.resetHandlers();
  // The count is still 3 because a failed batch keeps its whole selection. The first task, deleted
  // already, doesn't make the second run fail.
  await press('批量删除 (3)');
  await screen.findByText('批量删除成功');
  expect(ids.map(statusOf)).toEqual([undefined, undefined, undefined]);
  // After a success nothing stays selected, so the note about selected rows has to vanish.
  expect(screen.queryByText(/已选/)).toBeNull();
});
