import { useState } from 'react';
import { type Language, type Text, useText } from '../../../core/session/language';
import { KovaloSpinner } from '../../../core/ui/Spinner';
import { useObjectUrl } from '../../../core/ui/useObjectUrl';
import { fetchMediaContent } from '../../engine/media';
import { isVoicePlayed, markVoicePlayed } from '../../engine/voicePlayed';
import type { TeamMessage } from '../../model/records';
import { formatVoiceDuration, hasVoiceDuration, voiceBubbleWidth, voiceReplyText } from '../../model/voice';
import { SpokenText } from './SpokenText';
import { useAudio } from './useAudio';
import { VoicePlayer } from './VoicePlayer';

interface VoiceReplyBubbleProps {
  message: TeamMessage;
  teamId: string;
  userId: string;
  language: Language;
  /** The reply has just arrived: it plays by itself, once. */
  autoPlay: boolean;
}

/** A reply that the assistant speaks. */
export function VoiceReplyBubble(props: VoiceReplyBubbleProps) {
  const t = useText(props.language);
  const { voiceReply, content } = props.message;
  if (voiceReply?.state === 'pending') return <Composing t={t} />;
  if (voiceReply?.state === 'failed') return <TextInstead text={content} t={t} />;
  if (voiceReply?.state !== 'ready') return null;
  const attachmentId = voiceReply.audioAttachmentId ?? '';
  return <SpokenReply key={attachmentId} {...props} attachmentId={attachmentId} t={t} />;
}

function Composing({ t }: { t: Text }) {
  return (
    <p className="flex items-center gap-2 text-kv-body">
      <KovaloSpinner size={16} />
      {voiceReplyText('composing', t).replace(/[.…]+$/, '')}
      <span aria-hidden="true" className="-ml-1 flex font-bold">
        {[0, 140, 280].map((delay) => (
          <span
            key={delay}
            className="animate-bounce"
            style={{ animationDelay: `${delay}ms`, animationDuration: '900ms' }}
          >
            ·
          </span>
        ))}
      </span>
    </p>
  );
}

function TextInstead({ text, t }: { text: string; t: Text }) {
  return (
    <>
      <p className="mb-1 text-xs text-kv-muted">{voiceReplyText('ttsFailed', t)}</p>
      <p className="whitespace-pre-wrap wrap-anywhere">{text}</p>
    </>
  );
}

function SpokenReply({
  message,
  teamId,
  userId,
  autoPlay,
  attachmentId,
  t,
}: VoiceReplyBubbleProps & { attachmentId: string; t: Text }) {
  const reply = { userId, teamId, messageId: message.id, attachmentId };
  const [played, setPlayed] = useState(() => isVoicePlayed(reply));
  const load = async (signal: AbortSignal) => fetchMediaContent(attachmentId, teamId, signal);
  const { url, state } = useObjectUrl(load, attachmentId);
  const audio = useAudio(url, {
    autoPlayId: autoPlay ? attachmentId : undefined,
    onPlay: () => {
      if (played) return;
      markVoicePlayed(reply);
      setPlayed(true);
    },
  });

  if (state === 'failed' || state === 'expired' || audio.broken)
    return <TextInstead text={message.content} t={t} />;
  const unplayed = played ? undefined : voiceReplyText('unplayed', t);
  return (
    <>
      <div className="flex max-w-full items-center gap-2">
        <VoicePlayer
          audio={audio}
          time={formatVoiceDuration(audio.length)}
          title={unplayed}
          t={t}
          style={hasVoiceDuration(audio.length) ? { width: voiceBubbleWidth(audio.length) } : undefined}
        />
        {unplayed && <span title={unplayed} className="size-2 shrink-0 rounded-full bg-kv-err" />}
      </div>
      {message.voiceReply?.canShowText && <SpokenText text={message.content} t={t} />}
    </>
  );
}
