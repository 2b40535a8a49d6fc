/*
 * Keeps three groups of settings in memory and lets operators read and change one at a time,
 * chosen by the query. Reading turns a secret into a flag that tells whether it is set. Writing
 * drops such flags and blank secrets, so a form filled from the read answer can be sent back
 * without wiping a secret.
 */
import type { Context } from 'hono';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';

type Settings = Record<string, unknown>;

/**
 * Both reading and writing consult this list; a secret whose name isn't here would be returned in
 * plain text.
 */
const secrets = ['smtp_pass', 'sms_secret_key'];

/** How people are told what happens. Secrets are kept, and never given back. */
export const notificationSettings: Feature = (api, platform) => {
  const groups: Record<'email' | 'sms' | 'events', Settings> = {
    email: {
      smtp_host: 'smtp.kovalo.test',
      smtp_port: 465,
      smtp_secure: true,
      smtp_user: 'notify@kovalo.test',
      smtp_pass: 'an authorisation code',
      smtp_from_name: 'Kovalo',
    },
    sms: { sms_provider: 'aliyun', sms_secret_key: '', sms_notification_enabled: false },
    events: { newMessage: { email: false, sms: false }, weeklySummary: { email: true, sms: false } },
  };

  function groupOf(c: Context) {
    const { sms, events } = c.req.query();
    // Any non-empty text counts, so sms=0 also picks the sms group, and sms wins if both are
    // given.
    return sms ? 'sms' : events ? 'events' : 'email';
  }

  api.get('/admin/notification-settings', (c) => {
    platform.operator(c, 'admin.admins.manage');
    const fields = Object.entries(groups[groupOf(c)]).map(([name, value]) =>
      secrets.includes(name) ? [`${name}_configured`, value !== ''] : [name, value],
    );
    return done(c, Object.fromEntries(fields));
  });

  api.put('/admin/notification-settings', async (c) => {
    const operator = platform.operator(c, 'admin.admins.manage');
    const { settings } = await bodyOf<{ settings: Settings }>(c);
    if (!settings) refuse(400, '缺少设置');
    const changes = Object.entries(settings).filter(
      ([name, value]) => !name.endsWith('_configured') && !(secrets.includes(name) && value === ''),
    );
    const group = groupOf(c);
    // Merges the top level only: a change to newMessage replaces that whole entry, so it has to
    // bring both email and sms.
    Object.assign(groups[group], Object.fromEntries(changes));
    // Names only the group, which keeps secret values out of the log.
    platform.logAndTell(operator, 'settings.update', ['settings', 2], { group });
    return done(c);
  });

  api.post('/admin/notification-settings/test-email', async (c) => {
    platform.operator(c, 'admin.admins.manage');
    const { email } = await bodyOf<{ email: string }>(c);
    if (!email?.includes('@')) refuse(400, '邮箱地址无效');
    return done(c);
  });
};
