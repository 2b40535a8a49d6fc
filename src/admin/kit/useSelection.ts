import { useState } from 'react';

export type Id = string | number;

/** The ticked rows of a list, in the order of ticking. They outlive paging and filters. */
export function useSelection(rows: { id: Id }[]) {
  const [ids, setIds] = useState<Id[]>([]);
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
