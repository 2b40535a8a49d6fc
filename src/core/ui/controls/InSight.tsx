import type { ReactNode } from 'react';
import { mergeClasses } from './mergeClasses';

/** Keeps what is to be told in sight, wherever in a long panel the button is that was pressed. */
export const InSight = ({ className, children }: { className?: string; children: ReactNode }) => (
  <div
    className={mergeClasses(
      'kovalo-in-sight sticky top-[calc(5rem+env(safe-area-inset-top))] bottom-3 z-10 flex flex-col gap-2 *:shadow-kv-float empty:hidden',
      className,
    )}
  >
    {children}
  </div>
);
