import type { Client } from '../api/client';
import { apiClient } from '../api/clients';
import '../native/bridges';
import { detectClientPlatform } from '../native/clientPlatform';
import { readStored, removeStored, store } from '../session/storage';
import { emitApp } from './events';
import { prefersChineseNotifications, setRemotePush } from './notifications';

/** Push to phones, and taps on notifications. Every step that fails leaves the application as it was. */

/** Where the phone's token waits for the sign-out, also over a page load. */
const tokenKey = 'pushToken';
/** The last request about this phone. The server hears of one thing after the other. */
let told: Promise<unknown> = Promise.resolve();
let listensToPush = false;
let listensToLocal = false;

const undecided = (permission: string) => permission.startsWith('prompt');

function openTeam(teamId: unknown) {
  if (teamId) emitApp('kovalo:open-space', String(teamId));
}

async function initLocalNotifications() {
  const local = window.KovaloPlugins?.LocalNotifications;
  if (!local) return;
  try {
    if (!listensToLocal) {
      listensToLocal = true;
      local.addListener('localNotificationActionPerformed', ({ notification }) =>
        openTeam(notification?.extra?.teamId),
      );
      const channel = {
        id: 'kovalo_default',
        name: 'Kovalo Messages',
        description: 'Weni replies and approval alerts',
        importance: 4,
        visibility: 1,
        vibration: true,
      };
      await local.createChannel?.(channel).catch(() => {});
    }
    const { display } = await local.checkPermissions();
    if (undecided(display)) await local.requestPermissions().catch(() => {});
  } catch (error) {
    console.warn('[nativePush] local notifications are off:', error);
  }
}

function registerToken(deviceToken: string | undefined) {
  // A phone may renew its token while nobody is signed in; the next sign-in registers it.
  if (!deviceToken || !readStored('accessToken')) return;
  store(tokenKey, deviceToken);
  setRemotePush(true);
  const ios = detectClientPlatform() === 'ios';
  const device = {
    deviceToken,
    platform: ios ? 'ios' : 'android',
    provider: ios ? 'apns' : 'fcm',
    locale: prefersChineseNotifications() ? 'zh' : 'en',
  };
  told = told
    .then(() => apiClient.act('/push/devices', device))
    .catch((error) => console.warn('[nativePush] Failed to register token:', error.message));
}

/** Registers the phone for push; runs at each sign-in, so that the server knows whose phone it is. */
export async function initNativePush(): Promise<{ supported: boolean; granted?: boolean }> {
  void initLocalNotifications();
  const push = window.KovaloPlugins?.PushNotifications;
  if (!push) return { supported: false };
  try {
    if (!listensToPush) {
      listensToPush = true;
      push.addListener('registration', ({ value }) => registerToken(value));
      push.addListener('registrationError', ({ error }) => {
        setRemotePush(false);
        console.warn('[nativePush] registration failed:', error);
      });
      push.addListener('pushNotificationActionPerformed', ({ notification }) =>
        openTeam(notification?.data?.teamId),
      );
    }
    let { receive } = await push.checkPermissions();
    if (undecided(receive)) receive = (await push.requestPermissions()).receive;
    if (receive !== 'granted') return { supported: true, granted: false };
    await push.register();
    return { supported: true, granted: true };
  } catch (error) {
    console.warn('[nativePush] init failed (fail-open):', (error as Error).message);
    return { supported: false };
  }
}

/** Ends the push of the user who signs out, and for whom this client speaks. */
export async function unregisterNativePush(client: Client) {
  setRemotePush(false);
  const deviceToken = readStored(tokenKey);
  removeStored(tokenKey);
  if (!deviceToken) return;
  told = told.then(() => client.delete('/push/devices', { body: { deviceToken } })).catch(() => {});
  await told;
}
