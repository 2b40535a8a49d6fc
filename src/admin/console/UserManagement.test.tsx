/*
 * Works the user list as an operator would: ticking, paging, searching, and banning, unbanning or
 * deleting in batches. The platform is simulated and keeps its state, so a test can look at what
 * really became of an account. The browser's own dialogs are replaced by spies, which give the
 * operator's answers and record what was said. Several tests change or delay the server's answers
 * halfway, to see what the page makes of a list that is out of date.
 */
import { screen, waitFor } from '@testing-library/react';
import { delay, HttpResponse, http } from 'msw';
import { beforeEach, expect, test, vi } from 'vitest';
import { fails, losesAnswer, platform, server } from '../../testing/platform';
import { showInConsole } from '../../testing/showInConsole';
import { UserManagement } from './UserManagement';

const told = vi.spyOn(window, 'alert').mockReturnValue();
// Clears the recorded calls and keeps the silent replacement, so one test's messages don't count
// in the next.
beforeEach(() => void told.mockClear());

const box = (name: string) => screen.findByRole<HTMLInputElement>('checkbox', { name });

/**
 * `tick` and `press` wait for their element first, so they can follow directly on a step that
 * loads a list.
 */
function open(operator?: string) {
  const view = showInConsole(<UserManagement />, '/admin/users', operator);
  const tick = async (name: string) => view.user.click(await box(name));
  const press = async (name: string) => view.user.click(await screen.findByRole('button', { name }));
  return { ...view, tick, press };
}

test('a selection outlives paging, and the box in the head speaks of the rows on the screen', async () => {
  const { tick, press } = open();
  await tick('全选');
  await press('下一页');
  expect((await box('全选')).checked).toBe(false);
  await tick('选择 517');
  // The 20 rows of the first page and account 517 from the second.
  expect(screen.getByText('已选 21 个用户')).toBeDefined();
  await press('上一页');
  expect((await box('全选')).checked).toBe(true);
  // Unticking the head box empties the whole selection, 517 on the other page included; otherwise
  // one account would still be counted.
  await tick('全选');
  expect(screen.queryByText(/已选/)).toBeNull();
});

test('the keyboard stays at the pager, which tells the page that came, and with the list after a batch', async () => {
  vi.spyOn(window, 'confirm').mockReturnValue(true);
  const { user, tick } = open();
  await box('选择 1');
  const next = screen.getByRole('button', { name: '下一页' });
  next.focus();
  await user.keyboard('{Enter}');
  await tick('选择 517');
  // Ticking has moved the focus to the box, so it has to be put back on the pager.
  next.focus();
  // Most accounts have gone meanwhile, and the server gives the last page that there is.
  const [rows, pagination] = [[{ id: 517, username: 'Pilar' }], { page: 1, total: 1, totalPages: 1 }];
  server.use(
    http.get('*/api/admin/users', () =>
      HttpResponse.json({ success: true, data: { users: rows, pagination } }),
    ),
  );
  await user.keyboard('{Enter}');
  await screen.findByText('1 / 1');
  // The focus must stay on the button even though page 1 of 1 has no next page.
  expect(document.activeElement).toBe(next);

  // Walks to the button by keyboard. The button goes with the bar after the batch, and the focus
  // is then expected on the table.
  while (document.activeElement?.textContent !== '批量解封') await user.tab();
  await user.keyboard('{Enter}');
  await waitFor(() => expect(screen.queryByText(/已选/)).toBeNull());
  await waitFor(() => expect(document.activeElement).toBe(screen.getByRole('group', { name: '表格' })));
});

test('a ban asks for everything it needs and acts on all ticked accounts', async () => {
  const { user, tick, press } = open();
  // The first prompt is answered with nothing and later ones with a reason, so the missing reason
  // is met once.
  const asked = vi.spyOn(window, 'prompt').mockReturnValueOnce('').mockReturnValue('spam');
  vi.spyOn(window, 'confirm').mockReturnValue(true);
  await tick('选择 1');
  await tick('选择 2');
  await press('批量封禁');
  // The length is checked before the prompt is opened.
  expect(told).toHaveBeenLastCalledWith('请选择封禁时长');
  expect(asked).not.toHaveBeenCalled();
  await user.selectOptions(screen.getByLabelText('封禁时长'), '1w');
  await press('批量封禁');
  expect(told).toHaveBeenLastCalledWith('请输入封禁原因');

  server.use(fails('/admin/users/batch-ban', 409, { message: '用户已封禁' }));
  await press('批量封禁');
  await waitFor(() => expect(told).toHaveBeenLastCalledWith('用户已封禁'));
  // A refused batch leaves the selection standing, so it can be sent again.
  expect(screen.getByText('已选 2 个用户')).toBeDefined();
  server.resetHandlers();
  // The reason is still there for one of the two, and the field with the length goes before the ban is sent.
  await tick('选择 1');
  // Account 1 was ticked before and has just been unticked, so the batch now holds 2 and 3.
  await tick('选择 3');
  // Resolves to nothing after 100 ms, so the request still reaches the platform, but the list is
  // slow enough for the ban to fall into its loading.
  server.use(http.get('*/api/admin/users', () => delay(100)));
  await press('批量封禁');
  expect(asked).toHaveBeenLastCalledWith('请输入封禁原因：', 'spam');
  await press('今日');
  await waitFor(() => expect(told).toHaveBeenLastCalledWith('已封禁 2 个用户'));
  expect(platform.suspensions.of(2)?.until).toBeGreaterThan(Date.now());
  await press('全部');
  const row = (await box('选择 2')).closest('tr');
  expect(row?.textContent).toContain('已封禁');
  expect(screen.queryByText(/已选/)).toBeNull();
  await tick('选择 4');
  await user.selectOptions(screen.getByLabelText('封禁时长'), '1w');
  await press('批量封禁');
  // The reason typed for the earlier accounts isn't offered for account 4.
  expect(asked).toHaveBeenLastCalledWith('请输入封禁原因：', '');
});

