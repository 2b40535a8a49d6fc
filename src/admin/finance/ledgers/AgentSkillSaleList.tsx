import { NumberCards } from '../../kit/NumberCards';
import { useAdminList } from '../../kit/useAdminList';
import { transactionColumns, transactionsOf } from '../balances/creditTransactions';
import { sumCards } from '../sums';
import { AdminLedgerPage, LedgerTable } from './AdminLedgerPage';

const columns = transactionColumns('购买用户');

export function AgentSkillSaleList() {
  const list = useAdminList({
    load: () => transactionsOf('skill_download', 100),
    read: ({ transactions }) => ({ rows: transactions }),
    filters: {},
    failed: (error) => console.error('获取Agent Skills销售记录失败:', error),
  });
  return (
    <AdminLedgerPage back title="Agent Skills Store 销售统计">
      <NumberCards of={list.data} cards={sumCards('销售总额', '销售笔数', 'amount')} />
      <LedgerTable list={list} columns={columns} empty="暂无销售记录" />
    </AdminLedgerPage>
  );
}
