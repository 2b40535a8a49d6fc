/*
 * Draws the line under a message: its age, and buttons to copy, take back or delete it. The
 * buttons leave the work to the open conversation and report failures through `notify`. They are
 * left out while a message is still optimistic, and taking back is offered only for the user's own
 * messages.
 */
import { Check, Copy, Trash2, Undo2 } from 'lucide-react';
import type { ComponentProps } from 'react';
import { reason } from '../../core/api/errors';
import { serverTime } from '../../core/api/serverClock';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { useAction } from '../../core/ui/controls/useAction';
import { useCopy } from '../../core/ui/controls/useCopy';
import { notify } from '../../core/ui/dialogs/notify';
import { useNow } from '../../core/ui/texts/useNow';
import { canRecall } from '../model/messages';
import type { TeamMessage } from '../model/records';
import { relativeTime } from '../model/times';
import { useFocusHeir } from './composer/useFocusHeir';
import { useOpenChat } from './openChat';

const DAY_MS = 86_400_000;
const MINUTE_MS = 60_000;

/** How long ago something was; it stays true while it is shown. */
export function TimeAgo({ time, className }: { time: string; className?: string }) {
  // The minute clock is switched on only for times less than a day old: one of 23 hours ago asks
  // for it, one of 25 hours ago does not. A time that cannot be parsed gives NaN, which compares
  // as false, so it does not ask for it either.
  const isRecent = serverTime() - Date.parse(time) < DAY_MS;
  const now = useNow(MINUTE_MS, isRecent);
  return (
    <time dateTime={time} className={className}>
      {relativeTime(time, now)}
    </time>
  );
}

/** The time of a message and what can be done with it. */
export function MessageFooter({ message, own }: { message: TeamMessage; own: boolean }) {
  const focusHeir = useFocusHeir();
  return (
    <div
      {...focusHeir}
      className={mergeClasses(
        'mt-0.5 flex h-7 items-center gap-0.5 px-1 text-xs text-kv-faint',
        own && 'flex-row-reverse',
      )}
    >
      <TimeAgo time={message.createdAt} className="px-0.5" />
      {!message.optimistic && (
        <div className="flex transition-opacity group-focus-within/message:opacity-100 group-hover/message:opacity-100 pointer-fine:opacity-0">
          <CopyButton message={message} />
          {own && <RecallButton message={message} />}
          <DeleteButton message={message} />
        </div>
      )}
    </div>
  );
}

/**
 * The props are spread last, so a `className` or `type` from a caller would replace the one here
 * instead of adding to it.
 */
function FooterButton(props: ComponentProps<'button'>) {
  return (
    <button
      type="button"
      className="flex size-7 items-center justify-center rounded-full hover:bg-kv-chip hover:text-kv-ink pointer-coarse:w-10 [&>svg]:size-3.5"
      {...props}
    />
  );
}

function CopyButton({ message }: { message: TeamMessage }) {
  const { conversation } = useOpenChat();
  // Inside this callback `reason` is the parameter, a value to print, and hides the imported
  // function of the same name that the other buttons call.
  const { copy, copied } = useCopy(2000, (reason) => {
    console.error('[B9-46] copy failed:', reason);
    notify(`Copy failed: ${reason}`, 'error');
  });
  return (
    <FooterButton
      title={copied ? 'Copied' : 'Copy message'}
      aria-label="Copy message"
      onClick={() => copy(conversation.asText(message))}
    >
      {copied ? <Check aria-hidden="true" className="text-kv-ok" /> : <Copy aria-hidden="true" />}
    </FooterButton>
  );
}

const DELETE_QUESTION = `Delete this message from your view?

This action cannot be undone. Other team members will still see the message.`;

function DeleteButton({ message }: { message: TeamMessage }) {
  const { conversation } = useOpenChat();
  // Offered for everybody's messages, not just the user's own. `hide` gets the whole message, and
  // the question is handed to the action together with the work.
  const { run } = useAction(() => conversation.hide(message), {
    ask: () => DELETE_QUESTION,
    failure: (error) => `Hide failed: ${reason(error, 'no answer')}`,
    report: notify,
  });
  return (
    <FooterButton title="Delete this message" aria-label="Delete message" onClick={() => void run()}>
      <Trash2 aria-hidden="true" />
    </FooterButton>
  );
}

/** There for as long as the server takes a message back. */
function RecallButton({ message }: { message: TeamMessage }) {
  const { conversation, user } = useOpenChat();
  const { run } = useAction(() => conversation.recall(message), {
    failure: (error) => `Recall failed:${reason(error, 'no answer')}`,
    report: notify,
  });
  // Two checks work together. The one with `serverTime()` decides whether the ten-second clock is
  // needed at all; the one below uses the value of that clock, so the button can go away without
  // any change to the message.
  const now = useNow(10_000, canRecall(message, user, serverTime()));
  // This return must stay below the hooks, because React needs the same hooks in the same order on
  // every render.
  if (!canRecall(message, user, now)) return null;
  return (
    <FooterButton title="Recall message" aria-label="Recall message" onClick={() => void run()}>
      <Undo2 aria-hidden="true" />
    </FooterButton>
  );
}
