import { memo, useEffect, useRef } from 'react';
import { continues, type ListRow, type RowViews } from './rowViews';

interface RowBlockProps {
  rows: readonly ListRow[];
  /** The last row of the block above. */
  above: ListRow | undefined;
  views: RowViews;
}

/** A part of the message list. While it is out of sight, the browser lays nothing of it out. */
export const RowBlock = memo(function RowBlock({ rows, above, views }: RowBlockProps) {
  const block = useRef<HTMLDivElement>(null);

  // Laid out once, the block keeps its height when it is skipped, and the scroll bar stays true.
  useEffect(() => {
    let frame = requestAnimationFrame(() => {
      frame = requestAnimationFrame(() => {
        if (block.current) block.current.style.contentVisibility = 'auto';
      });
    });
    return () => cancelAnimationFrame(frame);
  }, []);

  return (
    <div ref={block} className="px-4 [contain-intrinsic-size:auto_600px] md:px-6">
      {rows.map((row, index) => {
        const View = views[row.kind];
        const isContinued = continues(row, index ? rows[index - 1] : above);
        return View && <Row key={row.key} View={View} row={row} continued={isContinued} />;
      })}
    </div>
  );
});

interface RowProps {
  View: RowViews[string];
  row: ListRow;
  continued: boolean;
}

/** Draws a row again only when it is another one. */
const Row = memo(function Row({ View, row, continued }: RowProps) {
  return <View row={row as never} continued={continued} />;
});
