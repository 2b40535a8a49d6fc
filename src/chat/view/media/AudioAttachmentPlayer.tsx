import { KovaloSpinner } from '../../../core/ui/Spinner';
import { useObjectUrl } from '../../../core/ui/useObjectUrl';
import { formatPlaybackTime } from '../../model/voice';
import { useChatText, useOpenChat } from '../openChat';
import { SpokenText } from './SpokenText';
import { useAudio } from './useAudio';
import { VoicePlayer } from './VoicePlayer';

interface AudioAttachmentPlayerProps {
  attachmentId: string;
  transcript: string | undefined;
}

export function AudioAttachmentPlayer({ attachmentId, transcript }: AudioAttachmentPlayerProps) {
  const { media } = useOpenChat().conversation;
  const t = useChatText();
  const load = (signal: AbortSignal) => media.fetchMediaContent(attachmentId, signal);
  const { url, state } = useObjectUrl(load, attachmentId);
  const audio = useAudio(url, { id: attachmentId });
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
      />
      {transcript && <SpokenText text={transcript} />}
    </div>
  );
}
