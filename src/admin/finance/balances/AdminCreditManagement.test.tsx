/*
 * Runs the wallet page against a simulated platform and checks that money moves exactly as often
 * as the operator wants, even if answers are late or lost. Each test starts with `open`, which
 * shows user 1 with a balance of 706.10 USD, and then replaces single handlers to delay, break or
 * lose an answer. `server.resetHandlers` brings the normal platform back in the middle of a test.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { Link } from 'react-router';
import { beforeEach, expect, test, vi } from 'vitest';
import { breaks, losesAnswer, platform, server, signInAsOperator } from '../../../testing/platform';
import { show } from '../../../testing/show';
import { AdminCreditManagement } from './AdminCreditManagement';

// Several tests provoke failures that the page logs, which would otherwise fill the output.
beforeEach(() => {
  vi.spyOn(console, 'error').mockReturnValue();
});

/**
 * Resolves only when the balance is shown, so tests begin with a loaded wallet. The two links
 * change the user within the running app, without a new mount of the whole tree. `told` records
 * the alerts.
 */
async function open() {
  signInAsOperator('admin');
  const view = show(
    <>
      <AdminCreditManagement />
      <Link to="/admin/users/2/credits">Next</Link>
      <Link to="/admin/users/1/credits">Back</Link>
    </>,
    { at: '/admin/users/1/credits', route: '/admin/users/:id/credits' },
  );
  await screen.findByText('706.10 USD');
  return { ...view, told: vi.spyOn(window, 'alert').mockReturnValue() };
}

const press = (name: string) => screen.getByRole('button', { name });
const field = (name: string) => screen.getByLabelText<HTMLInputElement>(name);
/**
 * The ledger is the last table on the page, after the one with the freezes. Gives undefined as
 * long as there is no row.
 */
const newest = () => screen.queryAllByRole('table').at(-1)?.querySelector('tbody tr')?.textContent;

const credits = '/admin/users/1/credits';

test('a correction is booked once, and a refused one keeps what was typed', async () => {
  const { user, told } = await open();
  await user.click(press('调整USD'));
  await user.type(field('金额:'), '10');
  await user.click(press('确认调整'));
  expect(told).toHaveBeenLastCalledWith('请填写调整金额和备注');
  await user.type(field('备注:'), 'Refund');
  // Cancelling only closes the dialog. The amount and the note are still there when it opens
  // again, and the confirmation below sends them without new typing.
  await user.click(press('取消'));
  await user.click(press('调整USD'));
  const before = newest();
  let answer = () => {};
  // Holds back the reload of the user, so that the state between booking and new balance can be
  // looked at.
  server.use(http.get('*/api/admin/users/1', () => new Promise<void>((resolve) => (answer = resolve))));
  // Two quick clicks must book once: 706.10 + 10 is 716.10, and a second booking would show
  // 726.10.
  await user.dblClick(press('确认调整'));
  await screen.findByText('加载中...');
  expect(press('调整USD').closest('main [inert]')).not.toBeNull();
  server.resetHandlers();
  answer();
  await screen.findByText('716.10 USD');
  expect(told).toHaveBeenLastCalledWith('余额已调整');
  // The action reloads the account only, so the ledger keeps its first row.
  expect(newest()).toBe(before);

  await user.click(press('调整USD'));
  expect(field('金额:').value).toBe('');
  await user.selectOptions(field('操作类型:'), 'decrease');
  // More than the balance of 716.10, so the platform refuses it and the dialog keeps its text.
  await user.type(field('金额:'), '5000');
  await user.type(field('备注:'), 'Too much');
  await user.click(press('确认调整'));
  await waitFor(() => expect(told).toHaveBeenLastCalledWith('可用余额不足'));
  expect(field('备注:').value).toBe('Too much');
});

