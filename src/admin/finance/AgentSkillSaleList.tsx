/*
 * Lists the sales of agent skills under three cards that are computed in the browser from the
 * loaded rows.
 */
import { usd } from '../kit/formats';
import { useAdminList } from '../kit/useAdminList';
import { AdminLedgerPage, LedgerTable } from './AdminLedgerPage';
import { transactionColumns, transactionsOf } from './creditTransactions';
import { average, sumOf } from './sums';

const columns = transactionColumns('购买用户');

export function AgentSkillSaleList() {
  // The filters hold no period, so `AdminLedgerPage` shows its waiting page first and draws no
  // filter buttons.
  const list = useAdminList({
    load: () => transactionsOf('skill_download', 100),
    read: ({ transactions }) => ({ rows: transactions }),
    filters: {},
    failed: (error) => console.error('获取Agent Skills销售记录失败:', error),
  });
  // Sum, count and average cover just the rows that were loaded, so they change with what
  // `transactionsOf` returns.
  const sales = sumOf(list.rows, 'amount');
  const count = list.rows.length;
  return (
    <AdminLedgerPage
      back
      title="Agent Skills Store 销售统计"
      list={list}
      cards={[
        { label: '销售总额', figure: usd(sales) },
        { label: '销售笔数', figure: count },
        { label: '平均每笔', figure: average(sales, count) },
      ]}
    >
      <LedgerTable list={list} columns={columns} empty="暂无销售记录" />
    </AdminLedgerPage>
  );
}
