import type { ReactNode } from 'react';
import { Link, type LinkProps } from 'react-router';
import { useHasScreen } from './screens';

interface ScreenLinkProps extends LinkProps {
  to: string;
  /** What stands there in place of a link that would lead nowhere. */
  otherwise?: ReactNode;
}

/** A link that stands only where it leads somewhere. */
export function ScreenLink({ to, otherwise = null, ...rest }: ScreenLinkProps) {
  return useHasScreen()(to) ? <Link to={to} {...rest} /> : otherwise;
}
