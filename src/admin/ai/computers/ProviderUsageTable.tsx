/*
 * Draws token usage as tables with one fixed set of columns, once for a list of providers and once
 * for days with their providers below. UsageTable supplies the scrolling frame, the heading and
 * the sticky first column, and UsageCells draws one row, so both exported tables share the same
 * layout. The daily sums are not added up here: each day record carries its own figures and is
 * drawn as a bold row. Missing call counts show as 0, and the formatters deal with missing tokens
 * and costs.
 */
import { Fragment, type ReactNode } from 'react';
import { mergeClasses } from '../../../core/ui/controls/mergeClasses';
import { ScrollArea } from '../../../core/ui/controls/ScrollArea';
import { formatCny, formatTokens, providerLabel } from './formats';
import type { PacProviderUsage, PacUsageSummary } from './records';

/**
 * These seven headings must match the cells that UsageCells draws after its label, in number and
 * order: the calls, five token counts and the cost. A new column needs a change in both places.
 */
const heads = ['调用次数', '输入（全价）', '输出', '缓存读取', '缓存写入', '计入额度', '估算费用'];

interface UsageTableProps {
  label: string;
  /** The heading of the first column. */
  first: string;
  /**
   * Goes straight into the tbody, so it has to consist of table rows, each with the label cell
   * first.
   */
  children: ReactNode;
}

const UsageTable = ({ label, first, children }: UsageTableProps) => (
  <ScrollArea label={label} className="kovalo-wide max-h-96 overflow-y-auto rounded-xl border border-kv-line">
    <table className="w-full border-separate border-spacing-0 text-right text-[13px] whitespace-nowrap tabular-nums [&_td]:px-2.5 [&_td]:py-1.5 [&_th]:px-2.5 [&_th]:py-1.5">
      <thead className="text-kv-muted [&_th]:sticky [&_th]:top-0 [&_th]:border-b [&_th]:border-kv-line [&_th]:bg-white [&_th]:font-medium">
        <tr>
          <th className="left-0 z-1 text-left">{first}</th>
          {heads.map((head) => (
            <th key={head}>{head}</th>
          ))}
        </tr>
      </thead>
      <tbody>{children}</tbody>
    </table>
  </ScrollArea>
);

interface UsageCellsProps {
  label: ReactNode;
  /**
   * A day's total is passed here as well, since it has the same figures as a provider's row.
   */
  row: PacProviderUsage;
  bold?: boolean;
}

/**
 * The first cell stays in place while the others scroll sideways beneath it. It therefore needs a
 * solid background of its own, in the colour of its row, or the moving figures would show through.
 */
const UsageCells = ({ label, row, bold }: UsageCellsProps) => (
  <tr className={mergeClasses(bold && 'bg-kv-soft font-semibold')}>
    <td className={mergeClasses('sticky left-0 text-left', bold ? 'bg-kv-soft' : 'bg-white')}>{label}</td>
    <td>{row.calls ?? 0}</td>
    {([row.input, row.output, row.cacheRead, row.cacheWrite, row.counted] as const).map((tokens, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: the columns stay where they are
      <td key={index}>{formatTokens(tokens)}</td>
    ))}
    <td>{formatCny(row.costCny)}</td>
  </tr>
);

/**
 * A row without a provider gets the key 'none', so the list may hold one such row at most. The
 * same goes for each day in UsageByDay, where the Fragment keeps the keys of different days apart.
 */
export const ProviderUsageTable = ({ title, rows }: { title: string; rows: PacProviderUsage[] }) => (
  <div>
    <h3 className="mb-2 text-sm">{title}</h3>
    <UsageTable label={title} first="服务商">
      {rows.map((row) => (
        <UsageCells key={row.provider ?? 'none'} label={providerLabel(row.provider)} row={row} />
      ))}
    </UsageTable>
  </div>
);

/** Each day with its sums, and below them what each provider did. */
export const UsageByDay = ({ days }: Pick<PacUsageSummary, 'days'>) => (
  <UsageTable label="最近 30 天对话用量" first="日期 / 服务商">
    {days.map((total) => (
      <Fragment key={total.day}>
        <UsageCells label={total.day} row={total} bold />
        {total.providers.map((row) => (
          <UsageCells
            key={row.provider ?? 'none'}
            label={<span className="pl-4">{providerLabel(row.provider)}</span>}
            row={row}
          />
        ))}
      </Fragment>
    ))}
  </UsageTable>
);
