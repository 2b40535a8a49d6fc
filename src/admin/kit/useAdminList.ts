import { useCallback, useId, useState } from 'react';
import type { Envelope } from '../../core/api/client';
import { expectUnchanged, readNow } from '../../core/api/queries';
import { recordsIn, withoutNulls } from '../../core/records';
import { useLastKnown } from '../../core/ui/lists/useLastKnown';
import { usePages } from '../../core/ui/lists/usePages';
import { useFailedLoad } from './useFailedLoad';

/** One page of a list as the server gives it. Where it names no total, a full page promises another. */
interface Answer<Row, Stats> {
  rows?: Row[];
  total?: number;
  totalPages?: number;
  /** The size of the next pages, for lists that leave it to the server. */
  limit?: number;
  /** What came beside the rows: counts, choices. When an answer leaves it out, it stays as it was. */
  stats?: Stats | null;
}

export type Filters = Record<string, string | number | boolean | undefined>;

interface ListOptions<Data, Row, Stats, F extends Filters> {
  /** Sends the request. It gets `page`, `limit` and the filters that are not empty, in their order. */
  load: (query: Partial<F> & { page: number; limit: number }) => Promise<Envelope<Data>>;
  /** Finds the rows and counts in the answer's `data`. */
  read: (data: Data) => Answer<Row, Stats>;
  /** The filters with their first values. */
  filters: F;
  /** The size of a page at first. */
  limit?: number;
  /** Filters that leave the page number alone when they change; the others lead back to page 1. */
  keepPage?: (keyof F)[];
  /** Filters that load nothing by themselves and count from the next load on. */
  wait?: (keyof F)[];
  /** Something else is on the screen: nothing loads, and later the same page is loaded anew. */
  paused?: boolean;
  /** Hears of a load that failed, unless an action had failed just before it. */
  failed?: (error: unknown) => void;
}

const idOf = (row: unknown) => (row as { id?: unknown }).id;

/**
 * The rows of a list page with its filters and its place in the list. The newest request wins. Rows of other filters are
 * none, and so are those of a list that could not be loaded.
 */
export function useAdminList<Data, Row, Stats, F extends Filters>(options: ListOptions<Data, Row, Stats, F>) {
  const { load, read, keepPage = [], wait = [], paused, failed } = options;
  // Every turn is one load: with the filters as they stand when it begins (`asked`).
  const [{ turn, asked, filters, ...wanted }, setState] = useState({
    turn: 0,
    asked: options.filters,
    filters: options.filters,
    size: options.limit,
  });
  const key = ['console list', useId()];
  async function loadPage(
    page: number,
  ): Promise<Answer<Row, Stats> & { rows: Row[]; pages: number; filters: F; stays: boolean }> {
    const isSet = ([, value]: [string, unknown]) => value !== '';
    const set = Object.fromEntries(Object.entries(asked).filter(isSet)) as Partial<F>;
    const { data } = await load({ page, limit, ...set });
    const found = read(data);
    const rows = recordsIn<Row & object>(withoutNulls(found.rows));
    const { totalPages, total } = found;
    const promised = rows.length >= limit ? page + 1 : page;
    const pages = totalPages ?? (total === undefined ? promised : Math.ceil(total / limit));
    // One that a filter leaves without rows stays, where the filter keeps the page.
    return { ...found, rows, pages, filters: asked, stays: !isCurrent };
  }
  const list = usePages({ queryKey: key, round: turn, enabled: !paused, load: loadPage });
  const { page, shown, open: openPage } = list;
  const limit: number = wanted.size ?? shown?.limit ?? 20;
  const isCurrent = list.rows !== undefined || shown?.filters === asked;
  const answer = isCurrent && !list.error ? shown : undefined;
  // A count that an answer leaves out isn't unknown.
  const stats = useLastKnown(shown?.stats ?? undefined) ?? (shown && ({} as Stats & object));
  const rows = answer?.rows ?? [];

  useFailedLoad(list.error, (error) => failed?.(error));

  const begin = useCallback(
    ({ filters: changes, page, size }: { page?: number; size?: number; filters?: Partial<F> }) => {
      if (page) openPage(page);
      setState((now) => {
        const filters = changes ? { ...now.filters, ...changes } : now.filters;
        return { turn: now.turn + 1, asked: filters, filters, size: size ?? now.size };
      });
    },
    [openPage],
  );
  const open = useCallback((page?: number) => begin({ page }), [begin]);

  /** Rows of this page as they are now. New ones push them to the next page, and what has gone pulls them back. */
  async function readRows(ids: unknown[]) {
    const found = new Map<unknown, Row>();
    for (const near of [page, page + 1, page - 1]) {
      if (near < 1 || ids.every((id) => found.has(id))) continue;
      const { rows } = await (near === page ? readNow(list.source) : loadPage(near));
      for (const row of rows) found.set(idOf(row), row);
    }
    return found;
  }

  return {
    rows,
    /** With the next three the list passes for a query. Nothing stands here as long as nobody knows the rows. */
    data: answer?.rows,
    isFetching: list.isFetching,
    error: list.error,
    refetch: list.refetch,
    /** Unknown like the rows: before the first answer, after a load that failed, and while other filters load. */
    stats: answer && stats,
    total: answer && (answer.total ?? 0),
    page,
    pages: answer?.pages ?? 1,
    limit,
    hasNext: answer !== undefined && page < answer.pages,
    /** For the `reloads` of an action: loads the page that is shown again. */
    key,
    readRows,
    /**
     * For a decision that would replace another one: it goes out only if this part of the row, read just before, is
     * still as on the screen.
     */
    expect(row: Row, part: (row: Row) => unknown) {
      const id = idOf(row);
      const now = {
        queryKey: [...key, 'row', id],
        queryFn: async () => (await readRows([id])).get(id) ?? null,
      };
      return expectUnchanged(now, rows.find((one) => idOf(one) === id) ?? row, (one) => one && part(one));
    },
    /** For `useSelection`: counts the operator's own loads. While the list is paused, none of them is on the screen. */
    turn: paused ? -1 : turn,
    filters,
    /** Loads a page; without a number the same one again. */
    open,
    resize: (size: number) => begin({ page: 1, size }),
    change(changes: Partial<F>) {
      const all = (names: (keyof F)[]) => Object.keys(changes).every((name) => names.includes(name));
      if (all(wait)) setState((now) => ({ ...now, filters: { ...now.filters, ...changes } }));
      else begin({ filters: changes, page: all([...wait, ...keepPage]) ? undefined : 1 });
    },
  };
}
