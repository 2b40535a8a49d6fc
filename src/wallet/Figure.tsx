import type { LucideIcon } from 'lucide-react';
import type { ReactNode } from 'react';
import { mergeClasses } from '../core/ui/controls/mergeClasses';

interface FigureProps {
  Icon: LucideIcon;
  label: ReactNode;
  className?: string;
  children: ReactNode;
}

/** One of the figures at the top of a page, in a description list. */
export function Figure({ Icon, label, className, children }: FigureProps) {
  return (
    <div className={mergeClasses('rounded-2xl bg-kv-soft p-4', className)}>
      <dt className="flex min-h-5 gap-2 text-sm text-kv-muted">
        <Icon aria-hidden="true" className="mt-0.5 size-4 shrink-0" />
        {label}
      </dt>
      <dd className="mt-1 text-xl font-semibold wrap-anywhere tabular-nums">{children}</dd>
    </div>
  );
}
