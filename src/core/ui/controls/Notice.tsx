/*
 * Renders a coloured box with an icon, where one tone selects the icon, the colours and the ARIA
 * role together from a table.
 */
import { CircleAlert, CircleCheck, Info, TriangleAlert } from 'lucide-react';
import type { ComponentProps } from 'react';
import { mergeClasses } from './mergeClasses';

/**
 * An alert interrupts a screen reader and a status waits for a pause; warnings and infos have no
 * role and are read in place.
 */
const tones = {
  error: { Icon: CircleAlert, look: 'bg-kv-err-bg text-kv-err', role: 'alert' },
  success: { Icon: CircleCheck, look: 'bg-kv-ok-bg text-kv-ok', role: 'status' },
  warning: { Icon: TriangleAlert, look: 'bg-kv-warn-bg text-kv-warn', role: undefined },
  info: { Icon: Info, look: 'bg-kv-info-bg text-kv-body [&>svg]:text-kv-info', role: undefined },
};

/** What went wrong, or well, or is good to know, where it belongs. */
export function Notice({
  tone = 'error',
  className,
  children,
  ...rest
}: ComponentProps<'div'> & { tone?: keyof typeof tones }) {
  // The remaining props are spread after this role, so a caller that passes its own replaces it.
  const { Icon, look, role } = tones[tone];
  return (
    <div
      role={role}
      className={mergeClasses('flex items-start gap-2.5 rounded-2xl px-4 py-3 text-sm', look, className)}
      {...rest}
    >
      <Icon aria-hidden="true" className="mt-px size-[18px] shrink-0" />
      <div className="min-w-0 break-words">{children}</div>
    </div>
  );
}
