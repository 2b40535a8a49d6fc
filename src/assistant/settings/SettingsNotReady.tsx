/*
 * Shows a status message and a retry button, both worded in the language handed in as a prop. A
 * click runs onRetry through useAction, and the resulting busy flag both disables the button
 * against a second click and goes to the leave guard.
 */
import { type Language, textIn } from '../../core/session/texts';
import { Button } from '../../core/ui/controls/Button';
import { useLeaveGuard } from '../../core/ui/controls/leaveGuards';
import { useAction } from '../../core/ui/controls/useAction';

interface SettingsNotReadyProps {
  /**
   * The texts depend on this prop alone, as the component reads nothing from an open chat.
   */
  language: Language;
  onRetry: () => Promise<unknown>;
}

/** Stands in place of the settings until they are loaded. */
export function SettingsNotReady({ language, onRetry }: SettingsNotReadyProps) {
  const t = textIn(language);
  const { run, busy } = useAction(onRetry, { failure: '' });
  useLeaveGuard(busy);
  return (
    <>
      <p role="status" className="max-w-[60ch] text-kv-body">
        {t(
          'Settings are not ready. Retry shortly. Management actions remain unavailable until loading succeeds.',
          '设置尚未就绪，请稍后重试。加载成功前不会提供管理操作。',
        )}
      </p>
      <Button variant="outline" className="mt-4" loading={busy} disabled={busy} onClick={run}>
        {t('Retry settings', '重试加载设置')}
      </Button>
    </>
  );
}
