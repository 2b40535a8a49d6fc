import type { RefObject } from 'react';
import { firstStopIn } from './focusStops';

/** A list has grown: the keyboard goes on with the row at this place, at its first link if it has one. */
export const goOnAt = (list: RefObject<HTMLElement | null>, place: number) =>
  // The row still has to be drawn.
  setTimeout(() => {
    const row = list.current?.children[place];
    const stop = row && (row.querySelector('a') ?? firstStopIn(row));
    stop?.focus({ preventScroll: true });
  }, 50);
