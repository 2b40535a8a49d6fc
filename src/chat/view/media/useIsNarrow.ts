import { useSyncExternalStore } from 'react';

const narrow = '(max-width: 767px)';

function follow(onChange: () => void) {
  const query = window.matchMedia(narrow);
  query.addEventListener('change', onChange);
  return () => query.removeEventListener('change', onChange);
}

/** The window is as narrow as a phone's. */
export const useIsNarrow = () => useSyncExternalStore(follow, () => window.matchMedia(narrow).matches);
