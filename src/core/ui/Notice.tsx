/*
 * Draws a coloured box with an icon beside its children. The tone decides colours, icon and role:
 * an error is an `alert`, which interrupts a screen reader, a success a `status`, which waits. A
 * role given by the caller replaces either.
 */
import { CircleAlert, CircleCheck } from 'lucide-react';
import type { ComponentProps } from 'react';
import { mergeClasses } from './mergeClasses';

/** What went wrong, or well, where it happened. */
export function Notice({
  tone = 'error',
  className,
  children,
  ...rest
}: ComponentProps<'div'> & { tone?: 'error' | 'success' }) {
  const Icon = tone === 'error' ? CircleAlert : CircleCheck;
  return (
    <div
      role={tone === 'error' ? 'alert' : 'status'}
      className={mergeClasses(
        'flex items-start gap-2.5 rounded-2xl px-4 py-3 text-sm',
        tone === 'error' ? 'bg-kv-err-bg text-kv-err' : 'bg-kv-ok-bg text-kv-ok',
        className,
      )}
      {...rest}
    >
      <Icon aria-hidden="true" className="mt-px size-[18px] shrink-0" />
      <div className="min-w-0 break-words">{children}</div>
    </div>
  );
}
