import { useEffect, useRef } from 'react';

/**
 * A step may take away the part of the page that it began in: the keyboard then goes on in the part that came for it.
 * The element with the returned ref has a child for each key. There are none until the parts are known.
 */
export function useTakeOver<T extends HTMLElement>(keys: readonly string[] | undefined) {
  const parts = useRef<T>(null);
  const shown = useRef(keys);
  useEffect(() => {
    const before = shown.current;
    shown.current = keys;
    if (!before || !keys) return;
    const added = keys.findIndex((key) => !before.includes(key));
    const part = parts.current?.children[added];
    if (document.activeElement === document.body && part instanceof HTMLElement) part.focus();
  }, [keys]);
  return parts;
}
