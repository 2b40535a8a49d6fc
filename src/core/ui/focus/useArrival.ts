import { useEffect, useRef } from 'react';

/** Brings the element with the returned ref into view and gives it the focus, for each new reason to go there. */
export function useArrival<T extends HTMLElement>(reason: unknown) {
  const place = useRef<T>(null);
  useEffect(() => {
    if (!reason) return;
    place.current?.scrollIntoView();
    place.current?.focus({ preventScroll: true });
  }, [reason]);
  return place;
}
