/*
 * Shows operators a filtered, paged table of user accounts, with a bar for acting on the selected
 * rows. One list object from `useAdminList` carries the state: the period buttons, the filter bar,
 * the figures, the table and the pager are all handed it, so a filter change and the rows it
 * brings stay together. The selection is built on that list and shared by the table and the batch
 * bar, whose `done` callback opens page 1. Reading needs the permission `admin.users.read`, which
 * is tested before a request goes out.
 */
import { ApiError } from '../../core/api/errors';
import { Badge } from '../../core/ui/controls/Card';
import { tell } from '../../core/ui/dialogs/browserDialogs';
import { formatDateTime } from '../../core/ui/texts/dates';
import { AdminPage } from '../kit/AdminPage';
import { AdminTable, type Column } from '../kit/AdminTable';
import { useAdminAuth } from '../kit/account';
import { usersApi } from '../kit/adminServices';
import { ConsolePager } from '../kit/ConsolePager';
import { FilterBar, FilterButtons, type FilterField, periods } from '../kit/FilterBar';
import { usd } from '../kit/formats';
import { PageLink } from '../kit/PageLink';
import { RowLink } from '../kit/RowButton';
import { SmallLine } from '../kit/SmallLine';
import { StatLine } from '../kit/StatLine';
import { useAdminList } from '../kit/useAdminList';
import { useSelection } from '../kit/useSelection';
import type { AdminUserPage, AdminUserRecord } from './adminUsers';
import { UserBatchBar } from './UserBatchBar';

/**
 * The starting values. An empty string matches the "all" option of its field below, and
 * `excludeTestAccounts` starts as undefined, which the checkbox shows as unticked. The assertion
 * widens its type so that true and false fit later.
 */
const filters = {
  period: 'all',
  status: '',
  role: '',
  emailVerified: '',
  search: '',
  excludeTestAccounts: undefined as boolean | undefined,
};

/**
 * Covers the text box and the selects; `period` and `excludeTestAccounts` have controls of their
 * own in the page. Option keys are strings, so the email filter holds 'true' or 'false', not a
 * boolean.
 */
const fields: FilterField<typeof filters>[] = [
  { name: 'search', label: '搜索用户名/邮箱/手机' },
  { name: 'status', label: '状态', options: { '': '所有状态', active: '活跃', banned: '已封禁' } },
  {
    name: 'role',
    label: '角色',
    options: { '': '所有角色', user: '普通用户', agent: 'Agent', admin: '管理员' },
  },
  { name: 'emailVerified', label: '邮箱状态', options: { '': '邮箱状态', true: '已认证', false: '未认证' } },
];

const columns: Column<AdminUserRecord>[] = [
  { head: 'ID', cell: (user) => user.id },
  { head: '用户名', cell: (user) => <PageLink to={`/admin/users/${user.id}`}>{user.username}</PageLink> },
  {
    head: '邮箱',
    // The explicit `{' '}` is needed because JSX drops the line break between the address and its
    // mark.
    cell: ({ email, emailVerified }) => (
      <>
        {email}{' '}
        {emailVerified ? <span className="text-kv-ok">✓</span> : <span className="text-kv-warn">⚠</span>}
      </>
    ),
  },
  { head: '角色', cell: (user) => <Badge>{user.role}</Badge> },
  {
    head: '余额',
    figure: true,
    cell: (user) => <span className="text-kv-ok">{usd(user.walletBalance)}</span>,
  },
  {
    head: '冻结',
    figure: true,
    cell: (user) => <span className="text-kv-warn">{usd(user.frozenBalance)}</span>,
  },
  {
    head: '状态',
    // The flag alone decides: whoever isn't banned counts as active here.
    cell: (user) => (user.isBanned ? <Badge tone="error">已封禁</Badge> : <Badge tone="ok">活跃</Badge>),
  },
  { head: '注册时间', cell: (user) => formatDateTime(user.createdAt, 'zh') },
  {
    head: '邀请码',
    // A missing or empty code gives the muted text, and a missing or empty inviter adds no second
    // line.
    cell: ({ invite_code, inviterEmail }) => (
      <>
        {invite_code ? <code>{invite_code}</code> : <span className="text-kv-muted">无</span>}
        {inviterEmail && <SmallLine>← {inviterEmail}</SmallLine>}
      </>
    ),
  },
  { head: '操作', cell: (user) => <RowLink to={`/admin/users/${user.id}`}>详情</RowLink> },
];

export function UserManagement() {
  const { hasPermission } = useAdminAuth();
  // Used twice below, to stop the request and to choose the message, so both follow the same
  // answer.
  const permitted = hasPermission('admin.users.read');
  const list = useAdminList({
    load: async (query) => {
      // Thrown inside an async function, this becomes a rejected promise, just as a refusal by the
      // server would, and `usersApi.list` isn't called.
      if (!permitted) throw new ApiError({ status: 403 });
      return usersApi.list<AdminUserPage>(query);
    },
    // The pagination is spread beside the rows, so `page`, `limit`, `total` and `totalPages` lie
    // flat in the result. `stats` may be undefined.
    read: ({ users, pagination, stats }) => ({ rows: users, ...pagination, stats }),
    filters,
    failed: () => tell(permitted ? '加载用户列表失败' : '权限不足'),
  });
  const selection = useSelection(list);
  const { page, pages } = list;

  return (
    <AdminPage title="用户管理">
      <FilterButtons list={list} name="period" options={periods} />
      <StatLine
        of={list.stats}
        stats={[
          ['总用户', 'total'],
          ['活跃', 'active', 'ok'],
          ['已封禁', 'banned', 'error'],
        ]}
      />
      <FilterBar list={list} fields={fields} button="搜索">
        <label className="flex items-center gap-2 px-1 text-kv-body">
          <input
            type="checkbox"
            checked={list.filters.excludeTestAccounts ?? false}
            onChange={(event) => list.change({ excludeTestAccounts: event.target.checked })}
          />
          排除测试账户
        </label>
      </FilterBar>
      <AdminTable columns={columns} of={list} selection={selection}>
        <ConsolePager list={list} note={`共 ${list.total} 条记录`} position={`${page} / ${pages}`} />
      </AdminTable>
      <UserBatchBar selection={selection} done={() => list.open(1)} />
    </AdminPage>
  );
}
