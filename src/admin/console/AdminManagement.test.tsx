/*
 * Tests the page for operator accounts and roles as a user works with it, against a simulated
 * platform whose store the tests read and change directly. They cover paging and search, failures
 * of loading, and making, editing and deleting accounts, including what the forms keep or forget.
 * Messages to the operator go through window.alert, so one spy for the whole file records them.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { delay, HttpResponse, http } from 'msw';
import { beforeEach, expect, test, vi } from 'vitest';
import type { Operator } from '../../../platform/admin/operatorRecords';
import { fails, platform, server } from '../../testing/platform';
import { showInConsole } from '../../testing/showInConsole';
import { AdminManagement } from './AdminManagement';
import { groupPermissions } from './admins';

const told = vi.spyOn(window, 'alert').mockReturnValue();
// The calls are cleared before each test while the silent alert stays in place. The void matters:
// mockClear returns the mock, and Vitest would run a returned function as a cleanup.
beforeEach(() => void told.mockClear());

/**
 * Waits for a known account, so the tests start with a loaded list; press and row then find
 * buttons by name, in the whole page or in one account's row.
 */
async function open() {
  const view = showInConsole(<AdminManagement />, '/admin/admins');
  await screen.findByText('vera');
  const press = (name: string, place: Pick<typeof screen, 'getByRole'> = screen) =>
    view.user.click(place.getByRole('button', { name }));
  const row = (name: string) => within(screen.getByText(name).closest('tr') as HTMLElement);
  return { ...view, press, row };
}

/**
 * The label has to match in full, so a required field is found with its star, as in "邮箱 *".
 */
const field = (name: string) => screen.getByLabelText<HTMLInputElement>(name);

test('permissions stand below the first group that fits their category, else their key', () => {
  const permission = (key: string, category?: string) => ({ key, name: key, category });
  // The first key fits no group and has no category. The third is placed by its category alone, as
  // its key fits nothing. The last has a fitting key, but its category comes first and fits no
  // group, so it ends among the others.
  const labels = groupPermissions([
    permission('admin.pac.read'),
    permission('admin.users.read'),
    permission('x.read', 'admin.users.more'),
    permission('admin.users.ban', 'elsewhere'),
  ]).map(([label, group]) => [label, ...group.map(({ key }) => key)]);
  expect(labels).toEqual([
    ['其他', 'admin.pac.read', 'admin.users.ban'],
    ['用户管理', 'admin.users.read', 'x.read'],
  ]);
});

/** One operator more than a page has, on the second one. */
async function openSecondPage() {
  const [, vera] = platform.store.operators;
  // Copies of one operator fill the store up to 21, and the page break after 20 leaves a single
  // row on page two. Numbering from 101 keeps the new ids apart from the existing ones.
  for (let id = 101; platform.store.operators.length < 21; id++)
    platform.store.operators.push({ ...(vera as Operator), id, username: `colleague ${id}` });
  const view = await open();
  await view.press('下一页');
  await screen.findByText('第 2 / 2 页');
  return { ...view, last: platform.store.operators[20]?.username ?? '' };
}

test('every letter of a search loads the same page, and the box stays', async () => {
  const { user, last } = await openSecondPage();
  const requests: string[] = [];
  // Only the queries of the list itself are collected; requests to other addresses, such as the
  // one for roles, end differently.
  server.events.on('request:start', ({ request }) => {
    const { pathname, search } = new URL(request.url);
    if (pathname.endsWith('/admins')) requests.push(search);
  });
  await user.type(screen.getByRole('searchbox'), 'zz');
  await waitFor(() => expect(screen.queryByText(last)).toBeNull());
  // Two letters make two requests, and both still ask for page 2: a search doesn't go back to the
  // first page.
  expect(requests).toEqual(['z', 'zz'].map((text) => `?page=2&search=${text}&status=&roleId=`));
  server.events.removeAllListeners();
  await screen.findByText('暂无数据');
  // The search box must still be there after an empty result, or nobody could take the search
  // back.
  await user.clear(screen.getByRole('searchbox'));
  await screen.findByText(last);
});

test('with its last row a page goes', async () => {
  vi.spyOn(window, 'confirm').mockReturnValue(true);
  const { press, row, last } = await openSecondPage();
  // This is the only row of page two, so the list has to fall back to page one instead of showing
  // an empty page.
  await press('删除', row(last));
  await screen.findByText('第 1 / 1 页');
  screen.getByText('vera');
});

test('accounts and roles come together or not at all', async () => {
  const { user } = await open();
  // Only the roles are refused, yet the accounts must vanish too. This refusal is shown in the
  // page and not by an alert.
  server.use(fails('/admin/admins/roles', 200));
  await user.selectOptions(field('状态'), 'disabled');
  await screen.findByText('加载失败');
  expect(screen.queryByText('vera')).toBeNull();
  expect(told).not.toHaveBeenCalled();
  // A connection that breaks, unlike a refusal, is told by an alert.
  const breakLate = () => delay(50).then(HttpResponse.error);
  server.use(http.get('*/api/admin/admins', breakLate));
  await user.selectOptions(field('状态'), 'active');
  await waitFor(() => expect(told).toHaveBeenCalledWith('加载数据失败'));
});

