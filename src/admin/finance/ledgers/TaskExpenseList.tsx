/*
 * Shows the console's ledger of task payments, one page of records at a time. The component asks
 * useLedger for the records and hands the same list object to the page frame, the cards and the
 * table, so these follow one load and one page position. The columns turn a row into links, a
 * negative amount and a date.
 */
import { formatDateTime } from '../../../core/ui/texts/dates';
import type { Column } from '../../kit/AdminTable';
import { usd, usdGrouped } from '../../kit/formats';
import { NumberCards } from '../../kit/NumberCards';
import { RowLink } from '../../kit/RowButton';
import { CreditsSubNav } from '../CreditsSubNav';
import { type Id, Money, UserLink } from '../cells';
import { sumOf } from '../sums';
import { AdminLedgerPage, LedgerTable } from './AdminLedgerPage';
import { useLedger } from './useLedger';

/** What a task's publisher paid its worker. */
interface TaskExpenseRow {
  id: Id;
  taskId?: Id;
  taskTitle?: string;
  publisherId: Id;
  publisherName?: string;
  workerId: Id;
  workerName?: string;
  /**
   * May come as a number, as text or not at all: '1200.5' reads -US$1200.50, and null reads
   * -US$0.00. The minus sign is text set before the formatted amount, not arithmetic.
   */
  amount?: number | string;
  createdAt?: string;
}

const columns: Column<TaskExpenseRow>[] = [
  {
    head: '用户',
    cell: ({ publisherId, publisherName }) => <UserLink id={publisherId} name={publisherName} />,
  },
  { head: '任务', cell: ({ taskId, taskTitle }) => taskTitle || taskId },
  { head: '金额', figure: true, cell: ({ amount }) => <Money tone="error">{`-${usd(amount)}`}</Money> },
  {
    head: '工作者',
    cell: ({ workerId, workerName }) => <UserLink id={workerId} name={workerName} as="工作者" />,
  },
  { head: '时间', cell: ({ createdAt }) => formatDateTime(createdAt, 'zh') },
  { head: '操作', cell: ({ publisherId }) => <RowLink to={`/admin/users/${publisherId}`}>查看</RowLink> },
];

export function TaskExpenseList() {
  const list = useLedger({
    ledger: 'task-expenses',
    // Picks out the rows; useLedger takes the total from the answer's pagination itself. No stats
    // are returned, which is why the cards add up the rows.
    read: ({ expenses }: { expenses?: TaskExpenseRow[] }) => ({ rows: expenses }),
    failure: 'Error fetching expenses:',
  });
  return (
    <AdminLedgerPage
      back
      title="任务支出记录"
      nav={
        <CreditsSubNav current="task-expenses" labels={{ recharges: '充值记录', withdrawals: '提现记录' }} />
      }
      list={list}
    >
      {/* They speak of the page that is shown. */}
      <NumberCards
        of={list.data}
        cards={[
          { label: '总任务支出', figure: (rows) => usdGrouped(sumOf(rows, 'amount')) },
          { label: '支出笔数', figure: (rows) => rows.length },
        ]}
      />
      <LedgerTable list={list} columns={columns} empty="暂无任务支出记录" />
    </AdminLedgerPage>
  );
}
