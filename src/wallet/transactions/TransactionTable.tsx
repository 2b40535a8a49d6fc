/*
 * Renders transactions as a table on wide screens and as stacked blocks below the lg breakpoint,
 * from the same markup. Rows are drawn as given, without sorting or filtering here. Each row
 * derives its texts and tones from its record through the shared helpers, and its Details button
 * leads back to the parent's onOpen with that record. The ref is put on the table body, which
 * gives the parent access to the rows in the document.
 */
import type { Ref } from 'react';
import { useLanguage, useText } from '../../core/session/language';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Button } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { formatDateTime } from '../../core/ui/texts/dates';
import {
  isGain,
  type TransactionRecord,
  transactionLabel,
  transactionSign,
  transactionStatus,
} from './transactionRecord';
import { transactionReference } from './transactionReference';

interface TransactionTableProps {
  /** Where the rows stand. */
  ref: Ref<HTMLTableSectionElement>;
  /**
   * The order is kept, and each record's id serves as the React key, so ids must not repeat within
   * the list.
   */
  rows: TransactionRecord[];
  onOpen: (record: TransactionRecord) => void;
}

/** A row for each transaction; where there is no room for columns, a row is a small block. */
export function TransactionTable({ ref, rows, onOpen }: TransactionTableProps) {
  const t = useText();
  return (
    <table className="w-full text-left text-sm max-lg:block">
      <thead className="border-b border-kv-line text-[13px] whitespace-nowrap text-kv-muted max-lg:sr-only">
        <tr>
          <th className={head}>{t('Time', '时间')}</th>
          <th className={head}>{t('Type', '类型')}</th>
          <th className={head}>{t('Description', '描述')}</th>
          <th className={head}>{t('Reference', '关联编号')}</th>
          <th className={mergeClasses(head, 'text-right')}>{t('Amount', '金额')}</th>
          <th className={head}>{t('Status', '状态')}</th>
          <th className={head}>
            <span className="sr-only">{t('Action', '操作')}</span>
          </th>
        </tr>
      </thead>
      <tbody ref={ref} className="divide-y divide-kv-hair max-lg:block">
        {drawEach(rows, (record) => (
          <Row key={record.id} record={record} onOpen={() => onOpen(record)} />
        ))}
      </tbody>
    </table>
  );
}

/**
 * Declared below the component that uses it, which works because the component's body runs only
 * after the module has loaded.
 */
const head = 'px-3 py-3 font-medium first:pl-6';
/**
 * The padding starts at lg, because in the block layout the row brings its own padding and the
 * grid gaps part the cells. The horizontal values match those of the header, px-3 and pl-6 for the
 * first cell, so changing one without the other would shift the columns.
 */
const cell = 'lg:px-3 lg:py-3.5 lg:first:pl-6 lg:last:pr-4';

/**
 * The cells stand in column order for the table, and the order classes rearrange them below lg:
 * type and amount, then the description across both columns, then time and status, then reference
 * and button. A new cell needs such a class as well, because CSS takes a missing order as 0 and
 * would put the cell first.
 */
function Row({ record, onOpen }: { record: TransactionRecord; onOpen: () => void }) {
  const t = useText();
  const { language } = useLanguage();
  const type = transactionLabel(record);
  // Tone and text are used without a check, so the helper has to return both for any record,
  // whatever its status.
  const status = transactionStatus(record);
  // The label can differ from record to record, so the cell writes it in front of the value and
  // doesn't rely on the column heading alone.
  const reference = transactionReference(record);
  return (
    <tr className="max-lg:grid max-lg:grid-cols-[minmax(0,1fr)_auto] max-lg:items-center max-lg:gap-x-4 max-lg:gap-y-1.5 max-lg:p-4">
      <td className={mergeClasses(cell, 'text-[13px] text-kv-muted tabular-nums max-lg:order-4')}>
        {formatDateTime(record.createdAt, language)}
      </td>
      <td className={mergeClasses(cell, 'max-lg:order-1')}>
        <Badge tone={type.tone}>{t(...type.text)}</Badge>
      </td>
      <td className={mergeClasses(cell, 'max-lg:order-3 max-lg:col-span-2')}>
        <span className="line-clamp-2 wrap-anywhere">{record.description}</span>
      </td>
      <td className={mergeClasses(cell, 'text-[13px] wrap-anywhere max-lg:order-6')}>
        <span className="text-kv-muted">{t(...reference.label)}: </span>
        {t(...reference.value)}
      </td>
      <td
        className={mergeClasses(
          cell,
          'text-right font-semibold whitespace-nowrap tabular-nums max-lg:order-2',
          isGain(record) && 'text-kv-ok',
        )}
      >
        {transactionSign(record)}
      </td>
      <td className={mergeClasses(cell, 'max-lg:order-5 max-lg:text-right')}>
        <Badge tone={status.tone}>{t(...status.text)}</Badge>
      </td>
      <td className={mergeClasses(cell, 'text-right max-lg:order-7')}>
        <Button variant="ghost" size="sm" onClick={onOpen} className="whitespace-nowrap max-lg:-mr-3.5">
          {t('Details', '详情')}
        </Button>
      </td>
    </tr>
  );
}
