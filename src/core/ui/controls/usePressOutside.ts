/*
 * While `isOpen`, listens on the whole document for pointerdown and calls the latest `close` for a
 * press outside `inside`. An empty ref counts as outside.
 */
import { type RefObject, useEffect, useEffectEvent } from 'react';

/** While something is open, a press anywhere else closes it. */
export function usePressOutside(inside: RefObject<HTMLElement | null>, isOpen: boolean, close: () => void) {
  const leave = useEffectEvent(close);
  useEffect(() => {
    if (!isOpen) return;
    const onPress = (event: PointerEvent) => {
      if (!inside.current?.contains(event.target as Node)) leave();
    };
    document.addEventListener('pointerdown', onPress);
    return () => document.removeEventListener('pointerdown', onPress);
  }, [inside, isOpen]);
}
