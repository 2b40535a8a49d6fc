import { useEffect, useRef } from 'react';

/**
 * A step may take away the part of the page that it began in: the keyboard then goes on in the part that came for it.
 * The element with the returned ref has a child for each key.
 */
export function useTakeOver<T extends HTMLElement>(keys: readonly string[]) {
  const parts = useRef<T>(null);
  const shown = useRef(keys);
  useEffect(() => {
    const added = keys.findIndex((key) => !shown.current.includes(key));
    shown.current = keys;
    const part = parts.current?.children[added];
    if (document.activeElement === document.body && part instanceof HTMLElement) part.focus();
  }, [keys]);
  return parts;
}
