/*
 * Ranks users by balance for a chosen period, with a podium for the first three above a table of
 * all loaded rows. `useAdminList` holds the period and loads the rows, `ranked` numbers them in
 * the order they arrive, and both the podium and the table read the numbered rows. Nothing is
 * sorted here, so the places are right only if the answer is already in order.
 */
import { mergeClasses } from '../../../core/ui/controls/mergeClasses';
import { AdminPage } from '../../kit/AdminPage';
import type { Column } from '../../kit/AdminTable';
import { adminClient } from '../../kit/adminClient';
import { FilterButtons } from '../../kit/FilterBar';
import { usdGrouped } from '../../kit/formats';
import { RowLink } from '../../kit/RowButton';
import { useAdminList } from '../../kit/useAdminList';
import { CreditsSubNav } from '../CreditsSubNav';
import { UserCell, UserLink } from '../cells';
import { LedgerTable } from '../ledgers/AdminLedgerPage';
import { type BalanceRankRow, type Ranked, ranked, spendable } from './balanceRanking';

/**
 * The keys are sent as the `period` parameter; the values are the button labels.
 */
const periods = { all: '全部时间', today: '今日', week: '本周', month: '本月' };

/**
 * Indexed by place, which starts at 1, so the first entry is just a filler. From place 4 on the
 * lookup gives undefined and the cell falls back to the plain chip colours.
 */
const tints = ['', 'bg-kv-warn/25', 'bg-kv-chip-hover', 'bg-kv-err/15'];

/**
 * The table shows `spendable(row)` rather than `available`: a balance of 50 with 20 locked and a
 * numeric `available` of 0 gives 30.
 */
const columns: Column<Ranked>[] = [
  {
    head: '排名',
    cell: ({ place }) => (
      <span
        className={mergeClasses(
          'flex size-8 items-center justify-center rounded-full font-semibold tabular-nums',
          tints[place] ?? 'bg-kv-chip text-kv-body',
        )}
      >
        {place}
      </span>
    ),
  },
  {
    head: '用户',
    cell: ({ id, username, email }) => <UserCell id={id} name={username} email={email} />,
  },
  { head: 'balance', figure: true, cell: (row) => <strong>{usdGrouped(row.balance)}</strong> },
  { head: '可用balance', figure: true, cell: (row) => usdGrouped(spendable(row)) },
  { head: '冻结金额', figure: true, cell: (row) => usdGrouped(row.locked) },
  { head: '累计recharge', figure: true, cell: (row) => usdGrouped(row.totalDeposits) },
  { head: '累计收益', figure: true, cell: (row) => usdGrouped(row.totalEarnings) },
  { head: '操作', cell: ({ id }) => <RowLink to={`/admin/users/${id}`}>查看详情</RowLink> },
];

/** The people with the highest balances. */
export function AdminLeaderboard() {
  const list = useAdminList({
    // The period comes from the filters below and the limit from the option next to them, so a
    // change of period leads to a new request.
    load: ({ period, limit }) =>
      adminClient.get<{ leaderboard?: BalanceRankRow[] }>('/credits/leaderboard', {
        params: { period, limit },
      }),
    read: ({ leaderboard }) => ({ rows: leaderboard }),
    filters: { period: 'all' },
    limit: 100,
    failed: (error) => console.error('Error fetching leaderboard:', error),
  });
  // Stays undefined until there is data, so that the table isn't given an empty list while nothing
  // has arrived.
  const rows = list.data && ranked(list.data);
  // During a fetch the podium gets no rows, even if the list still holds some, so it can't show
  // one period's winners under another's button. It also needs three people: with two rows `third`
  // is undefined and only the table is shown.
  const [first, second, third] = (!list.isFetching && rows) || [];

  return (
    <AdminPage title="balance排行榜">
      <CreditsSubNav />
      <div className="flex flex-wrap items-center gap-2 text-[13px] text-kv-muted">
        排行榜周期：
        <FilterButtons list={list} name="period" options={periods} />
      </div>
      {first && second && third && (
        <ul className="mx-auto grid w-full max-w-3xl grid-cols-3 items-end gap-2 sm:gap-4">
          <Step medal="🥈" row={second} />
          <Step medal="👑" row={first} />
          <Step medal="🥉" row={third} />
        </ul>
      )}
      <LedgerTable list={{ ...list, data: rows }} columns={columns} empty="暂无数据" />
    </AdminPage>
  );
}

/** One of the three places of the podium. */
function Step({ medal, row: { id, username, balance, place } }: { medal: string; row: Ranked }) {
  // The size and colour follow the place, not the medal. The steps are written in the order 2, 1,
  // 3, which puts the larger one in the middle column.
  const isFirst = place === 1;
  return (
    <li
      className={mergeClasses(
        'flex min-w-0 flex-col items-center rounded-2xl border px-2 text-center',
        isFirst ? 'border-kv-warn/25 bg-kv-warn-bg py-6' : 'border-kv-line bg-white py-4',
      )}
    >
      <span aria-hidden="true" className={isFirst ? 'text-4xl' : 'text-3xl'}>
        {medal}
      </span>
      <span className="mt-1 max-w-full truncate text-sm">
        <UserLink id={id} name={username} />
      </span>
      <strong
        className={mergeClasses(
          'max-w-full font-semibold break-words tabular-nums',
          isFirst ? 'text-lg text-kv-warn sm:text-2xl' : 'text-base sm:text-lg',
        )}
      >
        {usdGrouped(balance)}
      </strong>
      <span className="text-xs text-kv-muted">balance</span>
    </li>
  );
}
