/*
 * Shows how a recording goes and passes the presses on to the recorder, which owns the phase and
 * the seconds; nothing is kept here. Pause and resume share one button, while cancel and stop each
 * have their own. The visible state and time are hidden from screen readers, which get one
 * combined text instead, such as "Recording 12s".
 */
import { Pause, Play } from 'lucide-react';
import { useStore } from 'zustand';
import { Button, IconButton } from '../../../core/ui/controls/Button';
import { mergeClasses } from '../../../core/ui/controls/mergeClasses';
import { formatPlaybackTime } from '../../model/voice';
import { useChatText, useOpenChat } from '../openChat';
import { VoiceWaveform } from './VoiceWaveform';

/** Takes the place of the text box while speech is recorded. */
export function RecordingStrip() {
  const { conversation } = useOpenChat();
  const { recorder } = conversation;
  const t = useChatText();
  // Without a selector this follows the whole recorder store, so the strip renders again whenever
  // the seconds change.
  const { phase, seconds } = useStore(recorder.store);
  // While the phase is "starting" this is false, so the strip already says it is recording; the
  // waveform stays still and the pause button disabled until the phase moves on.
  const isPaused = phase === 'paused';
  // The icon shows what a press will do, not the present state.
  const Icon = isPaused ? Play : Pause;
  return (
    <div className="col-span-full row-span-full flex min-h-12 items-center gap-3">
      <span
        aria-hidden="true"
        className={mergeClasses(
          'size-2.5 shrink-0 rounded-full',
          isPaused ? 'bg-kv-warn' : 'animate-pulse bg-kv-err',
        )}
      />
      <span aria-hidden="true" className="hidden text-sm sm:inline">
        {isPaused ? t('Paused', '已暂停') : t('Recording', '录音中')}
      </span>
      <span aria-hidden="true" className="text-sm tabular-nums">
        {formatPlaybackTime(seconds)}
      </span>
      <span className="sr-only">{`${isPaused ? 'Paused' : 'Recording'} ${seconds}s`}</span>
      <VoiceWaveform bars={32} live={phase === 'recording'} className="min-w-0 flex-1 overflow-hidden" />
      <IconButton
        label={isPaused ? t('Resume', '继续录音') : t('Pause', '暂停录音')}
        title={isPaused ? 'Resume' : 'Pause'}
        size={40}
        disabled={phase === 'starting'}
        onClick={isPaused ? recorder.resume : recorder.pause}
      >
        <Icon size={16} />
      </IconButton>
      <Button variant="outline" size="sm" onClick={recorder.cancel}>
        {t('Cancel', '取消')}
      </Button>
      <Button size="sm" autoFocus onClick={recorder.stop}>
        {t('Stop', '停止')}
      </Button>
    </div>
  );
}
