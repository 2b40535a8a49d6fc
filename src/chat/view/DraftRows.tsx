import { useStore } from 'zustand';
import { assistantOf } from '../model/messageSender';
import { MessageFrame } from './MessageFrame';
import { ChatMarkdown } from './markdown/ChatMarkdown';
import { useOpenChat } from './openChat';

/** The replies that are being written. */
export function DraftRows() {
  const { conversation, channel } = useOpenChat();
  const drafts = useStore(conversation.store, (state) => state.drafts);
  const sender = { ...assistantOf(channel), ...(!channel.isPrivate && { name: 'Weni' }) };
  return [...drafts.values()].map(({ eventId, text, done }) => (
    <MessageFrame key={eventId} sender={sender}>
      <ChatMarkdown content={text} language={channel.language} streaming={!done} />
    </MessageFrame>
  ));
}
