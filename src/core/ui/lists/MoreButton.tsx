import type { ComponentProps, ReactNode, RefObject } from 'react';
import { Button } from '../controls/Button';
import { goOnAt } from '../focus/goOnAt';

interface MoreButtonProps extends Pick<ComponentProps<typeof Button>, 'variant' | 'className'> {
  /** An infinite query. */
  list: {
    hasNextPage: boolean;
    isFetchingNextPage: boolean;
    fetchNextPage: () => Promise<{ isFetchNextPageError: boolean }>;
  };
  /** Where its rows stand. */
  rows: RefObject<HTMLElement | null>;
  /** Tells that they could not be loaded, where the screen doesn't say so by itself. */
  failed?: () => void;
  /** What it reads while they load. */
  busyText?: string;
  children: ReactNode;
}

/** Loads the next rows of a list that grows, and leads the keyboard on to the first of them. */
export function MoreButton({
  list,
  rows,
  failed,
  busyText = 'Loading...',
  children,
  ...look
}: MoreButtonProps) {
  const { hasNextPage, isFetchingNextPage: busy, fetchNextPage } = list;

  async function load() {
    const place = rows.current?.children.length ?? 0;
    const { isFetchNextPageError } = await fetchNextPage();
    if (isFetchNextPageError) failed?.();
    else goOnAt(rows, place);
  }

  if (!hasNextPage) return null;
  return (
    <Button variant="secondary" loading={busy} disabled={busy} onClick={load} {...look}>
      {busy ? busyText : children}
    </Button>
  );
}
