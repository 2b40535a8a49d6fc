import { memo, type ReactNode, useCallback } from 'react';
import { Boundary } from '../../core/ui/controls/Boundary';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { ScrollArea } from '../../core/ui/controls/ScrollArea';
import { GrowingList } from '../../core/ui/lists/GrowingList';
import { useLastKnown } from '../../core/ui/lists/useLastKnown';
import { useConsoleText } from './consoleLanguage';
import { FailedLoad } from './FailedLoad';
import { RowPlaces } from './RowPlaces';
import type { Id, Selection } from './useSelection';
import { WaitingLine } from './WaitingLine';

export interface Column<Row> {
  head: string;
  cell: (row: Row) => ReactNode;
  /** A figure stands at the right. */
  figure?: boolean;
  /** A text that is shown whole, on several lines; others are cut at one. */
  whole?: boolean;
}

interface TableProps<Row> {
  columns: Column<Row>[];
  rows: Row[];
  /** What tells the rows apart; needed where they have no `id`. */
  rowKey?: (row: Row, index: number) => Id;
  /** What stands in place of rows when there are none. */
  empty?: string;
  /** Its rows are forms: where there is little room their cells stand below one another, and nothing is out of sight. */
  stacked?: boolean;
  /** Adds a column of boxes. */
  selection?: Selection;
}

interface AdminTableProps<Row> extends Omit<TableProps<Row>, 'rows'> {
  /** The list or query that has the rows. While it loads a line stands in place of them, and then maybe its failure. */
  of?: {
    data: Row[] | undefined;
    isFetching: boolean;
    error: unknown;
    refetch: () => unknown;
    page?: number;
  };
  /** Rows that are there already. */
  rows?: Row[];
  /**
   * What stays in sight meanwhile: the headings, with the room that the rows take, so that the pager stays where it is;
   * or the rows as well, which are out of use until then.
   */
  keeps?: 'headings' | 'rows';
  /** What the line says, where the page has a text of its own. */
  waiting?: string;
  /** Only some rows high: the page shows more than this list. */
  low?: boolean;
  /** What stands under the table: its pager. */
  children?: ReactNode;
}

export function AdminTable<Row extends object>({
  of,
  rows = of?.data ?? [],
  keeps,
  waiting,
  low,
  children,
  ...table
}: AdminTableProps<Row>) {
  const isLoading = of?.isFetching ?? false;
  const kept = rows.length > 0 ? keeps : undefined;
  const isCovered = isLoading && !kept;
  const page = useLastKnown(isLoading ? undefined : of?.page);
  return (
    <RowPlaces
      aria-busy={isLoading}
      className={mergeClasses(
        'group relative rounded-2xl border border-kv-line bg-white [&>.kovalo-wide:has(+div:empty)]:rounded-b-2xl',
        low && '[&>.kovalo-wide]:max-h-64',
      )}
    >
      {of?.error && !isLoading ? (
        <FailedLoad of={of} />
      ) : (
        <>
          {!isCovered && (
            <Table
              {...table}
              page={page}
              rows={rows}
              isLoading={isLoading}
              hidesRows={isLoading && kept === 'headings'}
            />
          )}
          {isLoading && kept !== 'rows' && (
            <WaitingLine className={kept ? 'absolute inset-x-0 top-9' : 'min-h-[60vh]'}>
              {waiting}
            </WaitingLine>
          )}
          {/* Out of sight while its next page loads, but there: a pager that went would take the focus with it. */}
          <div className={isCovered ? 'pointer-events-none opacity-0' : undefined}>
            {(!of || of.data) && children}
          </div>
        </>
      )}
    </RowPlaces>
  );
}

const edge = 'px-2.5 py-2 first:pl-4 last:pr-4';

/** Stays in sight while the table scrolls sideways, and then has a shadow. */
const fixed =
  'sticky left-0 max-sm:max-w-36 group-data-scrolled/box:shadow-[6px_0_8px_-6px_rgb(7_17_38/0.2)]';

/** The buttons at the end of the rows stay in sight as well, where there is room for them. */
const fixedAtEnd =
  'sm:sticky sm:group-data-actions/box:right-0 sm:group-data-actions/box:group-data-more/box:shadow-[-6px_0_8px_-6px_rgb(7_17_38/0.2)]';

