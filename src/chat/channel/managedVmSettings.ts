import { apiClient } from '../../core/api/clients';
import { path } from '../../core/api/path';
import { apply, queryClient } from '../../core/api/queries';
import { isRecord } from '../../core/records';
import { channelRecord } from './channelRecord';

/** What the owner has closed or chosen among the things that the chat suggests. */
type UiDismissals = {
  /** The notice about an update. */
  vmUpgradeNoticeKey?: string;
  personaDismissed?: boolean;
  personaChosenByUser?: boolean;
  personaResolvedAtTurn?: number | null;
  occupationDismissed?: boolean;
};

/** What the owner of an AI computer has set about its assistant. */
export type ManagedVmSettings = {
  /** The assistant may write first. */
  proactiveEnabled?: boolean;
  /** The guardian decides routine requests in the owner's place. */
  guardianAutoApprovalEnabled?: boolean;
  /** False: the platform has paused the guardian for everybody. */
  guardianAutoApprovalAvailable?: boolean;
  uiDismissals?: UiDismissals | null;
};

async function loadSettings(teamId: string, signal: AbortSignal): Promise<ManagedVmSettings | undefined> {
  const { data } = await apiClient.get(path`/personal-ai/${teamId}/settings`, { signal });
  return isRecord(data) ? data : undefined;
}

export const [useManagedVmSettings, vmSettingsKey] = channelRecord('vm-settings', loadSettings, {
  onShow: true,
  onResume: true,
});

/** Shows what is known to have changed. */
export const applyVmSettings = (teamId: string, change: ManagedVmSettings) =>
  apply<ManagedVmSettings>(vmSettingsKey(teamId), (settings) => settings && { ...settings, ...change });

/** The settings that are on or off, with their addresses. */
const switches = {
  proactiveEnabled: 'proactive',
  guardianAutoApprovalEnabled: 'guardian-auto-approval',
} as const;

export type VmSwitch = keyof typeof switches;

/** Switches a setting, and gives the state that it has then. */
export async function switchVmSetting(teamId: string, name: VmSwitch, enabled: boolean) {
  const address = path`/personal-ai/${teamId}/${switches[name]}`;
  const { data } = await apiClient.put<ManagedVmSettings | null>(address, { enabled });
  const isOn = data?.[name] ?? enabled;
  await applyVmSettings(teamId, { [name]: isOn });
  return isOn;
}

/** Keeps what the owner has closed, for their other devices as well. If that fails, it is closed here all the same. */
export async function saveDismissals(teamId: string, change: UiDismissals) {
  try {
    await apiClient.put(path`/personal-ai/${teamId}/ui-dismissals`, change);
  } catch {
    return;
  }
  await apply<ManagedVmSettings>(
    vmSettingsKey(teamId),
    (settings) => settings && { ...settings, uiDismissals: { ...settings.uiDismissals, ...change } },
  );
}

/** What the server is known to have kept of it. */
export const savedDismissals = (teamId: string): UiDismissals =>
  queryClient.getQueryData<ManagedVmSettings>(vmSettingsKey(teamId))?.uiDismissals ?? {};
