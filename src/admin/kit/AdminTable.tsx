import type { ReactNode } from 'react';
import type { Id, Selection } from './useSelection';

export interface Column<Row> {
  head: string;
  cell: (row: Row) => ReactNode;
}

interface TableProps<Row> {
  columns: Column<Row>[];
  rows: Row[];
  /** What stands in place of rows when there are none. */
  empty?: string;
  /** Adds a column of boxes. */
  selection?: Selection;
}

interface AdminTableProps<Row> extends TableProps<Row> {
  /** A load goes on: a line stands in place of the table and what is below it. */
  loading?: boolean;
  /** A load goes on and the old rows stay. */
  reloading?: boolean;
  /** What stands under the table: its pager. */
  children?: ReactNode;
}

/** Wider than its box, for fingers. */
const boxCell = '-my-3 -mr-1 -ml-3 flex size-10 items-center justify-center';

export function AdminTable<Row extends { id: Id }>({
  loading,
  reloading,
  children,
  ...table
}: AdminTableProps<Row>) {
  return (
    <section aria-busy={reloading} className="group rounded-2xl border border-kv-line bg-white">
      {loading ? (
        <p role="status" className="min-h-[60vh] p-8 text-center text-kv-muted">
          加载中...
        </p>
      ) : (
        <Table {...table} />
      )}
      {/* Out of sight during a load, but there: a pager that went would take the focus with it. */}
      <div className={loading ? 'pointer-events-none opacity-0' : undefined}>{children}</div>
    </section>
  );
}

function Table<Row extends { id: Id }>({ columns, rows, empty, selection }: TableProps<Row>) {
  return (
    <>
      <div className="kovalo-wide rounded-t-2xl transition-opacity group-aria-busy:opacity-50 group-aria-busy:delay-150">
        <table className="w-full text-left text-[13px] whitespace-nowrap">
          <thead className="border-b border-kv-line text-kv-muted">
            <tr>
              {selection && (
                <th className="py-2 pl-4">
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
              {columns.map(({ head }, index) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: two columns may have the same heading
                <th key={index} className="px-2.5 py-2 first:pl-4 last:pr-4 font-medium">
                  {head}
                </th>
              ))}
            </tr>
          </thead>
          <tbody className="divide-y divide-kv-hair">
            {rows.map((row) => (
              <tr key={row.id} className="hover:bg-kv-soft">
                {selection && (
                  <td className="py-2 pl-4">
                    <label className={boxCell}>
                      <input
                        type="checkbox"
                        aria-label={`选择 ${row.id}`}
                        checked={selection.ids.includes(row.id)}
                        onChange={() => selection.toggle(row.id)}
                      />
                    </label>
                  </td>
                )}
                {columns.map(({ cell }, index) => (
                  // biome-ignore lint/suspicious/noArrayIndexKey: two columns may have the same heading
                  <td key={index} className="max-w-80 truncate px-2.5 py-2 first:pl-4 last:pr-4">
                    {cell(row)}
                  </td>
                ))}
              </tr>
            ))}
          </tbody>
        </table>
      </div>
      {rows.length === 0 && empty && <p className="p-8 text-center text-kv-muted">{empty}</p>}
    </>
  );
}
