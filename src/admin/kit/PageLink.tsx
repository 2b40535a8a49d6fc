import type { ReactNode } from 'react';
import { ScreenLink } from '../../core/ui/controls/ScreenLink';

interface PageLinkProps {
  to: string;
  children: ReactNode;
}

/** A link to another page of the console; its text alone where there is no such page. */
export function PageLink({ to, children }: PageLinkProps) {
  return (
    <ScreenLink to={to} otherwise={children} className="font-medium underline-offset-4 hover:underline">
      {children}
    </ScreenLink>
  );
}
