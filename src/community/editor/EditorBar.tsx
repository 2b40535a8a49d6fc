import type { ReactNode } from 'react';

/** Stays at the top of a long form, with the way out. */
export const EditorBar = ({ children }: { children: ReactNode }) => (
  <header className="sticky-0 z-10 -mx-2 flex items-center gap-3 bg-white px-2 py-3">{children}</header>
);
