/*
 * Shows the held-back parts of one user's balance and lets an admin release those that are still
 * active. The component fetches nothing itself: the parent passes in the records and the query key
 * of the balance. A release sends the record's id to the unfreeze path of that user, and the
 * button gets the key in `reloads`, because the records to show come from outside.
 */
import type { QueryKey } from '@tanstack/react-query';
import { explain } from '../../../core/api/errors';
import { logFailure } from '../../../core/api/logFailure';
import { path } from '../../../core/api/path';
import { Badge } from '../../../core/ui/controls/Card';
import { ActionButton } from '../../kit/ActionButton';
import { AdminTable, type Column } from '../../kit/AdminTable';
import { adminClient } from '../../kit/adminClient';
import { decimal } from '../../kit/formats';
import type { Id } from '../cells';

/** A part of a balance that is held back. */
export interface AdminFreezeRecord {
  id: Id;
  type: string;
  amount: number;
  reason: string;
  status: string;
}

interface FreezeRecordsProps {
  userId: string;
  /** The record that shows the balance. */
  account: QueryKey;
  records: AdminFreezeRecord[];
}

export function FreezeRecords({ userId, account, records }: FreezeRecordsProps) {
  // With no records the heading disappears as well, not just the table.
  if (records.length === 0) return null;

  // The columns are built on each render since the last one needs `userId` and `account` from the
  // props.
  const columns: Column<AdminFreezeRecord>[] = [
    { head: 'ID', cell: (record) => record.id },
    { head: '类型', cell: (record) => record.type },
    { head: '金额', figure: true, cell: (record) => decimal(record.amount) },
    { head: '原因', cell: (record) => record.reason },
    {
      head: '状态',
      cell: ({ status }) => <Badge tone={status === 'active' ? 'warn' : 'neutral'}>{status}</Badge>,
    },
    {
      head: '操作',
      // For any status other than 'active' the cell is `false`, which React renders as nothing.
      cell: ({ id, status }) =>
        status === 'active' && (
          <ActionButton
            inRow
            ask="确定要解冻这笔冻结金额吗？"
            work={() =>
              adminClient
                .act(path`/users/${userId}/credits/unfreeze`, { freezeId: id })
                .catch(logFailure('解冻credits错误:'))
            }
            failure={explain('解冻USD失败')}
            success={({ message = '' }) => message}
            reloads={[account]}
          >
            解冻
          </ActionButton>
        ),
    },
  ];
  return (
    <>
      <h2 className="text-base">冻结记录</h2>
      <AdminTable rows={records} columns={columns} />
    </>
  );
}
