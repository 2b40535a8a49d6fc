import type { QueryKey } from '@tanstack/react-query';
import { useState } from 'react';
import { toggled } from '../../core/records';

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
  data: Row[] | undefined;
  turn: number;
  key: QueryKey;
  expect: (part: (rows: Row[]) => unknown) => Promise<void>;
}

interface SelectionOptions {
  /** Only rows on the screen can be ticked: what the operator loads begins without. */
  onScreen?: boolean;
}

/** The ticked rows of a list, in the order of ticking. They outlive paging and filters, unless told otherwise. */
export function useSelection(list: Listed, { onScreen = false }: SelectionOptions = {}) {
  const { rows, data, turn, key } = list;
  // Each with the page on which it was ticked.
  const [ticked, setTicked] = useState({ pages: new Map<Id, Listed>(), turn });
  const setIds = (now: Id[]) =>
    setTicked({ pages: new Map(now.map((id) => [id, ticked.pages.get(id) ?? list])), turn });
  if (onScreen && ticked.turn !== turn) setIds([]);
  const isTicked = (id: Id) => !onScreen || rows.some((row) => row.id === id);
  // Nothing is decided while the list isn't there: it still loads, or could not be loaded.
  const ids = data ? [...ticked.pages.keys()].filter(isTicked) : [];
  const all = rows.length > 0 && rows.every((row) => ids.includes(row.id));
  return {
    ids,
    /** Every row on the screen is ticked. */
    all,
    toggle: (id: Id) => setIds(toggled(ids, id)),
    /** Ticks exactly the rows on the screen, or nothing at all. */
    toggleAll: () => setIds(all ? [] : rows.map((row) => row.id)),
    clear: () => setIds([]),
    /** The list that the rows are from. */
    list: key,
    /** Refuses a decision about ticked rows that are no longer as they were shown, here or on another page. */
    async expectShown() {
      const isShown = (id: Id) => rows.some((row) => row.id === id);
      const pageOf = (id: Id) => (isShown(id) ? list : (ticked.pages.get(id) ?? list));
      const pages = new Map(ids.map((id) => [pageOf(id).turn, pageOf(id)]));
      for (const page of pages.values()) {
        const shown = page.rows.filter(({ id }) => ids.includes(id) && pageOf(id).turn === page.turn);
        await page.expect((now) =>
          shown.map((before) => {
            // What has left another page may only have moved on to the next.
            const row = now.find(({ id }) => id === before.id) ?? (page === list ? undefined : before);
            return row && [row.status, row.isBanned, row.isPublic];
          }),
        );
      }
    },
  };
}

export type Selection = ReturnType<typeof useSelection>;
