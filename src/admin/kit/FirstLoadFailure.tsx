import type { ReactNode } from 'react';
import { LoadFailure } from '../../core/ui/LoadFailure';

interface FirstLoadFailureProps {
  /** A list, a form or a query. */
  of: { isLoadingError: boolean; refetch: () => unknown };
  lang?: 'en';
  children?: ReactNode;
}

/**
 * Says above the zeros and the empty table of a page that nothing was loaded yet, so that nobody takes them for an
 * answer. A later failure keeps the old rows and says nothing here.
 */
export const FirstLoadFailure = ({ of, lang, children }: FirstLoadFailureProps) => (
  // It stays without the failure, too, so that the focus finds what comes behind it.
  <div className="empty:hidden">
    {of.isLoadingError && (
      <LoadFailure language={lang ?? 'zh'} onRetry={of.refetch}>
        {children ?? (lang ? 'Failed to load' : '加载失败')}
      </LoadFailure>
    )}
  </div>
);
