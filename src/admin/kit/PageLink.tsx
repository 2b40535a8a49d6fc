import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { useHasScreen } from '../../core/ui/screens';

interface PageLinkProps {
  to: string;
  children: ReactNode;
}

/** A link to another page of the console; its text alone where there is no such page. */
export function PageLink({ to, children }: PageLinkProps) {
  const hasScreen = useHasScreen();
  if (!hasScreen(to)) return children;
  return (
    <Link to={to} className="font-medium underline-offset-4 hover:underline">
      {children}
    </Link>
  );
}
