import { type RefObject, useEffect, useEffectEvent, useRef } from 'react';

interface FocusTrap {
  /** Gets the focus first; else the first control inside. */
  initial?: RefObject<HTMLElement | null>;
  onEscape?: () => void;
}

const controls =
  'a[href], button:not(:disabled), input:not(:disabled), select:not(:disabled), textarea:not(:disabled), [tabindex]:not([tabindex="-1"])';

/** The traps that are open, the one that has the keyboard last. */
const open: symbol[] = [];

/**
 * Keeps the keyboard inside the element that gets the returned ref, and gives the focus back at the end. Only the
 * trap opened last listens, so dialogs can stand on dialogs.
 */
export function useFocusTrap<T extends HTMLElement>({ initial, onEscape }: FocusTrap = {}) {
  const container = useRef<T>(null);
  const leave = useEffectEvent(() => onEscape?.());

  useEffect(() => {
    const trap = Symbol();
    const before = document.activeElement;
    const element = container.current;
    open.push(trap);
    const inside = () => [...(element?.querySelectorAll<HTMLElement>(controls) ?? [])];
    if (!element?.contains(document.activeElement)) (initial?.current ?? inside()[0] ?? element)?.focus();

    const onKeyDown = (event: KeyboardEvent) => {
      if (open.at(-1) !== trap || event.isComposing) return;
      if (event.key === 'Escape') {
        event.preventDefault();
        event.stopPropagation();
        leave();
      }
      if (event.key !== 'Tab') return;
      const stops = inside();
      const edge = event.shiftKey ? stops[0] : stops.at(-1);
      const next = event.shiftKey ? stops.at(-1) : stops[0];
      if (document.activeElement !== edge && element?.contains(document.activeElement)) return;
      event.preventDefault();
      next?.focus();
    };
    document.addEventListener('keydown', onKeyDown, true);
    return () => {
      document.removeEventListener('keydown', onKeyDown, true);
      open.splice(open.indexOf(trap), 1);
      if (before instanceof HTMLElement && before.isConnected) before.focus();
    };
  }, [initial]);

  return container;
}
