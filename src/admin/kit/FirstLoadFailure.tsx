import type { ReactNode } from 'react';
import { LoadFailure } from '../../core/ui/LoadFailure';
import { usePageText } from './pageLanguage';

interface FirstLoadFailureProps {
  /** A list, a form or a query. */
  of: { isLoadingError: boolean; refetch: () => unknown };
  children?: ReactNode;
}

/**
 * Says above the zeros and the empty table of a page that nothing was loaded yet, so that nobody takes them for an
 * answer. A later failure keeps the old rows and says nothing here.
 */
export function FirstLoadFailure({ of, children }: FirstLoadFailureProps) {
  const t = usePageText();
  return (
    // It stays without the failure, too, so that the focus finds what comes behind it.
    <div className="empty:hidden">
      {of.isLoadingError && (
        <LoadFailure retryLabel={t('Retry', '重试')} onRetry={of.refetch}>
          {children ?? t('Failed to load', '加载失败')}
        </LoadFailure>
      )}
    </div>
  );
}
