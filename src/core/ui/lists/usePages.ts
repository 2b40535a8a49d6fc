import { type QueryKey, useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { useLastKnown } from './useLastKnown';

export interface Page<Row> {
  rows: readonly Row[];
  /** Of the whole list. */
  total: number;
}

interface PagesOptions<Row, More> {
  /** That of all pages together. */
  queryKey: QueryKey;
  size: number;
  load: (page: number, signal: AbortSignal) => Promise<Page<Row> & More>;
  enabled?: boolean;
}

/** A page of a list, and the way to the others. Should it vanish, the last one that there is opens. */
export function usePages<Row, More = unknown>({
  queryKey,
  size,
  load,
  enabled = true,
}: PagesOptions<Row, More>) {
  const [page, open] = useState(1);
  const { data, isError, refetch } = useQuery({
    queryKey: [...queryKey, page],
    queryFn: ({ signal }) => load(page, signal),
    enabled,
  });
  const total = useLastKnown(data)?.total ?? 0;
  const pages = Math.max(1, Math.ceil(total / size));
  const isGone = page > pages;
  if (isGone) open(pages);
  return {
    page,
    pages,
    total,
    /** Those of this page, as soon as they are here. */
    rows: data?.rows,
    /** The page that came last, for lists that stay while the next one is on its way. */
    shown: useLastKnown(isGone ? undefined : data),
    /** The latest load failed; older rows of the page stay. */
    isError,
    refetch,
    /** For the `Pager`. */
    turns: {
      busy: !data && !isError,
      onPrevious: page > 1 && (() => open(page - 1)),
      onNext: page < pages && (() => open(page + 1)),
    },
  };
}
