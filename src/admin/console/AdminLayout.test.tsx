/*
 * Tests the frame of the console against a simulated platform: what the sidebar lists, when
 * permissions are read again, what the end of a session does to the page, and how signing out
 * goes. One helper shows the frame with a link beside it, the other puts a page with a form and a
 * list inside it. Sessions are ended by withdrawing tokens on the platform, so the browser still
 * holds them and finds out with its next request.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { delay, http } from 'msw';
import { useState } from 'react';
import { Link, Route, Routes } from 'react-router';
import { expect, test, vi } from 'vitest';
import { readStored } from '../../core/session/storage';
import { FieldTable } from '../../core/ui/controls/FieldTable';
import { breaks, fails, platform, server, signInAsOperator } from '../../testing/platform';
import { show } from '../../testing/show';
import { AdminTable } from '../kit/AdminTable';
import { adminClient } from '../kit/adminClient';
import { useAdminAction } from '../kit/useAdminAction';
import { useAdminList } from '../kit/useAdminList';
import { AdminLayout } from './AdminLayout';

/**
 * Both paths fit the same route, so a click on the link changes the pathname while the frame stays
 * mounted.
 */
const open = () =>
  show(
    <>
      <AdminLayout />
      <Link to="/admin/elsewhere">Elsewhere</Link>
    </>,
    { at: '/admin/dashboard', route: '/admin/*' },
  );

/**
 * The text of a link joins its icon, its label and its count: five waiting items end the entry for
 * content review with "5".
 */
const entries = () => screen.getAllByRole('link').map((link) => link.textContent);

test('the sidebar lists what the role permits, with the content that waits', async () => {
  signInAsOperator('vera');
  open();
  // The count has to be there before the entries are compared, or the fifth one could still lack
  // its number.
  await screen.findByText('5');
  expect(entries()).toEqual([
    '📊仪表板',
    '👥用户管理',
    '✅KYC 审核',
    '⚠️举报处理',
    '🛡️内容审查5',
    '👥邀请码管理',
    'Elsewhere',
  ]);
});

test('permissions follow on the next page, and a broken network changes nothing', async () => {
  signInAsOperator('vera');
  const { user } = open();
  await screen.findByText('邀请码管理');
  server.use(breaks('/admin/auth/me'));
  await user.click(screen.getByText('Elsewhere'));
  expect(screen.getByText('邀请码管理')).toBeDefined();
  server.resetHandlers();
  // The change is made in the platform's store, so the page learns of it only by asking again,
  // which the next click causes with a new pathname.
  for (const role of platform.store.operatorRoles) role.permissionKeys = [];
  await user.click(screen.getByText('仪表板'));
  await waitFor(() => expect(screen.queryByText('邀请码管理')).toBeNull());
});

test('without an answer the first look can be repeated; the tokens stay', async () => {
  signInAsOperator('vera');
  server.use(fails('/admin/auth/me', 502));
  const { user } = open();
  const retry = await screen.findByRole('button', { name: '重试' });
  // A gateway error says nothing about the session, so the tokens must outlive it; the retry below
  // needs them.
  expect(readStored('admin_access_token')).not.toBeNull();
  server.resetHandlers();
  await user.click(retry);
  await screen.findByText('邀请码管理');
});

/**
 * A page with what the end of a session can disturb: typed text, a password, a list and an action.
 */
function Page() {
  const [form, setForm] = useState({ note: '', password: '' });
  const list = useAdminList({
    load: () => adminClient.get<{ id: number }[]>('/kyc'),
    read: () => ({ rows: [] }),
    filters: {},
  });
  const { run } = useAdminAction(() => adminClient.get('/kyc'), { failure: 'Not read' });
  return (
    <>
      <FieldTable
        fields={[
          { name: 'note', label: 'Note' },
          { name: 'password', label: 'Password', kind: 'password' },
        ]}
        values={form}
        onChange={(change) => setForm({ ...form, ...change })}
      />
      <button
        type="button"
        onClick={() => {
          // The list and the action start in one click and neither waits for the other, so the end
          // of the session may be met twice.
          list.open();
          void run();
        }}
      >
        Read
      </button>
      <AdminTable of={list} columns={[]} />
    </>
  );
}

