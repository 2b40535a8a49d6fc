/*
 * Lists the credit history as one table that CSS alone recasts for narrow screens: below the `lg`
 * width each row becomes a grid of two columns. `readEntry` supplies labels, tones, the signed
 * amount and its colour; the code here places them beside the formatted date and balance. An empty
 * list keeps the table head and adds a message beneath.
 */
import { drawEach } from '../../core/ui/controls/Boundary';
import { Badge } from '../../core/ui/controls/Card';
import { EmptyState } from '../../core/ui/controls/EmptyState';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { formatDateTime } from '../../core/ui/texts/dates';
import { formatAmount } from '../money';
import { readEntry } from './creditHistory';
import type { CreditHistoryEntry } from './credits';

/**
 * The order must match that of the cells in `Row`, as position alone ties a heading to its column.
 * Below `lg` the headings remain for screen readers only.
 */
const columns = ['Transaction Time', 'Transaction Type', 'Description', 'Amount', 'Balance', 'Status'];

/** A row for each movement; where there is no room for columns, a row is a small block. */
export const CreditHistoryTable = ({ entries }: { entries: CreditHistoryEntry[] }) => (
  <>
    <table className="w-full text-left text-sm max-lg:block">
      <thead className="border-b border-kv-line text-[13px] text-kv-muted max-lg:sr-only">
        <tr>
          {columns.map((column) => (
            <th key={column} scope="col" className="py-3 pr-4 font-medium">
              {column}
            </th>
          ))}
        </tr>
      </thead>
      <tbody className="divide-y divide-kv-hair max-lg:block">
        {drawEach(entries, (entry) => (
          <Row key={entry.id} entry={entry} />
        ))}
      </tbody>
    </table>
    {entries.length === 0 && (
      <EmptyState sign="🔍" title="No Transaction History" description="YouUSDAccountTransaction History" />
    )}
  </>
);

/**
 * Padding for the wide layout only; below `lg` the gaps of the row's grid do the spacing.
 */
const cell = 'lg:py-3.5 lg:pr-4';

/**
 * On narrow screens the `order` classes arrange the six cells in three lines: type and amount,
 * description and status, time and balance. The markup itself keeps the column order for the wide
 * table, so a new cell needs both its place there and an `order` number.
 */
function Row({ entry }: { entry: CreditHistoryEntry }) {
  // `amount` is finished text with sign and unit, such as '+5.00 credits', while `isGreen` is
  // decided separately. The colour must not be derived from the sign.
  const { type, status, amount, isGreen } = readEntry(entry);
  return (
    <tr className="max-lg:grid max-lg:grid-cols-[minmax(0,1fr)_auto] max-lg:items-center max-lg:gap-x-4 max-lg:gap-y-1.5 max-lg:py-4">
      <td className={mergeClasses(cell, 'text-[13px] text-kv-muted tabular-nums max-lg:order-5')}>
        {formatDateTime(entry.createdAt)}
      </td>
      <td className={mergeClasses(cell, 'max-lg:order-1')}>
        <Badge tone={type.tone}>{type.text[0]}</Badge>
      </td>
      <td className={mergeClasses(cell, 'wrap-anywhere max-lg:order-3')}>{entry.description}</td>
      <td
        className={mergeClasses(
          cell,
          'font-semibold whitespace-nowrap tabular-nums max-lg:order-2',
          isGreen ? 'text-kv-ok' : 'text-kv-err',
        )}
      >
        {amount}
      </td>
      <td className={mergeClasses(cell, 'tabular-nums max-lg:order-6 max-lg:text-right')}>
        <span className="text-kv-muted lg:hidden">Balance </span>
        {formatAmount(entry.balance)}
      </td>
      <td className={mergeClasses(cell, 'max-lg:order-4 max-lg:text-right')}>
        <Badge tone={status.tone}>{status.text[0]}</Badge>
      </td>
    </tr>
  );
}
