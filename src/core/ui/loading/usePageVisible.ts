import { useSyncExternalStore } from 'react';

function subscribe(onChange: () => void) {
  document.addEventListener('visibilitychange', onChange);
  return () => document.removeEventListener('visibilitychange', onChange);
}

/** Whether the page can be seen: no other tab or window hides it. */
export const usePageVisible = () => useSyncExternalStore(subscribe, () => !document.hidden);