const openPage = () =>
  show(
    <Routes>
      <Route path="login" element={null} />
      <Route element={<AdminLayout />}>
        <Route path="*" element={<Page />} />
      </Route>
    </Routes>,
    { at: '/admin/users?page=2', route: '/admin/*' },
  );

test('a session that is over is told once; what was typed is there for the same operator, but no password', async () => {
  const told = vi.spyOn(window, 'alert').mockReturnValue();
  signInAsOperator('vera');
  const { user } = openPage();
  const note = () => screen.findByLabelText<HTMLInputElement>('Note');
  async function signInAgain(name: string) {
    platform.tokens.withdraw('operator');
    // Without a valid refresh token the session can't be renewed silently, so the dialog has to
    // come. Looking for it by role fails if there are two.
    platform.tokens.withdraw('operator-refresh');
    await user.click(screen.getByText('Read'));
    const dialog = within(await screen.findByRole('dialog', { name: '登录已过期' }));
    await user.type(dialog.getByLabelText('用户名'), name);
    await user.type(dialog.getByLabelText('密码'), 'kovalo2027');
    expect(screen.queryByText('加载失败')).toBeNull();
    await user.click(dialog.getByRole('button', { name: '登录' }));
    await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  }
  await user.type(await note(), 'Ask Mira');
  await user.type(screen.getByLabelText('Password'), 'secret');
  // The same operator has the same id, so the page in the frame isn't mounted anew and the note
  // survives.
  await signInAgain('vera');
  expect((await note()).value).toBe('Ask Mira');
  expect(screen.getByLabelText<HTMLInputElement>('Password').value).toBe('');
  expect(told).not.toHaveBeenCalled();

  // Another operator has another id, which is the key of the outlet: the page starts afresh and
  // the note is empty.
  await signInAgain('admin');
  await waitFor(async () => expect((await note()).value).toBe(''));
});

test('a session that ended elsewhere leads to the sign-in, and back', async () => {
  signInAsOperator('vera');
  // The tokens are void before the page opens, so no operator was ever on the screen and the frame
  // redirects instead of asking in a dialog. The query "page=2" has to survive in the return
  // address.
  platform.tokens.withdraw('operator');
  platform.tokens.withdraw('operator-refresh');
  const { address } = openPage();
  await waitFor(() => expect(address()).toBe('/admin/login?return=%2Fadmin%2Fusers%3Fpage%3D2'));
});

test('a visitor stands before the sign-in', async () => {
  const { address } = open();
  await waitFor(() => expect(address()).toBe('/admin/login'));
});

test('signing out asks first, and waits for no answer', async () => {
  signInAsOperator('admin');
  const told = vi.fn();
  // Records what the sign-out sends and then never answers, so reaching the sign-in proves that
  // nobody waited.
  const logout = http.post('*/api/admin/auth/logout', async ({ request }) => {
    told(request.headers.get('Authorization'), await request.json());
    await delay('infinite');
  });
  server.use(logout);
  // Both tokens are read beforehand, because signing out empties the storage and the request must
  // still carry the old ones.
  const [token, refreshToken] = ['admin_access_token', 'admin_refresh_token'].map(readStored);
  // The first click is declined and has to change nothing; the second is confirmed.
  vi.spyOn(window, 'confirm').mockReturnValueOnce(false).mockReturnValueOnce(true);
  const { user, address } = open();
  await user.click(await screen.findByRole('button', { name: '退出' }));
  expect(address()).toBe('/admin/dashboard');
  await user.click(screen.getByRole('button', { name: '退出' }));
  await waitFor(() => expect(address()).toBe('/admin/login'));
  expect(readStored('admin_refresh_token')).toBeNull();
  await waitFor(() => expect(told).toHaveBeenCalledWith(`Bearer ${token}`, { refreshToken }));
});
