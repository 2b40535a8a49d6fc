import { createContext, type ReactNode, useState } from 'react';

/** Whether one of the buttons works, and how it says so. */
export const OneAtATimeContext = createContext<[busy: boolean, setBusy: (busy: boolean) => void]>([
  false,
  () => {},
]);

/** Around `ActionButton`s that decide about the same record: while one of them works, the others wait. */
export const OneAtATime = ({ children }: { children: ReactNode }) => (
  <OneAtATimeContext value={useState(false)}>{children}</OneAtATimeContext>
);
