/*
 * Tells the owner that the authorization goes on in the system's browser and lets them stop
 * waiting; it keeps no state and leaves the effect of cancelling to `onCancel`.
 */
import { type Language, textIn } from '../../core/session/texts';
import { Notice } from '../../core/ui/controls/Notice';

/** The owner is at a consent page outside of this program. */
export function SystemBrowserNotice({ language, onCancel }: { language: Language; onCancel: () => void }) {
  const t = textIn(language);
  return (
    <Notice tone="info" role="status">
      {t(
        'Opened in your system browser. Return to this app after authorizing to sync automatically.',
        '已在系统浏览器打开授权页，完成授权后返回本应用即可自动同步。',
      )}{' '}
      <button type="button" onClick={onCancel} className="font-medium underline underline-offset-4">
        {t('Cancel', '取消等待')}
      </button>
    </Notice>
  );
}
