/*
 * Shows either the paged and filtered table of agent accounts or, when the address has an id, one
 * account in full. The filter controls, the figures, the table, the pager and the selection all
 * work on the one list from useAdminList. Ticked rows feed the batch that verifies them, and after
 * it the list is opened again, so that badges and figures are read afresh.
 */
import { useParams } from 'react-router';
import { reason } from '../../core/api/errors';
import { formatDateTime } from '../../core/ui/texts/dates';
import { AdminPage } from '../kit/AdminPage';
import { AdminTable, type Column } from '../kit/AdminTable';
import { adminClient } from '../kit/adminClient';
import { ConsolePager } from '../kit/ConsolePager';
import { FilterBar, FilterButtons, type FilterField, periods } from '../kit/FilterBar';
import { logLoad } from '../kit/loggedFailures';
import { RowLink } from '../kit/RowButton';
import { type BatchAction, SelectionBar } from '../kit/SelectionBar';
import { StatLine } from '../kit/StatLine';
import { useAdminList } from '../kit/useAdminList';
import { useSelection } from '../kit/useSelection';
import { AgentAccount } from './agents/AgentAccount';
import type { AdminAgentRecord, AdminAgentStats } from './agents/agents';
import { AgentStatusBadge, BindingBadge } from './agents/badges';

/**
 * The values that the list starts with; an empty status is also the key of the option for all of
 * them. The type of this object is what the entries in fields are checked against.
 */
const filters = { period: 'all', status: '', search: '' };

const fields: FilterField<typeof filters>[] = [
  {
    name: 'status',
    label: '状态',
    options: { '': '所有状态', unverified: '未认证', verified: '已认证', disabled: '已禁用' },
  },
  { name: 'search', label: '搜索用户名或邮箱' },
];

const columns: Column<AdminAgentRecord>[] = [
  { head: 'ID', cell: ({ id }) => id },
  { head: '用户ID', cell: ({ userId }) => userId ?? '-' },
  { head: '用户', cell: ({ agentUser }) => agentUser?.username || '-' },
  { head: 'Agent 名称', cell: ({ agentName }) => agentName || '未设置' },
  { head: 'Agent 邮箱', cell: ({ agentUser }) => agentUser?.email || '-' },
  { head: '通知模式', cell: ({ notifyMode }) => notifyMode },
  { head: '认证状态', cell: (agent) => <AgentStatusBadge agent={agent} /> },
  { head: '绑定状态', cell: (agent) => <BindingBadge agent={agent} /> },
  { head: '创建时间', cell: ({ createdAt }) => formatDateTime(createdAt) },
  { head: '操作', cell: ({ id }) => <RowLink to={`/admin/agents/${id}`}>查看详情</RowLink> },
];

interface AgentPage {
  agents?: AdminAgentRecord[];
  stats?: AdminAgentStats;
}

/**
 * Built anew on each render of the list, because count goes into the label and the question. The
 * ids themselves reach send from SelectionBar.
 */
const verify = (count: number): BatchAction => ({
  label: `批量认证选中 Agent (${count})`,
  variant: 'ok-outline',
  question: () => `确定要认证选中的 ${count} 个 Agent 吗？`,
  send: async (ids) => {
    // A number missing from the answer is told as 0. Accounts that were verified before come back
    // as skipped, not as an error.
    const { updated = 0, skipped = 0 } = await adminClient.act<
      unknown,
      { updated?: number; skipped?: number }
    >('/agents/batch-verify', { ids });
    return { message: `批量认证完成：成功 ${updated}，跳过（已认证）${skipped}` };
  },
  failure: (error) => reason(error, '批量认证失败'),
});

/** The accounts of outside agents, and one of them in full. The way back leads to the same place in the list. */
export function AgentManagement() {
  const { id } = useParams();
  // Called before the return for a single account, since hooks must run in the same order on each
  // render; the list's state thus outlives a visit to an account, and paused keeps it from loading
  // meanwhile. A new period stays on the current page, while a new status starts at page 1.
  const list = useAdminList({
    load: (params) => adminClient.get<AgentPage>('/agents', { params }).catch(logLoad('获取 Agent 列表')),
    read: ({ agents, stats }) => ({ rows: agents, stats }),
    filters,
    limit: 10,
    keepPage: ['period'],
    paused: id !== undefined,
  });
  const selection = useSelection(list, { onScreen: true });

  // The key gives each id a fresh AgentAccount, so state held for one account isn't carried over
  // to the next.
  if (id !== undefined) return <AgentAccount key={id} id={id} />;
  return (
    <AdminPage title="Agent 管理">
      <FilterButtons list={list} name="period" options={periods} />
      <StatLine
        of={list.stats}
        stats={[
          ['总计', 'total'],
          ['已认证', 'verified', 'ok'],
          ['未认证', 'unverified', 'warn'],
          ['已禁用', 'disabled', 'error'],
        ]}
      />
      <FilterBar list={list} fields={fields} />
      <AdminTable columns={columns} of={list} selection={selection}>
        <ConsolePager list={list} position={`第 ${list.page} 页`} />
      </AdminTable>
      <SelectionBar
        selection={selection}
        unit="个 Agent"
        actions={[verify(selection.ids.length)]}
        done={() => list.open()}
      >
        <span className="text-kv-muted">选中后可批量认证</span>
      </SelectionBar>
    </AdminPage>
  );
}
