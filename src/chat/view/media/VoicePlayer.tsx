import { Pause, Play } from 'lucide-react';
import type { CSSProperties } from 'react';
import { useChatText } from '../openChat';
import type { SoundControls } from './useSound';
import { VoiceWaveform } from './VoiceWaveform';

interface VoicePlayerProps {
  sound: Pick<SoundControls, 'playing' | 'toggle'>;
  time: string;
  /** The part of the waveform that is filled, 0 to 1; without it, all of it. */
  progress?: number | undefined;
  title?: string | undefined;
  /** What the button does, where it isn't just a voice. */
  labels?: { play: string; pause: string };
  style?: CSSProperties;
}

/** A sound as one button: what it does next, how it goes, how long it is. */
export function VoicePlayer({ sound, time, progress, title, labels, style }: VoicePlayerProps) {
  const t = useChatText();
  const { play, pause } = labels ?? {
    play: t('Play voice', '播放语音'),
    pause: t('Pause voice', '暂停语音'),
  };
  const Icon = sound.playing ? Pause : Play;
  return (
    <button
      type="button"
      onClick={sound.toggle}
      title={title}
      style={style}
      className="flex h-11 min-w-[184px] max-w-full items-center gap-3 overflow-hidden rounded-full border border-kv-line bg-white py-1 pr-4 pl-1.5 text-kv-ink transition-[width,background-color] duration-[180ms] hover:bg-kv-soft"
    >
      <span className="sr-only">{sound.playing ? pause : play} </span>
      <span className="flex size-8 shrink-0 items-center justify-center rounded-full bg-kv-ink text-white">
        <Icon size={14} fill="currentColor" className={sound.playing ? '' : 'translate-x-px'} />
      </span>
      <VoiceWaveform progress={progress} />
      {/* While it plays, the time would be read out every second, over the voice. */}
      <span aria-hidden={sound.playing} className="ml-auto text-[13px] text-kv-body tabular-nums">
        {time}
      </span>
    </button>
  );
}
