/*
 * Lists withdrawal requests with their amounts, destination and sources of the money, and lets an
 * operator approve or reject the pending ones. The id in the address narrows the list to one
 * request, and it is also the key of the inner component, so a new id starts it afresh. useLedger
 * loads the rows; the cards and the table both read from its result. Its key travels down to the
 * buttons in each row, which use it to reload the list after an action.
 */
import type { QueryKey } from '@tanstack/react-query';
import { useSearchParams } from 'react-router';
import { explain } from '../../../core/api/errors';
import { path } from '../../../core/api/path';
import { formatDateTime } from '../../../core/ui/texts/dates';
import { ActionButton } from '../../kit/ActionButton';
import type { Column } from '../../kit/AdminTable';
import { adminClient } from '../../kit/adminClient';
import { decimal, grouped } from '../../kit/formats';
import { type NumberCard, NumberCards } from '../../kit/NumberCards';
import { OneAtATime } from '../../kit/OneAtATime';
import { RowLink } from '../../kit/RowButton';
import { SmallLine } from '../../kit/SmallLine';
import { CreditsSubNav } from '../CreditsSubNav';
import { StatusBadge, UserCell } from '../cells';
import { AdminLedgerPage, LedgerTable } from '../ledgers/AdminLedgerPage';
import { useLedger } from '../ledgers/useLedger';
import { sumOf } from '../sums';
import { type AdminWithdrawalRow, methodOf, payoutAccountOf, reviewStatuses } from './withdrawalRows';

interface WithdrawalPage {
  withdrawals?: AdminWithdrawalRow[];
}

/** The people's requests to be paid out, or the one that the address names. */
export function WithdrawalList() {
  // A missing id becomes '', which stands for all requests.
  const id = useSearchParams()[0].get('id') ?? '';
  // Without the key a filter chosen for one request would stay in force after following a link to
  // the whole list.
  return <Withdrawals key={id} id={id} />;
}

function Withdrawals({ id }: { id: string }) {
  const list = useLedger({
    ledger: 'withdrawals',
    // An answer without withdrawals hands on undefined rows, which are left to useLedger.
    read: ({ withdrawals }: WithdrawalPage) => ({ rows: withdrawals }),
    failure: 'Error fetching withdrawals:',
    id,
  });

  // The action column is added here because it needs the key of this list. The status filter takes
  // only the label, the first item of each reviewStatuses entry.
  return (
    <div className="flex flex-col gap-4">
      <CreditsSubNav current="withdrawals" labels={{ 'task-expenses': 'task支出' }} />
      <AdminLedgerPage
        back
        title="withdrawal记录"
        list={list}
        statuses={Object.fromEntries(Object.entries(reviewStatuses).map(([key, [label]]) => [key, label]))}
      >
        <NumberCards of={list.data} cards={cards} />
        <LedgerTable
          list={list}
          columns={[...columns, { head: '操作', cell: (row) => <Actions row={row} list={list.key} /> }]}
          empty="暂无withdrawal记录"
        />
      </AdminLedgerPage>
    </div>
  );
}

/**
 * A row without a status counts as '', which none of the cards ask for, so it is left out of each
 * figure.
 */
const withStatus = (rows: AdminWithdrawalRow[], ...statuses: string[]) =>
  rows.filter(({ status = '' }) => statuses.includes(status));

/** They speak of the page that is shown. */
const cards: NumberCard<AdminWithdrawalRow[]>[] = [
  {
    label: '总withdrawal金额',
    // Completed requests count towards the money but have no card of their own. With 100 approved,
    // 50 completed and 30 pending the sum is 150, while the number cards show 1, 1 and 0.
    figure: (rows) => `$${grouped(sumOf(withStatus(rows, 'approved', 'completed'), 'amount'))}`,
  },
  { label: '待处理', figure: (rows) => withStatus(rows, 'pending').length, tone: 'warn' },
  { label: '已批准', figure: (rows) => withStatus(rows, 'approved').length, tone: 'info' },
  { label: '已拒绝', figure: (rows) => withStatus(rows, 'rejected').length, tone: 'error' },
];

