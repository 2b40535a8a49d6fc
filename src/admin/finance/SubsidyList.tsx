/*
 * Shows what was paid out as registration and invitation rewards: four summary cards and one table
 * for each kind. One load fetches both lists, and sums, counts and average are worked out here
 * from the loaded rows, so cards and tables can't disagree.
 */
import { useId } from 'react';
import { recordsIn } from '../../core/records';
import { AdminTable } from '../kit/AdminTable';
import { dataAnyhow } from '../kit/dataAnyhow';
import { emptyText } from '../kit/emptyText';
import { usd } from '../kit/formats';
import { useAdminList } from '../kit/useAdminList';
import { AdminLedgerPage } from './AdminLedgerPage';
import { type AdminCreditTransaction, transactionColumns, transactionsOf } from './creditTransactions';
import { average, sumOf } from './sums';

/**
 * Both tables share these columns, which are built once and not on each render.
 */
const columns = transactionColumns('用户', '+');

/** What the platform gives people for registering and for bringing friends. */
export function SubsidyList() {
  const list = useAdminList({
    /** Both lists or none. */
    async load() {
      async function rewards(type: string) {
        const data = await dataAnyhow(transactionsOf(type, 500));
        return recordsIn<AdminCreditTransaction>(data?.transactions);
      }
      // The requests run one after the other: the invitations are asked for only when the
      // registrations are there.
      const registrations = await rewards('registration_bonus');
      return { data: { registrations, invitations: await rewards('invite_reward') } };
    },
    read: (stats) => ({ stats }),
    filters: {},
    failed: (error) => console.error('获取补贴记录失败:', error),
  });
  // Before the first answer both lists are empty, so the counts start at 0.
  const { registrations = [], invitations = [] } = list.stats ?? {};
  const paid = [sumOf(registrations, 'amount'), sumOf(invitations, 'amount')] as const;
  // The average is taken over both kinds together. Two registrations of 100 and one invitation of
  // 50 make 250, divided among 3 rows.
  const total = paid[0] + paid[1];
  return (
    <AdminLedgerPage
      back
      title="平台补贴统计"
      list={list}
      cards={[
        { label: '注册奖励总额', figure: usd(paid[0]), line: `${registrations.length} 笔` },
        { label: '邀请奖励总额', figure: usd(paid[1]), line: `${invitations.length} 笔` },
        { label: '补贴总额', figure: usd(total) },
        { label: '平均每笔', figure: average(total, registrations.length + invitations.length) },
      ]}
    >
      <Rewards
        title="注册奖励（+新用户USD）"
        note="新用户注册时获得的USD奖励（US$100/笔）"
        rows={registrations}
        replacing={list.loading}
        empty={emptyText(list, '暂无注册奖励记录')}
      />
      <Rewards
        title="邀请奖励（+邀请人USD）"
        note="被邀请人完成任务后发放给邀请人的USD（邀请人US$50 + 被邀请人US$20）"
        rows={invitations}
        replacing={list.loading}
        empty={emptyText(list, '暂无邀请奖励记录')}
      />
    </AdminLedgerPage>
  );
}

interface RewardsProps {
  title: string;
  note: string;
  rows: AdminCreditTransaction[];
  replacing: boolean;
  empty: string | undefined;
}

/**
 * `rows`, `replacing` and `empty` go to the table under the same names, so renaming one here means
 * renaming it there. The generated id ties each section to its own heading, as the component
 * stands on the page twice.
 */
function Rewards({ title, note, ...table }: RewardsProps) {
  const id = useId();
  return (
    <section aria-labelledby={id} className="flex flex-col gap-2">
      <h2 id={id} className="text-base">
        {title}
      </h2>
      <p className="text-[13px] text-kv-muted">{note}</p>
      <AdminTable columns={columns} {...table} />
    </section>
  );
}
