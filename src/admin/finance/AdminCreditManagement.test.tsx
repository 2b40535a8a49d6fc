/*
 * Tests the wallet page against a simulated platform that really keeps balances, so the expected
 * figures follow from what each test books. Every test starts with `open`, which signs in an
 * operator, shows user 1 and silences the browser's alert to record its texts. The tests cover
 * corrections, including one whose answer is lost, holding and releasing money, and moving on to
 * another page or user.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { Link } from 'react-router';
import { expect, test, vi } from 'vitest';
import { breaks, platform, server, signInAsOperator } from '../../testing/platform';
import { show } from '../../testing/show';
import { AdminCreditManagement } from './AdminCreditManagement';

/**
 * The wait for 706.10 makes sure that the wallet is there before a test presses anything. The
 * extra link lets a test change the user in the address without leaving the route.
 */
async function open() {
  signInAsOperator('admin');
  const view = show(
    <>
      <AdminCreditManagement />
      <Link to="/admin/users/9999/credits">Next</Link>
    </>,
    { at: '/admin/users/1/credits', route: '/admin/users/:id/credits' },
  );
  await screen.findByText('706.10 USD');
  return { ...view, told: vi.spyOn(window, 'alert').mockReturnValue() };
}

const press = (name: string) => screen.getByRole('button', { name });
const field = (name: string) => screen.getByLabelText<HTMLInputElement>(name);
/**
 * The ledger is the last table on the page, below the freeze records, and this is the text of its
 * first body row.
 */
const newest = () => screen.getAllByRole('table').at(-1)?.querySelector('tbody tr')?.textContent;

test('a correction is booked once, and one whose answer got lost shows in wallet and ledger', async () => {
  const { user, told } = await open();
  await user.click(press('调整USD'));
  await user.type(field('金额:'), '10');
  await user.click(press('确认调整'));
  expect(told).toHaveBeenLastCalledWith('请填写调整金额和备注');
  await user.type(field('备注:'), 'Refund');
  await user.click(press('取消'));
  // Cancelling keeps the draft: the form is confirmed below without typing again, so 10 and
  // "Refund" must still be in it.
  await user.click(press('调整USD'));
  const before = newest();
  // One booking makes 706.10 into 716.10. If both clicks were booked, it would be 726.10.
  await user.dblClick(press('确认调整'));
  await screen.findByText('716.10 USD');
  expect(told).toHaveBeenLastCalledWith('余额已调整');
  // At this point the ledger table still shows the row from before the booking.
  expect(newest()).toBe(before);

  await user.click(press('调整USD'));
  // After a success the form starts empty, unlike after a cancel.
  expect(field('金额:').value).toBe('');
  await user.selectOptions(field('操作类型:'), 'decrease');
  await user.type(field('金额:'), '5000');
  await user.type(field('备注:'), 'Too much');
  await user.click(press('确认调整'));
  await waitFor(() => expect(told).toHaveBeenLastCalledWith('可用余额不足'));

  server.use(
    http.post('*/api/admin/users/1/credits/adjustable', async ({ request }) => {
      // The platform books the request first and only then does the connection fail, so the page
      // sees an error for a change that took place.
      await platform.fetch(request);
      return HttpResponse.error();
    }),
  );
  await user.clear(field('金额:'));
  await user.type(field('金额:'), '6');
  await user.click(press('确认调整'));
  // 716.10 less 6. The refused 5000 has left no trace in the balance.
  await screen.findByText('710.10 USD');
  expect(told).toHaveBeenLastCalledWith('调整USD失败');
  // The failure leaves the input in place. The ledger row is awaited separately, as it may arrive
  // after the balance.
  expect(field('备注:').value).toBe('Too much');
  await waitFor(() => expect(newest()).toContain('-6.00'));
});

test('money is held and given back, but not what a task holds', async () => {
  vi.spyOn(window, 'confirm').mockReturnValue(true);
  const { user, told } = await open();
  await user.click(press('冻结USD'));
  await user.selectOptions(field('冻结类型:'), 'security');
  await user.type(field('金额:'), '20.5');
  await user.type(field('原因:'), 'Two names');
  await user.click(press('确认冻结'));
  const row = (await screen.findByText('security')).closest('tr') as HTMLElement;
  // `textContent` joins the cells without spaces, so amount, reason and status run together.
  expect(row.textContent).toContain('20.50Two namesactive');
  // The 20.50 comes on top of 183.00 that was already held. That older amount has no release
  // button, hence exactly one on the page, and after the release 183.00 is left.
  expect(screen.getByText('203.50 USD')).toBeDefined();
  expect(screen.getAllByText('解冻')).toHaveLength(1);
  await user.click(within(row).getByText('解冻'));
  await screen.findByText('released');
  expect(told).toHaveBeenLastCalledWith('金额已解冻');
  expect(screen.getByText('183.00 USD')).toBeDefined();
});

test("a new page loads the wallet, too, and nobody's balance stands below the address of another", async () => {
  const { user } = await open();
  // This credit of 1 goes past the page, so 707.10 can appear only if turning the page reads the
  // wallet again.
  platform.wallets.move(1, 1, { type: 'credit', description: '' });
  await user.click(press('下一页'));
  await screen.findByText('707.10 USD');
  await screen.findByText('第 2 页');
  // With the request for the next user failing, neither the figures nor the buttons of user 1 may
  // remain.
  server.use(breaks('/admin/users/9999'));
  await user.click(screen.getByText('Next'));
  await screen.findByText('用户不存在');
  expect(screen.queryByText('调整USD')).toBeNull();
});
