/*
 * Fills most of the window's height with a spinner and a "Loading..." status text.
 */
import { PageMain } from '../../core/ui/PageMain';
import { LoadingSpinner } from '../../core/ui/Spinner';

export const LoadingPage = () => (
  <PageMain lang="en" className="flex min-h-[70vh] flex-col items-center justify-center gap-3 text-kv-muted">
    <LoadingSpinner size="lg" />
    <p role="status">Loading...</p>
  </PageMain>
);
