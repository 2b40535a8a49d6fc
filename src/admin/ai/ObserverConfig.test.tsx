/*
 * Drives the Observer settings page as an operator would, through generating, validating and
 * switching keys and saving the settings, against the simulated platform. The helper open returns
 * one key section with its buttons and password field, and its generate leaves a new key on
 * screen, where most key tests begin. Some tests lay handlers over the platform's own to record
 * requests, to lose an answer or to make a load fail, and then compare what was sent with what the
 * page says.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { delay, HttpResponse, http } from 'msw';
import { afterEach, expect, test, vi } from 'vitest';
import { follow } from '../../testing/follow';
import { fails, platform, server } from '../../testing/platform';
import { showInConsole } from '../../testing/showInConsole';
import { ObserverConfig } from './ObserverConfig';

const confirmed = vi.spyOn(window, 'confirm').mockReturnValue(true);
const told = vi.spyOn(window, 'alert').mockReturnValue();
// The spies are made once, so only their calls are cleared and their return values stay. Real
// timers come back here because the first test replaces Date.
afterEach(() => {
  vi.useRealTimers();
  confirmed.mockClear();
  told.mockClear();
});

/** The page, and one of its key sections as its operator uses it. */
async function open(section: string) {
  const { user } = showInConsole(<ObserverConfig />, '/admin/observer-config');
  // Queries are bound to this section, as the page has more than one with a password field and
  // keys.
  const panel = within(await screen.findByRole('region', { name: section }));
  const button = (name: string) => panel.getByRole<HTMLButtonElement>('button', { name });
  const password = panel.getByLabelText<HTMLInputElement>('管理员密码（重新认证）');
  async function generate(name: string) {
    // Waits until the rotation state is shown, so that nothing is typed before the section has
    // loaded.
    await panel.findByText(/^(active_only|dual_key)$/);
    await user.type(password, 'kovalo2027');
    await user.click(button(name));
    await panel.findByText('Copy');
    return panel.getByText(/^obs_/).textContent;
  }
  return { user, panel, button, password, generate };
}

const directionA = 'Observer API Key（Direction A）';
const callback = 'Observer Callback Receiver Key';

/** Notes the headers of every operation on a key. */
function followOperations() {
  const operations: [address: string, id: string | null][] = [];
  // The handler returns nothing, so msw passes the request on to the platform's own handler, which
  // answers it. The short delay keeps a request under way long enough for a second press to fall
  // into it.
  server.use(
    http.post('*/api/admin/:family/:operation', async ({ request }) => {
      operations.push([new URL(request.url).pathname, request.headers.get('X-Operation-ID')]);
      await delay(20);
    }),
  );
  return operations;
}

test('the key of direction A is switched only once the Observer accepts it, and outlives a save', async () => {
  // Only Date is replaced. The waiting in findBy and waitFor needs timers that really run.
  vi.useFakeTimers({ toFake: ['Date'] });
  // Six operations are due by the end: a generation with the wrong password, one with the right
  // password, two validations, the switch and the clearing. The save is a PUT and isn't noted.
  const operations = followOperations();
  const { user, panel, button, password, generate } = await open(directionA);
  await panel.findByText('active_only');
  // A password in these characters is turned down on the page itself; no operation is sent for it.
  await user.type(password, '密码');
  await user.click(button('生成新 Direction A Key'));
  await panel.findByText(/^此处只能验证/);
  await user.clear(password);
  await user.type(password, 'wrong');
  await user.click(button('生成新 Direction A Key'));
  await panel.findByText('管理员密码错误');
  await user.clear(password);
  const key = await generate('生成新 Direction A Key');
  // The field is emptied once the key is there, so later steps have to type the password again.
  expect(password.value).toBe('');

  await user.click(button('验证 us observer 已接受'));
  await panel.findByText('✗ unknown_key');
  await user.type(password, 'kovalo2027');
  // The password is typed, yet the switch stays shut because the Observer hasn't accepted the key.
  expect(button('切换 us主站 active').disabled).toBe(true);

  await user.click(screen.getByRole('button', { name: '保存配置' }));
  await waitFor(() => expect(platform.store.auditLog[0]?.action).toBe('settings.update'));
  await waitFor(() => expect(screen.queryByText('加载中...')).toBeNull());
  // Saving loads the settings again, and the key still waiting to be switched must survive that,
  // or it would have to be generated anew.
  expect(panel.getByText(/^obs_/).textContent).toBe(key);

  // Moves the clock ten seconds on; the Observer, which didn't know the key before, now accepts
  // it.
  vi.setSystemTime(Date.now() + 10_000);
  await user.click(button('验证 us observer 已接受'));
  await panel.findByText('✓ accepted');
  await user.click(button('切换 us主站 active'));
  await panel.findByText(/^us主站 active 已切换/);
  expect(panel.queryByText(/^obs_/)).toBeNull();
  panel.getByText('dual_key');
  await user.type(password, 'kovalo2027');
  // With the password typed, what holds the button back is the previous key, which has to be
  // cleared first.
  expect(button('生成新 Direction A Key').disabled).toBe(true);
  await user.click(button('清除 us主站 previous'));
  await panel.findByText('us主站 previous 已清除。');
  panel.getByText('active_only');
  // A refused password was sent once, and no id twice.
  expect(operations).toHaveLength(6);
  expect(new Set(operations.map(([, id]) => id)).size).toBe(6);
});

