import { Link, type LinkProps } from 'react-router';
import { useHasScreen } from './screens';

/** A link that stands only where it leads somewhere. */
export function ScreenLink({ to, ...rest }: LinkProps & { to: string }) {
  return useHasScreen()(to) ? <Link to={to} {...rest} /> : null;
}
