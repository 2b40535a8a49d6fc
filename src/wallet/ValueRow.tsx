import type { ReactNode } from 'react';
import { mergeClasses } from '../core/ui/controls/mergeClasses';

const tones = { ok: 'text-kv-ok', error: 'text-kv-err' };

interface ValueRowProps {
  label: string;
  tone?: keyof typeof tones;
  children: ReactNode;
}

/** One of the values of a record, on a line of its own in a description list. */
export const ValueRow = ({ label, tone, children }: ValueRowProps) => (
  <div className="flex justify-between gap-6 py-3">
    <dt className="shrink-0 text-kv-muted">{label}</dt>
    <dd className={mergeClasses('text-right font-medium wrap-anywhere', tone && tones[tone])}>{children}</dd>
  </div>
);
