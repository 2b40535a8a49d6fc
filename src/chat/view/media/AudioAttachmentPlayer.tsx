/*
 * Plays an attached sound: `useSound` supplies its phase, position and length, and the player
 * appears once loading is over, with the transcript below if there is one.
 */
import { KovaloSpinner } from '../../../core/ui/loading/Spinner';
import { formatPlaybackTime } from '../../model/voice';
import { useChatText } from '../openChat';
import { SpokenText } from './SpokenText';
import { useSound } from './useSound';
import { VoicePlayer } from './VoicePlayer';

interface AudioAttachmentPlayerProps {
  attachmentId: string;
  transcript: string | undefined;
}

export function AudioAttachmentPlayer({ attachmentId, transcript }: AudioAttachmentPlayerProps) {
  const t = useChatText();
  const sound = useSound(attachmentId);
  const { phase, position, length } = sound;

  if (phase === 'failed') {
    return <p className="text-[13px] text-kv-err">{t('Audio failed to load', '语音加载失败')}</p>;
  }
  if (phase === 'loading') {
    return (
      <p className="flex h-11 items-center gap-2 text-[13px] text-kv-muted">
        <KovaloSpinner size={16} />
        {t('Loading audio...', '正在加载语音…')}
      </p>
    );
  }
  // A sound paused midway counts as begun. With a length of 40, an untouched sound shows 40 and no
  // progress; at position 10 it shows 10 and a progress of 0.25. An unknown or zero length gives
  // no progress, which avoids dividing by zero.
  const hasBegun = sound.playing || position > 0;
  return (
    <div>
      <VoicePlayer
        sound={sound}
        time={formatPlaybackTime(hasBegun ? position : (length ?? Number.NaN))}
        progress={hasBegun && length ? position / length : undefined}
      />
      {transcript && <SpokenText id={attachmentId} text={transcript} />}
    </div>
  );
}
