/*
 * Lists the held-back parts of one user's balance and lets an operator release those that are
 * still active. Rows and user id come from the parent, and the outcome of a release goes back to
 * it through `done` and `failed`, so no list is loaded or kept here.
 */
import { reason } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { Badge } from '../../core/ui/Card';
import { AdminTable, type Column } from '../kit/AdminTable';
import { adminClient } from '../kit/adminClient';
import { decimal } from '../kit/formats';
import { RowButton } from '../kit/RowButton';
import { useAdminAction } from '../kit/useAdminAction';
import type { Id } from './cells';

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
  records: AdminFreezeRecord[];
  done: () => void;
  failed: (error: unknown) => void;
}

export function FreezeRecords({ userId, records, done, failed }: FreezeRecordsProps) {
  const release = useAdminAction(
    (freezeId: Id) => adminClient.post(path`/users/${userId}/credits/unfreeze`, { freezeId }),
    {
      ask: () => '确定要解冻这笔冻结金额吗？',
      failure: (error) => reason(error, '解冻USD失败'),
      success: ({ message }) => message ?? '',
      done,
      failed,
    },
  );
  // This return stands after the hook because React needs the same hooks on each render, also when
  // the list goes from filled to empty. Without records the heading disappears too.
  if (records.length === 0) return null;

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
      // Any other status yields `false`, which React draws as an empty cell. The first item of
      // `pending` is compared with the row's id, so only the row being released is marked as busy.
      cell: ({ id, status }) =>
        status === 'active' && (
          <RowButton aria-busy={release.pending?.[0] === id} onClick={() => release.run(id)}>
            解冻
          </RowButton>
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
