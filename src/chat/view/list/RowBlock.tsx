import { memo, startTransition, useEffect, useRef, useState } from 'react';
import { Boundary } from '../../../core/ui/controls/Boundary';
import { useChatText } from '../openChat';
import type { ListPlace } from './listPlace';
import { continues, type RowViews } from './rowViews';
import type { ListRow } from './timeline';

interface RowBlockProps {
  rows: readonly ListRow[];
  /** The last row of the block above. */
  above: ListRow | undefined;
  views: RowViews;
  place: ListPlace;
}

/** Until a block has been drawn, its height is a guess. */
const ROW_PX = 96;

/** A part of the message list. Far from what is being read, only its height is left of it. */
export const RowBlock = memo(function RowBlock({ rows, above, views, place }: RowBlockProps) {
  const block = useRef<HTMLDivElement>(null);
  // Whoever reads at the end sees new blocks at once; older ones come above, out of sight.
  const [startsDrawn] = useState(place.isFollowing);
  const [gap, setGap] = useState(startsDrawn ? undefined : rows.length * ROW_PX);

  useEffect(() => {
    const draw = (height: number | undefined, isInView = false) => {
      if (isInView) setGap(height);
      // There is time until the reader gets here: drawing in small steps doesn't disturb the scrolling.
      else startTransition(() => setGap(height));
    };
    return block.current ? place.addBlock(block.current, startsDrawn, draw) : undefined;
  }, [place, startsDrawn]);

  return (
    <div
      ref={block}
      style={{ height: gap }}
      className="px-4 contain-layout *:scroll-my-2 *:rounded-2xl md:px-6"
    >
      {gap === undefined &&
        rows.map((row, index) => {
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
  const t = useChatText();
  const broken = t('This entry can’t be shown.', '此条内容无法显示。');
  return (
    <Boundary of={row} fallback={<p className="py-2 text-center text-[13px] text-kv-muted">{broken}</p>}>
      <View row={row as never} continued={continued} />
    </Boundary>
  );
});
