/*
 * Drives the payment settings page through loading, editing, saving and testing connections,
 * against a mocked server that remembers what is saved. The cases centre on what must not get lost
 * or overwritten: live settings after a failed load, edits during or after a save, and the notice
 * about secrets that may not have arrived. Handlers added later answer first, and resetting them
 * brings the normal server back.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { delay, HttpResponse, http } from 'msw';
import { expect, test, vi } from 'vitest';
import { authClient } from '../../../core/api/authClient';
import type { Raw } from '../../../core/records';
import { breaks, fails, server, signInAs } from '../../../testing/platform';
import { showInConsole } from '../../../testing/showInConsole';
import { PaymentSettings } from './PaymentSettings';

const address = '*/api/admin/payment-settings';
const field = (name: string) => screen.getByLabelText<HTMLInputElement>(name);
/**
 * Labels such as "启用" occur once per provider, so they are looked up inside the provider's own
 * region.
 */
const section = (name: RegExp) => within(screen.getByRole('region', { name }));
/**
 * Finds the button by its idle text. During a save it reads "保存中...", so awaiting this also waits
 * for the save to end.
 */
const save = () => screen.findByRole<HTMLButtonElement>('button', { name: '保存配置' });
const stored = '已配置（不回显）；留空保留原值';

/**
 * Opens the page and collects the body of each save.
 */
function open() {
  const bodies: Raw[] = [];
  server.use(
    http.put(address, async ({ request }) => {
      // The handler returns no response, so the request goes on to the next one, which does the
      // saving. The clone leaves the body readable for it.
      bodies.push((await request.clone().json()) as Raw);
      // Keeps the save under way long enough for the test to type in the meantime.
      await delay(100);
    }),
  );
  return { ...showInConsole(<PaymentSettings />, '/admin/payment-settings'), bodies };
}

test('the whole record is saved with the secrets of both environments, which then leave the page', async () => {
  const { user, bodies } = open();
  await save();
  await user.type(field('Webhooks Secret — 沙箱测试'), 'first');
  await user.click(section(/Airwallex/).getByLabelText('沙箱测试模式'));
  expect(field('Webhooks Secret — 正式环境').placeholder).toContain('填写此环境');
  await user.type(field('Webhooks Secret — 正式环境'), 'second');
  // Alipay was on, so this click turns it off and closes its fields.
  await user.click(section(/支付宝/).getByLabelText('启用'));
  expect(field('支付宝公钥').disabled).toBe(true);
  await user.click(await save());
  expect(field('API密钥').disabled).toBe(true);
  // Typed while the save is under way: the sent body still has 1600000001, and the form keeps the
  // added 9 after the reload.
  await user.type(field('商户号'), '9');
  await screen.findByText('保存成功');
  await waitFor(() => expect(field('Webhooks Secret — 正式环境').placeholder).toBe(stored));
  expect(field('Webhooks Secret — 正式环境').value).toBe('');
  expect(field('商户号').value).toBe('16000000019');
  expect(bodies).toEqual([
    expect.objectContaining({
      alipay_enabled: false,
      alipay_app_id: '2021004100000001',
      alipay_private_key: '',
      alipay_private_key_configured: true,
      wechat_mch_id: '1600000001',
      airwallex_webhook_sandbox_secret: 'first',
      airwallex_webhook_production_secret: 'second',
      settlement_currency: 'USD',
    }),
  ]);

  // The saved settings reach the people who pay: with Alipay off, no channel of its own is
  // offered.
  signInAs('Mira');
  const { data } = await authClient.get<{ id: string }[]>('/payments/channels');
  expect(data.map(({ id }) => id)).toEqual(['airwallex_card', 'airwallex_googlepay', 'airwallex_wechat']);
});

test.each([
  ['no answer', () => breaks('/admin/payment-settings')],
  ['a refusal', () => fails('/admin/payment-settings', 200, { data: {} })],
  ['no record', () => http.get(address, () => HttpResponse.json({ success: true, data: null }))],
])('after %s the empty form closes, so that nobody saves it over the live settings', async (_, answer) => {
  // Has to come before the page opens, so that the very first load fails.
  server.use(answer());
  const { user } = showInConsole(<PaymentSettings />, '/admin/payment-settings');
  await screen.findByText('加载失败');
  expect((await save()).disabled).toBe(true);
  // From here the normal server answers, so the retry loads the stored settings.
  server.resetHandlers();
  await user.click(screen.getByText('重试'));
  await waitFor(() => expect(field('商户号').value).toBe('1600000001'));
  expect((await save()).disabled).toBe(false);
});

test('a failed save keeps what was edited, but no secret, and says so until that is typed again', async () => {
  const { user } = open();
  await save();
  // The refusal comes with HTTP status 200, and `success: false` alone makes the save fail.
  server.use(http.put(address, () => HttpResponse.json({ success: false, message: '商户号无效' })));
  await user.type(field('商户号'), '9');
  await user.type(field('API密钥'), 'typed');
  await user.click(section(/微信支付/).getByText('显示'));
  expect(field('API密钥').type).toBe('text');
  await user.click(await save());
  await screen.findByText('商户号无效');
  // The secret is emptied although the save failed, while the ordinary edit stays.
  expect([field('商户号').value, field('API密钥').value]).toEqual(['16000000019', '']);
  server.resetHandlers();
  await user.click(await save());
  await screen.findByText('保存成功');
  // The second save went through but carried no API key, so it says nothing about the one that was
  // lost and the warning stays.
  screen.getByText('可能未保存，请重新输入。');
  await user.type(field('API密钥'), 'typed');
  await user.click(await save());
  await waitFor(() => expect(field('API密钥').value).toBe(''));
  // Only a save that carries the key itself takes its name off the list.
  expect(screen.queryByText('可能未保存，请重新输入。')).toBeNull();
});

test('what the answer after a save leaves out stays as it was saved', async () => {
  const { user } = open();
  await save();
  // The reload after the save answers with a single field, so the rest must come from what was
  // just sent.
  server.use(http.get(address, () => HttpResponse.json({ success: true, data: { wechat_enabled: true } })));
  await user.type(field('商户号'), '9');
  await user.click(await save());
  await save();
  expect(field('商户号').value).toBe('16000000019');
  // An open field shows that `alipay_enabled` is still true and didn't fall back to a default.
  expect(field('支付宝公钥').disabled).toBe(false);
});

test('a connection is tested as it is stored, where there is an account', async () => {
  // The result of a connection test is told in an alert, which is replaced here so that its text
  // can be read.
  const told = vi.spyOn(window, 'alert').mockReturnValue();
  const { user } = open();
  await save();
  const press = (name: RegExp) => user.click(section(name).getByText('测试连接'));
  await press(/支付宝/);
  await waitFor(() => expect(told).toHaveBeenLastCalledWith('支付宝 连接成功！'));
  await press(/微信支付/);
  await waitFor(() => expect(told).toHaveBeenLastCalledWith('连接失败: 商户证书已过期'));
  server.use(breaks('/admin/payment-settings/airwallex/test'));
  await press(/Airwallex/);
  await waitFor(() => expect(told).toHaveBeenLastCalledWith('测试连接失败'));
  // Clearing the account closes the button at once, without a save.
  await user.clear(field('账户编号 (Account ID)'));
  expect(section(/Airwallex/).getByText<HTMLButtonElement>('测试连接').disabled).toBe(true);
});