test('the question names the ticked accounts that a search hides', async () => {
  // The question is declined, so nothing is deleted and the wording alone is tested.
  const asked = vi.spyOn(window, 'confirm').mockReturnValue(false);
  const { user, tick, press } = open();
  await tick('选择 2');
  await user.type(screen.getByRole('searchbox'), 'mira');
  await screen.findByText('共 1 条记录');
  await tick('选择 1');
  await press('批量删除');
  const question = '确定要删除选中的 2 个用户吗？此操作不可恢复！';
  // The search leaves Mira's row, so account 2 is ticked but out of sight and is named by id and
  // name.
  expect(asked).toHaveBeenLastCalledWith(`${question}\n\n其中 1 个不在当前页面上：#2 Jun`);
});

test('an account ticked on another page is not banned again once a colleague has banned it', async () => {
  vi.spyOn(window, 'prompt').mockReturnValue('spam');
  vi.spyOn(window, 'confirm').mockReturnValue(true);
  const { user, tick, press } = open();
  await tick('选择 2');
  await press('下一页');
  await tick('选择 517');
  // Bans the account directly on the platform. The page isn't told, and still holds it as it was
  // when it was ticked.
  platform.suspensions.begin(2, 'fraud', 'permanent');
  await user.selectOptions(screen.getByLabelText('封禁时长'), '1h');
  await press('批量封禁');
  await waitFor(() => expect(told).toHaveBeenCalledWith(expect.stringMatching(/changed meanwhile/)));
  // The colleague's ban has to stand with its own reason, not be overwritten by the batch.
  expect(platform.suspensions.of(2)?.reason).toBe('fraud');
});

test('after a lost answer the list tells how the ticked accounts are, and the next press does no harm', async () => {
  vi.spyOn(window, 'confirm').mockReturnValue(true);
  const { tick, press } = open();
  await tick('选择 2');
  await tick('选择 3');
  // The deletion takes place but its answer doesn't arrive, so the page reports a failure while
  // the reloaded list no longer has the accounts.
  server.use(losesAnswer('/admin/users/*'));
  await press('批量删除');
  await waitFor(() => expect(told).toHaveBeenLastCalledWith('批量删除失败'));
  await waitFor(() => expect(screen.queryByRole('checkbox', { name: '选择 2' })).toBeNull());
  expect(screen.getByText('已选 2 个用户')).toBeDefined();
  server.resetHandlers();
  // Deletes accounts that are already gone; this has to end like a success and clear the
  // selection.
  await press('批量删除');
  await waitFor(() => expect(screen.queryByText(/已选/)).toBeNull());
});

test('the newest search wins over a late answer', async () => {
  const { user } = open();
  await screen.findByText('Mira');
  const late = http.get('*/api/admin/users', async ({ request }) => {
    // Searches other than `m` pass on to the platform, so just the first letter's answer is late,
    // and empty.
    if (new URL(request.url).searchParams.get('search') !== 'm') return undefined;
    await delay(150);
    return HttpResponse.json({ success: true, data: { users: [], pagination: {} } });
  });
  server.use(late);
  await user.type(screen.getByRole('searchbox'), 'mira');
  await screen.findByText('共 1 条记录');
  // Longer than the 150 ms of the late answer, so it has had its time to arrive before the row is
  // looked for.
  await delay(200);
  expect(screen.getByText('Mira')).toBeDefined();
});

test('without the permission nothing is loaded', async () => {
  // Returns nothing and merely counts the requests for the list.
  const asked = vi.fn();
  server.use(http.get('*/api/admin/users', asked));
  open('otto');
  await waitFor(() => expect(told).toHaveBeenCalledWith('权限不足'));
  expect(asked).not.toHaveBeenCalled();
});
