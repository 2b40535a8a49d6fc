import { formatMinute } from '../../../core/ui/texts/dates';
import type { Column } from '../../kit/AdminTable';
import { adminClient } from '../../kit/adminClient';
import { usd } from '../../kit/formats';
import { NumberCards } from '../../kit/NumberCards';
import { PageLink } from '../../kit/PageLink';
import { useAdminList } from '../../kit/useAdminList';
import { type Id, StatusBadge } from '../cells';
import { sumCards } from '../sums';
import { AdminLedgerPage, LedgerTable } from './AdminLedgerPage';

interface WithdrawalFeeRow {
  id: Id;
  userId?: Id;
  payerUser?: { username?: string } | null;
  orderNumber?: string;
  amount?: number | string;
  fee?: number | string;
  status?: string;
  processedAt?: string;
}

const columns: Column<WithdrawalFeeRow>[] = [
  {
    head: '订单号',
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

export function WithdrawalFeeList() {
  const list = useAdminList({
    load: () =>
      adminClient.get<{ withdrawals?: WithdrawalFeeRow[] }>('/credits/withdrawals', {
        params: { page: 1, limit: 100, type: 'fee' },
      }),
    read: ({ withdrawals }) => ({ rows: withdrawals }),
    filters: {},
    failed: (error) => console.error('获取提现手续费失败:', error),
  });
  return (
    <AdminLedgerPage back title="提现手续费统计">
      <NumberCards of={list.data} cards={sumCards('手续费总额', '手续费笔数', 'fee')} />
      <LedgerTable list={list} columns={columns} empty="暂无提现手续费记录" />
    </AdminLedgerPage>
  );
}
