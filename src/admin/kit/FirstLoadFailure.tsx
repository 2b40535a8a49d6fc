import type { ReactNode } from 'react';
import { FailedLoad } from './FailedLoad';

interface FirstLoadFailureProps {
  /** A form or a query. */
  of: { isLoadingError: boolean; error?: unknown; refetch: () => unknown };
  children?: ReactNode;
}

/** Says above a page that nothing was loaded yet. */
export const FirstLoadFailure = ({ of, children }: FirstLoadFailureProps) => (
  // It stays without the failure, too, so that the focus finds what comes behind it.
  <div className="empty:hidden">{of.isLoadingError && <FailedLoad of={of}>{children}</FailedLoad>}</div>
);
