import { type ReactNode, useEffect, useRef, useState } from 'react';

const STEP = 50;

interface GrowingListProps<Item> {
  items: readonly Item[];
  /** The place of an entry that has to be there, wherever the reader is. */
  reach?: number;
  children: (items: readonly Item[]) => ReactNode;
}

/** Draws a list of thousands only as far as somebody reads it. */
export function GrowingList<Item>({ items, reach = 0, children }: GrowingListProps<Item>) {
  const end = useRef<HTMLDivElement>(null);
  const [read, setRead] = useState(0);
  const drawn = Math.max(read, reach) + STEP;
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
      {hasMore && <div ref={end} aria-hidden="true" className="h-px" />}
    </>
  );
}
