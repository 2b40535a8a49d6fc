import { useState } from 'react';

export type Id = string | number;

type Rows = { id: Id }[];

interface SelectionOptions {
  /** Only rows on the screen can be ticked: what the operator loads begins without. */
  onScreen?: boolean;
}

/** The ticked rows of a list, in the order of ticking. They outlive paging and filters, unless told otherwise. */
export function useSelection(
  { rows, turn }: { rows: Rows; turn: number },
  { onScreen = false }: SelectionOptions = {},
) {
  const [ticked, setTicked] = useState<{ ids: Id[]; turn: number }>({ ids: [], turn });
  const setIds = (now: Id[]) => setTicked({ ids: now, turn });
  if (onScreen && ticked.turn !== turn) setIds([]);
  const ids = onScreen ? ticked.ids.filter((id) => rows.some((row) => row.id === id)) : ticked.ids;
  const all = rows.length > 0 && rows.every((row) => ids.includes(row.id));
  return {
    ids,
    /** Every row on the screen is ticked. */
    all,
    toggle: (id: Id) => setIds(ids.includes(id) ? ids.filter((one) => one !== id) : [...ids, id]),
    /** Ticks exactly the rows on the screen, or nothing at all. */
    toggleAll: () => setIds(all ? [] : rows.map((row) => row.id)),
    clear: () => setIds([]),
  };
}

export type Selection = ReturnType<typeof useSelection>;
