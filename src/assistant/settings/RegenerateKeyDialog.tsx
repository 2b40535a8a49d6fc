/*
 * Asks before the channel's key is replaced, then runs the rotation through the same hook that
 * generates a first key. The new key isn't shown in this dialog.
 */
import { useChatText } from '../../chat/view/openChat';
import { Button } from '../../core/ui/controls/Button';
import { DialogActions, Modal } from '../../core/ui/dialogs/Dialog';
import { rotateChannelKey } from './channelActions';
import { useKeyIssue } from './useKeyIssue';

/** Replaces the channel's key; the old one is dead at once. */
export function RegenerateKeyDialog({ onClose }: { onClose: () => void }) {
  const t = useChatText();
  // `onClose` goes to the hook along with the request, so closing is tied to the rotation and not
  // to the click. While it is busy, both buttons are disabled, which prevents a second rotation
  // from here.
  const rotation = useKeyIssue(rotateChannelKey, 'Rotate failed', onClose);
  return (
    <Modal
      title={t('🔑 Regenerate Channel Key', '🔑 重新生成频道密钥')}
      size="sm"
      dismiss="escape"
      busy={rotation.busy}
      onClose={onClose}
    >
      <p className="text-kv-body">
        {t(
          'The old key will become invalid immediately. Your Kovalo plugin must be updated with the new key.',
          '旧密钥会立即失效，Kovalo 插件需要更新为新密钥。',
        )}
      </p>
      <DialogActions>
        <Button variant="secondary" disabled={rotation.busy} onClick={onClose}>
          {t('Cancel', '取消')}
        </Button>
        <Button variant="danger" loading={rotation.busy} disabled={rotation.busy} onClick={rotation.run}>
          {rotation.busy ? t('Rotating…', '正在生成…') : t('Regenerate', '重新生成')}
        </Button>
      </DialogActions>
    </Modal>
  );
}
