import { type QueryKey, queryOptions, useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { readNow } from '../core/api/queries';
import { useLastKnown } from '../core/ui/useLastKnown';

export interface Page<Row> {
  rows: readonly Row[];
  /** Of the whole list. */
  total: number;
}

interface PagesOptions<Row> {
  /** That of all pages together. */
  queryKey: QueryKey;
  size: number;
  load: (page: number, signal: AbortSignal) => Promise<Page<Row>>;
  enabled: boolean;
}

/** A page of a list, and the way to the others. Should it vanish, the last one that there is opens. */
export function usePages<Row>({ queryKey, size, load, enabled }: PagesOptions<Row>) {
  const [page, open] = useState(1);
  const query = (page: number) =>
    queryOptions({ queryKey: [...queryKey, page], queryFn: ({ signal }) => load(page, signal) });
  const { data, isError, refetch } = useQuery({ ...query(page), enabled });
  const total = useLastKnown(data)?.total ?? 0;
  const pages = Math.max(1, Math.ceil(total / size));
  if (page > pages) open(pages);
  return {
    page,
    pages,
    total,
    /** Those of this page, as soon as they are here. */
    rows: data?.rows,
    /** The latest load failed; older rows of the page stay. */
    isError,
    refetch,
    /** The rows of some pages as they are now. */
    async readNow(...wanted: number[]) {
      const pages = await Promise.all(wanted.map((page) => readNow(query(page))));
      return pages.flatMap(({ rows }) => rows);
    },
    /** For the `Pager`. */
    turns: {
      busy: !data && !isError,
      onPrevious: page > 1 && (() => open(page - 1)),
      onNext: page < pages && (() => open(page + 1)),
    },
  };
}

export type Pages<Row> = ReturnType<typeof usePages<Row>>;
