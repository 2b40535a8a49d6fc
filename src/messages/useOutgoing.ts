import { type RefObject, useEffect, useEffectEvent, useRef } from 'react';
import { reason } from '../core/api/errors';
import { reload } from '../core/api/queries';
import { serverTime } from '../core/api/serverClock';
import { useWaitingForm } from '../core/session/useWaitingForm';
import { useAction } from '../core/ui/controls/useAction';
import type { Report } from '../core/ui/controls/useReport';
import { rewriteBox } from '../core/ui/focus/rewriteBox';
import { sendMessage } from './conversation';
import { allThreadsKey, type DirectMessage } from './threads';

/** A message on its way, as the conversation shows it. */
interface Outgoing extends DirectMessage {
  content: string;
  replyToSnapshot?: DirectMessage;
}

const emptyBox = {
  text: '',
  replyTo: undefined as DirectMessage | undefined,
  sending: [] as Outgoing[],
  /** One of them has failed, and they come back. */
  hasFailed: false,
};

/** The text boxes whose messages go out right now. */
const busy = new Set<string>();

/** A word that somebody has left half done may break. */
const LONGEST_WORD_MS = 4000;

/**
 * The text box of a conversation. What is sent leaves it at once, and goes out one message after the other, also when the
 * page is left. Where one fails, it comes back with all that were to follow, before what was typed since.
 */
export function useOutgoing(
  threadId: string,
  ownId: string,
  box: RefObject<HTMLTextAreaElement | null>,
  report: Report,
) {
  const { form, latest, change } = useWaitingForm(`conversation ${threadId}`, emptyBox);
  const place = `${ownId} ${threadId}`;
  /** An input method is putting a word together, which would break if the text around it changed. */
  const isComposing = useRef(false);

  async function takeBack() {
    const until = Date.now() + LONGEST_WORD_MS;
    while (isComposing.current && Date.now() < until)
      await new Promise((resolve) => setTimeout(resolve, 100));
    const { sending, ...typed } = latest();
    // Whoever goes on writing does so in a line of their own.
    const text = sending.map(({ content }) => `${content}\n`).join('') + typed.text;
    const answer = sending.find(({ replyToSnapshot }) => replyToSnapshot);
    rewriteBox(box.current, text);
    change({ text, replyTo: answer?.replyToSnapshot ?? typed.replyTo, sending: [], hasFailed: false });
  }

  const { run } = useAction(
    async () => {
      if (busy.has(place) || latest().hasFailed) return;
      busy.add(place);
      try {
        // Whoever signs out leaves none behind.
        for (let [next] = latest().sending; next; [next] = latest().sending) {
          const { id, content, replyToSnapshot } = next;
          await sendMessage(threadId, content, replyToSnapshot?.id);
          change(({ sending }) => ({ sending: sending.filter((one) => one.id !== id) }));
        }
        void reload(allThreadsKey);
      } catch (error) {
        change({ hasFailed: true });
        throw error;
      } finally {
        busy.delete(place);
      }
    },
    { failure: (error) => reason(error, 'Send MessageFailed'), report },
  );

  const takeUp = useEffectEvent(() => {
    const { sending, hasFailed } = latest();
    // A reload has cut them off, too.
    if (hasFailed || (sending.length > 0 && !busy.has(place))) void takeBack();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: a failure is the reason
  useEffect(() => takeUp(), [form.hasFailed]);

  function send() {
    const { text, replyTo } = form;
    const createdAt = new Date(serverTime()).toISOString();
    const message = {
      id: createdAt,
      senderId: ownId,
      content: text.trim(),
      createdAt,
      ...(replyTo && { replyToSnapshot: replyTo }),
    };
    change(({ sending }) => ({ text: '', replyTo: undefined, sending: [...sending, message] }));
    isComposing.current = false;
    void run();
  }

  return { ...form, change, send, isComposing };
}
