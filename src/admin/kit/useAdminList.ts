import { useQuery } from '@tanstack/react-query';
import { useCallback, useId, useLayoutEffect, useRef, useState } from 'react';
import type { Envelope } from '../../core/api/client';
import { recordsIn, withoutNulls } from '../../core/records';
import { useLastKnown } from '../../core/ui/useLastKnown';
import { useFailedLoad } from './useFailedLoad';

/** One page of a list as the server gives it. Where it names no total, a full page promises another. */
interface Answer<Row, Stats> {
  rows?: Row[];
  /** The page that these rows are; without it, the one that was asked for. */
  page?: number;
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

const pagesOf = ({ total, totalPages }: Answer<unknown, unknown>, limit: number) =>
  totalPages ?? (total === undefined ? undefined : Math.ceil(total / limit));

/**
 * The rows of a list page with its filters and its place in the list. The newest request wins, and a failed one leaves
 * the old rows.
 */
export function useAdminList<Data, Row, Stats, F extends Filters>(options: ListOptions<Data, Row, Stats, F>) {
  const { load, read, keepPage = [], wait = [], paused, failed } = options;
  // Every turn is one load: with the page and the filters as they stand when it begins.
  const [{ turn, page, size, filters }, setState] = useState({
    turn: 0,
    page: 1,
    size: options.limit,
    filters: options.filters,
  });
  const key = ['console list', useId()];
  // The filters of the last answer.
  const filtered = useRef<F>(undefined);
  const query = useQuery({
    queryKey: [...key, turn],
    enabled: !paused,
    queryFn: async () => {
      const isSet = ([, value]: [string, unknown]) => value !== '';
      const set = Object.fromEntries(Object.entries(filters).filter(isSet)) as Partial<F>;
      async function loadPage(page: number) {
        const { data } = await load({ page, limit, ...set });
        const found = read(data);
        return { page, ...found, rows: recordsIn<Row & object>(withoutNulls(found.rows)), filters };
      }
      const found = await loadPage(page);
      // With its last row a page goes. One that a filter leaves without rows stays, where the filter keeps the page.
      const last = Math.max(1, pagesOf(found, limit) ?? page);
      const hasGone = found.rows.length === 0 && page > last && filtered.current === filters;
      filtered.current = filters;
      return hasGone ? loadPage(last) : found;
    },
  });
  const answer = useLastKnown(query.data);
  const stats = useLastKnown(query.data?.stats ?? undefined);
  const { rows = [], total } = answer ?? {};
  const limit = size ?? answer?.limit ?? 20;
  const pages = answer && pagesOf(answer, limit);

  // Once a load has ended, the place in the list is that of the rows on the screen.
  const shown = answer?.page;
  useLayoutEffect(() => {
    if (query.isFetching) return;
    // Where other filters failed to load, the next try is for their page.
    const isOthers = (now: F) => query.isError && filtered.current !== now;
    setState((now) => ({ ...now, page: (!isOthers(now.filters) && shown) || now.page }));
  }, [query.isFetching, query.isError, shown]);

  useFailedLoad(query.error, (error) => failed?.(error));

  const open = useCallback(
    (number?: number) => setState((now) => ({ ...now, turn: now.turn + 1, page: number ?? now.page })),
    [],
  );

  return {
    rows,
    stats,
    total: total ?? 0,
    page,
    pages,
    limit,
    hasNext: pages === undefined ? rows.length >= limit : page < pages,
    loading: query.isFetching,
    /** The page's very first load goes on: later ones, a second try among them, leave the filters in sight. */
    opening: turn === 0 && query.isLoading && query.errorUpdateCount === 0,
    /** For `FirstLoadFailure`: no load has succeeded yet. */
    isLoadingError: query.isError && !answer,
    /** The last load failed, and the rows are still those of other filters. */
    isOutdated: query.isError && !!answer && answer.filters !== filters,
    refetch: query.refetch,
    /** For the `reloads` of an action: loads the page that is shown again. */
    key,
    /** For `useSelection`: counts the operator's own loads. While the list is paused, none of them is on the screen. */
    turn: paused ? -1 : turn,
    filters,
    /** Loads a page; without a number the same one again. */
    open,
    resize: (limit: number) => setState((now) => ({ ...now, turn: now.turn + 1, page: 1, size: limit })),
    change(changes: Partial<F>) {
      const all = (names: (keyof F)[]) => Object.keys(changes).every((name) => names.includes(name));
      setState((now) => ({
        ...now,
        turn: all(wait) ? now.turn : now.turn + 1,
        page: all([...wait, ...keepPage]) ? now.page : 1,
        filters: { ...now.filters, ...changes },
      }));
    },
  };
}
