/*
 * Deletes the channel after its owner has typed a fixed word. The typed text is compared on each
 * render, and the result drives the field's colour, the hint below it and the submit button.
 * Submitting runs the deletion, asks the page to reload its spaces, and leaves for the team list
 * if the deleted channel is still the open conversation. A failure is reported through `notify`,
 * with the dialog still there for another try.
 */
import { Trash2 } from 'lucide-react';
import { type FormEvent, useState } from 'react';
import { useNavigate } from 'react-router';
import { useChatPage } from '../../chat/channel/chatPageContext';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { detailOf } from '../../core/api/errors';
import { Button } from '../../core/ui/controls/Button';
import { FieldLabel, Input } from '../../core/ui/controls/fields';
import { useLeaveGuard } from '../../core/ui/controls/leaveGuards';
import { useAction } from '../../core/ui/controls/useAction';
import { DialogActions, Modal } from '../../core/ui/dialogs/Dialog';
import { notify } from '../../core/ui/dialogs/notify';
import { deletePrivateChannel } from './channelActions';

/**
 * Used for the comparison, the placeholder and the words on screen, so what is asked for and what
 * is accepted can't drift apart.
 */
const PHRASE = 'DELETE';
/**
 * Holds no state and depends on no props, so one element made at load time serves both places that
 * show it.
 */
const word = <code className="rounded bg-kv-chip px-1 font-mono text-[0.9em]">{PHRASE}</code>;

/** Deletes the channel for good, once its owner has typed the word for it. */
export function DeleteChannelDialog({ onClose }: { onClose: () => void }) {
  const t = useChatText();
  const navigate = useNavigate();
  const page = useChatPage();
  const { teamId } = useOpenChat().channel;
  const [typed, setTyped] = useState('');
  // Exact match without trimming or change of case: "delete" and "DELETE " both leave the button
  // disabled.
  const isConfirmed = typed === PHRASE;
  const deletion = useAction(
    async () => {
      // `finally` starts the reload after success and failure alike, as a failed request may still
      // have changed something on the server. `void` means that nobody waits for the reload. A
      // failed deletion still rejects here, so the navigation below is skipped.
      await deletePrivateChannel(teamId).finally(() => void page.reloadSpaces());
      // Reads the store after the wait and not from this render, because another conversation may
      // be open by then; in that case the user stays where they are.
      if (page.store.getState().conversation?.spaceId === teamId) navigate('/agent-teams');
    },
    { failure: (error) => `Delete failed: ${detailOf(error)}`, report: notify },
  );
  // Follows the deletion alone; a half-typed word doesn't hold anyone back.
  useLeaveGuard(deletion.busy);

  // Handles both the button and Enter in the field. Without `preventDefault` the browser would
  // submit the form itself and reload the page.
  function submit(event: FormEvent) {
    event.preventDefault();
    // Repeats the button's condition, so the deletion doesn't depend on the disabled button alone.
    if (isConfirmed) void deletion.run();
  }
  return (
    <Modal
      title={
        <>
          <Trash2 aria-hidden="true" className="mr-2 inline size-5 text-kv-err" />
          {t('Delete Channel', '删除空间')}
        </>
      }
      busy={deletion.busy}
      onClose={onClose}
    >
      <form onSubmit={submit}>
        <p className="text-kv-body">
          {t('This is the strongest destructive action.', '这是破坏性最强的操作。')}
        </p>
        <div className="mt-4 rounded-2xl bg-kv-err-bg px-4 py-3 text-sm text-kv-err">
          <p className="font-medium">{t('Will happen:', '将会发生：')}</p>
          <ul className="mt-1 list-disc space-y-1 pl-5">
            <li>
              {t(
                'Revoke the channel token (old token poll will fail)',
                '撤销频道 Token（旧 Token 轮询将失败）',
              )}
            </li>
            <li>{t('Mark private_channel_status=deleted', '标记 private_channel_status=deleted')}</li>
            <li>{t('Archive the Observer group', '归档 Observer 群组')}</li>
            <li>{t('You can create a new private agent channel afterward', '之后可以重新创建私人空间')}</li>
          </ul>
        </div>
        <FieldLabel className="mt-5">
          <span>
            {t('Type', '输入')} {word} {t('to confirm.', '以确认。')}
          </span>
          <Input
            autoFocus
            value={typed}
            placeholder={PHRASE}
            autoComplete="off"
            autoCorrect="off"
            autoCapitalize="off"
            spellCheck={false}
            disabled={deletion.busy}
            onChange={(event) => setTyped(event.target.value)}
            className={isConfirmed ? 'border-kv-ok focus:border-kv-ok focus:ring-kv-ok' : undefined}
          />
        </FieldLabel>
        {typed && !isConfirmed && (
          <p className="mt-2 text-[13px] text-kv-err">
            {t('Must type exactly', '必须准确输入')} {word}{' '}
            {t('(no quotes, no spaces, all caps).', '（不含引号和空格，全部大写）。')}
          </p>
        )}
        <DialogActions>
          <Button variant="secondary" disabled={deletion.busy} onClick={onClose}>
            {t('Cancel', '取消')}
          </Button>
          <Button
            type="submit"
            variant="danger"
            loading={deletion.busy}
            disabled={!isConfirmed || deletion.busy}
          >
            {deletion.busy ? t('Deleting…', '正在删除…') : t('Delete Channel', '删除空间')}
          </Button>
        </DialogActions>
      </form>
    </Modal>
  );
}
