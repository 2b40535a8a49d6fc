/*
 * A centred spinner with a status text, which tells screen readers that something is still
 * loading.
 */
import { PageMain } from '../../core/ui/controls/PageMain';
import { LoadingSpinner } from '../../core/ui/loading/Spinner';

export const LoadingAgents = () => (
  <PageMain lang="en" className="flex min-h-[70vh] flex-col items-center justify-center gap-3 text-kv-muted">
    <LoadingSpinner size="lg" />
    <p role="status">Loading...</p>
  </PageMain>
);
