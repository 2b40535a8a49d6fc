/*
 * Shows what was paid out as registration and invitation rewards, with combined figures on top and
 * a table for each kind. `loadRewards` fetches both lists and adds them up inside one query, so
 * the cards and the tables describe the same rows. The cards stand outside `Loaded` and keep their
 * place whatever the state of the query, while the tables wait for the data.
 */
import { useQuery } from '@tanstack/react-query';
import { useId } from 'react';
import { logFailure } from '../../../core/api/logFailure';
import { recordsIn } from '../../../core/records';
import { AdminTable } from '../../kit/AdminTable';
import { dataAnyhow } from '../../kit/dataAnyhow';
import { usd } from '../../kit/formats';
import { Loaded } from '../../kit/Loaded';
import { NumberCards } from '../../kit/NumberCards';
import {
  type AdminCreditTransaction,
  transactionColumns,
  transactionsOf,
} from '../balances/creditTransactions';
import { average, sumOf } from '../sums';
import { AdminLedgerPage } from './AdminLedgerPage';

/**
 * Shared by both tables; the plus sign stands before each amount.
 */
const columns = transactionColumns('用户', '+');

async function rewards(type: string) {
  // At most 500 transactions of each type are requested, and the sums below cover only these.
  const data = await dataAnyhow(transactionsOf(type, 500));
  return recordsIn<AdminCreditTransaction>(data?.transactions);
}

/** Both lists or none. */
async function loadRewards() {
  // The second request starts once the first has been answered. If either one rejects, so does the
  // whole load, and no partial total is shown.
  const registrations = await rewards('registration_bonus');
  const invitations = await rewards('invite_reward');
  // `as const` keeps this a pair, registrations first, so the cards can read it by index.
  // Registrations of 100 and 100 and an invitation of 50 give [200, 50] and a total of 250.
  const paid = [sumOf(registrations, 'amount'), sumOf(invitations, 'amount')] as const;
  return { registrations, invitations, paid, total: paid[0] + paid[1] };
}

/** What the platform gives people for registering and for bringing friends. */
export function SubsidyList() {
  const query = useQuery({
    queryKey: ['console subsidies'],
    queryFn: () => loadRewards().catch(logFailure('获取补贴记录失败:')),
  });
  return (
    <AdminLedgerPage back title="平台补贴统计">
      <NumberCards
        of={query.data}
        cards={[
          {
            label: '注册奖励总额',
            figure: ({ paid }) => usd(paid[0]),
            line: ({ registrations }) => `${registrations.length} 笔`,
          },
          {
            label: '邀请奖励总额',
            figure: ({ paid }) => usd(paid[1]),
            line: ({ invitations }) => `${invitations.length} 笔`,
          },
          { label: '补贴总额', figure: ({ total }) => usd(total) },
          {
            label: '平均每笔',
            // The average is taken over both kinds together: with the three rewards above, 250
            // over 3 rather than the mean of two averages.
            figure: ({ total, registrations, invitations }) =>
              average(total, registrations.length + invitations.length),
          },
        ]}
      />
      <Loaded of={query}>
        {({ registrations, invitations }) => (
          <>
            <Rewards
              title="注册奖励（+新用户USD）"
              note="新用户注册时获得的USD奖励（US$100/笔）"
              rows={registrations}
              empty="暂无注册奖励记录"
            />
            <Rewards
              title="邀请奖励（+邀请人USD）"
              note="被邀请人完成任务后发放给邀请人的USD（邀请人US$50 + 被邀请人US$20）"
              rows={invitations}
              empty="暂无邀请奖励记录"
            />
          </>
        )}
      </Loaded>
    </AdminLedgerPage>
  );
}

interface RewardsProps {
  title: string;
  note: string;
  rows: AdminCreditTransaction[];
  empty: string;
}

/**
 * Everything but the title and the note goes straight to the table, so a prop added to
 * `RewardsProps` reaches `AdminTable` too unless it is taken out here.
 */
function Rewards({ title, note, ...table }: RewardsProps) {
  // The section is rendered twice on the page. A fixed id would occur twice as well, and both
  // sections would be labelled by the first heading.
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
