import { useState } from 'react';
import { KovaloSpinner } from '../../../core/ui/Spinner';
import { useObjectUrl } from '../../../core/ui/useObjectUrl';
import { isVoicePlayed, markVoicePlayed } from '../../engine/voicePlayed';
import type { TeamMessage } from '../../model/records';
import { formatVoiceDuration, hasVoiceDuration, voiceBubbleWidth, voiceReplyText } from '../../model/voice';
import { Dots } from '../Dots';
import { useChatText, useOpenChat } from '../openChat';
import { SpokenText } from './SpokenText';
import { useAudio } from './useAudio';
import { VoicePlayer } from './VoicePlayer';

/** A reply that the assistant speaks. */
export function VoiceReplyBubble({ message }: { message: TeamMessage }) {
  const { voiceReply, content } = message;
  if (voiceReply?.state === 'pending') return <Composing />;
  if (voiceReply?.state === 'failed') return <TextInstead text={content} />;
  if (voiceReply?.state !== 'ready') return null;
  const attachmentId = voiceReply.audioAttachmentId ?? '';
  return <SpokenReply key={attachmentId} message={message} attachmentId={attachmentId} />;
}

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
      <p className="whitespace-pre-wrap wrap-anywhere">{text}</p>
    </>
  );
}

function SpokenReply({ message, attachmentId }: { message: TeamMessage; attachmentId: string }) {
  const { conversation, user } = useOpenChat();
  const { spaceId, media } = conversation;
  const t = useChatText();
  const reply = { userId: user.userId, teamId: spaceId, messageId: message.id, attachmentId };
  const [played, setPlayed] = useState(() => isVoicePlayed(reply));
  const load = (signal: AbortSignal) => media.fetchMediaContent(attachmentId, signal);
  const { url, state } = useObjectUrl(load, attachmentId);
  const audio = useAudio(url, {
    id: attachmentId,
    onPlay: () => {
      if (played) return;
      markVoicePlayed(reply);
      setPlayed(true);
    },
  });

  if (state === 'failed' || state === 'expired' || audio.broken)
    return <TextInstead text={message.content} />;
  const unplayed = played ? undefined : voiceReplyText('unplayed', t);
  return (
    <>
      <div className="flex max-w-full items-center gap-2">
        <VoicePlayer
          audio={audio}
          time={formatVoiceDuration(audio.length)}
          title={unplayed}
          style={hasVoiceDuration(audio.length) ? { width: voiceBubbleWidth(audio.length) } : undefined}
        />
        {unplayed && <span title={unplayed} className="size-2 shrink-0 rounded-full bg-kv-err" />}
      </div>
      {message.voiceReply?.canShowText && <SpokenText text={message.content} />}
    </>
  );
}
