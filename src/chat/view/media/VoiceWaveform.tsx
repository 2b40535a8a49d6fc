import { mergeClasses } from '../../../core/ui/controls/mergeClasses';

const HEIGHTS = [6, 11, 16, 9, 14, 18, 10, 7, 13, 17, 8, 12, 15, 6, 10, 14, 9, 16, 11, 7];

interface VoiceWaveformProps {
  bars?: number;
  /** The part that has been played, 0 to 1; without it all bars are filled. */
  progress?: number | undefined;
  /** The bars move: somebody is speaking. */
  live?: boolean;
  className?: string;
}

export function VoiceWaveform({ bars = 12, progress, live = false, className }: VoiceWaveformProps) {
  const filled = progress === undefined ? bars : Math.round(Math.min(1, Math.max(0, progress)) * bars);
  return (
    <span
      aria-hidden="true"
      className={mergeClasses('flex h-5 items-center gap-[3px]', live && 'kovalo-wave-live', className)}
    >
      {Array.from({ length: bars }, (_, index) => (
        <span
          // biome-ignore lint/suspicious/noArrayIndexKey: a bar is its place
          key={index}
          style={{
            height: HEIGHTS[index % HEIGHTS.length],
            animationDelay: live ? `${(index % 7) * 110}ms` : undefined,
          }}
          className={mergeClasses(
            'w-[3px] shrink-0 rounded-full transition-colors',
            index < filled ? 'bg-kv-ink' : 'bg-kv-ink/20',
            live && 'animate-kv-wave',
          )}
        />
      ))}
    </span>
  );
}
