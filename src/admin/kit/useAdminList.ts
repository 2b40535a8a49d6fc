import { useQuery } from '@tanstack/react-query';
import { useCallback, useId, useState } from 'react';
import type { Envelope } from '../../core/api/client';
import { expectUnchanged } from '../../core/api/queries';
import { recordsIn, withoutNulls } from '../../core/records';
import { useLastKnown } from '../../core/ui/lists/useLastKnown';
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

/** One page that came, with the turn and the filters that it belongs to. */
type Page<Row, Stats, F> = Answer<Row, Stats> & { rows: Row[]; page: number; turn: number; filters: F };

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
 * The rows of a list page with its filters and its place in the list. The newest request wins. Rows of other filters are
 * none, and so are those of a list that could not be loaded.
 */
export function useAdminList<Data, Row, Stats, F extends Filters>(options: ListOptions<Data, Row, Stats, F>) {
  const { load, read, keepPage = [], wait = [], paused, failed } = options;
  // Every turn is one load: with the page and the filters as they stand when it begins (`asked`).
  const [{ turn, asked, filters, ...wanted }, setState] = useState({
    turn: 0,
    asked: options.filters,
    filters: options.filters,
    page: 1,
    size: options.limit,
  });
  const key = ['console list', useId()];
  const source = {
    queryKey: [...key, turn],
    queryFn: async (): Promise<Page<Row, Stats, F>> => {
      const isSet = ([, value]: [string, unknown]) => value !== '';
      const set = Object.fromEntries(Object.entries(filters).filter(isSet)) as Partial<F>;
      async function loadPage(page: number): Promise<Page<Row, Stats, F>> {
        const { data } = await load({ page, limit, ...set });
        const found = read(data);
        return { page, ...found, rows: recordsIn<Row & object>(withoutNulls(found.rows)), turn, filters };
      }
      const found = await loadPage(page);
      // With its last row a page goes. One that a filter leaves without rows stays, where the filter keeps the page.
      const last = Math.max(1, pagesOf(found, limit) ?? page);
      return found.rows.length === 0 && page > last && isCurrent ? loadPage(last) : found;
    },
  };
  const query = useQuery({ ...source, enabled: !paused });
  const known = useLastKnown(query.data);
  const isCurrent = known?.turn === turn || known?.filters === asked;
  const answer = isCurrent && !query.isError ? known : undefined;
  // A count that an answer leaves out isn't unknown.
  const stats = useLastKnown(query.data?.stats ?? undefined) ?? (known && ({} as Stats & object));
  const limit = wanted.size ?? known?.limit ?? 20;
  const pages = answer && pagesOf(answer, limit);
  const page = query.data?.page ?? wanted.page;
  const rows = answer?.rows ?? [];

  useFailedLoad(query.error, (error) => failed?.(error));

  const begin = useCallback(
    ({ filters: changes, page, size }: { page?: number; size?: number; filters?: Partial<F> }) =>
      setState((now) => {
        const filters = changes ? { ...now.filters, ...changes } : now.filters;
        const place = { page: page ?? now.page, size: size ?? now.size };
        return { ...now, ...place, filters, asked: filters, turn: now.turn + 1 };
      }),
    [],
  );
  const open = useCallback((page?: number) => begin({ page }), [begin]);

  return {
    rows,
    /** With the next three the list passes for a query. Nothing stands here as long as nobody knows the rows. */
    data: answer?.rows,
    isFetching: query.isFetching,
    error: query.error,
    refetch: query.refetch,
    /** Unknown like the rows: before the first answer, after a load that failed, and while other filters load. */
    stats: answer && stats,
    total: answer && (answer.total ?? 0),
    page,
    pages,
    limit,
    hasNext: pages === undefined ? rows.length >= limit : page < pages,
    /** For the `reloads` of an action: loads the page that is shown again. */
    key,
    /**
     * For a decision that would replace another one: it goes out only if this part of the rows, read just before, is
     * still as on the screen.
     */
    expect: (part: (rows: Row[]) => unknown) => expectUnchanged(source, answer, ({ rows }) => part(rows)),
    /** For `useSelection`: counts the operator's own loads. While the list is paused, none of them is on the screen. */
    turn: paused ? -1 : turn,
    filters,
    /** Loads a page; without a number the same one again. */
    open,
    resize: (size: number) => begin({ page: 1, size }),
    change(changes: Partial<F>) {
      const all = (names: (keyof F)[]) => Object.keys(changes).every((name) => names.includes(name));
      if (all(wait)) setState((now) => ({ ...now, filters: { ...now.filters, ...changes } }));
      else begin({ filters: changes, page: all([...wait, ...keepPage]) ? page : 1 });
    },
  };
}
