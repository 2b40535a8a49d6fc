import { useLocation } from 'react-router';
import { LoadingScreen } from '../core/ui/loading/LoadingScreen';

/** Stands where a screen is being fetched. */
export function Loading() {
  const { pathname } = useLocation();
  if (!pathname.startsWith('/admin')) return <LoadingScreen />;
  return (
    <p role="status" className="p-8 text-kv-muted">
      正在加载…
    </p>
  );
}
