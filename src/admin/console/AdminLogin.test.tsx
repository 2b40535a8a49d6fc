/*
 * Tests the sign-in page: a success leads to the dashboard and stores the operator, and refusals
 * are worded by their status. The same refusals are given to the dashboard, to show that both
 * screens follow one rule.
 */
import { screen, waitFor } from '@testing-library/react';
import { expect, test } from 'vitest';
import { readStored } from '../../core/session/storage';
import { fails, server } from '../../testing/platform';
import { show } from '../../testing/show';
import { showInConsole } from '../../testing/showInConsole';
import { AdminLogin } from './AdminLogin';
import { Dashboard } from './Dashboard';

async function signIn(password: string) {
  const view = show(<AdminLogin />, { at: '/admin/login' });
  await view.user.type(screen.getByLabelText('用户名'), 'admin');
  await view.user.type(screen.getByLabelText('密码'), password);
  await view.user.click(screen.getByRole('button', { name: '登录' }));
  return view;
}

test('an operator signs in', async () => {
  const { address } = await signIn('kovalo2027');
  await waitFor(() => expect(address()).toBe('/admin/dashboard'));
  // Without a stored operator the empty text makes JSON.parse throw, so the test fails here as
  // well.
  expect(JSON.parse(readStored('adminUser') ?? '')).toMatchObject({ username: 'admin', roleId: 1 });
});

// Only an answer with a good status speaks for itself.
test.each([
  [200, '用户名或密码错误', '用户名或密码错误', '用户名或密码错误'],
  [200, '', '登录失败', '加载数据失败'],
  [403, 'Closed.', '网络错误，请稍后重试', '网络错误，请稍后重试'],
])('a refusal with the status %i and the message "%s" reads "%s"', async (status, message, login, stats) => {
  // With status 200 the server's message is shown, or each screen's own text if it is empty; with
  // 403 the message "Closed." is passed over.
  server.use(
    fails('/admin/auth/login', status, { message }),
    fails('/admin/dashboard/stats', status, { message }),
  );
  const { unmount } = await signIn('x');
  expect((await screen.findByRole('alert')).textContent).toBe(login);
  // The first alert has to go, or the search for a single alert below could find the old one.
  unmount();
  showInConsole(<Dashboard />, '/admin/dashboard');
  // The alert also contains the retry button, whose label ends its text.
  expect((await screen.findByRole('alert')).textContent).toBe(`${stats}重试`);
});
