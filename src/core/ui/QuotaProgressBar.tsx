import { mergeClasses } from './mergeClasses';

/** From here on a quota is nearly used up. */
export const QUOTA_WARN_PERCENT = 80;

interface QuotaProgressBarProps {
  percent: unknown;
  /** Nothing is left, whatever the per cents say. */
  exhausted?: boolean;
  /** Names the bar for those who don't see it. */
  label?: string;
  className?: string;
}

/** How much of a quota is used. */
export function QuotaProgressBar({ percent, exhausted = false, label, className }: QuotaProgressBarProps) {
  const value = Math.min(100, Math.max(0, Number(percent) || 0));
  const tone = exhausted ? 'bg-kv-err' : value >= QUOTA_WARN_PERCENT ? 'bg-kv-warn' : 'bg-kv-ink';
  return (
    <div
      role="progressbar"
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={Math.round(value)}
      aria-label={label}
      className={mergeClasses('h-2 overflow-hidden rounded-full bg-kv-chip', className)}
    >
      <div
        className={mergeClasses('h-full rounded-full transition-[width]', tone)}
        style={{ width: `${value}%` }}
      />
    </div>
  );
}
