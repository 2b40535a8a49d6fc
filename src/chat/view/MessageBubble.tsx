/*
 * Chooses how one message of the conversation is drawn. System messages become a centred notice,
 * messages with nothing to show are dropped, and the others get a frame with media, text and a
 * footer. `MessageText` then picks between Markdown, plain and collapsible text by who wrote it
 * and how long it is.
 */
import { senderOf } from '../model/messageSender';
import { hasNothingToShow, isOwnMessage } from '../model/messages';
import type { TeamMessage } from '../model/records';
import { CollapsibleText, PlainText } from './CollapsibleText';
import { MessageFooter } from './MessageFooter';
import { MessageFrame } from './MessageFrame';
import { MessageMedia } from './MessageMedia';
import { ChatMarkdown } from './markdown/ChatMarkdown';
import { useOpenChat } from './openChat';
import { RunStatusCard } from './runs/RunStatusCard';

/** A message of the conversation. */
export function MessageBubble({ message }: { message: TeamMessage }) {
  const { channel, user } = useOpenChat();
  // Empty content is returned as it is, and React draws nothing for it.
  if (message.senderType === 'system') return message.content && <SystemNotice text={message.content} />;
  if (hasNothingToShow(message)) return null;
  const own = isOwnMessage(message, user);
  // Only a human's message in a private channel carries the card of its run, between bubble and
  // footer.
  const run = channel.isPrivate && message.senderType === 'human' ? message.privateEvent : undefined;
  return (
    <MessageFrame
      sender={senderOf(message, channel)}
      own={own}
      below={
        <>
          {run && <RunStatusCard run={run} />}
          <MessageFooter message={message} own={own} />
        </>
      }
    >
      <MessageMedia message={message} />
      {message.content && !message.voiceReply?.mode && <MessageText message={message} own={own} />}
    </MessageFrame>
  );
}

const LONG_LETTERS = 260;

function MessageText({ message, own }: { message: TeamMessage; own: boolean }) {
  const { language } = useOpenChat().channel;
  const { content, senderType } = message;
  if (senderType === 'agent' && !own) return <ChatMarkdown content={content} language={language} />;
  // Only the user's own long messages fold: 260 characters stay plain, 261 go on to
  // `CollapsibleText`. What other people write is shown in full.
  if (!own || senderType !== 'human' || content.length <= LONG_LETTERS) return <PlainText text={content} />;
  return <CollapsibleText id={`text-${message.id}`} text={content} />;
}

function SystemNotice({ text }: { text: string }) {
  return (
    <div className="flex justify-center pt-5">
      <span
        dir="auto"
        className="max-w-full rounded-full bg-kv-soft px-3.5 py-1 text-center text-xs wrap-anywhere text-kv-muted"
      >
        {text}
      </span>
    </div>
  );
}
