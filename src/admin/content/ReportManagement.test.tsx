/*
 * Drives the operators' report screen through the DOM, with a simulated platform answering its
 * requests. Each test calls `open`, which signs an operator in and renders the screen at the list
 * or at one report. The tests add reports to `platform.reports`, swap in failing answers where
 * needed, and then compare what the screen shows with what the platform holds.
 */
import { screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { fails, losesAnswer, platform, server, signInAsOperator } from '../../testing/platform';
import { show } from '../../testing/show';
import { ReportManagement } from './ReportManagement';

const told = vi.spyOn(window, 'alert').mockReturnValue();
// The spy is shared by the tests. Clearing it forgets the recorded calls but keeps the mocked
// return, so an exactly-once check counts just its own test.
beforeEach(() => void told.mockClear());

/** Jun reports Theo. */
const report = (more = {}) =>
  platform.reports.add({ type: 'user', reporterId: 2, userId: 3, reason: 'spam', description: '', ...more });

function open(at = '/admin/reports') {
  signInAsOperator('vera');
  const view = show(<ReportManagement />, { at, route: '/admin/reports/:id?' });
  const press = async (name: string) => view.user.click(await screen.findByRole('button', { name }));
  return { ...view, press };
}

test('a report is found by who sent it, settled, and the list keeps its place', async () => {
  report();
  const { user, press, address } = open();
  await user.type(await screen.findByRole('searchbox'), 'jun');
  await waitFor(() => expect(screen.getAllByText('查看详情')).toHaveLength(1));
  await user.click(screen.getByText('查看详情'));
  await press('发送警告');
  await user.type(screen.getByLabelText('处理说明:'), 'Please stop');
  // Cancelling the warning and choosing the ban must not lose the explanation, which ends up as
  // the suspension's reason.
  await press('取消');
  await press('封禁用户');
  // The status is 200, so the body alone tells of the failure. Its message has to reach the alert,
  // and the typed text has to stay.
  server.use(fails(`${address()}/handle`, 200, { message: '稍后再试' }));
  await press('确认处理');
  await waitFor(() => expect(told).toHaveBeenCalledExactlyOnceWith('稍后再试'));
  expect(screen.getByLabelText<HTMLTextAreaElement>('处理说明:').value).toBe('Please stop');

  // The handling takes effect though its answer is lost: the alert reports a failure, yet the page
  // must show the report as resolved.
  server.use(losesAnswer('/admin/reports/:id/handle'));
  await press('确认处理');
  await screen.findByText('resolved');
  expect(screen.getByText('banned')).toBeTruthy();
  expect(told).toHaveBeenLastCalledWith('处理举报失败');
  expect(platform.suspensions.of(3)?.reason).toBe('Please stop');
  expect(screen.queryByRole('dialog')).toBeNull();
  expect(screen.queryByRole('button', { name: '忽略' })).toBeNull();
  await user.click(screen.getByText('返回列表'));
  await screen.findByText('查看详情');
  expect(screen.getByRole<HTMLInputElement>('searchbox').value).toBe('jun');
});

test('an unknown report, and a full page that promises another one', async () => {
  const { unmount } = open('/admin/reports/9999');
  await screen.findByText('举报不存在');
  unmount();
  // Ten rows fill a page of the list, so a next page is offered without knowing whether it exists.
  // Page 2 then comes back empty, and the way onward is disabled.
  while (platform.reports.all.length > 10) platform.reports.all.pop();
  const { press } = open();
  await press('下一页');
  await screen.findByText('暂无数据');
  expect(screen.getByText('第 2 页')).toBeTruthy();
  expect(screen.getByText('下一页').getAttribute('aria-disabled')).toBe('true');
});

test('without a user there is nothing of theirs to delete', async () => {
  // The overrides are spread last in `report`, so this undefined replaces the default user 3.
  const { id } = report({ type: 'task', userId: undefined });
  open(`/admin/reports/${id}`);
  await screen.findByText('封禁用户');
  expect(screen.queryByText('删除内容')).toBeNull();
});
