import { useCallback, useSyncExternalStore } from 'react';

/** Whether the window matches a media query, now and after every change. */
export function useMediaQuery(query: string) {
  const follow = useCallback(
    (onChange: () => void) => {
      const media = window.matchMedia(query);
      media.addEventListener('change', onChange);
      return () => media.removeEventListener('change', onChange);
    },
    [query],
  );
  return useSyncExternalStore(follow, () => window.matchMedia(query).matches);
}
