/*
 * Drives the monitoring page view by view against the mock platform. Each test opens a view, acts
 * as an operator would and then waits for the page to show the new state, which it gets by loading
 * a list again. follow stands between page and platform: it answers the dialogs and notes the
 * posted bodies while the platform still does the work.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { http } from 'msw';
import { expect, test, vi } from 'vitest';
import { fails, server } from '../../../testing/platform';
import { showInConsole } from '../../../testing/showInConsole';
import { CreditMonitoring } from './CreditMonitoring';
import type { View } from './useMonitoring';

const open = (view?: View) => showInConsole(<CreditMonitoring view={view} />, '/admin/credits');

/** Answers the browser's dialogs, and notes what an action sends to an address. */
function follow(address: string) {
  vi.spyOn(window, 'confirm').mockReturnValue(true);
  const told = vi.spyOn(window, 'alert').mockReturnValue();
  const sent = vi.fn();
  // The body of a request can be read only once, so a clone is read and the original is left for
  // the platform. sent returns undefined, so msw passes the request on to the platform's own
  // handler, which changes the data.
  server.use(
    http.post(`*/api/admin/credits/${address}`, async ({ request }) => sent(await request.clone().json())),
  );
  return { told, sent };
}

/**
 * Row 0 holds the headings, so index 1 is the first record. The row is looked up anew at each
 * call, as the table is drawn again after an action.
 */
const firstRow = async () =>
  within((await within(await screen.findByRole('table')).findAllByRole('row'))[1] as HTMLElement);

test('the dashboard has the figures of a period and the first alerts', async () => {
  const { told, sent } = follow('risk-alerts/:id/resolve');
  const { user } = open();
  await screen.findByText('待处理风险预警 (5)');
  // Five alerts wait, but the dashboard draws cards for the first three.
  expect(screen.getAllByText('误报')).toHaveLength(3);
  expect(screen.getByText('12.3万 USD')).toBeDefined();
  const figure = () => screen.getByText('总recharge').nextSibling?.textContent;
  const today = figure();
  await user.click(screen.getByText('本年'));
  await waitFor(() => expect(figure()).not.toBe(today));

  await user.click(screen.getAllByText('误报')[0] as HTMLElement);
  // The count falls only once the alerts have been loaded again, so this waits for the action and
  // the reload together.
  await screen.findByText('待处理风险预警 (4)');
  expect(told).toHaveBeenCalledWith('预警已处理');
  expect(sent).toHaveBeenCalledWith({ status: 'false_alarm', note: '已处理' });
});

test('somebody in the ranking can be watched, or no longer', async () => {
  const { told, sent } = follow('users/:id/key-monitor');
  const { user } = open('leaderboard');
  // The label depends on the flag in the loaded list. Waiting for the opposite label therefore
  // also waits for the reload, and a second click cannot send the old value.
  const button = async (name: string) => (await firstRow()).findByRole('button', { name });
  await user.click(await button('重点监管'));
  await user.click(await button('取消监管'));
  await button('重点监管');
  expect(sent.mock.calls).toEqual([[{ enabled: true }], [{ enabled: false }]]);
  expect(told).toHaveBeenLastCalledWith('已取消重点监管');
});

test('a payout is decided with a reason', async () => {
  const { told, sent } = follow('withdrawals/:id/reject');
  // An empty reason must send nothing. The first click on 拒绝 gets this answer, and sent holds only
  // the body of the second click in the end.
  const prompt = vi.spyOn(window, 'prompt').mockReturnValue('');
  const { user } = open('withdrawals');
  const { getByText } = await firstRow();
  // Keeps just the digits of the navigation entry, which are the number in its badge. Without a
  // badge the text is empty and Number gives 0.
  const badge = () => Number(screen.getByText(/^withdrawal记录/).textContent?.replace(/\D/g, ''));
  const waiting = badge();
  await user.click(getByText('拒绝'));
  prompt.mockReturnValue('No name');
  await user.click(getByText('拒绝'));
  await waitFor(() => expect(badge()).toBe(waiting - 1));
  expect(sent.mock.calls).toEqual([[{ note: 'No name' }]]);
  expect(told).toHaveBeenCalledWith('withdrawal已拒绝，USD已退还用户');
});

test('transactions and risks have their lists, and a failed load is no empty one', async () => {
  const { unmount } = open('transactions');
  expect((await firstRow()).getByText('完成')).toBeDefined();
  // Takes the first page away, so that the queries below find the risk view alone.
  unmount();
  server.use(fails('/admin/credits/risk-alerts', 500));
  const { user } = open('risk');
  await screen.findByText('加载失败');
  // A failed load must not read as an empty list, or an operator would believe that nothing waits.
  expect(screen.queryByText('暂无待处理的风险预警')).toBeNull();
  server.resetHandlers();
  await user.click(screen.getByText('重试'));
  await screen.findByText('风险预警列表 (5)');
  expect(screen.getAllByText(/^用户ID: /)).toHaveLength(5);
});
