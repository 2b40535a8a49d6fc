/*
 * Asks once more before the chat history is cleared, then runs the clearing through the page,
 * which gets both the channel's id and the request's result. The outcome is told through `notify`
 * and not inside the dialog, so the success message can outlast the dialog that `done` closes.
 */
import { Eraser } from 'lucide-react';
import { useChatPage } from '../../chat/channel/chatPageContext';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { detailOf } from '../../core/api/errors';
import { Button } from '../../core/ui/controls/Button';
import { useLeaveGuard } from '../../core/ui/controls/leaveGuards';
import { useAction } from '../../core/ui/controls/useAction';
import { DialogActions, Modal } from '../../core/ui/dialogs/Dialog';
import { notify } from '../../core/ui/dialogs/notify';
import { clearPrivateChat } from './channelActions';

/** Takes the conversation away; what the assistant remembers stays. */
export function ClearChatDialog({ onClose }: { onClose: () => void }) {
  const t = useChatText();
  const page = useChatPage();
  const { teamId } = useOpenChat().channel;
  // `clearPrivateChat(teamId)` is called first and what it returns is handed to the page, under
  // the same id. Both calls happen when the button runs the action, not while rendering.
  const clear = useAction(() => page.clearChat(teamId, clearPrivateChat(teamId)), {
    failure: (error) => `Clear chat failed: ${detailOf(error)}`,
    success: 'Chat cleared.',
    report: notify,
    done: onClose,
  });
  // Registers the running request with the surrounding guard, since `busy` on the Modal concerns
  // this dialog alone.
  useLeaveGuard(clear.busy);
  return (
    <Modal
      title={
        <>
          <Eraser aria-hidden="true" className="mr-2 inline size-5 text-kv-err" />
          {t('Clear Chat', '清空聊天')}
        </>
      }
      size="sm"
      busy={clear.busy}
      onClose={onClose}
    >
      <p className="text-kv-body">
        {t(
          'Clear all chat history for this private agent channel? This is a soft delete and does not affect memories or the channel token.',
          '清空此私人空间的全部聊天记录？这是软删除，不影响记忆，也不影响频道 Token。',
        )}
      </p>
      <DialogActions>
        <Button variant="secondary" disabled={clear.busy} onClick={onClose}>
          {t('Cancel', '取消')}
        </Button>
        <Button variant="danger" loading={clear.busy} disabled={clear.busy} onClick={clear.run}>
          {clear.busy ? t('Clearing…', '正在清空…') : t('Clear Chat', '清空聊天')}
        </Button>
      </DialogActions>
    </Modal>
  );
}
