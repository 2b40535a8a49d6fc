import {
  switchVmSetting,
  useManagedVmSettings,
  type VmSwitch,
  vmSettingsKey,
} from '../../chat/channel/managedVmSettings';
import { useOpenChat } from '../../chat/view/openChat';
import { useAction } from '../../core/ui/controls/useAction';

interface VmSwitchOptions {
  failure: string;
  /** Hears the new state, also when the control has gone meanwhile. */
  onSwitched?: ((isOn: boolean) => void) | undefined;
}

/** A setting of the AI computer that is on or off, for a control that changes it. */
export function useVmSwitch(name: VmSwitch, { failure, onSwitched }: VmSwitchOptions) {
  const { teamId } = useOpenChat().channel;
  const { data: settings, isError, refetch } = useManagedVmSettings(teamId);
  const { run, busy, error } = useAction(
    async (isWanted: boolean) => {
      const isOn = await switchVmSetting(teamId, name, isWanted);
      onSwitched?.(isOn);
    },
    { failure, reloads: [vmSettingsKey(teamId)] },
  );
  return { settings, isLost: isError, refetch, change: run, busy, error };
}
