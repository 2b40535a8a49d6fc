import { type Language, useText } from '../../../core/session/language';
import { KovaloSpinner } from '../../../core/ui/Spinner';
import { useObjectUrl } from '../../../core/ui/useObjectUrl';
import { fetchMediaContent } from '../../engine/media';
import { formatPlaybackTime } from '../../model/voice';
import { SpokenText } from './SpokenText';
import { useAudio } from './useAudio';
import { VoicePlayer } from './VoicePlayer';

interface AudioAttachmentPlayerProps {
  attachmentId: string;
  teamId: string;
  transcript: string | undefined;
  /** Plays by itself, once. */
  autoPlay: boolean;
  language: Language;
}

export function AudioAttachmentPlayer({
  attachmentId,
  teamId,
  transcript,
  autoPlay,
  language,
}: AudioAttachmentPlayerProps) {
  const t = useText(language);
  const load = (signal: AbortSignal) => fetchMediaContent(attachmentId, teamId, signal);
  const { url, state } = useObjectUrl(load, attachmentId);
  const audio = useAudio(url, { autoPlayId: autoPlay ? attachmentId : undefined });
  const { position, length } = audio;

  if (state === 'failed' || state === 'expired' || audio.broken) {
    return <p className="text-[13px] text-kv-err">{t('Audio failed to load', '语音加载失败')}</p>;
  }
  if (!url) {
    return (
      <p className="flex h-11 items-center gap-2 text-[13px] text-kv-muted">
        <KovaloSpinner size={16} />
        {t('Loading audio...', '正在加载语音…')}
      </p>
    );
  }
  const hasBegun = audio.playing || position > 0;
  return (
    <div>
      <VoicePlayer
        audio={audio}
        time={formatPlaybackTime(hasBegun ? position : (length ?? Number.NaN))}
        progress={hasBegun && length ? position / length : undefined}
        t={t}
      />
      {transcript && <SpokenText text={transcript} t={t} />}
    </div>
  );
}
