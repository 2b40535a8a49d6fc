/*
 * Lets the user write a direct message to somebody in a dialog. The typed text lives in
 * useWaitingForm under a key with the recipient's id, so drafts to different people stay apart.
 * Sending takes two steps: createThread yields the conversation, then sendMessage puts the text
 * into it, and the draft is forgotten after both. The buttons and the send key share submit, while
 * useAction is given the texts to report, the list to reload and the closing of the dialog.
 */
import { SendHorizontal } from 'lucide-react';
import type { KeyboardEvent } from 'react';
import { ExplainedError, reason, wasDeclined } from '../../core/api/errors';
import { logFailure } from '../../core/api/logFailure';
import { messageAPI } from '../../core/api/services';
import { useWaitingForm } from '../../core/session/useWaitingForm';
import { Avatar } from '../../core/ui/controls/Avatar';
import { Button, IconButton } from '../../core/ui/controls/Button';
import { Textarea } from '../../core/ui/controls/fields';
import { isSendKey } from '../../core/ui/controls/inputMethod';
import { useAction } from '../../core/ui/controls/useAction';
import { DialogActions, Modal } from '../../core/ui/dialogs/Dialog';
import { notify } from '../../core/ui/dialogs/notify';
import { KovaloSpinner } from '../../core/ui/loading/Spinner';
import { sendMessage } from '../conversation';
import { allThreadsKey } from '../threads';

/**
 * All wording comes from the caller. threadRefused and messageRefused are the fallbacks for a
 * refusal in the first or the second step, failed is for a request that went wrong otherwise.
 */
export interface MessageTexts {
  placeholder: string;
  close: string;
  send: string;
  /** With this text, two buttons stand below the message; else one stands in its corner. */
  cancel?: string;
  sending?: string;
  hint?: string;
  /** Stands under the name. */
  status?: string;
  /** What the user is told. */
  empty: string;
  sent: string;
  threadRefused: string;
  messageRefused: string;
  failed: string;
}

interface MessageDialogProps {
  user: { id: string | number; username?: string; avatar?: string };
  texts: MessageTexts;
  open: boolean;
  onClose: () => void;
}

/** The server keys people by number; an id that is none goes out as it is. */
const recipient = (id: string | number) => (Number.isSafeInteger(Number(id)) ? Number(id) : id);

/** Writes a direct message to somebody. The text outlives the dialog until it has been sent. */
export function MessageDialog({ user, texts, open, onClose }: MessageDialogProps) {
  const { form, change, forget } = useWaitingForm(`message to ${user.id}`, { text: '' });
  const { text } = form;

  /** A refusal has words of its own, unlike a request that failed. */
  const explained = (fallback: string) => (error: unknown) => {
    // The fallback belongs to the step that was declined, so the user can learn whether the
    // conversation or the message was refused.
    if (wasDeclined(error)) throw new ExplainedError(reason(error, fallback), error);
    return logFailure('Send MessageFailed:')(error);
  };
  const send = useAction(
    async () => {
      const { data } = await messageAPI
        .createThread<{ id: string | number }>(recipient(user.id))
        .catch(explained(texts.threadRefused));
      // Needs the id from the step before. A refusal here throws before forget is reached, so the
      // text stays for another try.
      await sendMessage(data.id, text).catch(explained(texts.messageRefused));
      forget();
    },
    {
      failure: texts.failed,
      success: texts.sent,
      report: notify,
      // A list of conversations may stand behind the dialog.
      reloads: [allThreadsKey],
      done: onClose,
      doneAtOnce: true,
    },
  );

  // The send buttons are disabled while the text is blank, but the send key is not, so blank input
  // is caught here and answered with a notice. Spaces and line breaks alone count as blank, while
  // a text that goes out is handed on untrimmed.
  function submit() {
    if (text.trim() === '') notify(texts.empty, 'error');
    else void send.run();
  }

  function onKeyDown(event: KeyboardEvent) {
    if (!isSendKey(event)) return;
    // Keeps the key from also adding a line break to the text; keys that do not send have returned
    // above and type as usual.
    event.preventDefault();
    submit();
  }

  // Must stay below the hooks, as React needs the same ones to run whether the dialog is open or
  // not.
  if (!open) return null;
  const unready = send.busy || text.trim() === '';
  return (
    <Modal
      title={
        <span className="flex items-center gap-3">
          <Avatar name={user.username || 'U'} picture={user.avatar} size={40} />
          <span className="min-w-0 text-base">
            <span className="block break-words">{user.username}</span>
            {texts.status && <span className="block text-xs font-normal text-kv-ok">{texts.status}</span>}
          </span>
        </span>
      }
      closeLabel={texts.close}
      size="sm"
      onClose={onClose}
      className="sm:max-w-96"
    >
      <div className="relative">
        <Textarea
          autoFocus
          rows={4}
          aria-label={texts.placeholder}
          placeholder={texts.placeholder}
          value={text}
          onChange={(event) => change({ text: event.target.value })}
          onKeyDown={onKeyDown}
          className={texts.cancel ? 'block' : 'block resize-none pr-14'}
        />
        {!texts.cancel && (
          <IconButton
            label={texts.send}
            variant="primary"
            size={36}
            disabled={unready}
            onClick={submit}
            className="absolute right-2.5 bottom-2.5"
          >
            {send.busy ? (
              <KovaloSpinner size={18} />
            ) : (
              <SendHorizontal aria-hidden="true" className="size-[18px]" />
            )}
          </IconButton>
        )}
      </div>
      {texts.hint && <p className="mt-2 text-xs text-kv-muted">{texts.hint}</p>}
      {texts.cancel && (
        <DialogActions>
          <Button variant="secondary" onClick={onClose}>
            {texts.cancel}
          </Button>
          <Button disabled={unready} loading={send.busy} onClick={submit}>
            {send.busy ? texts.sending : texts.send}
          </Button>
        </DialogActions>
      )}
    </Modal>
  );
}
