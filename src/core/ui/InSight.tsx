import type { ReactNode } from 'react';

/** Keeps what went wrong in sight, wherever in a long panel the button is that was pressed. */
export const InSight = ({ children }: { children: ReactNode }) => (
  <div className="sticky top-20 bottom-3 z-10 rounded-2xl shadow-kv-float">{children}</div>
);
