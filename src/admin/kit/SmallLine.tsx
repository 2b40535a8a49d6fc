import type { ReactNode } from 'react';

/** The grey second line of a cell. It is cut only where its cell is. */
export const SmallLine = ({ children }: { children: ReactNode }) => (
  <small className="block overflow-hidden text-xs text-ellipsis text-kv-muted">{children}</small>
);
