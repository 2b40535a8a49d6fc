/*
 * Lets operators who hold admin.admins.manage read and change the payment settings, which are one
 * object shared through the platform. On the way out a secret is replaced by a flag; on the way in
 * those flags and empty secrets are dropped, so a form can be sent back as it was loaded without
 * wiping a secret.
 */
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';

/** What is kept and never given back, with the flag that says whether it is there. */
const secrets: Record<string, string> = {
  alipay_private_key: 'alipay_private_key_configured',
  wechat_api_key: 'wechat_api_key_configured',
  airwallex_api_key: 'airwallex_api_key_configured',
  airwallex_webhook_sandbox_secret: 'airwallex_webhook_sandbox_configured',
  airwallex_webhook_production_secret: 'airwallex_webhook_production_configured',
};

/** How operators set up the payment providers. */
export const paymentSettings: Feature = (api, platform) => {
  const { settings } = platform.paymentSettings;

  api.get('/admin/payment-settings', (c) => {
    platform.operator(c, 'admin.admins.manage');
    const fields = Object.entries(settings).map(([name, value]) =>
      secrets[name] ? [secrets[name], value !== ''] : [name, value],
    );
    return done(c, Object.fromEntries(fields));
  });

  api.put('/admin/payment-settings', async (c) => {
    const operator = platform.operator(c, 'admin.admins.manage');
    const flags = Object.values(secrets);
    // An empty secret means that it stays as it is, so a secret can be replaced here but not
    // emptied. Other settings may become empty.
    const changes = Object.entries(await bodyOf(c)).filter(
      ([name, value]) => !flags.includes(name) && !(secrets[name] && value === ''),
    );
    if (changes.length === 0) refuse(400, '缺少设置');
    // Written into the existing object because offers reads that same one; a new object would
    // leave it with the old values.
    Object.assign(settings, Object.fromEntries(changes));
    platform.logAndTell(operator, 'settings.update', ['settings', 3], { group: 'payments' });
    return done(c);
  });

  api.post('/admin/payment-settings/:provider/test', (c) => {
    platform.operator(c, 'admin.admins.manage');
    if (c.req.param('provider') === 'wechat') refuse(200, '商户证书已过期');
    return done(c);
  });
};
