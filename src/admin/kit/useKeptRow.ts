import { type FocusEvent, useEffect, useRef } from 'react';
import { firstStopIn } from '../../core/ui/useFocusTrap';
import { useKeptFocus } from './useKeptFocus';

const rowsIn = (table: Element) => [...table.querySelectorAll('tbody > tr')];

/**
 * The same for a table whose rows are out of sight while they load: then the keyboard goes on in the row that it was in,
 * or in the one that took its place.
 */
export function useKeptRow(isLoading: boolean) {
  const { ref, tabIndex, onFocus, onBlur } = useKeptFocus();
  const left = useRef<{ control: HTMLElement; place: number }>(undefined);

  useEffect(() => {
    const table = ref.current;
    if (isLoading || !left.current || !table || document.activeElement !== table) return;
    const { control, place } = left.current;
    const rows = rowsIn(table);
    const row = rows[place] ?? rows.at(-1);
    const stop = control.isConnected ? control : row && firstStopIn(row);
    stop?.focus({ preventScroll: true });
  });

  return {
    ref,
    tabIndex,
    onFocus({ target, currentTarget }: FocusEvent<HTMLElement>) {
      onFocus();
      if (target !== currentTarget && currentTarget.contains(target)) left.current = undefined;
    },
    onBlur(event: FocusEvent<HTMLElement>) {
      onBlur(event);
      const { target, currentTarget } = event;
      const place = rowsIn(currentTarget).findIndex((row) => row.contains(target));
      if (place >= 0) left.current = { control: target, place };
    },
  };
}
