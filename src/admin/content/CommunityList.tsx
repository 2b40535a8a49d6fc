import type { ReactNode } from 'react';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Loaded } from '../kit/Loaded';
import { LoadingCover } from '../kit/LoadingCover';
import { RowPlaces } from '../kit/RowPlaces';

interface CommunityListProps<Row> {
  list: { data: Row[] | undefined; isFetching: boolean; error: unknown; refetch: () => unknown };
  empty: string;
  /** What stands left, and the buttons at the right. */
  children: (row: Row) => [content: ReactNode, buttons: ReactNode];
}

/** Records that are read rather than compared: each with its text on several lines. */
export const CommunityList = <Row extends { id: number | string }>({
  list,
  empty,
  children,
}: CommunityListProps<Row>) => (
  <RowPlaces className="rounded-2xl border border-kv-line bg-white">
    <Loaded of={list}>
      {(rows) =>
        rows.length === 0 ? (
          <p className="p-8 text-center text-sm text-kv-muted">{empty}</p>
        ) : (
          // The list keeps its height, and the reader the place in it.
          <LoadingCover loading={list.isFetching}>
            <ul className="divide-y divide-kv-hair">
              {drawEach(rows, (row) => {
                const [content, buttons] = children(row);
                return (
                  <li
                    key={row.id}
                    className="flex flex-col gap-3 p-4 sm:flex-row sm:items-start sm:gap-6 sm:px-5"
                  >
                    <div className="flex min-w-0 flex-1 flex-col gap-1.5 text-sm wrap-anywhere">
                      {content}
                    </div>
                    {/* Rows are of many heights: what a second press hits is where the last buttons were. */}
                    <div data-key={row.id} className="shrink-0 empty:hidden">
                      {buttons}
                    </div>
                  </li>
                );
              })}
            </ul>
          </LoadingCover>
        )
      }
    </Loaded>
  </RowPlaces>
);

/** The small grey facts under a record. */
export const Facts = ({ of }: { of: ReactNode[] }) => (
  <p className="flex flex-wrap gap-x-4 gap-y-1 text-[13px] text-kv-muted">
    {of.map((fact, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: the facts of a record keep their order
      <span key={index}>{fact}</span>
    ))}
  </p>
);
