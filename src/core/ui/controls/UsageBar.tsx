import type { ReactNode } from 'react';
import { mergeClasses } from './mergeClasses';
import { QuotaProgressBar } from './QuotaProgressBar';

interface UsageBarProps {
  value: unknown;
  /** Nothing is left; without it, the per cents tell. */
  exhausted?: boolean;
  label?: ReactNode;
  /** Names the bar where what it shows is written elsewhere. */
  name?: string | undefined;
  detail?: ReactNode;
  className?: string;
}

/** How much of something is used, in per cent, with its caption. */
export function UsageBar({
  value,
  exhausted = Number(value) >= 100,
  label,
  name = typeof label === 'string' ? label : undefined,
  detail,
  className,
}: UsageBarProps) {
  return (
    <div className={mergeClasses('w-full', className)}>
      {(label || detail) && (
        <div className="mb-1.5 flex flex-wrap justify-between gap-x-3 text-[13px] text-kv-body">
          <span>{label}</span>
          <span className="whitespace-nowrap">{detail}</span>
        </div>
      )}
      <QuotaProgressBar percent={value} exhausted={exhausted} label={name} />
    </div>
  );
}
