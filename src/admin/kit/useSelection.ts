import type { QueryKey } from '@tanstack/react-query';
import { useState } from 'react';

export type Id = string | number;

/** What can be ticked, with what decisions are about. */
interface Row {
  id: Id;
  status?: unknown;
  isBanned?: unknown;
  isPublic?: unknown;
}

interface Listed {
  rows: Row[];
  turn: number;
  error: unknown;
  key: QueryKey;
  expect: (part: (rows: Row[]) => unknown) => Promise<void>;
}

interface SelectionOptions {
  /** Only rows on the screen can be ticked: what the operator loads begins without. */
  onScreen?: boolean;
}

/** The ticked rows of a list, in the order of ticking. They outlive paging and filters, unless told otherwise. */
export function useSelection(
  { rows, turn, error, key, expect }: Listed,
  { onScreen = false }: SelectionOptions = {},
) {
  const [ticked, setTicked] = useState<{ ids: Id[]; turn: number }>({ ids: [], turn });
  const setIds = (now: Id[]) => setTicked({ ids: now, turn });
  if (onScreen && ticked.turn !== turn) setIds([]);
  const isTicked = (id: Id) => !onScreen || rows.some((row) => row.id === id);
  // Nothing is decided about a list that could not be loaded.
  const ids = error ? [] : ticked.ids.filter(isTicked);
  const all = rows.length > 0 && rows.every((row) => ids.includes(row.id));
  return {
    ids,
    /** Every row on the screen is ticked. */
    all,
    toggle: (id: Id) => setIds(ids.includes(id) ? ids.filter((one) => one !== id) : [...ids, id]),
    /** Ticks exactly the rows on the screen, or nothing at all. */
    toggleAll: () => setIds(all ? [] : rows.map((row) => row.id)),
    clear: () => setIds([]),
    /** The list that the rows are from. */
    list: key,
    /** Refuses a decision about ticked rows of this page that are no longer as they are shown. */
    expectShown: () => {
      const shown = rows.filter(({ id }) => ids.includes(id));
      return expect((now) =>
        shown.map(({ id }) => {
          const row = now.find((one) => one.id === id);
          return row && [row.status, row.isBanned, row.isPublic];
        }),
      );
    },
  };
}

export type Selection = ReturnType<typeof useSelection>;
