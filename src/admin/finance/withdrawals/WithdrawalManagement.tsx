/*
 * Shows the withdrawals in a filtered, paged table, opens one in a detail panel and lets the
 * operator decide on it. Two loads feed it: the list, and a fresh look at the single request when
 * its Detail button is pressed. The open record and the chosen decision are separate states, and
 * the dialog appears only when both are set and the record's status still allows the decision. A
 * decision reloads the record and the list and, when it succeeds, closes panel and dialog.
 */
import { useState } from 'react';
import { ApiError, statusOf } from '../../../core/api/errors';
import { recordsIn } from '../../../core/records';
import { tell } from '../../../core/ui/dialogs/browserDialogs';
import { formatDateTime } from '../../../core/ui/texts/dates';
import { AdminPage } from '../../kit/AdminPage';
import { AdminTable, type Column } from '../../kit/AdminTable';
import { useAdminAuth } from '../../kit/account';
import { withdrawalsApi } from '../../kit/adminServices';
import { ConsolePager } from '../../kit/ConsolePager';
import { FilterBar } from '../../kit/FilterBar';
import { decimal } from '../../kit/formats';
import { RowButton } from '../../kit/RowButton';
import { useAdminList } from '../../kit/useAdminList';
import { useOpenRecord } from '../../kit/useOpenRecord';
import { StatusBadge } from '../cells';
import { WithdrawalDetailPanel } from './WithdrawalDetailPanel';
import { WithdrawalDialog } from './WithdrawalDialogs';
import {
  type AdminWithdrawalEntry,
  type Decision,
  decisionsOn,
  entryStatuses,
  methodLabel,
} from './withdrawalEntries';

interface WithdrawalPage {
  withdrawals?: AdminWithdrawalEntry[];
  /**
   * Spread next to the rows for the list; when it is missing, the spread adds nothing.
   */
  pagination?: { page: number; limit: number; total: number; totalPages: number };
}

/**
 * Drops entries without a withdrawal, since the columns, row key and panel read its fields without
 * checking.
 */
const entriesOf = ({ withdrawals }: WithdrawalPage) =>
  recordsIn<AdminWithdrawalEntry>(withdrawals).filter(({ withdrawal }) => withdrawal);

const columns: Column<AdminWithdrawalEntry>[] = [
  { head: 'ID', cell: ({ withdrawal }) => withdrawal.id },
  { head: 'User', cell: ({ user }) => user?.username || '-' },
  { head: 'Amount', figure: true, cell: ({ withdrawal }) => `$${decimal(withdrawal.amount)}` },
  { head: 'Method', cell: ({ withdrawal }) => methodLabel(withdrawal.accountType) },
  { head: 'Account', cell: ({ withdrawal }) => withdrawal.accountNumber },
  {
    head: 'Status',
    cell: ({ withdrawal: { status } }) => (
      <StatusBadge of={entryStatuses} value={status} other={[status, 'neutral']} />
    ),
  },
  { head: 'Time', cell: ({ withdrawal }) => formatDateTime(withdrawal.createdAt, 'zh') },
];

/** The older list of payouts. Nothing of it is hidden: what the operator may not do is refused when it is pressed. */
export function WithdrawalManagement() {
  // Guards reading only; each decision has its own permission, checked in its dialog.
  const permitted = useAdminAuth().hasPermission('admin.withdrawals.read');
  // The decision being asked for, or undefined while no dialog is open.
  const [dialog, setDialog] = useState<Decision>();

  const list = useAdminList({
    async load(query) {
      // Thrown before the request, so nothing is asked of the server; failed() below then tells
      // the reason.
      if (!permitted) throw new ApiError({ status: 403 });
      return withdrawalsApi.list<WithdrawalPage>(query);
    },
    read: (data) => ({ rows: entriesOf(data), ...data.pagination }),
    filters: { status: '' },
    // The message follows the permission, not the error's status: a 403 from the server to an
    // operator who may read is told as a failed load. The missing right is expected and isn't
    // logged.
    failed(error) {
      if (permitted) console.error('Load withdrawals error:', error);
      tell(permitted ? '加载提现列表失败' : '权限不足');
    },
  });

  const details = useOpenRecord(
    async (id) => {
      // One request is fetched through the list with its id as the filter, and the first usable
      // entry is taken.
      const { data } = await withdrawalsApi.list<WithdrawalPage>({ id });
      const [entry] = entriesOf(data);
      // An empty answer is no error to the server, so it is made a 404 here for the failure
      // handler to recognise.
      if (!entry) throw new ApiError({ status: 404 });
      return entry;
    },
    (error) => {
      // Done before the 404 check, so it holds for both cases. A decision left behind would bring
      // up its dialog with the next record whose status allows it.
      setDialog(undefined);
      // A request that has gone meanwhile opens nothing.
      if (statusOf(error) === 404) return;
      console.error('Load withdrawal detail error:', error);
      tell('加载提现详情失败');
    },
  );

  // Both states have to go together, for the same reason: the panel opened next must start without
  // a dialog.
  function close() {
    setDialog(undefined);
    details.close();
  }

  return (
    <AdminPage title="提现管理">
      <FilterBar
        list={list}
        fields={[
          {
            name: 'status',
            label: '状态',
            options: {
              '': '所有状态',
              ...Object.fromEntries(Object.entries(entryStatuses).map(([key, [label]]) => [key, label])),
            },
          },
        ]}
        button="刷新"
      />
      <AdminTable
        rowKey={({ withdrawal }) => withdrawal.id}
        of={list}
        columns={[
          ...columns,
          {
            head: 'Action',
            // Comparing the ids marks only the pressed row as busy while its request loads.
            cell: ({ withdrawal: { id } }) => (
              <RowButton aria-busy={details.opening === id} onClick={() => details.open(id)}>
                Detail
              </RowButton>
            ),
          },
        ]}
      >
        <ConsolePager
          list={list}
          note={`共 ${list.total} 条记录`}
          position={`${list.page} / ${list.pages}`}
        />
      </AdminTable>
      {details.record && (
        <WithdrawalDetailPanel entry={details.record} onDecide={setDialog} onClose={close} />
      )}
      {/* A request that has been decided meanwhile leaves nothing to ask. */}
      {details.record && dialog && decisionsOn(details.record.withdrawal.status).includes(dialog) && (
        <WithdrawalDialog
          decision={dialog}
          id={details.record.withdrawal.id}
          reloads={[details.key, list.key]}
          onDecided={close}
          onClose={() => setDialog(undefined)}
        />
      )}
    </AdminPage>
  );
}
