/*
 * Shows the sales of skill downloads as two summary cards and a table. One query loads the
 * transactions, and both the cards and the table are fed from the same rows.
 */
import { useQuery } from '@tanstack/react-query';
import { logFailure } from '../../../core/api/logFailure';
import { recordsIn } from '../../../core/records';
import { AdminTable } from '../../kit/AdminTable';
import { NumberCards } from '../../kit/NumberCards';
import {
  type AdminCreditTransaction,
  transactionColumns,
  transactionsOf,
} from '../balances/creditTransactions';
import { sumCards } from '../sums';
import { AdminLedgerPage } from './AdminLedgerPage';

const columns = transactionColumns('购买用户');

const loadSales = async () => {
  // At most 100 transactions are requested, and the cards count no more than these.
  const { data } = await transactionsOf('skill_download', 100).catch(
    logFailure('获取Agent Skills销售记录失败:'),
  );
  return recordsIn<AdminCreditTransaction>(data.transactions);
};

export function AgentSkillSaleList() {
  // React Query keeps earlier data when a refetch fails, so the cards below are given nothing on
  // an error instead of old sums.
  const query = useQuery({ queryKey: ['console skill sales'], queryFn: loadSales });
  return (
    <AdminLedgerPage back title="Agent Skills Store 销售统计">
      <NumberCards
        of={query.error ? undefined : query.data}
        cards={sumCards('销售总额', '销售笔数', 'amount')}
      />
      <AdminTable of={query} keeps="headings" columns={columns} empty="暂无销售记录" />
    </AdminLedgerPage>
  );
}
