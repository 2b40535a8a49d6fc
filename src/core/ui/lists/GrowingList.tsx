import { type ReactNode, useEffect, useRef, useState } from 'react';

interface GrowingListProps<Item> {
  items: readonly Item[];
  /** The place of an entry that has to be there, wherever the reader is. */
  reach?: number;
  /** How many more are drawn at a time. */
  step?: number;
  children: (items: readonly Item[]) => ReactNode;
}

/** Draws a list of thousands only as far as somebody reads it. */
export function GrowingList<Item>({ items, reach = 0, step = 50, children }: GrowingListProps<Item>) {
  const end = useRef<HTMLDivElement>(null);
  const [read, setRead] = useState(0);
  const drawn = Math.max(read, reach) + step;
  const hasMore = drawn < items.length;
  useEffect(() => {
    if (!hasMore || !end.current) return;
    const observer = new IntersectionObserver(([sight]) => sight?.isIntersecting && setRead(drawn));
    observer.observe(end.current);
    return () => observer.disconnect();
  }, [drawn, hasMore]);
  return (
    <>
      {children(hasMore ? items.slice(0, drawn) : items)}
      {/* It reaches far up beside the last entries, so that the next ones are there before the reader or the keyboard. */}
      {hasMore && (
        <div
          ref={end}
          aria-hidden="true"
          className="pointer-events-none sticky left-0 -mt-96 h-96 w-px shrink-0"
        />
      )}
    </>
  );
}
