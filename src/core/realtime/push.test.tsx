import { waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { platform, server, signInAs } from '../../testing/platform';
import { signOut } from '../session/session';
import { readStored, store } from '../session/storage';
import { buildClientNotificationCopy, notifyDesktopIfBackground } from './notifications';
import { initNativePush } from './push';

afterEach(() => {
  vi.restoreAllMocks();
  window.KovaloPlugins = undefined;
});

/** A phone whose container has both plug-ins; `tell` raises their events. */
function phone() {
  const handlers = new Map<string, (event: object) => void>();
  const scheduled: Record<string, unknown>[] = [];
  const addListener = (event: string, handler: (event: object) => void) => handlers.set(event, handler);
  window.KovaloPlugins = {
    getPlatform: () => 'ios',
    LocalNotifications: {
      addListener,
      checkPermissions: async () => ({ display: 'granted' }),
      requestPermissions: async () => ({ display: 'granted' }),
      schedule: async ({ notifications }) => scheduled.push(...notifications),
    },
    PushNotifications: {
      addListener,
      checkPermissions: async () => ({ receive: 'prompt' }),
      requestPermissions: async () => ({ receive: 'granted' }),
      register: async () => handlers.get('registration')?.({ value: 'token-1' }),
    },
  };
  return { scheduled, tell: (event: string, detail: object) => handlers.get(event)?.(detail) };
}

test('push replaces local notifications while it works, and ends with the user who signs out', async () => {
  signInAs('Mira');
  const token = readStored('accessToken');
  const requests: [method: string, authorization: string | null, body: unknown][] = [];
  server.events.on('request:start', async ({ request }) => {
    if (!request.url.endsWith('/push/devices')) return;
    const { method, headers } = request;
    requests.push([method, headers.get('Authorization'), await request.clone().json()]);
  });
  vi.spyOn(document, 'hasFocus').mockReturnValue(false);
  const { scheduled, tell } = phone();

  expect(await initNativePush()).toEqual({ supported: true, granted: true });
  const device = { deviceToken: 'token-1', platform: 'ios', provider: 'apns', locale: 'en' };
  await waitFor(() => expect(requests).toEqual([['POST', `Bearer ${token}`, device]]));
  expect(notifyDesktopIfBackground({ title: 'Hello' })).toBe(false);

  tell('registrationError', { error: 'gone' });
  expect(notifyDesktopIfBackground({ title: 'Hello', teamId: 7 })).toBe(true);
  expect(scheduled).toMatchObject([{ id: 1001, title: 'Hello', extra: { teamId: '7' } }]);

  // The token has run out, and the next person is there at once.
  platform.tokens.withdraw('access');
  signOut();
  tell('registration', { value: 'renewed while nobody is signed in' });
  signInAs('Jun');
  await waitFor(() => expect(requests).toHaveLength(3));
  const [, , [method, authorization, body] = []] = requests;
  expect([method, body]).toEqual(['DELETE', { deviceToken: 'token-1' }]);
  expect(platform.tokens.read('access', authorization?.slice('Bearer '.length))).toBe(1);
  server.events.removeAllListeners();
});

test('notifications speak the language of the shell, else that of the user', () => {
  const title = () => buildClientNotificationCopy('pac_approval').title;
  expect(title()).toBe('Kovalo — Action Needed');
  store('language', 'zh');
  expect(title()).toBe('Kovalo — 需要确认');
  store('kovalo_ui_language', 'en-GB');
  expect(title()).toBe('Kovalo — Action Needed');
});
