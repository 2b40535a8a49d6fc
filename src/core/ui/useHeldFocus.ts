import { useEffect, useRef } from 'react';
import { firstStopIn } from './useFocusTrap';

/**
 * For work that disables the control that began it, or takes it away: the browser then drops the focus. Called before
 * the work; the returned function is for its end and gives the focus back to that control, else to the nearest one in
 * the same section, or around it if the section has gone, too. In place of a row that has gone, its neighbour gets it; a
 * row of a table that stays without a control leaves it to the table, since the next row's would do the same elsewhere.
 */
export function holdFocus() {
  // The end may come after the page has gone, in tests at least.
  const page = document;
  const places: { element: Element; neighbour: Element | null }[] = [];
  let place = page.activeElement;
  while (place && !place.matches('main, body')) {
    places.push({ element: place, neighbour: place.nextElementSibling ?? place.previousElementSibling });
    const isEdge = place.matches('[role=dialog]') || (place.matches('section') && !place.closest('main'));
    place = isEdge ? null : place.parentElement;
  }

  return function giveBack() {
    // What was disabled a moment ago loses the focus only when the browser draws the page.
    const { activeElement } = page;
    if (activeElement !== page.body && !activeElement?.matches(':disabled')) return;
    let empty: Element | undefined;
    for (const { element, neighbour } of places) {
      const place = element.isConnected ? element : neighbour;
      if (!place?.isConnected) continue;
      const control = firstStopIn(place, empty);
      if (control) return control.focus({ preventScroll: true });
      if (element.isConnected) {
        const table = element.matches('tr') && element.closest<HTMLElement>('[tabindex]');
        if (table) return table.focus({ preventScroll: true });
        if (element.matches('section')) return;
      }
      empty = place;
    }
  };
}

/** Holds it during work that may take the whole component away. */
export async function keepFocus(work: () => unknown) {
  const giveBack = holdFocus();
  await work();
  // Screens hear of the answer a moment later.
  setTimeout(giveBack, 50);
}

/** The same for rows that go by themselves, with a newer list: gives the function to call when one gets the focus. */
export function useFocusInRows(list: unknown) {
  const row = useRef<{ control: Element | null; giveBack: () => void }>(undefined);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a newer list may lack the row
  useEffect(() => {
    if (row.current?.control?.isConnected !== false) return;
    row.current.giveBack();
    row.current = undefined;
  }, [list]);

  return function hold() {
    row.current = { control: document.activeElement, giveBack: holdFocus() };
  };
}

/** The same for a component that shows the work: gives the function to call before it. */
export function useHeldFocus(busy: boolean) {
  const end = useRef<() => void>(undefined);

  useEffect(() => {
    if (busy) return;
    end.current?.();
    end.current = undefined;
  }, [busy]);

  return function hold() {
    end.current = holdFocus();
  };
}
