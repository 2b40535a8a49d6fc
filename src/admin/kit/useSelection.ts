import type { QueryKey } from '@tanstack/react-query';
import { useState } from 'react';
import { ExplainedError } from '../../core/api/errors';
import { pageText } from '../../core/session/texts';

export type Id = string | number;

/** What can be ticked, with its name and what decisions are about. */
interface Row {
  id: Id;
  title?: unknown;
  username?: unknown;
  status?: unknown;
  isBanned?: unknown;
  isPublic?: unknown;
}

interface Listed {
  rows: Row[];
  data: Row[] | undefined;
  turn: number;
  key: QueryKey;
  readRows: (ids: Id[]) => Promise<Map<unknown, Row>>;
}

/** A ticked row as the operator saw it last, and where. */
interface Ticked {
  row: Row;
  list: Listed;
  /** They know that it isn't there any more. */
  isGone?: boolean;
  /** Their own last batch may have changed it. */
  isSent?: boolean;
}

interface SelectionOptions {
  /** Only rows on the screen can be ticked: what the operator loads begins without. */
  onScreen?: boolean;
}

const nameOf = ({ row: { id, title, username } }: Ticked) => `#${id} ${title ?? username ?? ''}`.trim();

const stateOf = ({ status, isBanned, isPublic }: Row) => JSON.stringify([status, isBanned, isPublic]);

const isAsSeen = ({ row, isGone, isSent }: Ticked, now: Row | undefined) =>
  isSent || (now ? stateOf(now) === stateOf(row) : isGone);

/** The ticked rows of a list, in the order of ticking. They outlive paging and filters, unless told otherwise. */
export function useSelection(list: Listed, { onScreen = false }: SelectionOptions = {}) {
  const { rows, data, turn, key } = list;
  const [{ ticked, ...last }, setState] = useState({ ticked: [] as Ticked[], data, turn });
  const setTicked = (now: Ticked[]) => setState({ ticked: now, data, turn });
  const rowOf = (id: Id) => rows.find((row) => row.id === id);
  const seenNow = (one: Ticked): Ticked => {
    const row = rowOf(one.row.id);
    return row ? { row, list } : one;
  };

  if (onScreen && last.turn !== turn) setTicked([]);
  else if (data && last.data !== data) setTicked(ticked.map(seenNow));

  // Nothing is decided while the list isn't there: it still loads, or could not be loaded.
  const chosen = data ? ticked.filter(({ row }) => !onScreen || rowOf(row.id)).map(seenNow) : [];
  const ids = chosen.map(({ row }) => row.id);
  const all = rows.length > 0 && rows.every((row) => ids.includes(row.id));
  return {
    ids,
    /** The names of those that are not on the screen. */
    hidden: chosen.filter(({ row }) => !rowOf(row.id)).map(nameOf),
    /** Every row on the screen is ticked. */
    all,
    toggle(id: Id) {
      const row = rowOf(id);
      const others = chosen.filter((one) => one.row.id !== id);
      setTicked(row && others.length === chosen.length ? [...others, { row, list }] : others);
    },
    /** Ticks exactly the rows on the screen, or nothing at all. */
    toggleAll: () => setTicked(all ? [] : rows.map((row) => ({ row, list }))),
    clear: () => setTicked([]),
    /** For a row that the operator has decided by itself. */
    drop: (id: Id) => setState((now) => ({ ...now, ticked: now.ticked.filter(({ row }) => row.id !== id) })),
    /** The list that the rows are from. */
    list: key,
    /** Refuses a decision about ticked rows that somebody else has changed since the operator saw them. */
    async expectShown() {
      const changed: Ticked[] = [];
      for (const [page, { readRows }] of new Map(chosen.map(({ list }) => [list.turn, list]))) {
        const here = chosen.filter((one) => one.list.turn === page);
        const now = await readRows(here.map(({ row }) => row.id));
        changed.push(...here.filter((one) => !isAsSeen(one, now.get(one.row.id))));
      }
      const mark = (which: Ticked[], as: Partial<Ticked>) =>
        setState(({ ticked, ...seen }) => ({
          ...seen,
          ticked: ticked.map((one) =>
            which.some(({ row }) => row.id === one.row.id) ? { ...one, ...as } : one,
          ),
        }));
      if (changed.length === 0) return mark(chosen, { isSent: true });
      // Nobody can look at what has gone: to have heard of it is enough.
      mark(changed, { isGone: true });
      const names = changed.map(nameOf);
      throw new ExplainedError(
        pageText(
          `This has changed meanwhile: ${names.join(', ')}. Please look at it before you decide.`,
          `${names.join('、')} 已有变化，请先查看再决定。`,
        ),
      );
    },
  };
}

export type Selection = ReturnType<typeof useSelection>;
