/*
 * Shows the submitted proofs of identity as a filtered, paged list, or one of them in full when
 * the address has an id. The list's hook lives here, above both views, so its filters and page
 * outlast a visit to a record. While a record is open the list is paused, and its query key is
 * passed down so that a decision can have it reloaded.
 */
import { useParams } from 'react-router';
import { Badge } from '../../core/ui/controls/Card';
import { formatDateTime } from '../../core/ui/texts/dates';
import { AdminPage } from '../kit/AdminPage';
import { AdminTable, type Column } from '../kit/AdminTable';
import { adminClient } from '../kit/adminClient';
import { ConsolePager } from '../kit/ConsolePager';
import { FilterBar } from '../kit/FilterBar';
import { logLoad } from '../kit/loggedFailures';
import { RowLink } from '../kit/RowButton';
import { useAdminList } from '../kit/useAdminList';
import { KycDetail } from './KycDetail';
import { idTypeLabel, type KycSubmission, kycTones, listExpiry, userOf } from './kyc';

/**
 * Fields that may be empty show "-". The badge takes its tone from the status and prints the
 * status itself.
 */
const columns: Column<KycSubmission>[] = [
  { head: 'ID', cell: ({ id }) => id },
  { head: '用户', cell: (kyc) => userOf(kyc).username || '-' },
  { head: '邮箱', cell: (kyc) => userOf(kyc).email || '-' },
  { head: 'Document Type', cell: ({ idType }) => idTypeLabel(idType) },
  { head: 'Document Number', cell: ({ idNumber }) => idNumber || '-' },
  { head: 'Submitted', cell: ({ createdAt }) => formatDateTime(createdAt) },
  { head: '到期时间', cell: listExpiry },
  { head: '状态', cell: ({ status }) => <Badge tone={kycTones[status]}>{status}</Badge> },
  { head: '操作', cell: ({ id }) => <RowLink to={`/admin/kyc/${id}`}>查看详情</RowLink> },
];

/** Who has handed in a proof of identity, and one of them in full. The way back leads to the same place in the list. */
export function KYCManagement() {
  const { id } = useParams();
  // Has to run before the return below, as hooks must be called in the same order each time. Moved
  // under it, the list would also lose its place whenever a record is opened.
  const list = useAdminList({
    // A failure passes through logLoad with the name of what was being loaded. The empty filters
    // below are the starting values: all statuses, no search.
    load: (params) =>
      adminClient.get<{ kycRequests?: KycSubmission[] }>('/kyc', { params }).catch(logLoad('获取 KYC 列表')),
    // kycRequests may be absent from the answer, in which case rows is undefined.
    read: ({ kycRequests }) => ({ rows: kycRequests }),
    filters: { status: '', search: '' },
    limit: 10,
    paused: id !== undefined,
  });

  // The key starts the detail afresh for another id, so nothing typed or loaded for one person
  // remains below the address of the next.
  if (id !== undefined) return <KycDetail key={id} id={id} list={list.key} />;
  return (
    <AdminPage title="KYC 管理">
      <FilterBar
        list={list}
        fields={[
          {
            name: 'status',
            label: '状态',
            options: { '': '所有状态', pending: 'Pending', approved: '已批准', rejected: 'Rejected' },
          },
          { name: 'search', label: '搜索用户名或邮箱' },
        ]}
      />
      <AdminTable columns={columns} of={list} empty="暂无数据">
        <ConsolePager list={list} position={`第 ${list.page} 页`} />
      </AdminTable>
    </AdminPage>
  );
}
