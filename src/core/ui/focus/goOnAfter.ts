import type { RefObject } from 'react';
import { isLost, leadOn } from './focusKeeper';
import { firstStopIn } from './focusStops';

/**
 * Notes where a list ends that is about to grow. The returned function leads the keyboard on to the row that has come
 * behind the last one, at its first link if it has one. Whoever has gone elsewhere meanwhile stays there.
 */
export function goOnAfter(list: RefObject<HTMLElement | null>) {
  const last = list.current?.lastElementChild;
  const pressed = document.activeElement;
  // The row still has to be drawn.
  return () =>
    setTimeout(() => {
      const row = last?.nextElementSibling;
      if (!row || !(isLost() || document.activeElement === pressed)) return;
      leadOn(row.querySelector('a') ?? firstStopIn(row));
    }, 50);
}
