import { memo, useEffect, useRef } from 'react';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';

interface NumberedPagerProps {
  list: { page: number; total: number | undefined; limit: number; open: (page: number) => void };
}

/** A button for each page, where there is more than one. Hundreds of them are one row that scrolls. */
export const NumberedPager = ({ list: { page, total = 0, limit, open } }: NumberedPagerProps) => (
  <PageButtons page={page} pages={Math.ceil(total / limit)} open={open} />
);

interface PageButtonsProps {
  page: number;
  pages: number;
  open: (page: number) => void;
}

/** Drawn anew only when the place in the list is another one, and not with each letter of a search. */
const PageButtons = memo(({ page, pages, open }: PageButtonsProps) => {
  const row = useRef<HTMLElement>(null);

  useEffect(() => {
    const button = row.current?.querySelectorAll('button')[page - 1];
    if (!row.current || !button) return;
    row.current.scrollLeft = button.offsetLeft - (row.current.clientWidth - button.offsetWidth) / 2;
  }, [page]);

  if (pages <= 1) return null;
  return (
    <nav
      ref={row}
      aria-label="分页"
      className="kovalo-wide relative rounded-b-2xl border-t border-kv-line px-4 py-2.5"
    >
      <div className="mx-auto flex w-fit gap-1.5">
        {Array.from({ length: pages }, (_, index) => index + 1).map((number) => (
          <button
            key={number}
            type="button"
            aria-current={number === page ? 'page' : undefined}
            onClick={() => open(number)}
            className={mergeClasses(
              'h-9 min-w-9 shrink-0 rounded-xl px-2 text-[13px] tabular-nums pointer-coarse:h-10 pointer-coarse:min-w-10',
              number === page ? 'bg-kv-ink text-white' : 'text-kv-body hover:bg-kv-chip',
            )}
          >
            {number}
          </button>
        ))}
      </div>
    </nav>
  );
});
