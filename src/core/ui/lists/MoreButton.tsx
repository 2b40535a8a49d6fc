import type { ComponentProps, ReactNode, RefObject } from 'react';
import { Button } from '../controls/Button';
import { goOnAfter } from '../focus/goOnAfter';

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
export async function loadMore({ list, rows, failed }: Pick<MoreButtonProps, 'list' | 'rows' | 'failed'>) {
  const goOn = goOnAfter(rows);
  const { isFetchNextPageError } = await list.fetchNextPage();
  if (isFetchNextPageError) failed?.();
  else goOn();
}

/** Asks for the next rows of a list, as long as there are further ones. */
export function MoreButton({
  list,
  rows,
  failed,
  busyText = 'Loading...',
  children,
  ...look
}: MoreButtonProps) {
  const { hasNextPage, isFetchingNextPage: busy } = list;
  if (!hasNextPage) return null;
  return (
    <Button
      variant="secondary"
      loading={busy}
      disabled={busy}
      onClick={() => loadMore({ list, rows, failed })}
      {...look}
    >
      {busy ? busyText : children}
    </Button>
  );
}
