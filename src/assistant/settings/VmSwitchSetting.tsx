/*
 * Draws one on/off setting of the AI computer as a state with a button that asks for the opposite
 * state. useVmSwitch loads the settings, sends the change and has them read again, so the state
 * shown comes from the loaded settings and not from the click. Loading, a failed load and a failed
 * save each have their own line.
 */
import type { ReactNode } from 'react';
import type { VmSwitch } from '../../chat/channel/managedVmSettings';
import { useChatText } from '../../chat/view/openChat';
import { Button } from '../../core/ui/controls/Button';
import { useLeaveGuard } from '../../core/ui/controls/leaveGuards';
import { Notice } from '../../core/ui/controls/Notice';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { SettingSection } from './SettingSection';
import { useVmSwitch } from './useVmSwitch';

interface VmSwitchSettingProps {
  name: VmSwitch;
  title: string;
  /** What changes with it. */
  text: string;
  /** What the state is called, and the button that leaves it. */
  on: readonly [state: string, button: string];
  off: readonly [state: string, button: string];
  /** Stands behind the state. */
  note?: ReactNode;
  /**
   * Receives the state that switchVmSetting returned, which is not taken from the button that was
   * pressed.
   */
  onSwitched?: (isOn: boolean) => void;
}

/** A setting of the AI computer with its state, and one button for the other state. */
export function VmSwitchSetting({ name, title, text, on, off, note, onSwitched }: VmSwitchSettingProps) {
  const t = useChatText();
  const { settings, isLost, refetch, change, busy, error } = useVmSwitch(name, {
    failure: t('Could not save. Please retry.', '没能保存，请重试。'),
    onSwitched,
  });
  useLeaveGuard(busy);
  // Only a literal true counts as on. With a missing value the setting shows as off, and the
  // button asks for true.
  const isOn = settings?.[name] === true;
  // Both words come from the pair of the current state: with on = ['On', 'Turn off'], a running
  // setting shows "On" beside a button "Turn off".
  const [state, button] = isOn ? on : off;
  return (
    <SettingSection title={title} text={text}>
      {settings && (
        <div className="flex flex-wrap items-center justify-between gap-x-4 gap-y-2 rounded-2xl border border-kv-line py-3 pr-3 pl-4">
          <p role="status">
            {t('Status', '状态')}: <b className="font-semibold">{state}</b> {note}
          </p>
          <Button variant="outline" size="sm" loading={busy} disabled={busy} onClick={() => change(!isOn)}>
            {button}
          </Button>
        </div>
      )}
      {!settings && !isLost && <LoadingLine>{t('Loading…', '读取中…')}</LoadingLine>}
      {isLost && (
        <LoadFailure onRetry={refetch}>
          {t('Could not load this setting. Please retry.', '没能读取设置，请重试。')}
        </LoadFailure>
      )}
      {error && <Notice>{error}</Notice>}
    </SettingSection>
  );
}
