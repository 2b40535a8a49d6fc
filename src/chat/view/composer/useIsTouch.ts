import { useSyncExternalStore } from 'react';

const coarse = '(pointer: coarse)';

function follow(onChange: () => void) {
  const query = window.matchMedia(coarse);
  query.addEventListener('change', onChange);
  return () => query.removeEventListener('change', onChange);
}

function isCoarsePointerDevice() {
  const { userAgent, maxTouchPoints } = navigator;
  return (
    window.matchMedia(coarse).matches ||
    /android|iphone|ipad|ipod/i.test(userAgent) ||
    // A tablet that says it is a Mac.
    (/macintosh/i.test(userAgent) && maxTouchPoints > 1)
  );
}

/** People type with their fingers here: Enter makes a new line, and a button sends. */
export const useIsTouch = () => useSyncExternalStore(follow, isCoarsePointerDevice);