/**
 * These columns need nothing but the row, so one array serves each render.
 */
const columns: Column<AdminWithdrawalRow>[] = [
  {
    head: '用户',
    cell: ({ userId, username, email }) => <UserCell id={userId} name={username} email={email} />,
  },
  { head: '金额', cell: (row) => <Amounts {...row} /> },
  { head: '订单号/方式', cell: (row) => <Destination row={row} /> },
  {
    head: 'USD来源',
    cell: ({ sourceFromRecharge, sourceFromTask, sourceFromSkill }) => (
      <div className="text-xs leading-relaxed text-kv-body tabular-nums">
        <p>rechargeUSD: ${decimal(sourceFromRecharge)}</p>
        <p>task income: ${decimal(sourceFromTask)}</p>
        <p>skill income: ${decimal(sourceFromSkill)}</p>
      </div>
    ),
  },
  {
    head: '状态',
    cell: ({ status }) => <StatusBadge of={reviewStatuses} value={status} other={reviewStatuses.completed} />,
  },
  {
    head: '时间',
    // Day and time below each other leave room for the buttons.
    cell: ({ created_at }) => (
      <span className="block w-min whitespace-normal">{formatDateTime(created_at, 'zh')}</span>
    ),
  },
];

function Amounts({ amount, fee }: AdminWithdrawalRow) {
  // Amounts may come as texts, so they are turned into numbers before subtracting. Missing or
  // unreadable ones count as 0, which keeps NaN off the screen: 100 less '1.00' is 99, and 100
  // without a fee stays 100.
  const payable = decimal((Number(amount) || 0) - (Number(fee) || 0));
  return (
    <div className="text-xs leading-relaxed text-kv-body tabular-nums">
      <p>withdrawal：{decimal(amount)} USD</p>
      <p>手续费：{decimal(fee)} USD</p>
      <p>≈ ${decimal(amount)}</p>
      <p className="text-[13px] font-semibold text-kv-ink">
        应付：{payable} USD (${payable})
      </p>
    </div>
  );
}

function Destination({ row }: { row: AdminWithdrawalRow }) {
  // Undefined when the account can't be read. The box is then left out, but order number and
  // method still show.
  const account = payoutAccountOf(row);
  return (
    <div className="max-w-44">
      <code>{row.orderNumber || '无'}</code>
      <SmallLine>{methodOf(row)}</SmallLine>
      {account && (
        <div className="mt-1 w-fit max-w-full rounded-lg bg-kv-soft px-2 py-1 text-xs break-words whitespace-normal group-hover/row:bg-white">
          <p>{account.name}</p>
          <p className="text-kv-muted">{account.place}</p>
        </div>
      )}
    </div>
  );
}

/**
 * Once a request is no longer pending, only the link to the user remains. Approving asks for a yes
 * and reports success; rejecting prompts for a reason, which work receives as its note, and has no
 * success text. On failure an approval repeats the server's message, with 操作失败 when there is none,
 * while a rejection uses its fixed text. Both reload the list, so the row shows what the server
 * really holds.
 */
function Actions({ row: { id, userId, status }, list }: { row: AdminWithdrawalRow; list: QueryKey }) {
  return (
    <div className="flex flex-col items-start gap-1.5">
      {status === 'pending' && (
        <div>
          <OneAtATime>
            <ActionButton
              inRow
              variant="primary"
              ask="确定批准这笔withdrawal吗？"
              work={() => adminClient.act(path`/credits/withdrawals/${id}/approve`)}
              success="withdrawal已批准"
              failure={explain('操作失败')}
              reloads={[list]}
            >
              批准
            </ActionButton>
            <ActionButton
              inRow
              prompt={{ question: '请输入拒绝原因：', place: `rejection of withdrawal ${id}` }}
              work={(note) => adminClient.act(path`/credits/withdrawals/${id}/reject`, { note })}
              failure="拒绝withdrawal失败"
              reloads={[list]}
            >
              拒绝
            </ActionButton>
          </OneAtATime>
        </div>
      )}
      <RowLink to={`/admin/users/${userId}`}>查看用户</RowLink>
    </div>
  );
}
