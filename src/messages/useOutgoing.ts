import { useEffect, useState } from 'react';
import { reason } from '../core/api/errors';
import { serverTime } from '../core/api/serverClock';
import { useWaitingForm } from '../core/session/useWaitingForm';
import { useAction } from '../core/ui/controls/useAction';
import type { Report } from '../core/ui/controls/useReport';
import { sendMessage } from './conversation';
import { allThreadsKey, conversationKey, type DirectMessage } from './threads';

/** A message on its way, as the conversation shows it. */
interface Outgoing extends DirectMessage {
  content: string;
  replyToSnapshot?: DirectMessage;
}

const emptyBox = {
  text: '',
  replyTo: undefined as DirectMessage | undefined,
  underWay: [] as Outgoing[],
};

/** For each conversation, whether the last message went out: the next one waits for that. A failure ends the line. */
const lines = new Map<string, Promise<boolean>>();

/**
 * The text box of a conversation. What is sent leaves it at once and goes out in its order. Where one message fails, it
 * comes back with all that were to follow, before what was typed since.
 */
export function useOutgoing(threadId: string, ownId: string, report: Report) {
  const { form, change } = useWaitingForm(`conversation ${threadId}`, emptyBox);
  /** An input method is putting a word together, which would break if the text around it changed. */
  const [isComposing, setComposing] = useState(false);

  // Also after a reload, which has cut them off.
  useEffect(() => {
    if (form.underWay.length === 0 || lines.has(threadId) || isComposing) return;
    change(({ text, replyTo, underWay }) => ({
      text: [...underWay.map(({ content }) => content), text].filter(Boolean).join('\n'),
      replyTo: underWay.find((message) => message.replyToSnapshot)?.replyToSnapshot ?? replyTo,
      underWay: [],
    }));
  });

  const { run } = useAction(
    async ({ content, replyToSnapshot }: Outgoing) => {
      try {
        await sendMessage(threadId, content, replyToSnapshot?.id);
      } catch (error) {
        lines.delete(threadId);
        throw error;
      }
      change(({ underWay }) => ({ underWay: underWay.slice(1) }));
    },
    {
      failure: (error) => reason(error, 'Send MessageFailed'),
      report,
      reloads: [conversationKey(threadId), allThreadsKey],
    },
  );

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
    const before = lines.get(threadId) ?? Promise.resolve(true);
    lines.set(
      threadId,
      before.then((wentOut) => wentOut && run(message)),
    );
    change(({ underWay }) => ({ ...emptyBox, underWay: [...underWay, message] }));
  }

  return { ...form, change, send, setComposing };
}
