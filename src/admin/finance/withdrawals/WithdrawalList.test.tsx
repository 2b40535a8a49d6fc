/*
 * Checks the withdrawal list and its row helpers against a simulated platform. The browser's
 * alert, prompt and confirm are replaced by spies, which stand for what the operator is told and
 * answers. open() files a fresh request and returns helpers bound to its row, so the tests press
 * real buttons and then compare the screen with the platform's own record.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { Link } from 'react-router';
import { beforeEach, expect, test, vi } from 'vitest';
import { fails, losesAnswer, platform, server } from '../../../testing/platform';
import { showInConsole } from '../../../testing/showInConsole';
import { WithdrawalList } from './WithdrawalList';
import { methodOf, payoutAccountOf } from './withdrawalRows';

// The account comes as JSON text. Number and bank are joined with ' | ', a missing bank is
// dropped, and without either the place reads 无账号. The text null, text that isn't JSON and a
// missing value all give no account instead of an error.
test.each([
  ['{"accountName":"Mira","accountNumber":"12","bankName":"Harbor"}', { name: 'Mira', place: '12 | Harbor' }],
  ['{"accountName":"Mira","accountNumber":"","bankName":null}', { name: 'Mira', place: '无账号' }],
  ['null', undefined],
  ['PayPal: Mira', undefined],
  [undefined, undefined],
])('the payout account %s reads %o', (accountInfo, account) => {
  expect(payoutAccountOf({ id: 1, userId: 1, accountInfo })).toEqual(account);
});

// 'constructor' is in the list because every plain object inherits a property of that name; a
// careless lookup would find it and not fall back to the card.
test('an unknown way of paying out is a card', () => {
  const methods = ['venmo', 'ach', 'constructor', undefined].map((accountType) =>
    methodOf({ id: 1, userId: 1, accountType }),
  );
  expect(methods).toEqual(['Venmo', 'Bank ACH', 'Bank Card', 'Bank Card']);
});

const told = vi.spyOn(window, 'alert').mockReturnValue();
/**
 * Has no answer of its own here; a test that rejects must set one.
 */
const asked = vi.spyOn(window, 'prompt');
beforeEach(() => {
  // Forgets the recorded calls but keeps the replacement, so that counts start at zero in each
  // test.
  told.mockClear();
  vi.spyOn(window, 'confirm').mockReturnValue(true);
});

const account = {
  accountType: 'paypal',
  accountName: 'Mira',
  accountNumber: 'mira@kovalo.test',
  bankName: null,
};

/** Mira waits for 100 dollars, and an operator looks at the list. */
async function open() {
  // Read before the request is made, as the amount that a rejection has to restore.
  const before = platform.wallets.of(1).available;
  const payout = platform.payouts.request(1, 100, 0.01, account);
  const { user } = showInConsole(<WithdrawalList />, '/admin/credits/withdrawals');
  // Looked up anew at each use, since a reload may replace the row. Going from the order number to
  // its tr keeps apart the buttons that other rows have under the same names.
  const row = async () => {
    const cell = await screen.findByText(payout.orderNumber);
    return within(cell.closest('tr') as HTMLElement);
  };
  const press = async (name: string) => user.click((await row()).getByRole('button', { name }));
  return { before, payout, row, press };
}

test('a rejection needs a reason, which goes out as it was typed, and gives the dollars back', async () => {
  const { before, payout, row, press } = await open();
  // 100 less a fee of 1.00 leaves 99.00 to pay.
  expect((await row()).getByText('应付：99.00 USD ($99.00)')).toBeDefined();
  // The first prompt is answered with nothing, each later one with the spaced text.
  asked.mockReturnValueOnce('').mockReturnValue(' The name differs. ');
  await press('拒绝');
  expect(payout.status).toBe('pending');
  server.use(fails('/admin/credits/withdrawals/:id/reject', 409, { message: 'Not now' }));
  await press('拒绝');
  // The fixed text is expected, not the server's 'Not now': a rejection doesn't repeat the answer
  // as an approval does.
  await waitFor(() => expect(told.mock.calls).toEqual([['拒绝withdrawal失败']]));

  server.resetHandlers();
  await press('拒绝');
  await waitFor(async () => expect((await row()).getByText('已拒绝')).toBeDefined());
  // Still the one alert of the failure before, so a rejection that works is silent.
  expect(told).toHaveBeenCalledTimes(1);
  expect(payout.rejectionReason).toBe(' The name differs. ');
  expect(platform.wallets.of(1).available).toBe(before);
});

test('an approval repeats what the server says, and after a lost answer the list tells what became of it', async () => {
  const { payout, row, press } = await open();
  server.use(fails('/admin/credits/withdrawals/:id/approve', 409, { message: '余额不足' }));
  await press('批准');
  await waitFor(() => expect(told).toHaveBeenLastCalledWith('余额不足'));

  // The approval is carried out but its answer never arrives. The row can only turn to 已批准 if the
  // list is reloaded after a failure too.
  server.use(losesAnswer('/admin/credits/withdrawals/*'));
  await press('批准');
  await waitFor(() => expect(told).toHaveBeenLastCalledWith('操作失败'));
  await waitFor(async () => expect((await row()).getByText('已批准')).toBeDefined());
  expect(payout.status).toBe('approved');
});

test('every load asks for the one withdrawal of the address, and the address without it for all', async () => {
  const page = (
    <>
      <Link to="/admin/credits/withdrawals">提现管理</Link>
      <WithdrawalList />
    </>
  );
  const { user } = showInConsole(page, '/admin/credits/withdrawals?id=302&status=pending');
  await screen.findByText('WD-0302');
  // The heading row and the one request.
  expect(screen.getAllByRole('row')).toHaveLength(2);
  await user.click(screen.getByRole('button', { name: '今日' }));
  // An empty list shows that the id was still sent along with the new filter; without it, other
  // requests could appear.
  await screen.findByText('暂无withdrawal记录');
  await user.click(screen.getByRole('link', { name: '提现管理' }));
  // The heading row and twenty requests. The filter is back at 全部 below because a changed id
  // mounts the list anew.
  await waitFor(() => expect(screen.getAllByRole('row')).toHaveLength(21));
  expect(screen.getByRole('button', { name: '全部' }).ariaPressed).toBe('true');
});
