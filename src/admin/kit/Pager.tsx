/*
 * Draws a row with a step back, the caller's position text and a step forward. It keeps no page of
 * its own: a press hands the neighbouring number to `list.open`, and the list decides what is
 * shown next.
 */
import { Button } from '../../core/ui/Button';

interface PagerProps {
  /**
   * Pages count from 1, where the way back is disabled. The end is known from `hasNext` alone, so
   * no total is needed.
   */
  list: { page: number; hasNext: boolean; open: (page: number) => void };
  /** Where the reader is: "2 / 7". */
  position: string;
  /** What stands at the left: the number of all rows. */
  note?: string;
  previous?: string;
  next?: string;
}

export function Pager({ list, position, note, previous = '上一页', next = '下一页' }: PagerProps) {
  const { page, hasNext, open } = list;
  return (
    <nav
      aria-label="分页"
      className="flex flex-wrap items-center justify-end gap-3 border-t border-kv-line px-4 py-2.5 text-[13px] text-kv-muted"
    >
      {note && <span className="mr-auto">{note}</span>}
      <Button variant="outline" size="sm" disabled={page <= 1} onClick={() => open(page - 1)}>
        {previous}
      </Button>
      <span className="tabular-nums">{position}</span>
      <Button variant="outline" size="sm" disabled={!hasNext} onClick={() => open(page + 1)}>
        {next}
      </Button>
    </nav>
  );
}
