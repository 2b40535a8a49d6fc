/*
 * Draws the transfer history from a query that its parent owns and starts; here it is only read
 * and, after a failure, retried. The state of the query decides between a notice, a loading line,
 * a table and an empty message. Each move becomes one table row, which style classes alone turn
 * into a small grid on narrow screens.
 */
import { useLanguage, useText } from '../../core/session/language';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Badge } from '../../core/ui/controls/Card';
import { EmptyState } from '../../core/ui/controls/EmptyState';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { formatDateTime } from '../../core/ui/texts/dates';
import { labelOf } from '../../core/ui/texts/labels';
import { formatAmount } from '../../wallet/money';
import { type AgentWalletMove, type useWalletMoves, walletMoveTypes } from './transfers';

/** The dollars that went between the person and the agents. */
export function WalletMoves({ moves }: { moves: ReturnType<typeof useWalletMoves> }) {
  const t = useText();
  // The query keeps its `data` when a later load fails, so the failure notice can stand above
  // older rows. It hides during a retry. The loading line shows only while there is nothing to
  // show yet, and the empty message needs a list that did arrive with no entries.
  const { data, isError, isFetching, refetch } = moves;
  return (
    <>
      <h2>{t('Transactions', '交易记录')}</h2>
      <p className="mt-1 text-sm text-kv-body">
        {t('Transfers between you and your agents.', '你与 Agent 之间的转账记录。')}
      </p>
      <div className="mt-4">
        {isError && !isFetching && (
          <LoadFailure onRetry={refetch}>
            {t(
              'Unable to load the transactions. What you see below may be missing or old.',
              '暂时无法加载交易记录，以下内容可能缺失或不是最新。',
            )}
          </LoadFailure>
        )}
        {!data && isFetching && <LoadingLine />}
        {data && data.length > 0 && <MoveTable rows={data} />}
        {data?.length === 0 && <EmptyState description={t('No transactions yet.', '还没有交易记录。')} />}
      </div>
    </>
  );
}

/** A row for each; where there is no room for columns, a row is a small block. */
function MoveTable({ rows }: { rows: AgentWalletMove[] }) {
  const t = useText();
  // The order must match the cells in Row, as nothing else ties a heading to its column. On narrow
  // screens the headings remain for screen readers only.
  const columns = [
    t('By', '操作方'),
    t('Type', '类型'),
    t('Amount', '金额'),
    t('Description', '描述'),
    t('Time', '时间'),
  ];
  return (
    <table className="w-full text-left text-sm max-md:block">
      <thead className="border-b border-kv-line text-[13px] text-kv-muted max-md:sr-only">
        <tr>
          {columns.map((column) => (
            <th key={column} scope="col" className="py-3 pr-4 font-medium">
              {column}
            </th>
          ))}
        </tr>
      </thead>
      <tbody className="divide-y divide-kv-hair max-md:block">
        {drawEach(rows, (move) => (
          <Row key={move.id} move={move} />
        ))}
      </tbody>
    </table>
  );
}

/**
 * Padding for the wide table only; in the narrow grid the row's own gaps separate the cells.
 */
const cell = 'md:py-3.5 md:pr-4';

/**
 * The cells stand in column order, and the `max-md:order-*` classes rearrange them on narrow
 * screens: type and amount on the first line, operator and time on the second, the description
 * across both columns on the third. A new cell needs an order number too.
 */
function Row({ move }: { move: AgentWalletMove }) {
  const t = useText();
  const { language } = useLanguage();
  const type = labelOf(walletMoveTypes, move.type, 'itself');
  // The amount may be a number or text, so it is converted before comparing. Whatever isn't below
  // zero gets the plus and the colour: "12.5" does, and so does 0, while -5 gets neither.
  const isGain = !(Number(move.amount) < 0);
  return (
    <tr className="max-md:grid max-md:grid-cols-[minmax(0,1fr)_auto] max-md:items-center max-md:gap-x-4 max-md:gap-y-1.5 max-md:py-4">
      <td className={mergeClasses(cell, 'max-md:order-3')}>
        {move.operatorType === 'human' ? <Badge tone="info">{t('You', '你')}</Badge> : <Badge>Agent</Badge>}
      </td>
      <td className={mergeClasses(cell, 'max-md:order-1 max-md:font-medium')}>{type && t(...type.text)}</td>
      <td
        className={mergeClasses(
          cell,
          'font-semibold whitespace-nowrap tabular-nums max-md:order-2 max-md:text-right',
          isGain && 'text-kv-ok',
        )}
      >
        {isGain && '+'}
        {formatAmount(move.amount)}
      </td>
      <td className={mergeClasses(cell, 'wrap-anywhere max-md:order-5 max-md:col-span-2')}>
        {move.description}
      </td>
      <td
        className={mergeClasses(
          cell,
          'text-[13px] text-kv-muted tabular-nums max-md:order-4 max-md:text-right',
        )}
      >
        {formatDateTime(move.createdAt, language)}
      </td>
    </tr>
  );
}
