import type { ReactNode } from 'react';

/** What a panel has to tell stays in sight, wherever in the long list the button is that was pressed. */
export const PanelNews = ({ children }: { children: ReactNode }) => (
  <div className="sticky top-20 bottom-3 z-10 flex flex-col gap-2 *:shadow-kv-float empty:hidden">
    {children}
  </div>
);
