/*
 * Draws a progress bar, with a line for label and detail above it if there is either. Colour,
 * width and the announced number all derive from one value that is first forced into 0 to 100.
 */
import type { ReactNode } from 'react';
import { mergeClasses } from './mergeClasses';

interface UsageBarProps {
  value: unknown;
  label?: ReactNode;
  detail?: ReactNode;
  className?: string;
}

/** How much of something is used, in per cent. */
export function UsageBar({ value, label, detail, className }: UsageBarProps) {
  // '42' gives 42; what is no number gives 0; 130 ends at 100 and -5 at 0.
  const percent = Math.min(100, Math.max(0, Number(value) || 0));
  // Judged before rounding: 99.6 is announced as 100 but keeps the warning colour.
  const tone = percent >= 100 ? 'bg-kv-err' : percent >= 80 ? 'bg-kv-warn' : 'bg-kv-ink';
  return (
    <div className={mergeClasses('w-full', className)}>
      {(label || detail) && (
        <div className="mb-1.5 flex justify-between gap-3 text-[13px] text-kv-body">
          <span>{label}</span>
          <span className="whitespace-nowrap">{detail}</span>
        </div>
      )}
      <div
        role="progressbar"
        aria-valuemin={0}
        aria-valuemax={100}
        aria-valuenow={Math.round(percent)}
        aria-label={typeof label === 'string' ? label : undefined}
        className="h-2 overflow-hidden rounded-full bg-kv-chip"
      >
        <div
          className={mergeClasses('h-full rounded-full transition-[width]', tone)}
          style={{ width: `${percent}%` }}
        />
      </div>
    </div>
  );
}
