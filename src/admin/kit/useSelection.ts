import { useState } from 'react';

export type Id = string | number;

type Rows = { id: Id }[];

interface SelectionOptions {
  /** Only rows on the screen can be ticked: every load begins without. */
  onScreen?: boolean;
}

/** The ticked rows of a list, in the order of ticking. They outlive paging and filters, unless told otherwise. */
export function useSelection(
  { rows, refresh }: { rows: Rows; refresh: () => Promise<Rows | undefined> },
  { onScreen = false }: SelectionOptions = {},
) {
  const [ticked, setTicked] = useState<{ ids: Id[]; rows: Rows }>({ ids: [], rows });
  const ids = onScreen && ticked.rows !== rows ? [] : ticked.ids;
  const setIds = (now: Id[]) => setTicked({ ids: now, rows });
  const all = rows.length > 0 && rows.every((row) => ids.includes(row.id));
  return {
    ids,
    /** Every row on the screen is ticked. */
    all,
    toggle: (id: Id) => setIds(ids.includes(id) ? ids.filter((one) => one !== id) : [...ids, id]),
    /** Ticks exactly the rows on the screen, or nothing at all. */
    toggleAll: () => setIds(all ? [] : rows.map((row) => row.id)),
    clear: () => setIds([]),
    /** Looks whether ticked rows have gone from the screen. */
    async hasLost() {
      const left = await refresh();
      const isLost = ({ id }: { id: Id }) => ids.includes(id) && !left?.some((row) => row.id === id);
      if (!left || rows.some(isLost)) return !!left;
      // This load was for them alone: they stay ticked.
      setTicked((now) => (now.rows === rows ? { ...now, rows: left } : now));
      return false;
    },
  };
}

export type Selection = ReturnType<typeof useSelection>;