/** On a tablet they take little of its width, and stand on several lines. */
const buttonsAtEnd =
  'flex-wrap gap-1.5 in-[.text-right]:justify-end sm:max-lg:*:mr-0 sm:max-lg:has-[:is(a,button)]:flex sm:max-lg:has-[:is(a,button)]:w-max sm:max-lg:has-[:is(a,button)]:max-w-27';

/** There a first column is narrow, and what it names is read on several lines. */
const onPhone = 'max-sm:w-max max-sm:max-w-29 max-sm:wrap-anywhere max-sm:whitespace-normal';

/** Each cell after its heading. */
const stackedWhereNarrow =
  'max-xl:block max-xl:[&_thead]:hidden max-xl:[&_tbody]:block max-xl:[&_tr]:block max-xl:[&_tr]:border-b max-xl:[&_tr]:border-kv-line max-xl:[&_tr]:py-2 max-xl:[&_td]:relative max-xl:[&_td]:block max-xl:[&_td]:max-w-none max-xl:[&_td]:whitespace-normal max-xl:[&_td]:border-0 max-xl:[&_td]:py-1 max-xl:[&_td]:pl-20! max-xl:[&_select]:max-w-full max-xl:[&_td]:before:absolute max-xl:[&_td]:before:inset-y-0 max-xl:[&_td]:before:left-4 max-xl:[&_td]:before:flex max-xl:[&_td]:before:items-center max-xl:[&_td]:before:text-kv-muted max-xl:[&_td]:before:content-[attr(data-head)]';

/** Wider than its box, for fingers. */
const boxCell = '-my-3 -mr-1 -ml-3 flex size-10 items-center justify-center';

