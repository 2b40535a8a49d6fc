/*
 * Plays an operator's way through the older withdrawal page: list, detail panel, decision dialog.
 * open() renders the page and returns helpers that wait for a button or open the first request
 * with a given state. Answers of the simulated platform are overridden within a test to bring
 * about refusals, lost answers and missing rights, and the alert spy holds what the operator was
 * told.
 */
import { screen, waitFor } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { beforeEach, expect, test, vi } from 'vitest';
import { fails, losesAnswer, platform, server } from '../../../testing/platform';
import { showInConsole } from '../../../testing/showInConsole';
import { WithdrawalManagement } from './WithdrawalManagement';

const told = vi.spyOn(window, 'alert').mockReturnValue();
beforeEach(() => {
  told.mockClear();
  // Failed loads and decisions are logged as well; the spy keeps those expected errors out of the
  // test output.
  vi.spyOn(console, 'error').mockReturnValue();
});

/**
 * Without an operator the default one of showInConsole is used.
 */
function open(operator?: string) {
  const { user } = showInConsole(<WithdrawalManagement />, '/admin/withdrawals', operator);
  const press = async (name: string) => user.click(await screen.findByRole('button', { name }));
  /** Opens the panel of the newest request with this state. */
  async function openFirst(status: string) {
    // Waits for the loaded rows. The selector looks only inside table cells, because the status
    // filter offers the same words as options.
    await screen.findAllByText(status, { selector: 'td *' });
    const row = screen.getAllByRole('row').findIndex(({ textContent }) => textContent?.includes(status));
    // The heading is row 0 and has no button, so row 1 belongs to Detail button 0.
    await user.click(screen.getAllByRole('button', { name: 'Detail' })[row - 1] as HTMLElement);
    await screen.findByRole('dialog', { name: 'Withdrawal Detail' });
  }
  return { user, press, openFirst };
}

const noDialog = () => waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());

test('a rejection that was refused is told and keeps the reason; one that worked closes everything', async () => {
  const { user, press, openFirst } = open();
  await openFirst('待审核');
  await press('拒绝申请');
  const reason = await screen.findByPlaceholderText('请输入拒绝原因');
  // Two spaces count as no reason. They stay in the field, so the next typing makes it '  No
  // account', which is what the platform stores in the end.
  await user.type(reason, '  ');
  await press('确认拒绝');
  expect(told).toHaveBeenLastCalledWith('请输入拒绝原因');

  await user.type(reason, 'No account');
  // A refusal can arrive with status 200; it must still be told as a failure and must not close
  // the dialog.
  server.use(fails('/admin/withdrawals/:id/reject', 200, { message: 'Not now' }));
  await press('确认拒绝');
  await waitFor(() => expect(told).toHaveBeenLastCalledWith('拒绝失败'));
  server.resetHandlers();
  // The button is disabled while the first attempt runs, and a press that comes too early would do
  // nothing.
  await waitFor(() => expect(screen.getByRole('button', { name: '确认拒绝' }).ariaDisabled).not.toBe('true'));
  await press('确认拒绝');
  await waitFor(() => expect(told).toHaveBeenLastCalledWith('提现申请已拒绝'));
  await noDialog();
  expect(platform.payouts.all()[0]).toMatchObject({ status: 'rejected', rejectionReason: '  No account' });
});

test('what the operator may not do is said when it is pressed', async () => {
  // May read and mark as paid, but not approve.
  const permissions = ['admin.withdrawals.read', 'admin.withdrawals.markPaid'];
  const admin = { id: 1, username: 'admin', roleId: 1, permissions };
  server.use(http.get('*/api/admin/auth/me', () => HttpResponse.json({ success: true, data: { admin } })));
  const { press, openFirst } = open();
  await openFirst('待审核');
  await press('审核通过');
  await press('确认通过');
  expect(told).toHaveBeenLastCalledWith('权限不足');
  // Cancelling closes only the dialog; the panel beneath needs its own press.
  await press('取消');
  await press('关闭');
  await noDialog();

  await openFirst('已通过');
  await press('标记已支付');
  await press('确认');
  expect(told).toHaveBeenLastCalledWith('标记为已支付功能待实现');
  // The newest request, whose approval was refused above, has not changed.
  expect(platform.payouts.all()[0]?.status).toBe('pending');
});

test('a request that has gone meanwhile opens nothing, one that cannot be loaded is told', async () => {
  const { press, user } = open();
  const [detail] = await screen.findAllByRole('button', { name: 'Detail' });
  // An entry with a user but no withdrawal is dropped by the page, so it counts as not found.
  const nothing = { success: true, data: { withdrawals: [{ user: { username: 'Mira' } }] } };
  server.use(http.get('*/api/admin/withdrawals', () => HttpResponse.json(nothing)));
  await user.click(detail as HTMLElement);
  // Waits for the end of the load; otherwise the check that nothing was told could pass too early.
  await waitFor(() => expect(detail?.ariaBusy).toBe('false'));
  expect(told).not.toHaveBeenCalled();
  server.use(fails('/admin/withdrawals', 500));
  await user.click(detail as HTMLElement);
  await waitFor(() => expect(told).toHaveBeenLastCalledWith('加载提现详情失败'));
  await press('刷新');
  await waitFor(() => expect(told).toHaveBeenLastCalledWith('加载提现列表失败'));
  await screen.findByText('加载失败');
});

test('after a lost answer the request tells that it was approved, and there is nothing left to ask', async () => {
  const { press, openFirst } = open();
  await openFirst('待审核');
  server.use(losesAnswer('/admin/withdrawals/:id/approve'));
  await press('审核通过');
  await press('确认通过');
  // The server did approve. The reload after the failure brings the new status, which offers
  // marking as paid and takes the open approval dialog away.
  await waitFor(() => expect(told).toHaveBeenCalledExactlyOnceWith('审核失败'));
  await screen.findByRole('button', { name: '标记已支付' });
  expect(screen.queryByRole('button', { name: '确认通过' })).toBeNull();
});

test('without the permission to read nothing is loaded', async () => {
  const asked = vi.fn();
  server.use(http.get('*/api/admin/withdrawals', asked));
  open('vera');
  await waitFor(() => expect(told).toHaveBeenCalledWith('权限不足'));
  screen.getByText('权限不足');
  // The alert alone would not prove this: the right has to be checked before the request goes out.
  expect(asked).not.toHaveBeenCalled();
});
