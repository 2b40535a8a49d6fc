import type { ReactNode } from 'react';

/** The grey second line of a cell. */
export const SmallLine = ({ children }: { children: ReactNode }) => (
  <small className="block truncate text-xs text-kv-muted">{children}</small>
);
