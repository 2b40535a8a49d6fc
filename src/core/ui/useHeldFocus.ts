import { useEffect, useRef } from 'react';
import { firstStopIn } from './useFocusTrap';

/**
 * For work that disables the control that began it, or takes it away: the browser then drops the focus. `hold` is called
 * before the work; at its end the focus returns to that control, else to the nearest one in the same section.
 */
export function useHeldFocus(busy: boolean) {
  const places = useRef<Element[]>([]);

  useEffect(() => {
    if (busy) return;
    const held = places.current;
    places.current = [];
    // What was disabled a moment ago loses the focus only when the browser draws the page.
    const { activeElement } = document;
    if (activeElement !== document.body && !activeElement?.matches(':disabled')) return;
    let empty: Element | undefined;
    for (const place of held.filter(({ isConnected }) => isConnected)) {
      const control = firstStopIn(place, empty);
      if (control) return control.focus({ preventScroll: true });
      empty = place;
    }
  }, [busy]);

  return function hold() {
    places.current = [];
    let place = document.activeElement;
    while (place && !place.matches('section, main, [role=dialog], body')) {
      places.current.push(place);
      place = place.parentElement;
    }
  };
}
