import { useQuery } from '@tanstack/react-query';
import { apiClient } from '../../core/api/clients';
import { ExplainedError } from '../../core/api/errors';
import { apply, reload } from '../../core/api/queries';
import '../../core/native/bridges';
import { deviceNode } from '../../core/native/deviceNode';
import { emitApp } from '../../core/realtime/events';
import { withoutNulls } from '../../core/records';
import type { Text } from '../../core/session/texts';
import { ask } from '../../core/ui/dialogs/browserDialogs';

/** The one device whose own calendar the assistant may use. It belongs to the user, not to a space. */
export interface LocalCalendarBinding {
  deviceId?: string;
  deviceType?: string;
  deviceLabel?: string;
  /** The device is there right now. */
  online?: boolean;
}

interface LocalCalendar {
  binding?: LocalCalendarBinding;
  /** The device that this client runs on. */
  thisDevice?: string;
}

type Answer = Pick<LocalCalendar, 'binding'> | null;

const address = '/device-nodes/local-calendar';
export const localCalendarKey = ['local-calendar'];

async function load(): Promise<LocalCalendar> {
  const identity = await deviceNode()?.getIdentity();
  const { data } = await apiClient.get<Answer>(address);
  return { ...withoutNulls(data), thisDevice: identity?.ok ? identity.deviceId : undefined };
}

export const useLocalCalendar = () => useQuery({ queryKey: localCalendarKey, queryFn: load });

/** Links the calendar of this device, and unlinks that of another one after a yes. Fails with a text for the user. */
export async function linkThisDevice(t: Text) {
  // Another device may have been linked since anybody looked.
  const { binding, thisDevice } = await load();
  await apply<LocalCalendar>(localCalendarKey, { binding, thisDevice });
  const isElsewhere = binding?.deviceId && binding.deviceId !== thisDevice;
  if (isElsewhere && !ask(switchQuestion(binding, t))) return;

  await openCalendar(t);
  const { deviceId, deviceType, deviceLabel } = (await deviceNode()?.getIdentity()) ?? {};
  if (!deviceId) {
    throw new ExplainedError(
      t(
        'Unable to read device identity. Please restart the app.',
        '未能获取本机设备标识，请重启 App 后重试。',
      ),
    );
  }
  const { data } = await apiClient.put<Answer>(address, {
    deviceId,
    deviceType: deviceType || (window.kovaloDesktop?.deviceNode ? 'desktop_win' : 'mobile_android'),
    deviceLabel: deviceLabel || 'My Device',
  });
  await apply<LocalCalendar>(localCalendarKey, { ...withoutNulls(data), thisDevice: deviceId });
  emitApp('kovalo:device-node-updated');
  // Whether the device is there shows only after a moment.
  setTimeout(() => void reload(localCalendarKey), 500);
}

const switchQuestion = ({ deviceLabel = '' }: LocalCalendarBinding, t: Text) =>
  t(
    `Local calendar is currently linked to "${deviceLabel}". Switching to this device will unlink the previous device. Continue?`,
    `当前本地日历已绑定到「${deviceLabel}」。切换到本机后，原设备将自动解除绑定，确定切换吗？`,
  );

export async function unlinkDevice() {
  await apiClient.delete(address);
  await apply<LocalCalendar>(localCalendarKey, (known) => ({ ...known, binding: undefined }));
  await window.kovaloDesktop?.deviceNode?.disableLocalCalendar?.().catch(() => {});
  emitApp('kovalo:device-node-updated');
}

/** Has the shell let the assistant at the device's calendar. */
async function openCalendar(t: Text) {
  const node = window.kovaloDesktop?.deviceNode;
  if (!node) {
    if (await isCalendarGranted()) return;
    throw new ExplainedError(
      t(
        'Calendar permission was denied. Please grant calendar access in system settings.',
        '未授予手机系统日历权限，请在系统设置中允许后重试。',
      ),
    );
  }
  const answer = await node.enableLocalCalendar?.();
  if (!answer || answer.ok) return;
  if (answer.error === 'WINDOWS_CLASSIC_OUTLOOK_NOT_FOUND') {
    throw new ExplainedError(
      t(
        'Classic Outlook calendar was not found on this Windows PC. Connect Outlook / Google / iCloud Calendar above, or link Local Calendar on the mobile app.',
        'Windows 未检测到本机经典版 Outlook 日历。建议直接连接上方的 Outlook / Google / iCloud 云日历，或在手机 App 中连接手机本地日历。',
      ),
    );
  }
  throw new ExplainedError(
    answer.message || t('Local calendar is unavailable on this computer.', '本机暂不支持本地日历。'),
  );
}

/** Has the phone ask its user. No answer within half a minute is a no. */
function isCalendarGranted() {
  const phone = window.KovaloNative;
  return new Promise<boolean>((resolve) => {
    if (!phone?.requestCalendarPermission) return resolve(true);
    const timer = setTimeout(settle, 30_000, false);
    function settle(granted: boolean) {
      clearTimeout(timer);
      delete window.__kovaloCalendarPermResolve;
      resolve(!!granted);
    }
    window.__kovaloCalendarPermResolve = settle;
    phone.requestCalendarPermission();
  });
}
