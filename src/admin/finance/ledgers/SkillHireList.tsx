/*
 * Lists the hires of skills, with the total amount and the number of hires above the table.
 * `useLedger` loads the rows and their summary in one answer and hands them to the table and the
 * cards. The frame gets the list without statuses, so the page can be narrowed by period but has
 * no search or status filter.
 */
import { formatDateTime } from '../../../core/ui/texts/dates';
import type { Column } from '../../kit/AdminTable';
import { grouped, usd, usdGrouped } from '../../kit/formats';
import { NumberCards } from '../../kit/NumberCards';
import { RowLink } from '../../kit/RowButton';
import { CreditsSubNav } from '../CreditsSubNav';
import { type Id, Money, StatusBadge, UserLink } from '../cells';
import { AdminLedgerPage, LedgerTable } from './AdminLedgerPage';
import { useLedger } from './useLedger';

interface SkillHireRow {
  id: Id;
  skillId?: Id;
  skillTitle?: string;
  /**
   * Both ids are required because each side of a hire is linked to its user page; a missing name
   * is replaced by 用户 and the id.
   */
  buyerId: Id;
  buyerName?: string;
  sellerId: Id;
  sellerName?: string;
  amount?: number | string;
  status?: string;
  createdAt?: string;
}

interface SkillHirePage {
  hires?: SkillHireRow[];
  summary?: { totalAmount?: number; count?: number };
}

/**
 * The link in the last column leads to the seller. The buyer is reached through the name in the
 * first column.
 */
const columns: Column<SkillHireRow>[] = [
  { head: '雇佣者', cell: ({ buyerId, buyerName }) => <UserLink id={buyerId} name={buyerName} /> },
  { head: '技能', cell: ({ skillId, skillTitle }) => skillTitle || skillId },
  { head: '服务者', cell: ({ sellerId, sellerName }) => <UserLink id={sellerId} name={sellerName} /> },
  { head: '金额', figure: true, cell: ({ amount }) => <Money tone="info">{`+${usd(amount)}`}</Money> },
  {
    head: '状态',
    // An unknown status is shown as it came, in a neutral badge: 'refunded' reads refunded.
    // Without a status the label ends up empty and no badge is rendered.
    cell: ({ status }) => (
      <StatusBadge
        of={{ completed: ['已完成', 'ok'], pending: ['进行中', 'warn'] }}
        value={status}
        other={[status, 'neutral']}
      />
    ),
  },
  { head: '时间', cell: ({ createdAt }) => formatDateTime(createdAt, 'zh') },
  { head: '操作', cell: ({ sellerId }) => <RowLink to={`/admin/users/${sellerId}`}>查看</RowLink> },
];

export function SkillHireList() {
  const list = useLedger({
    ledger: 'skill-hires',
    // The empty object stands in for a missing summary, so the cards can still take `totalAmount`
    // and `count` from it.
    read: ({ hires, summary }: SkillHirePage) => ({ rows: hires, stats: summary ?? {} }),
    failure: 'Error fetching skill hires:',
  });
  return (
    <AdminLedgerPage title="技能雇佣记录" nav={<CreditsSubNav />} list={list}>
      <NumberCards
        of={list.stats}
        cards={[
          { label: '总雇佣金额', figure: ({ totalAmount }) => usdGrouped(totalAmount) },
          { label: '雇佣笔数', figure: ({ count }) => grouped(count) },
        ]}
      />
      <LedgerTable list={list} columns={columns} empty="暂无技能雇佣记录" />
    </AdminLedgerPage>
  );
}
