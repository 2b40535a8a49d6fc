/*
 * Shows the buttons that act on what has been written. Text, new attachments and the files of
 * returned messages are read from the composer's store and reduced to whether there is something
 * to send and whether it may go now. An idle assistant gets a send button; a running one gets
 * stop, joined by a queue button once there is something to queue. Both sending and queueing call
 * `conversation.send`, and the handlers pass through `act`, which looks after the focus.
 */
import { ArrowUp, ListPlus, Square } from 'lucide-react';
import { type MouseEvent, type MouseEventHandler, useMemo } from 'react';
import { useStore } from 'zustand';
import { IconButton } from '../../../core/ui/controls/Button';
import { KovaloSpinner } from '../../../core/ui/loading/Spinner';
import { composerSnapshot } from '../../model/media';
import { findActiveOwnRun } from '../../model/runs';
import { useChatText, useOpenChat } from '../openChat';

/**
 * Shared by the send, queue and stop buttons, so the row keeps its height when one replaces
 * another.
 */
const SIZE = 40;

/** A press leaves the focus in the text box, and with it the keyboard of a phone on the screen. */
const stayInTextBox = (event: MouseEvent) => event.preventDefault();

interface SendControlsProps {
  /** The assistant is at work. */
  isRunning: boolean;
  /** The space's tokens are used up, which says more than a failed file. */
  isCapped: boolean;
}

/** At the end of the text box: send; or, while the assistant works, queue and stop. */
export function SendControls({ isRunning, isCapped }: SendControlsProps) {
  const { conversation, channel } = useOpenChat();
  const t = useChatText();
  // Selects a boolean rather than the text, so typing draws the buttons again only when the box
  // turns from blank to filled or back. Spaces and line breaks alone count as blank.
  const hasText = useStore(conversation.composer.store, ({ text }) => text.trim() !== '');
  const attachments = useStore(conversation.composer.store, (state) => state.attachments);
  const hasOldFiles = useStore(conversation.composer.store, ({ returned }) =>
    returned.some(({ files }) => files.length > 0),
  );
  // The snapshot is computed anew only when the store holds another attachments array, so changes
  // to attachments must replace the array and not alter it in place.
  const { hasPending, hasFailed, readyItems } = useMemo(() => composerSnapshot(attachments), [attachments]);
  const hasFiles = readyItems.length > 0 || hasOldFiles;
  // One pending or failed attachment holds back the whole message: "Hi" with one ready and one
  // failed file can't be sent until the failed one is retried or deleted. Files of a returned
  // message are enough by themselves, without text.
  const canSend = (hasText || hasFiles) && !hasPending && !hasFailed;
  // The action is called bare, so `send` and `cancelRun` must work without `this`. The focus is
  // checked right after it, in the same event, while `currentTarget` is still set. After a mouse
  // press the check finds the text box focused, because `stayInTextBox` kept the button from
  // taking over.
  const act = (action: () => void) => (event: MouseEvent) => {
    action();
    // The button may be gone in a moment, or disabled: whoever pressed it with the keyboard goes on writing.
    if (event.currentTarget === document.activeElement) conversation.composer.focus();
  };
  return (
    <>
      {hasFailed && !isCapped && (
        <p className="col-span-full row-start-3 px-2 py-1 text-right text-xs text-kv-err">
          {t('Delete or retry failed attachments', '请删除或重试失败的附件')}
        </p>
      )}
      <div className="col-start-2 row-start-2 flex items-center justify-end gap-2 self-end group-data-tools/box:row-start-5">
        {isRunning ? (
          <>
            {(hasText || hasFiles) && (
              <IconButton
                label={t('Add to queue', '加入待发队列')}
                variant="secondary"
                size={SIZE}
                onMouseDown={stayInTextBox}
                disabled={!canSend}
                onClick={act(conversation.send)}
              >
                <ListPlus aria-hidden="true" className="size-5" />
              </IconButton>
            )}
            <StopButton onClick={act(conversation.cancelRun)} />
          </>
        ) : (
          <IconButton
            label={hasFiles ? t('Send with attachments', '发送（含附件）') : t('Send', '发送')}
            variant="primary"
            size={SIZE}
            onMouseDown={stayInTextBox}
            disabled={!canSend || channel.isUpdating}
            onClick={act(conversation.send)}
          >
            <ArrowUp aria-hidden="true" className="size-5" strokeWidth={2.5} />
          </IconButton>
        )}
      </div>
    </>
  );
}

function StopButton({ onClick }: { onClick: MouseEventHandler }) {
  const { conversation, user } = useOpenChat();
  const t = useChatText();
  // The stop counts only while the run being stopped is still the user's active one. With
  // `stoppingRun` 'e' and 'e' active the button is disabled and spins; once 'e' is over and 'f' is
  // active, the ids differ and Stop can be pressed again. Without a `stoppingRun` the messages
  // aren't searched.
  const isStopping = useStore(conversation.store, ({ messages, stoppingRun }) => {
    const run = stoppingRun && findActiveOwnRun(messages, user.userId)?.privateEvent;
    return !!run && run.eventId === stoppingRun;
  });
  return (
    <IconButton
      label={isStopping ? t('Stopping…', '正在停止…') : t('Stop', '停止')}
      variant="primary"
      size={SIZE}
      disabled={isStopping}
      onMouseDown={stayInTextBox}
      onClick={onClick}
    >
      {isStopping ? (
        <KovaloSpinner size={18} />
      ) : (
        <Square aria-hidden="true" className="size-3.5 fill-current" />
      )}
    </IconButton>
  );
}
