import type { ReactNode } from 'react';

interface ValueProps {
  label: string;
  className?: string;
  children: ReactNode;
}

/** One of the values of a record, in a description list. */
export function Value({ label, className, children }: ValueProps) {
  return (
    <div className={className}>
      <dt className="text-[13px] text-kv-muted">{label}</dt>
      <dd className="mt-0.5 font-medium wrap-anywhere">{children}</dd>
    </div>
  );
}
