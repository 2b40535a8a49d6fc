// Groups have no voice messages yet: nothing calls this.

import { useEffect } from 'react';
import { textIn } from '../../core/session/texts';
import { Button } from '../../core/ui/controls/Button';
import { KovaloSpinner } from '../../core/ui/loading/Spinner';
import { formatPlaybackTime } from '../model/voice';
import { MessageFrame } from '../view/MessageFrame';
import { useSound } from '../view/media/useSound';
import { VoicePlayer } from '../view/media/VoicePlayer';
import type { LocalVoiceMessage } from './localVoiceMessage';

interface LocalVoiceBubbleProps {
  bubble: LocalVoiceMessage;
  /**
   * Gets the `localId` of the bubble, and is offered only after a failure, as is `onDelete`.
   */
  onRetry: (localId: string) => void;
  onDelete: (localId: string) => void;
}

/** The user's own voice message while it is being sent. */
export function LocalVoiceBubble({ bubble, onRetry, onDelete }: LocalVoiceBubbleProps) {
  // Only `failed` and `sent` have a display of their own; any other status, `transcribing`
  // included, shows as sending.
  const { localId, _voiceStatus: status, user, sender } = bubble;
  // Anything but `en`, a missing language too, gives Chinese.
  const t = textIn(bubble._voiceLang === 'en' ? 'en' : 'zh');
  // `||` also skips an empty `senderName`; when no name is left, the frame gets "?".
  const name = bubble.senderName || user?.username || '';
  return (
    <MessageFrame
      own
      sender={{ name: name || '?', picture: user?.avatar || sender?.avatar, isAgent: false }}
      below={
        <div className="mt-1 flex items-center gap-2 px-1 text-xs text-kv-muted">
          <p role="status" className={status === 'failed' ? 'text-kv-err' : 'flex items-center gap-1.5'}>
            {status === 'failed' && t('Send failed', '发送失败')}
            {status === 'sent' && `✓ ${t('Sent', '已发送')}`}
            {status !== 'failed' && status !== 'sent' && (
              <>
                <KovaloSpinner size={14} />
                {t('Sending', '发送中')}
              </>
            )}
          </p>
          {status === 'failed' && (
            <>
              <Button variant="secondary" size="sm" onClick={() => onRetry(localId)}>
                {t('Retry', '重发')}
              </Button>
              <Button variant="ghost" size="sm" onClick={() => onDelete(localId)}>
                {t('Delete', '删除')}
              </Button>
            </>
          )}
        </div>
      }
    >
      <Preview key={bubble._voicePreviewUrl} bubble={bubble} />
    </MessageFrame>
  );
}

const labels = { play: 'Play voice preview', pause: 'Pause voice preview' };

/**
 * Its caller keys it by the preview URL, so another recording starts with fresh state.
 */
function Preview({ bubble }: { bubble: LocalVoiceMessage }) {
  const sound = useSound(bubble._voicePreviewUrl, bubble._voiceFile);
  const { pause } = sound;
  // The effect does nothing but return `pause` as its cleanup, so the sound stops when the bubble
  // goes away.
  useEffect(() => pause, [pause]);
  // The length that the player knows goes first, then the one stored with the message. With
  // neither it is 0, which the progress below guards against dividing by.
  const length = sound.length ?? bubble._voiceDuration ?? 0;
  // A sound that has stopped at its end is shown as rewound: at 75 of 75 seconds the position
  // becomes 0, the bar empties and the time reads 1:15 again. While it still plays, the true
  // position stays.
  const position = sound.position < length || sound.playing ? sound.position : 0;
  return (
    <VoicePlayer
      sound={sound}
      labels={labels}
      time={formatPlaybackTime(position > 0 || sound.playing ? position : length, '0:00')}
      progress={length > 0 ? position / length : 0}
    />
  );
}
