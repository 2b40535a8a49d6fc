import type { ReactNode } from 'react';
import { drawEach } from '../../core/ui/Boundary';
import { emptyText } from '../kit/emptyText';
import { LoadingCover } from '../kit/LoadingCover';

interface CommunityListProps<Row> {
  list: { rows: Row[]; loading: boolean; isLoadingError: boolean };
  empty: string;
  /** What stands left, and the buttons at the right. */
  children: (row: Row) => [content: ReactNode, buttons: ReactNode];
}

/** Records that are read rather than compared: each with its text on several lines. */
export function CommunityList<Row extends { id: number | string }>({
  list,
  empty,
  children,
}: CommunityListProps<Row>) {
  const note = list.rows.length === 0 && (list.loading ? '加载中...' : emptyText(list, empty));
  return (
    <section className="rounded-2xl border border-kv-line bg-white">
      {note ? (
        <p role="status" className="p-8 text-center text-sm text-kv-muted">
          {note}
        </p>
      ) : (
        // The list keeps its height, and the reader the place in it.
        <LoadingCover loading={list.loading}>
          <ul className="divide-y divide-kv-hair">
            {drawEach(list.rows, (row) => {
              const [content, buttons] = children(row);
              return (
                <li
                  key={row.id}
                  className="flex flex-col gap-3 p-4 sm:flex-row sm:items-start sm:gap-6 sm:px-5"
                >
                  <div className="flex min-w-0 flex-1 flex-col gap-1.5 text-sm wrap-anywhere">{content}</div>
                  <div className="shrink-0 empty:hidden">{buttons}</div>
                </li>
              );
            })}
          </ul>
        </LoadingCover>
      )}
    </section>
  );
}

/** The small grey facts under a record. */
export const Facts = ({ of }: { of: ReactNode[] }) => (
  <p className="flex flex-wrap gap-x-4 gap-y-1 text-[13px] text-kv-muted">
    {of.map((fact, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: the facts of a record keep their order
      <span key={index}>{fact}</span>
    ))}
  </p>
);