function Table<Row extends object>({
  columns,
  rows,
  rowKey = (row) => (row as { id: Id }).id,
  empty,
  stacked,
  selection,
  page,
  isLoading,
  hidesRows,
}: TableProps<Row> & { page: number | undefined; isLoading: boolean; hidesRows: boolean }) {
  const t = useConsoleText();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the next page is read from its first row
  const box = useCallback(
    (box: HTMLElement | null) => {
      if (box) box.scrollTop = 0;
      return watchEdges(box);
    },
    [page],
  );
  const hasWholeTexts = columns.some(({ whole }) => whole);
  const first = selection ? `${fixed} left-10` : fixed;
  const look = (column: Column<Row>) =>
    mergeClasses(
      edge,
      column.figure && 'text-right tabular-nums',
      column.whole ? 'min-w-48 break-words whitespace-normal max-sm:first:min-w-44' : 'max-w-80 truncate',
      column === columns[0] && first,
      column === columns.at(-1) && fixedAtEnd,
    );

  function drawRow(row: Row, position: number) {
    const key = rowKey(row, position);
    const isTicked = selection?.ids.includes(key);
    // What stays in sight covers what scrolls below it, in the colour of its row.
    const cover = `z-1 ${isTicked ? 'bg-kv-accent-bg' : 'bg-white group-hover/row:bg-kv-soft'}`;
    return (
      <tr
        // Forms move only as the operator moves them.
        data-key={stacked ? undefined : key}
        className={`group/row ${isTicked ? 'bg-kv-accent-bg' : 'hover:bg-kv-soft'}`}
      >
        {selection && (
          <td className={mergeClasses('sticky left-0 w-10 py-2 pl-4', cover)}>
            <label className={boxCell}>
              <input
                type="checkbox"
                aria-label={`选择 ${key}`}
                checked={isTicked}
                onChange={() => selection.toggle(key)}
              />
            </label>
          </td>
        )}
        {columns.map((column, index) => {
          const isLast = index === columns.length - 1;
          const inner = index === 0 ? !column.whole && onPhone : isLast && buttonsAtEnd;
          return (
            <td
              // biome-ignore lint/suspicious/noArrayIndexKey: two columns may have the same heading
              key={index}
              data-head={column.head}
              className={`${look(column)} ${index === 0 || isLast ? cover : ''}`}
            >
              {inner ? <div className={inner}>{column.cell(row)}</div> : column.cell(row)}
            </td>
          );
        })}
      </tr>
    );
  }

  const brokenRow = (
    <tr>
      <td colSpan={columns.length + 1} className={`${edge} text-kv-muted`}>
        {t('This entry can’t be shown.', '此条记录无法显示。')}
      </td>
    </tr>
  );

  return (
    <>
      <ScrollArea
        label={t('Table', '表格')}
        ref={box}
        onScroll={({ currentTarget }) => markEdges(currentTarget)}
        className="kovalo-wide group/box max-h-[max(20rem,calc(100dvh-14rem))] max-sm:max-h-[max(20rem,calc(100dvh-17rem))] scroll-pt-12 scroll-pl-40 sm:scroll-pr-40 overflow-y-auto rounded-t-2xl transition-opacity group-aria-busy:opacity-50 group-aria-busy:delay-150"
      >
        <GrowingList items={rows} step={200}>
          {(drawn) => (
            <table
              inert={isLoading}
              className={mergeClasses(
                'w-full border-separate border-spacing-0 text-left text-[13px] whitespace-nowrap',
                hasWholeTexts && '[&_td]:align-baseline',
                stacked && stackedWhereNarrow,
              )}
            >
              <thead className="text-kv-muted [&_th]:sticky [&_th]:top-0 [&_th]:z-2 [&_th]:border-b [&_th]:border-kv-line [&_th]:bg-white [&_th]:font-medium">
                <tr>
                  {selection && (
                    <th className="left-0 z-3! w-10 py-2 pl-4">
                      <label className={boxCell}>
                        <input
                          type="checkbox"
                          aria-label="全选"
                          checked={selection.all}
                          onChange={selection.toggleAll}
                        />
                      </label>
                    </th>
                  )}
                  {columns.map((column, index) => (
                    // biome-ignore lint/suspicious/noArrayIndexKey: two columns may have the same heading
                    <th key={index} className={`${look(column)} first:z-3! last:z-3!`}>
                      {column.head}
                    </th>
                  ))}
                </tr>
              </thead>
              <tbody
                className={mergeClasses(
                  '[&_td]:border-b [&_td]:border-kv-hair [&>tr:last-child>td]:border-b-0',
                  hidesRows && 'invisible',
                )}
              >
                {drawn.map((row, position) => (
                  <Boundary key={rowKey(row, position) ?? `row ${position}`} of={row} fallback={brokenRow}>
                    <TableRow row={row} position={position} draw={drawRow as DrawRow} />
                  </Boundary>
                ))}
              </tbody>
            </table>
          )}
        </GrowingList>
      </ScrollArea>
      {!isLoading && rows.length === 0 && empty && <p className="p-8 text-center text-kv-muted">{empty}</p>}
    </>
  );
}

type DrawRow = (row: object, position: number) => ReactNode;

/** Drawn anew with its table, but not when the table only grows. */
const TableRow = memo(({ row, position, draw }: { row: object; position: number; draw: DrawRow }) =>
  draw(row, position),
);

/** Tells the columns that stay in sight whether others are below them. */
function markEdges(box: HTMLElement) {
  const { scrollLeft, scrollWidth, clientWidth } = box;
  box.toggleAttribute('data-scrolled', scrollLeft > 0);
  box.toggleAttribute('data-more', scrollLeft + clientWidth < scrollWidth - 1);
}

/** Buttons at the end stay in sight if the widest column can be read as a whole between them and the first. */
function measure(box: HTMLElement) {
  const heads = box.querySelectorAll<HTMLElement>('th:not(.left-0, .left-10, :last-child)');
  const between = Array.from(heads, ({ offsetWidth }) => offsetWidth);
  const room = between.reduce((sum, width) => sum + width, 0) - (box.scrollWidth - box.clientWidth);
  const hasActions = box.querySelector('td:last-child :is(a, button)') !== null;
  box.toggleAttribute('data-actions', hasActions && Math.max(...between) <= room);
  markEdges(box);
}

function watchEdges(box: HTMLElement | null) {
  if (!box) return;
  const observer = new ResizeObserver(() => measure(box));
  for (const one of [box, ...box.children]) observer.observe(one);
  return () => observer.disconnect();
}
