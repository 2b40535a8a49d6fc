import { hashKey, type QueryKey, useQuery } from '@tanstack/react-query';
import { useCallback, useState } from 'react';
import { useLastKnown } from './useLastKnown';

export interface Page<Row> {
  rows: readonly Row[];
  /** Of the whole list. */
  total?: number | undefined;
  /** How many there are, where the server counts them itself. */
  pages?: number | undefined;
  /** It stays open also where the list is shorter. */
  stays?: boolean;
}

interface PagesOptions<Row, More> {
  /** That of all pages together. Another key is another list, which begins with its first page. */
  queryKey: QueryKey;
  /** Where it takes the signal, a load that no screen waits for any more is broken off. */
  load: (page: number, context: { signal: AbortSignal }) => Promise<Page<Row> & More>;
  /** How many rows a page has, where the server counts only those. */
  size?: number;
  enabled?: boolean;
  /** A new one loads the page anew, and what came before is no longer its rows. */
  round?: number;
}

/** A page of a list, and the way to the others. Should it vanish, the last one that there is opens. */
export function usePages<Row, More = unknown>({
  queryKey,
  load,
  size = Number.POSITIVE_INFINITY,
  enabled = true,
  round = 0,
}: PagesOptions<Row, More>) {
  const list = hashKey(queryKey);
  const { page, open } = usePlace(list);
  const source = {
    queryKey: [...queryKey, round, page],
    queryFn: async (context: { signal: AbortSignal }) => ({ ...(await load(page, context)), list }),
  };
  const { data, isFetching, error, refetch } = useQuery({ ...source, enabled });
  const countPages = ({ pages, total = 0 }: Page<Row>) => Math.max(1, pages ?? Math.ceil(total / size));
  const isGone = data !== undefined && !isFetching && !data.stays && page > countPages(data);
  if (isGone) open(countPages(data));
  const last = useLastKnown(isGone ? undefined : data);
  const known = last?.list === list ? last : undefined;
  const pages = known ? countPages(known) : 1;
  return {
    page,
    pages,
    total: known?.total,
    /** Those of this page, as soon as they are here. */
    rows: data?.rows,
    /** The page that came last, for lists that stay while the next one is on its way. */
    shown: known,
    /** Of the latest load; older rows of the page stay. */
    error,
    isFetching,
    refetch,
    open,
    /** For `expectUnchanged`. */
    source,
    /** For the `Pager`. */
    turns: { busy: !data && isFetching, ...turnsFrom(page, pages, open) },
  };
}

/** A list that is here already, page by page. */
export function useSlices<Row>(all: readonly Row[], size: number) {
  const [wanted, open] = useState(1);
  const pages = Math.max(1, Math.ceil(all.length / size));
  const page = Math.min(wanted, pages);
  const rows = all.slice((page - 1) * size, page * size);
  return { page, pages, rows, turns: turnsFrom(page, pages, open) };
}

function usePlace(list: string) {
  const [place, setPlace] = useState({ list, page: 1 });
  const open = useCallback((page: number) => setPlace({ list, page }), [list]);
  // Whoever comes back to a list begins with its first page again.
  if (place.list !== list) open(1);
  return { page: place.list === list ? place.page : 1, open };
}

const turnsFrom = (page: number, pages: number, open: (page: number) => void) => ({
  onPrevious: page > 1 && (() => open(page - 1)),
  onNext: page < pages && (() => open(page + 1)),
});