test.each([
  ['obs_api_', 43, true],
  ['obs_api_', 42, false],
  ['obs_api_', 44, false],
  ['obs_key_', 43, false],
])('a key of the form %s and %i characters may be validated: %s', async (prefix, length, isValid) => {
  // The length counts only what follows the prefix: a valid key is 8 + 43 = 51 characters long.
  const key = prefix + 'x'.repeat(length);
  server.use(
    http.post('*/api/admin/direction-a-key/generate', () => HttpResponse.json({ success: true, key })),
  );
  const { button, generate } = await open(directionA);
  await generate('生成新 Direction A Key');
  await waitFor(() => expect(button('验证 us observer 已接受').disabled).toBe(!isValid));
});

test('the callback key has to be pasted, and two presses rotate once', async () => {
  const operations = followOperations();
  const { user, panel, button, password, generate } = await open(callback);
  const key = await generate('生成新 Key');
  const field = panel.getByLabelText(/^请确认/);
  // One leading space is enough to differ from the key, so the field isn't trimmed.
  await user.type(field, ` ${key}`);
  expect(button('Validate').disabled).toBe(true);
  await user.clear(field);
  await user.type(field, key);
  await user.click(button('Validate'));
  await panel.findByText('✗ Key rejected');
  await user.type(password, 'kovalo2027');
  await user.click(button('Validate'));
  await panel.findByText('✓ Key accepted');
  // Editing the field takes back the earlier acceptance; the Backspace below restores the matching
  // key before the rotation.
  await user.type(field, 'x');
  expect(panel.queryByText('✓ Key accepted')).toBeNull();
  await user.type(field, '{Backspace}');
  // Both presses come before the first is answered, and only one may reach the server.
  await user.dblClick(button('确认开始轮换'));
  await panel.findByText('dual_key');
  expect(operations.filter(([address]) => address.endsWith('/rotate'))).toHaveLength(1);
  expect(panel.queryByText(key)).toBeNull();

  await user.type(password, 'kovalo2027');
  await user.click(button('撤销 previous Key'));
  await waitFor(() => expect(told).toHaveBeenCalledWith('previous Key 已撤销，active Key 未改变。'));
});

test('a key that was switched without an answer is not switched again unseen', async () => {
  const { user, panel, button, password, generate } = await open(callback);
  const key = await generate('生成新 Key');
  await user.type(password, 'kovalo2027');
  await user.type(panel.getByLabelText(/^请确认/), key);
  // The request is noted, but its answer never reaches the page, so the page can't tell at first
  // whether the key was switched.
  const sent = follow('/admin/callback-key/rotate', 'lost');
  await user.click(button('确认开始轮换'));
  await panel.findByText(/^No answer came/);
  // The key stays readable, since it may already be the active one.
  panel.getByText(key);
  await panel.findByText('dual_key');
  // A second press now brings up a question with the current state instead of sending. After
  // Cancel, the first request is still the only one.
  await user.click(button('确认开始轮换'));
  await screen.findByText(/• rotation state: dual_key/);
  await user.click(screen.getByRole('button', { name: 'Cancel' }));
  expect(sent).toEqual([{ key }]);
});

test('settings that were not loaded are not saved, and the key never is', async () => {
  server.use(fails('/admin/observer-config/observer', 500));
  const { user } = await open(directionA);
  await screen.findByText('加载失败');
  const save = screen.getByRole<HTMLButtonElement>('button', { name: '保存配置' });
  expect(save.disabled).toBe(true);
  // Drops the failing handler, so that the retry below can load the settings.
  server.resetHandlers();
  let saved: unknown;
  server.use(
    http.put('*/api/admin/observer-config/observer', async ({ request }) => {
      saved = await request.json();
      return HttpResponse.json({ success: false, message: '没有权限' });
    }),
  );
  await user.click(screen.getByRole('button', { name: '重试' }));
  await waitFor(() => expect(save.disabled).toBe(false));
  await user.click(screen.getByLabelText('启用 Observer 同步'));
  await user.click(save);
  await waitFor(() => expect(told).toHaveBeenCalledWith('保存失败: 没有权限'));
  // The switch travels as the string 'false', and the body holds these two settings and no key.
  expect(saved).toEqual({ OBSERVER_API_URL: 'https://observer.kovalo.test', OBSERVER_ENABLED: 'false' });
});
