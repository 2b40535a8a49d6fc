/*
 * Follows the replacement of the signing keys through the page: what keeps a request from going
 * out, what a refusal leaves behind, and how an accepted rotation ends at the sign-in. The
 * requests are recorded from the mocked server's events, so the tests can also tell that something
 * was not sent. Waiting for the restart is shortened with a faked clock.
 */
import { screen, waitFor } from '@testing-library/react';
import { delay, http } from 'msw';
import { afterEach, expect, test, vi } from 'vitest';
import { keyRotationPhrase } from '../../config';
import { readStored } from '../../core/session/storage';
import { fails, server } from '../../testing/platform';
import { showInConsole } from '../../testing/showInConsole';
import { JwtKeyManagement } from './JwtKeyManagement';

// Runs after a failed test as well, so faked timers never reach the next one.
afterEach(() => void vi.useRealTimers());

const open = () => showInConsole(<JwtKeyManagement />, '/admin/jwt-key-management');

test('a rotation is followed through the restart of the service and ends at the sign-in', async () => {
  const { user, address } = open();
  const password = await screen.findByLabelText<HTMLInputElement>('管理员密码（重新认证）');
  const requests: Request[] = [];
  // Listens to what really leaves the page. The listener outlives a reset of the handlers and is
  // removed by hand further down.
  server.events.on('request:start', ({ request }) => {
    if (request.url.includes('/jwt-key/')) requests.push(request);
  });
  // No phrase yet, and passwords that a header would change.
  await user.type(password, 'kovalo2027{Enter}');
  // Without {Enter}: typing the phrase must not send anything yet.
  await user.type(screen.getByLabelText('输入确认短语'), keyRotationPhrase);
  // The password travels in a header. A header value can't hold a character like 密, and white
  // space at its start would be stripped, so neither may be sent.
  for (const typed of ['kovalo2027密', ' kovalo2027']) {
    await user.clear(password);
    await user.type(password, `${typed}{Enter}`);
  }
  expect(requests).toEqual([]);

  server.use(fails('/admin/jwt-key/rotate', 401, { errorCode: 'WRONG' }));
  await user.clear(password);
  await user.type(password, 'wrong{Enter}');
  await screen.findByText('WRONG');
  // A refusal empties the password but keeps the phrase: the next attempt types just the password.
  expect(password.value).toBe('');
  // One POST for one Enter, so the refused rotation wasn't repeated by itself.
  expect(requests.filter(({ method }) => method === 'POST')).toHaveLength(1);
  server.resetHandlers();

  // Faked only now, once the refusal has been handled. With shouldAdvanceTime the clock also moves
  // on its own, which keeps the waiting helpers from hanging.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'], shouldAdvanceTime: true });
  await user.type(password, 'kovalo2027{Enter}');
  await screen.findByText('accepted');
  await vi.advanceTimersByTimeAsync(20_000);
  await waitFor(() => expect(address()).toBe('/admin/login'));
  const polls = requests.filter(({ url }) => url.includes('/operations/'));
  // The requests that ask after the operation go out without the session's token, which the
  // rotation makes worthless.
  expect(polls.some(({ headers }) => headers.has('Authorization'))).toBe(false);
  server.events.removeAllListeners();
  expect(readStored('admin_access_token')).toBeNull();
});

test.each(['重置', 'left'])('a rotation that is taken back at once is not sent: %s', async (way) => {
  const { user, unmount } = open();
  await user.type(await screen.findByLabelText('管理员密码（重新认证）'), 'kovalo2027');
  await user.type(screen.getByLabelText('输入确认短语'), keyRotationPhrase);
  // Stands in as the handler of the POST, so a single call would show that the rotation was sent.
  const sent = vi.fn();
  server.use(
    http.get('*/api/admin/jwt-key/status', () => delay(100)),
    http.post('*/api/admin/jwt-key/rotate', sent),
  );
  await user.keyboard('{Enter}');
  if (way === 'left') unmount();
  else await user.click(screen.getByText(way));
  // Longer than the 100 ms by which the status is held back, so a rotation that merely waited for
  // it would have been sent by now.
  await delay(300);
  expect(sent).not.toHaveBeenCalled();
});

test('without the state of the keys nothing can be replaced', async () => {
  server.use(fails('/admin/jwt-key/status', 500));
  const { user } = open();
  await screen.findByText(/JWT_STATUS_UNAVAILABLE/);
  screen.getByText(/状态尚未读取，禁止轮换/);
  server.resetHandlers();
  // The retry has to bring back the state of the keys and also clear the message about the
  // failure.
  await user.click(screen.getByRole('button', { name: '重试' }));
  await screen.findByText('直接轮换（direct rotation）');
  expect(screen.queryByText(/JWT_STATUS_UNAVAILABLE/)).toBeNull();
});
