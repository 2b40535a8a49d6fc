import { useEffect, useState } from 'react';
import { useStore } from 'zustand';
import { drawEach } from '../../core/ui/controls/Boundary';
import { plainLine } from '../model/markdown';
import { assistantOf, senderOf } from '../model/messageSender';
import { isOwnMessage, serverIdOf } from '../model/messages';
import type { PrivateEvent } from '../model/records';
import { hasFailed } from '../model/runs';
import { endOf, runFailureText } from '../model/runTexts';
import { useChatText, useOpenChat } from './openChat';

/** Whoever goes through the page by ear finds each message only in the list after that. */
const SAID_MS = 5000;

/** Tells those who listen what others write from now on: each message once, and finished. */
export function NewMessages() {
  const { conversation, channel, user } = useOpenChat();
  const messages = useStore(conversation.store, (state) =>
    state.phase === 'ready' ? state.messages : undefined,
  );
  const newestId = messages && serverIdOf(messages.findLast(serverIdOf));
  const [saidId, setSaid] = useState(newestId);
  // What stands there when the space opens is history.
  if (saidId === undefined && newestId !== undefined) setSaid(newestId);

  useEffect(() => {
    const timer = setTimeout(() => setSaid(newestId), SAID_MS);
    return () => clearTimeout(timer);
  }, [newestId]);

  const fresh = messages?.filter(
    (message) => saidId !== undefined && serverIdOf(message) > saidId && !isOwnMessage(message, user),
  );
  const run = messages?.findLast(({ privateEvent }) => privateEvent)?.privateEvent;
  return (
    <div role="log" className="sr-only">
      {drawEach(fresh, (message) => (
        <p key={message.id}>
          {message.senderType !== 'system' && `${senderOf(message, channel).name}: `}
          {plainLine(message.content) || message.mediaAttachments?.map(({ fileName }) => fileName).join(', ')}
        </p>
      ))}
      {channel.isPrivate && run && <RunEnd key={run.eventId} run={run} />}
    </div>
  );
}

/** Says that the assistant has given up what it was at work on. */
function RunEnd({ run }: { run: PrivateEvent }) {
  const { channel } = useOpenChat();
  const t = useChatText();
  const isOver = hasFailed(run);
  const [isSaid, setSaid] = useState(isOver);
  useEffect(() => {
    if (!isOver) return;
    const timer = setTimeout(() => setSaid(true), SAID_MS);
    return () => clearTimeout(timer);
  }, [isOver]);
  return isOver && !isSaid && <p>{`${assistantOf(channel).name}: ${runFailureText(endOf(run), t)}`}</p>;
}
