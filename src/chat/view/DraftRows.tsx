import { useDeferredValue } from 'react';
import { useStore } from 'zustand';
import { useShallow } from 'zustand/shallow';
import { drawEach } from '../../core/ui/controls/Boundary';
import { assistantOf } from '../model/messageSender';
import { MessageFrame } from './MessageFrame';
import { ChatMarkdown } from './markdown/ChatMarkdown';
import { useOpenChat } from './openChat';

/** The replies that are being written. */
export function DraftRows() {
  const { conversation, channel } = useOpenChat();
  const eventIds = useStore(
    conversation.store,
    useShallow((state) => [...state.drafts.keys()]),
  );
  const sender = { ...assistantOf(channel), ...(!channel.isPrivate && { name: 'Weni' }) };
  return drawEach(eventIds, (eventId) => (
    <MessageFrame key={eventId} sender={sender}>
      <DraftText eventId={eventId} />
    </MessageFrame>
  ));
}

/**
 * The text gives way to whatever is more urgent: letters that are typed come first, and of a reply that arrives faster
 * than it can be drawn, only the newest state is.
 */
function DraftText({ eventId }: { eventId: string }) {
  const { conversation, channel } = useOpenChat();
  const draft = useDeferredValue(useStore(conversation.store, ({ drafts }) => drafts.get(eventId)));
  return draft && <ChatMarkdown content={draft.text} language={channel.language} streaming={!draft.done} />;
}
