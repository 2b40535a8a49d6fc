/*
 * Picks the placeholder by address: the general loading screen on the user's side, a plain Chinese
 * line in the console.
 */
import { useLocation } from 'react-router';
import { isConsole } from '../core/features';
import { LoadingScreen } from '../core/ui/loading/LoadingScreen';

/** Stands where a screen is being fetched. */
export function Loading() {
  const { pathname } = useLocation();
  if (!isConsole(pathname)) return <LoadingScreen />;
  return (
    <p role="status" className="p-8 text-kv-muted">
      正在加载…
    </p>
  );
}