test('a new operator signs in with the rights of a new role', async () => {
  const { user, press } = await open();
  await press('+ 创建角色');
  await user.type(field('角色名称 *'), '编辑');
  await user.click(field('查看文档'));
  await press('创建');
  await waitFor(() => expect(told).toHaveBeenCalledWith('角色创建成功'));

  await press('+ 添加管理员');
  // The name is taken on purpose: the refusal has to leave the form filled, even after the dialog
  // is cancelled and opened again.
  await user.type(field('用户名 *'), 'vera');
  await user.type(field('邮箱 *'), 'nora@kovalo.test');
  await user.type(field('密码 *'), 'secret7');
  await user.selectOptions(field('角色 *'), await within(field('角色 *')).findByText('编辑'));
  await press('创建');
  await waitFor(() => expect(told).toHaveBeenLastCalledWith('用户名已存在'));
  await press('取消');
  await press('+ 添加管理员');
  expect(field('邮箱 *').value).toBe('nora@kovalo.test');
  await user.clear(field('用户名 *'));
  await user.type(field('用户名 *'), 'nora');
  // The password isn't typed a second time; that the account can sign in with it below shows that
  // the form had kept it.
  await press('创建');
  await screen.findByText('nora');

  const credentials = JSON.stringify({ username: 'nora', password: 'secret7' });
  // Signs in at the platform directly, past the page, to see which permissions the new role really
  // gives.
  const answer = await platform.fetch(
    new Request('http://localhost/api/admin/auth/login', { method: 'POST', body: credentials }),
  );
  const { data } = (await answer.json()) as { data: { admin: { permissions: string[] } } };
  expect(data.admin.permissions).toEqual(['admin.documents.read']);
});

test('a dialog closes with its work, even if the list never answers again', async () => {
  const { user, press } = await open();
  await press('+ 创建角色');
  await user.type(field('角色名称 *'), '编辑');
  // From here on the list never answers, so the dialog can close only if it doesn't wait for the
  // reload after the save.
  server.use(http.get('*/api/admin/admins', () => delay('infinite')));
  await press('创建');
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  await press('+ 创建角色');
  // A success empties the form, whereas a cancelled one keeps its texts.
  expect(field('角色名称 *').value).toBe('');
});

test('an edited account keeps its password, and its data stay out of the form for new ones', async () => {
  const { user, press, row } = await open();
  expect(row('admin').queryByRole('button')).toBeNull();
  await press('编辑', row('vera'));
  await press('取消');
  await press('+ 添加管理员');
  // The form for new accounts has a place of its own, so nothing of the account just edited may
  // appear in it.
  expect(field('邮箱 *').value).toBe('');
  await press('取消');
  await press('编辑', row('vera'));
  // The search is limited to the dialog because the page has a filter with the same label.
  await user.selectOptions(within(screen.getByRole('dialog')).getByLabelText('状态'), 'disabled');
  // This account has the id 2. The message that comes with status 500 must not reach the operator,
  // who reads the general text instead.
  server.use(fails('/admin/admins/2', 500, { message: 'Out of order' }));
  await press('更新');
  await waitFor(() => expect(told).toHaveBeenLastCalledWith('更新失败'));
  server.resetHandlers();
  await press('更新');
  await waitFor(() => expect(told).toHaveBeenLastCalledWith('管理员更新成功'));
  await screen.findByText('vera');
  expect(row('vera').getByText('禁用')).toBeDefined();
  // The password field was left empty, which has to mean no change and not an empty password.
  expect(platform.store.operators[1]?.password).toBe('kovalo2027');
});

test('whoever corrects an address leaves an account disabled that a colleague has closed meanwhile', async () => {
  const { user, press, row } = await open();
  await press('编辑', row('vera'));
  await user.type(within(screen.getByRole('dialog')).getByLabelText(/^邮箱/), '.org');
  const vera = platform.store.operators[1] as Operator;
  // The colleague's change goes straight into the store after the dialog has opened, so the form
  // still shows the old status. Saving may carry over only the field that was touched, here the
  // address.
  vera.status = 'disabled';
  await press('更新');
  await waitFor(() => expect(told).toHaveBeenLastCalledWith('管理员更新成功'));
  expect(vera).toMatchObject({ status: 'disabled', email: 'vera@kovalo.test.org', password: 'kovalo2027' });
});

test('a deleted account is told of and gone', async () => {
  // The first question is declined and the later ones are confirmed: two clicks, but one deletion
  // and one message.
  vi.spyOn(window, 'confirm').mockReturnValueOnce(false).mockReturnValue(true);
  const { press, row } = await open();
  await press('删除', row('otto'));
  await press('删除', row('otto'));
  await waitFor(() => expect(screen.queryByText('otto')).toBeNull());
  expect(told).toHaveBeenCalledExactlyOnceWith('管理员已删除');
});
