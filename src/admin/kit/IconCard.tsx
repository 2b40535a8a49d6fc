/*
 * Draws a rounded card with an icon in a tinted square and the given children beside it. The same
 * content goes into a plain box or, when there is a target, into a router link that gains a shadow
 * under the pointer.
 */
import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';

interface IconCardProps {
  icon: string;
  tone?: 'primary' | 'danger';
  /** Where a click leads; without it the card only tells something. */
  to?: string;
  children: ReactNode;
}

const look = 'flex items-center gap-4 rounded-2xl border border-kv-line bg-white p-4';

export function IconCard({ icon, tone = 'primary', to, children }: IconCardProps) {
  const content = (
    <>
      <span
        aria-hidden="true"
        className={mergeClasses(
          'flex size-11 shrink-0 items-center justify-center rounded-xl text-xl',
          tone === 'danger' ? 'bg-kv-err-bg' : 'bg-kv-accent-bg',
        )}
      >
        {icon}
      </span>
      {children}
    </>
  );
  // An empty `to` counts as none, so it gives a plain box too.
  if (!to) return <div className={look}>{content}</div>;
  return (
    <Link to={to} className={`${look} transition-shadow hover:shadow-kv-float`}>
      {content}
    </Link>
  );
}
