import { apiClient } from '../api/clients';
import '../native/bridges';
import { chatAddress } from '../session/chatAddress';
import { readStored } from '../session/storage';
import { prefersChineseNotifications, setRemotePush } from './notifications';

/** Push to phones, and taps on notifications. Every step that fails leaves the application as it was. */

let registeredPushToken: string | undefined;
let listensToPush = false;
let listensToLocal = false;

const undecided = (permission: string) => permission.startsWith('prompt');

function openTeam(teamId: unknown) {
  if (teamId) window.location.assign(chatAddress(String(teamId)));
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

async function registerToken(deviceToken: string | undefined) {
  // A phone may renew its token while nobody is signed in; the next sign-in registers it.
  if (!deviceToken || !readStored('accessToken')) return;
  registeredPushToken = deviceToken;
  setRemotePush(true);
  const ios = window.KovaloPlugins?.getPlatform?.() === 'ios';
  try {
    await apiClient.post('/push/devices', {
      deviceToken,
      platform: ios ? 'ios' : 'android',
      provider: ios ? 'apns' : 'fcm',
      locale: prefersChineseNotifications() ? 'zh' : 'en',
    });
  } catch (error) {
    console.warn('[nativePush] Failed to register token:', (error as Error).message);
  }
}

/** Registers the phone for push; runs at each sign-in, so that the server knows whose phone it is. */
export async function initNativePush(): Promise<{ supported: boolean; granted?: boolean }> {
  void initLocalNotifications();
  const push = window.KovaloPlugins?.PushNotifications;
  if (!push) return { supported: false };
  try {
    if (!listensToPush) {
      listensToPush = true;
      push.addListener('registration', ({ value }) => void registerToken(value));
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

/** Ends the push of the user who signs out, with that user's own token: the stored one is gone by then. */
export async function unregisterNativePush(accessToken: string | null) {
  setRemotePush(false);
  const deviceToken = registeredPushToken;
  registeredPushToken = undefined;
  if (!deviceToken) return;
  const headers: Record<string, string> = accessToken ? { Authorization: `Bearer ${accessToken}` } : {};
  await apiClient.delete('/push/devices', { body: { deviceToken }, headers, renew: false }).catch(() => {});
}
