/*
 * Runs the fleet page in the console against a mocked server. Questions and failures reach the
 * operator through `window.confirm` and `window.alert`, so both are replaced by spies. Handlers
 * added with `server.use` lie over the usual ones until `resetHandlers` removes them, which lets
 * one test go through failure and recovery in turn.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { beforeEach, expect, test, vi } from 'vitest';
import { breaks, fails, server } from '../../testing/platform';
import { showInConsole } from '../../testing/showInConsole';
import { PersonalAiComputers } from './PersonalAiComputers';

const told = vi.spyOn(window, 'alert').mockReturnValue();
const asked = vi.spyOn(window, 'confirm').mockReturnValue(true);
// `mockClear` forgets the calls but keeps the return values, so `confirm` goes on answering yes in
// each test.
beforeEach(() => void [told.mockClear(), asked.mockClear()]);

const open = () => showInConsole(<PersonalAiComputers />, '/admin/personal-ai');
/**
 * The titles contain the count, so finding a region also proves how many entries it has.
 */
const box = async (title: string) => within(await screen.findByRole('region', { name: title }));

test('a server that was deleted in the cloud leaves the list once the operator says so', async () => {
  const { user } = open();
  const press = async (title: string) => {
    // Looked up anew for each press, since the list may have been rendered again in between.
    const [button] = (await box(title)).getAllByRole('button');
    if (button) await user.click(button);
  };
  // Refuses once. The next press still finds three entries, which shows that the refusal deleted
  // nothing.
  asked.mockReturnValueOnce(false);
  await press('待人工删除（3）');
  expect(asked.mock.lastCall?.[0]).toMatch(/^确认已在腾讯云控制台删除 lhins-\w+（空间 \d+）？$/);

  server.use(fails('/admin/personal-ai/instances/*', 409, { code: 'STILL_RUNNING', message: 'No' }));
  await press('待人工删除（3）');
  await waitFor(() => expect(told).toHaveBeenCalledWith('操作失败：STILL_RUNNING'));
  // With the 409 gone, the same press succeeds and the count drops from 3 to 2.
  server.resetHandlers();
  await press('待人工删除（3）');
  await box('待人工删除（2）');
});

test('a load counts by its status; a later one that fails takes the place of what it would show', async () => {
  // The answer below has HTTP status 200 but `success: false` in its body, and the computer must
  // still appear. It is also suspended while `online` is true, and must not be shown as online.
  const computers = [{ teamId: 7, name: '', state: 'suspended', online: true }];
  server.use(
    http.get('*/api/admin/personal-ai', () =>
      HttpResponse.json({
        success: false,
        data: { computers, todo: { manualPower: [{ teamId: 7, instanceId: 'a' }] } },
      }),
    ),
  );
  const { user } = open();
  const row = (await screen.findByText('ID 7')).closest('tr');
  expect(row?.textContent).toMatch(/^空间 7/);
  expect(row?.textContent).not.toContain('在线');

  // The confirmation itself succeeds and only the list breaks, so the failure shown comes from the
  // reload that follows the action.
  server.use(
    http.post('*/api/admin/personal-ai/instances/a/confirm-power', () =>
      HttpResponse.json({ success: true }),
    ),
    breaks('/admin/personal-ai'),
  );
  await user.click(screen.getByRole('button', { name: '确认已开机' }));
  await screen.findByText('加载失败：网络错误，请稍后重试');
  expect(screen.queryByText('ID 7')).toBeNull();
  // A release that is being written stays.
  expect(screen.getByRole('button', { name: /^登记新版本/ })).toBeDefined();
  server.resetHandlers();
  await user.click(screen.getByRole('button', { name: '重试' }));
  await screen.findByText(/^全部电脑/);
});
