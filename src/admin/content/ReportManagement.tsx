/*
 * Shows the paged list of reports, or a single report when the route carries an id. The list hook
 * runs in both cases and is merely paused behind a report, so its filters and page outlive the
 * visit to the detail. The field and column tables below describe how the list is filtered and
 * drawn.
 */
import { useParams } from 'react-router';
import { Badge } from '../../core/ui/controls/Card';
import { formatDateTime } from '../../core/ui/texts/dates';
import { AdminPage } from '../kit/AdminPage';
import { AdminTable, type Column } from '../kit/AdminTable';
import { adminClient } from '../kit/adminClient';
import { ConsolePager } from '../kit/ConsolePager';
import { FilterBar, type FilterField } from '../kit/FilterBar';
import { logLoad } from '../kit/loggedFailures';
import { RowLink } from '../kit/RowButton';
import { useAdminList } from '../kit/useAdminList';
import { ReportDetail } from './reports/ReportDetail';
import { type AdminReport, statusTones } from './reports/records';

/**
 * An empty string means no restriction and matches the '' option of the selects. The keys also
 * bound which names `fields` may use.
 */
const filters = { status: '', type: '', search: '' };

const fields: FilterField<typeof filters>[] = [
  {
    name: 'status',
    label: '状态',
    options: {
      '': '所有状态',
      pending: '待处理',
      reviewing: '审核中',
      resolved: '已解决',
      rejected: '已拒绝',
    },
  },
  {
    name: 'type',
    label: '类型',
    options: {
      '': '所有类型',
      user: '用户举报',
      message: '消息举报',
      task: '任务举报',
      comment: '评论举报',
    },
  },
  { name: 'search', label: '搜索举报者' },
];

const columns: Column<AdminReport>[] = [
  { head: 'ID', cell: ({ id }) => id },
  { head: '举报者', cell: ({ reporter }) => reporter?.username || '-' },
  { head: '类型', cell: ({ type }) => type },
  { head: '原因', cell: ({ reason }) => reason },
  { head: '创建时间', cell: ({ createdAt }) => formatDateTime(createdAt) },
  { head: '状态', cell: ({ status }) => <Badge tone={statusTones[status]}>{status}</Badge> },
  { head: '操作', cell: ({ id }) => <RowLink to={`/admin/reports/${id}`}>查看详情</RowLink> },
];

/** What people have reported, and one report in full. The way back leads to the same place in the list. */
export function ReportManagement() {
  const { id } = useParams();
  const list = useAdminList({
    load: (params) =>
      adminClient
        .get<{ reports?: AdminReport[] } | null>('/reports', { params })
        .catch(logLoad('获取举报列表')),
    // Nothing but rows is read, no total, so the pager's position can name the current page but
    // not how many there are. A null body gives undefined rows.
    read: (data) => ({ rows: data?.reports }),
    filters,
    limit: 10,
    paused: id !== undefined,
  });

  // This return has to stay below the hooks, which must run in the same order on each render. The
  // key gives another report a fresh detail, so nothing typed for one is carried over to the next.
  if (id !== undefined) return <ReportDetail key={id} id={id} />;
  return (
    <AdminPage title="举报管理">
      <FilterBar list={list} fields={fields} />
      <AdminTable columns={columns} of={list} empty="暂无数据">
        <ConsolePager list={list} position={`第 ${list.page} 页`} />
      </AdminTable>
    </AdminPage>
  );
}
