import { mergeClasses } from './mergeClasses';

interface PercentBarProps {
  /** Without it the bar only shows that something goes on. */
  percent?: number;
  /** Names the bar for those who don't see it. */
  label?: string | undefined;
  /** The colour of the part that is filled. */
  fill?: string;
  className?: string | undefined;
}

/** How far something has come. */
export const PercentBar = ({ percent, label, fill = 'bg-kv-ink', className }: PercentBarProps) => (
  <div
    role="progressbar"
    aria-valuemin={0}
    aria-valuemax={100}
    aria-valuenow={percent}
    aria-label={label}
    className={mergeClasses('h-2 overflow-hidden rounded-full bg-kv-chip', className)}
  >
    <div
      className={mergeClasses(
        'h-full rounded-full transition-[width]',
        fill,
        percent === undefined && 'w-1/3 animate-kv-pass',
      )}
      style={percent === undefined ? undefined : { width: `${Math.min(100, Math.max(0, percent))}%` }}
    />
  </div>
);
