/*
 * Renders a spoken reply by its state: a waiting line while it is pending, the written text when
 * speech failed, and a player once it is ready. A sound that turns out not to load ends in the
 * same written text, so the reader still gets the answer. The player carries a dot and a tooltip
 * until the reply has been heard.
 */
import { KovaloSpinner } from '../../../core/ui/loading/Spinner';
import { isVoicePlayed } from '../../engine/voicePlayed';
import type { TeamMessage } from '../../model/records';
import { formatVoiceDuration, hasVoiceDuration, voiceBubbleWidth, voiceReplyText } from '../../model/voice';
import { PlainText } from '../CollapsibleText';
import { Dots } from '../Dots';
import { useChatText, useOpenChat } from '../openChat';
import { SpokenText } from './SpokenText';
import { useSound } from './useSound';
import { VoicePlayer } from './VoicePlayer';

/** A reply that the assistant speaks. */
export function VoiceReplyBubble({ message }: { message: TeamMessage }) {
  const { voiceReply, content } = message;
  if (voiceReply?.state === 'pending') return <Composing />;
  if (voiceReply?.state === 'failed') return <TextInstead text={content} />;
  // A message without a voice reply, or in a state not handled above, shows nothing here.
  if (voiceReply?.state !== 'ready') return null;
  const attachmentId = voiceReply.audioAttachmentId ?? '';
  // The key mounts a new player when the audio changes, so the state of one sound isn't carried
  // over to the next.
  return <SpokenReply key={attachmentId} message={message} attachmentId={attachmentId} />;
}

/**
 * The closing periods or ellipsis of the text are cut off, since Dots follows in their place:
 * "Composing..." becomes "Composing".
 */
function Composing() {
  const t = useChatText();
  return (
    <p className="flex items-center gap-2 text-kv-body">
      <KovaloSpinner size={16} />
      {voiceReplyText('composing', t).replace(/[.…]+$/, '')}
      <Dots />
    </p>
  );
}

function TextInstead({ text }: { text: string }) {
  const t = useChatText();
  return (
    <>
      <p className="mb-1 text-xs text-kv-muted">{voiceReplyText('ttsFailed', t)}</p>
      <PlainText text={text} />
    </>
  );
}

function SpokenReply({ message, attachmentId }: { message: TeamMessage; attachmentId: string }) {
  const { conversation, user } = useOpenChat();
  const t = useChatText();
  const sound = useSound(attachmentId);
  // This stands after the hooks, which must run in the same order on every render. It shows the
  // text even where canShowText is not set.
  if (sound.phase === 'failed') return <TextInstead text={message.content} />;

  const reply = { userId: user.userId, teamId: conversation.spaceId, messageId: message.id, attachmentId };
  // The sound knows of a hearing in this player, the stored mark of one for this user and message;
  // either is enough.
  const played = sound.heard || isVoicePlayed(reply);
  const unplayed = played ? undefined : voiceReplyText('unplayed', t);
  return (
    <>
      <div className="flex max-w-full items-center gap-2">
        <VoicePlayer
          sound={sound}
          time={formatVoiceDuration(sound.length)}
          title={unplayed}
          style={hasVoiceDuration(sound.length) ? { width: voiceBubbleWidth(sound.length) } : undefined}
        />
        {unplayed && <span title={unplayed} className="size-2 shrink-0 rounded-full bg-kv-err" />}
      </div>
      {message.voiceReply?.canShowText && <SpokenText id={attachmentId} text={message.content} />}
    </>
  );
}
