/*
 * Lists recharges page by page, with totals above the table. `useLedger` holds the page and the
 * filters and splits the answer into rows for the table and stats for the cards. The frame gets
 * the same list plus a set of statuses, which adds the search field and the status filter to the
 * period buttons.
 */
import { formatDateTime } from '../../../core/ui/texts/dates';
import type { Column } from '../../kit/AdminTable';
import { grouped, usd, usdGrouped } from '../../kit/formats';
import { NumberCards } from '../../kit/NumberCards';
import { RowLink } from '../../kit/RowButton';
import { CreditsSubNav } from '../CreditsSubNav';
import { type Id, Money, StatusBadge, UserCell } from '../cells';
import { AdminLedgerPage, LedgerTable } from './AdminLedgerPage';
import { useLedger } from './useLedger';

interface RechargeRow {
  id: Id;
  userId: Id;
  username?: string;
  email?: string;
  amount?: number | string;
  /**
   * The payment method may arrive under either name; the table prefers this one and falls back to
   * `method`. `orderId` and `transactionId` are paired in the same way.
   */
  paymentMethod?: string;
  method?: string;
  orderId?: string;
  transactionId?: string;
  status?: string;
  createdAt?: string;
}

interface RechargePage {
  recharges?: RechargeRow[];
  /**
   * Totals from the answer, not sums over the rows of the page.
   */
  stats?: { totalAmount?: number; successCount?: number; pendingCount?: number; failedCount?: number };
}

const columns: Column<RechargeRow>[] = [
  {
    head: '用户',
    cell: ({ userId, username, email }) => <UserCell id={userId} name={username} email={email} />,
  },
  { head: '金额', figure: true, cell: ({ amount }) => <Money tone="ok">{`+${usd(amount)}`}</Money> },
  { head: 'recharge方式', cell: ({ paymentMethod, method }) => paymentMethod || method || '-' },
  {
    head: '状态',
    // Whatever isn't completed or pending appears as 失败, and that includes a row without a status.
    // The value 'failed' has no entry of its own and gets its label this way too.
    cell: ({ status }) => (
      <StatusBadge
        of={{ completed: ['成功', 'ok'], pending: ['处理中', 'warn'] }}
        value={status}
        other={['失败', 'error']}
      />
    ),
  },
  { head: '时间', cell: ({ createdAt }) => formatDateTime(createdAt, 'zh') },
  { head: '订单号', cell: ({ orderId, transactionId }) => <code>{orderId || transactionId || '-'}</code> },
  { head: '操作', cell: ({ userId }) => <RowLink to={`/admin/users/${userId}`}>查看用户</RowLink> },
];

export function RechargeList() {
  // The keys of `statuses` below are sent as the `status` parameter: choosing 失败 requests
  // `status=failed`.
  const list = useLedger({
    ledger: 'recharges',
    // The stats are passed on as they are, so they stay undefined if the answer has none.
    read: ({ recharges, stats }: RechargePage) => ({ rows: recharges, stats }),
    failure: 'Error fetching recharges:',
  });
  return (
    <AdminLedgerPage
      back
      title="recharge记录"
      nav={<CreditsSubNav current="recharges" />}
      list={list}
      statuses={{ completed: '成功', pending: '处理中', failed: '失败' }}
    >
      <NumberCards
        of={list.stats}
        cards={[
          { label: '总recharge金额', figure: ({ totalAmount }) => usdGrouped(totalAmount) },
          { label: '成功笔数', figure: ({ successCount }) => grouped(successCount), tone: 'ok' },
          { label: '处理中', figure: ({ pendingCount }) => grouped(pendingCount), tone: 'warn' },
          { label: '失败', figure: ({ failedCount }) => grouped(failedCount), tone: 'error' },
        ]}
      />
      <LedgerTable list={list} columns={columns} empty="暂无recharge记录" />
    </AdminLedgerPage>
  );
}
