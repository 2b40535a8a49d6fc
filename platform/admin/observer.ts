/*
 * Manages the Observer connection and two families of keys, each with its own state inside
 * serveKey. A key is generated, may be validated, and becomes active by rotation, while the former
 * one stays as previous until it is revoked. Each of these steps goes through prove, which uses up
 * an operation id from a set shared by both families.
 */
import { randomBytes } from 'node:crypto';
import type { Context } from 'hono';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';

const second = 1000;

interface ObserverKey {
  active: string;
  previous?: string | undefined;
  /** The newest key that was made, and when: nobody has saved it at the Observer at once. */
  made?: { key: string; at: number } | undefined;
  rotatedAt?: number;
}

/**
 * The connection to the Observer and the keys of both directions. The Observer knows a new key some seconds after it was
 * made, as if somebody had saved it there, and restarts some seconds after a rotation.
 */
export const observer: Feature = (api, platform) => {
  const { now } = platform;
  const settings = { OBSERVER_API_URL: 'https://observer.kovalo.test', OBSERVER_ENABLED: 'true' };
  // An id spent on one step can't serve another, even in the other family.
  const usedIds = new Set<string>();
  // 32 random bytes make 43 characters of base64url after the prefix.
  const keyOf = (prefix: string) => prefix + randomBytes(32).toString('base64url');

  api.get('/admin/observer-config/observer', (c) => {
    platform.operator(c, 'admin.admins.manage');
    return done(c, { ...settings, OBSERVER_API_KEY_configured: true });
  });

  api.put('/admin/observer-config/observer', async (c) => {
    const operator = platform.operator(c, 'admin.admins.manage');
    const { OBSERVER_API_URL, OBSERVER_ENABLED } = await bodyOf<typeof settings>(c);
    if (!OBSERVER_API_URL?.startsWith('https://')) refuse(400, 'Observer API URL 必须使用 HTTPS');
    Object.assign(settings, { OBSERVER_API_URL, OBSERVER_ENABLED });
    platform.logAndTell(operator, 'settings.update', ['settings', 3], { OBSERVER_API_URL, OBSERVER_ENABLED });
    return done(c);
  });

  /** Who asks, with an operation that is new and the password where it takes one. */
  function prove(c: Context, needsPassword = true) {
    const operator = platform.operator(c, 'admin.admins.manage');
    const id = c.req.header('X-Operation-ID') ?? '';
    if (!/^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/.test(id) || usedIds.has(id))
      refuse(409, '操作 ID 无效或已使用', 'OPERATION_ID_INVALID');
    // The id is spent before the password is compared, so another try after a wrong password needs
    // a new id.
    usedIds.add(id);
    if (needsPassword && c.req.header('X-Admin-Password') !== operator.password)
      refuse(403, '管理员密码错误', 'REAUTHENTICATION_FAILED');
    return operator;
  }

  function serveKey(family: string, prefix: string, { isCallback }: { isCallback: boolean }) {
    const keys: ObserverKey = { active: keyOf(prefix) };
    const status = () => ({
      success: true,
      configured: true,
      state: keys.previous ? 'dual_key' : 'active_only',
      previousActive: keys.previous !== undefined,
      ...(isCallback && { restartRequired: now() - (keys.rotatedAt ?? 0) < 20 * second }),
    });
    // A new direction A key is accepted 8 seconds after it was made: at 5 seconds validation still
    // answers 'unknown_key'. A new callback key is known at once.
    const isKnown = (key: unknown) =>
      key === keys.active ||
      (key === keys.made?.key && now() - (keys.made?.at ?? 0) >= (isCallback ? 0 : 8 * second));

    api.get(`/admin/${family}/status`, (c) => {
      platform.operator(c, 'admin.admins.manage');
      return c.json(status());
    });

    api.post(`/admin/${family}/generate`, (c) => {
      const operator = prove(c);
      // Direction A has to revoke its previous key first, so it never has a third key in play. The
      // callback family may generate at any time.
      if (keys.previous && !isCallback) refuse(409, '双 Key 观察期内不能生成新 Key');
      // Overwrites a key that was made earlier and not yet rotated in; that one can no longer
      // become active.
      keys.made = { key: keyOf(prefix), at: now() };
      platform.logAndTell(operator, 'observer_key.generate', ['settings', 3], { family });
      return c.json({ success: true, key: keys.made.key });
    });

    api.post(`/admin/${family}/validate`, async (c) => {
      // Only the callback family asks for the password here, but both spend an id, so repeated
      // validation needs a fresh one each time.
      prove(c, isCallback);
      const match = isKnown((await bodyOf(c)).key);
      return c.json({ success: true, match, status: match ? 'accepted' : 'unknown_key' });
    });

    api.post(`/admin/${family}/rotate`, async (c) => {
      const operator = prove(c);
      const { key } = await bodyOf<{ key: string }>(c);
      if (!key || key === keys.active || !isKnown(key)) return refuse(409, '此 Key 不是最新生成的 Key');
      // The object is built before it is assigned, so previous receives the old active key.
      // Clearing made means the next rotation needs a newly generated key.
      Object.assign(keys, { active: key, previous: keys.active, made: undefined, rotatedAt: now() });
      platform.logAndTell(operator, 'observer_key.rotate', ['settings', 3], { family });
      return c.json(status());
    });

    api.post(`/admin/${family}/revoke-previous`, (c) => {
      const operator = prove(c);
      // Read before the key is cleared, as the answer tells whether there was one. Revoking when
      // there is none still succeeds, with previousRevoked false.
      const previousRevoked = keys.previous !== undefined;
      keys.previous = undefined;
      platform.logAndTell(operator, 'observer_key.revoke', ['settings', 3], { family });
      return c.json({ ...status(), previousRevoked });
    });
  }

  serveKey('direction-a-key', 'obs_api_', { isCallback: false });
  serveKey('callback-key', 'obs_cb_', { isCallback: true });
};