test.each([
  ['调整USD', '备注:', '确认调整', /• 6.00 USD · Two names/],
  ['冻结USD', '原因:', '确认冻结', /• 6.00 USD · Two names · active/],
])(
  'after a lost answer, %s books nothing again before the operator has seen what was booked',
  async (...texts) => {
    const [work, why, confirm, trace] = texts;
    const { user, told } = await open();
    const movements = () => platform.wallets.of(1).movements.length;
    const before = movements();
    await user.click(press(work));
    await user.type(field('金额:'), '6');
    await user.type(field(why), 'Two names');
    // The change is booked but its answer is lost, and from then on user and ledger can't be
    // loaded either. The page has no means to find out what happened.
    server.use(
      losesAnswer(`${credits}/*`, () =>
        server.use(breaks('/admin/users/1'), breaks('/admin/users/1/ledger')),
      ),
    );
    await user.click(press(confirm));
    await waitFor(() => expect(told).toHaveBeenLastCalledWith(expect.stringMatching(/^No answer came/)));
    // Confirming again first looks for the earlier change. As that fails, nothing is sent.
    await user.click(press(confirm));
    await screen.findByText(/could not be loaded/);
    await user.click(press('Cancel'));

    server.resetHandlers();
    await user.click(press(confirm));
    await screen.findByText(trace);
    await user.click(press('Cancel'));
    // Only the first request has been booked so far. The second booking comes after "Send again",
    // when the operator has seen the trace.
    expect(movements()).toBe(before + 1);
    await user.click(press(confirm));
    await user.click(await screen.findByRole('button', { name: 'Send again' }));
    await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
    expect(movements()).toBe(before + 2);
  },
);

test('money is held and given back, but not what a task holds', async () => {
  vi.spyOn(window, 'confirm').mockReturnValue(true);
  const { user, told } = await open();
  await user.click(press('冻结USD'));
  await user.selectOptions(field('冻结类型:'), 'security');
  await user.type(field('金额:'), '20.5');
  await user.type(field('原因:'), 'Two names');
  await user.click(press('确认冻结'));
  const row = (await screen.findByText('security')).closest('tr') as HTMLElement;
  expect(row.textContent).toContain('20.50Two namesactive');
  // The frozen sum: 259.00 held before plus the new 20.50. Only the new freeze has a release
  // button.
  expect(screen.getByText('279.50 USD')).toBeDefined();
  expect(screen.getAllByText('解冻')).toHaveLength(1);

  // The release takes effect, but neither its answer nor the reload arrives. The old sum stays
  // until the retry shows 259.00.
  server.use(losesAnswer(`${credits}/unfreeze`), breaks('/admin/users/1'));
  await user.click(within(row).getByText('解冻'));
  await screen.findByText('加载失败');
  expect(told).toHaveBeenLastCalledWith('解冻USD失败');
  expect(screen.getByText('279.50 USD')).toBeDefined();
  server.resetHandlers();
  await user.click(press('重试'));
  await screen.findByText('released');
  expect(screen.getByText('259.00 USD')).toBeDefined();
});

test('a correction shows in wallet and ledger although somebody else was looked at meanwhile', async () => {
  const { user } = await open();
  // The ledger may arrive after the wallet, and an undefined row would make the comparisons below
  // worthless.
  const before = await waitFor(() => newest() ?? Promise.reject());
  let answer = () => {};
  const late = new Promise<void>((resolve) => (answer = resolve));
  server.use(
    http.post(`*/api${credits}/adjustable`, async ({ request }) => {
      // Waits for the test, lets the platform book the request and then reports a network error,
      // so the booking is real but its answer is lost.
      await late;
      await platform.fetch(request);
      return HttpResponse.error();
    }),
  );
  await user.click(press('调整USD'));
  await user.type(field('金额:'), '10');
  await user.type(field('备注:'), 'Refund');
  await user.click(press('确认调整'));
  await user.click(screen.getByText('Next'));
  // Neither empty nor the row of user 1, so the ledger of user 2 is on the page.
  await waitFor(() => expect([undefined, before]).not.toContain(newest()));
  await user.click(screen.getByText('Back'));
  await waitFor(() => expect(newest()).toBe(before));
  answer();
  await screen.findByText('716.10 USD');
  await screen.findByText(/^No answer came/);
  await waitFor(() => expect(newest()).toContain('10.00'));
});

test("a new page loads the wallet, too, and nobody's balance stands below the address of another", async () => {
  const { user } = await open();
  // Changes the wallet behind the page's back. Turning the page must bring 706.10 + 1 = 707.10
  // along with the older entries.
  platform.wallets.move(1, 1, { type: 'credit', description: '' });
  await user.click(press('下一页'));
  await screen.findByText('707.10 USD');
  await screen.findByText('第 2 页');
  server.use(breaks('/admin/users/2'));
  await user.click(screen.getByText('Next'));
  await screen.findByText('加载失败');
  expect(screen.queryByText('调整USD')).toBeNull();
});
