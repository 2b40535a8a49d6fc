/*
 * Shows the fees taken out of withdrawals, as figures on top and as records below. One query loads
 * the records once, without paging or filters, and both the cards and the table read its result.
 * What a person receives is not a field of the record: the table works it out from amount and fee.
 */
import { useQuery } from '@tanstack/react-query';
import { logFailure } from '../../../core/api/logFailure';
import { recordsIn } from '../../../core/records';
import { formatMinute } from '../../../core/ui/texts/dates';
import { AdminTable, type Column } from '../../kit/AdminTable';
import { adminClient } from '../../kit/adminClient';
import { usd } from '../../kit/formats';
import { NumberCards } from '../../kit/NumberCards';
import { PageLink } from '../../kit/PageLink';
import { type Id, StatusBadge } from '../cells';
import { sumCards } from '../sums';
import { AdminLedgerPage } from './AdminLedgerPage';

interface WithdrawalFeeRow {
  id: Id;
  userId?: Id;
  payerUser?: { username?: string } | null;
  orderNumber?: string;
  /**
   * The sum before the fee is taken out. Like fee, it may come as text.
   */
  amount?: number | string;
  fee?: number | string;
  status?: string;
  processedAt?: string;
}

const columns: Column<WithdrawalFeeRow>[] = [
  {
    head: '订单号',
    // The id goes into a query string, where a character such as & would cut it short if it were
    // not encoded. Without an order number the id is the link's text as well.
    cell: ({ id, orderNumber }) => (
      <PageLink to={`/admin/credits/withdrawals?id=${encodeURIComponent(id)}`}>
        <span className="underline">{orderNumber || id}</span>
      </PageLink>
    ),
  },
  { head: '用户', cell: ({ userId, payerUser }) => payerUser?.username || userId || '-' },
  { head: '提现金额', figure: true, cell: ({ amount }) => usd(amount) },
  { head: '手续费', figure: true, cell: ({ fee }) => usd(fee) },
  {
    head: '实际到账',
    figure: true,
    // Number(...) || 0 makes 0 of a missing or unreadable value, so no NaN reaches the cell. An
    // amount of '100' and a fee of 2.5 give 97.5, shown as US$97.50.
    cell: ({ amount, fee }) => usd((Number(amount) || 0) - (Number(fee) || 0)),
  },
  {
    head: '状态',
    cell: ({ status }) => (
      <StatusBadge
        of={{ approved: ['已批准', 'ok'], paid: ['已打款', 'ok'] }}
        value={status}
        other={[status, 'warn']}
      />
    ),
  },
  { head: '处理时间', cell: ({ processedAt }) => formatMinute(processedAt) || '-' },
];

async function loadFees() {
  // The cards add up these same records, so another limit or type changes the sums as well as the
  // table.
  const params = { page: 1, limit: 100, type: 'fee' };
  const { data } = await adminClient
    .get<{ withdrawals?: unknown }>('/credits/withdrawals', { params })
    .catch(logFailure('获取提现手续费失败:'));
  return recordsIn<WithdrawalFeeRow>(data.withdrawals);
}

export function WithdrawalFeeList() {
  // The query can still hold older data after a failed reload. The cards get undefined in that
  // case, so old sums do not stand there as current ones.
  const query = useQuery({ queryKey: ['console withdrawal fees'], queryFn: loadFees });
  return (
    <AdminLedgerPage back title="提现手续费统计">
      <NumberCards
        of={query.error ? undefined : query.data}
        cards={sumCards('手续费总额', '手续费笔数', 'fee')}
      />
      <AdminTable of={query} keeps="headings" columns={columns} empty="暂无提现手续费记录" />
    </AdminLedgerPage>
  );
}
