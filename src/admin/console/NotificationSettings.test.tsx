/*
 * Drives the notification settings through the screen, against a simulated platform whose handlers
 * single tests override. Most of it is about saving: which groups go out, what happens to typed
 * secrets, and what is left after a failure. `followSaves` records the bodies that are sent, while
 * `open` draws the page and waits for its first tab.
 */
import { screen, waitFor } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import type { Raw } from '../../core/records';
import { breaks, fails, server } from '../../testing/platform';
import { showInConsole } from '../../testing/showInConsole';
import { NotificationSettings } from './NotificationSettings';

const address = '*/api/admin/notification-settings';
const field = (name: string) => screen.getByLabelText<HTMLInputElement>(name);
const button = (name: string) => screen.getByRole<HTMLButtonElement>('button', { name });

/** Notes what is saved, by the query of its group; `answer` may take the place of the platform's. */
function followSaves(answer: (query: string) => Response | undefined = () => undefined) {
  // Keyed by the query with its question mark, so the mail group, which has none, stands under the
  // empty string.
  const saved: Record<string, Raw> = {};
  server.use(
    http.put(address, async ({ request }) => {
      const query = new URL(request.url).search;
      // Reads a copy, because a body can be read once and the request may still go on to the
      // platform's own handler.
      saved[query] = ((await request.clone().json()) as { settings: Raw }).settings;
      // With `undefined`, msw passes the request to the next handler that fits, so the save really
      // takes place.
      return answer(query);
    }),
  );
  return saved;
}

async function open() {
  const view = showInConsole(<NotificationSettings />, '/admin/notification-settings');
  await screen.findByText('SMTP 邮件设置');
  return view;
}

test('all groups are saved from any tab, a secret once, and with what the page does not know', async () => {
  const saved = followSaves();
  const { user } = await open();
  expect(field('SMTP 密码/授权码').value).toBe('');
  expect(field('SMTP 密码/授权码').placeholder).toContain('已配置');
  // The port is left empty, yet 465 is expected in the save below.
  await user.clear(field('SMTP 端口'));
  await user.click(button('短信通知'));
  await user.type(field('Access Key Secret'), 'new secret');
  await user.click(button('事件类型'));
  expect(field('新任务创建 邮件').checked).toBe(true);
  await user.click(field('新消息 短信'));
  await user.click(button('保存设置'));
  await screen.findByText('设置已保存');
  expect(saved).toEqual({
    '': expect.objectContaining({ smtp_port: 465, smtp_pass: '', email_notification_enabled: true }),
    '?sms=1': expect.objectContaining({ sms_secret_key: 'new secret' }),
    '?events=1': expect.objectContaining({
      newMessage: { email: false, sms: true },
      weeklySummary: { email: true, sms: false },
    }),
  });
  await user.click(button('短信通知'));
  expect(field('Access Key Secret').value).toBe('');
  expect(field('Access Key Secret').placeholder).toContain('已配置');
});

test('who comes back before a save is answered finds what was saved', async () => {
  let answer = () => {};
  // The executor runs at once, so `answer` is the real resolver before any request can arrive.
  const held = new Promise<void>((resolve) => (answer = resolve));
  server.use(http.put(address, () => held.then(() => undefined)));
  const { user, unmount } = await open();
  await user.type(field('发件人名称'), ' 2');
  await user.click(button('保存设置'));
  // The page goes while its save is still held. The second one opens before the answer is let
  // through, and must not show the name from before the save.
  unmount();
  const opened = open();
  answer();
  await opened;
  expect(field('发件人名称').value).toBe('Kovalo 2');
});

test('a group that was not loaded is closed and stays as it is on the server', async () => {
  server.use(
    http.get(address, ({ request }) => (request.url.includes('sms=1') ? HttpResponse.error() : undefined)),
  );
  const saved = followSaves();
  const { user } = await open();
  await screen.findByText('加载设置失败');
  // Enter in this field submits the whole form, and the half-typed address must not hold that
  // back.
  await user.type(field('输入测试邮箱地址'), 'half@{Enter}');
  await screen.findByText('设置已保存');
  expect(Object.keys(saved)).toEqual(['', '?events=1']);
  await user.click(button('短信通知'));
  expect(field('Access Key ID').disabled).toBe(true);
  const retry = await screen.findByRole('button', { name: '重试' });
  // Drops the failing handler, so that the retry reaches the platform.
  server.resetHandlers();
  await user.click(retry);
  await waitFor(() => expect(field('Access Key ID').disabled).toBe(false));
});

// The number counts the saves that were sent. A refusal lets the other two groups go out as well,
// which makes 3; an answer that isn't the platform's stops after the first.
test.each<[string, () => Response, number, string]>([
  ['refusal', () => HttpResponse.json({ success: false, message: '端口无效' }), 3, '端口无效'],
  ['lost answer', () => HttpResponse.error(), 1, '保存设置失败'],
  ["gateway's page", () => HttpResponse.html('<h1>502</h1>', { status: 502 }), 1, '保存设置失败'],
])('after a %s nothing that was typed is lost', async (_, answer, requests, text) => {
  // The mail group's query is empty and therefore falsy, so it alone gets the prepared answer.
  const saved = followSaves((query) => (query ? undefined : answer()));
  const { user } = await open();
  await user.type(field('SMTP 密码/授权码'), 'typed');
  await user.click(button('保存设置'));
  await screen.findByText(text);
  expect(Object.keys(saved)).toHaveLength(requests);
  expect(field('SMTP 密码/授权码').value).toBe('typed');
});

test('a test mail needs an address and tells what became of it', async () => {
  const { user } = await open();
  const send = () => user.click(button('发送测试邮件'));
  // The page itself stops an empty address. `vera` is sent and refused by the platform, and the
  // last two cases tell a failure reported by the platform from one that is not.
  await send();
  await screen.findByText('请输入测试邮箱地址');
  await user.type(field('输入测试邮箱地址'), 'vera');
  await send();
  await screen.findByText('邮箱地址无效');
  server.use(fails('/admin/notification-settings/test-email', 500));
  await send();
  await screen.findByText('发送失败');
  server.use(breaks('/admin/notification-settings/test-email'));
  await send();
  await screen.findByText('发送测试邮件失败');
});
