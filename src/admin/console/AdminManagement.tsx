import { useState } from 'react';
import { wasDeclined } from '../../core/api/errors';
import { logBreakdown } from '../../core/api/logFailure';
import { recordsIn } from '../../core/records';
import { Button } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import { tell } from '../../core/ui/dialogs/browserDialogs';
import { useLastKnown } from '../../core/ui/lists/useLastKnown';
import { formatDateTime } from '../../core/ui/texts/dates';
import { ActionButton } from '../kit/ActionButton';
import { AdminPage } from '../kit/AdminPage';
import { AdminTable, type Column } from '../kit/AdminTable';
import { adminsApi } from '../kit/adminServices';
import { ConsolePager } from '../kit/ConsolePager';
import { FilterBar } from '../kit/FilterBar';
import { RowButton } from '../kit/RowButton';
import { useAdminList } from '../kit/useAdminList';
import { WaitingPage } from '../kit/WaitingPage';
import { AdminAccountDialog, statuses } from './AdminAccountDialog';
import { AdminRoleDialog } from './AdminRoleDialog';
import { type AdminPermission, type AdminRole, type AdminRow, type AdminsPage, telling } from './admins';

interface RolesAnswer {
  roles: AdminRole[];
  permissions: AdminPermission[];
}

const filters = { search: '', status: '', roleId: '' };

/** Accounts and roles come together or not at all. */
async function load(query: object) {
  const { page, search, status, roleId } = { page: 1, ...filters, ...query };
  const requests = [
    adminsApi.getAdmins<AdminsPage>({ page, search, status, roleId }),
    adminsApi.getRoles<RolesAnswer>(),
  ] as const;
  // Of two failures the page tells the one that isn't a refusal, whichever comes first.
  const failures = (await Promise.allSettled(requests)).flatMap((end) =>
    end.status === 'rejected' ? [end.reason] : [],
  );
  if (failures.length > 0) {
    return logBreakdown('加载数据失败:')(failures.find((error) => !wasDeclined(error)) ?? failures[0]);
  }
  const [accounts, roles] = await Promise.all(requests);
  return { data: { ...accounts.data, ...roles.data } };
}

const columns: Column<AdminRow>[] = [
  { head: 'ID', cell: ({ id }) => id },
  { head: '用户名', cell: ({ username }) => username },
  { head: '邮箱', cell: ({ email }) => email },
  { head: '角色', cell: ({ role }) => role?.name || '-' },
  { head: '权限', cell: ({ role }) => <Permissions of={recordsIn(role?.permissions)} /> },
  {
    head: '状态',
    cell: ({ status }) =>
      status === 'active' ? <Badge tone="ok">活跃</Badge> : <Badge tone="error">禁用</Badge>,
  },
  { head: '最后登录', cell: ({ lastLoginAt }) => formatDateTime(lastLoginAt, 'zh') || '-' },
  { head: '创建时间', cell: ({ createdAt }) => formatDateTime(createdAt, 'zh') || '-' },
];

const Permissions = ({ of }: { of: Partial<AdminPermission>[] }) => (
  <span title={of.map(({ name, key }) => name || key).join(', ') || '-'}>{of.length} 个权限</span>
);

export function AdminManagement() {
  const list = useAdminList({
    load,
    read: ({ admins, pagination, roles, permissions }) => ({
      rows: admins,
      ...pagination,
      stats: { roles: recordsIn<AdminRole>(roles), permissions: recordsIn<AdminPermission>(permissions) },
    }),
    filters,
    keepPage: ['search', 'status', 'roleId'],
    failed: (error) => wasDeclined(error) || tell('加载数据失败'),
  });
  const choices = useLastKnown(list.stats);
  const { permissions = [] } = choices ?? {};
  const roles = (choices?.roles ?? []).map(({ id, name }): [number, string] => [id, name]);

  const [open, setOpen] = useState<'account' | 'role'>();
  const close = () => setOpen(undefined);
  const [edited, setEdited] = useState<AdminRow>();
  const dialog = { roles, list: list.key };

  const actions: Column<AdminRow> = {
    head: '操作',
    cell: (account) =>
      account.username !== 'admin' && (
        <>
          <RowButton onClick={() => setEdited(account)}>编辑</RowButton>
          <ActionButton
            inRow
            ask="确定要删除这个管理员吗？"
            work={() => adminsApi.deleteAdmin(account.id)}
            {...telling('管理员已删除', '删除失败', list.key)}
          >
            删除
          </ActionButton>
        </>
      ),
  };

  if (!choices && !list.error) return <WaitingPage />;
  return (
    <AdminPage
      title="管理员管理"
      actions={
        <div className="flex flex-wrap gap-2">
          <Button size="sm" onClick={() => setOpen('account')}>
            + 添加管理员
          </Button>
          <Button size="sm" variant="outline" onClick={() => setOpen('role')}>
            + 创建角色
          </Button>
        </div>
      }
    >
      <FilterBar
        list={list}
        fields={[
          { name: 'search', label: '搜索用户名或邮箱' },
          { name: 'status', label: '状态', options: [['', '所有状态'], ...statuses] },
          { name: 'roleId', label: '角色', options: [['', '所有角色'], ...roles] },
        ]}
      />
      <AdminTable columns={[...columns, actions]} of={list} empty="暂无数据">
        <ConsolePager list={list} position={`第 ${list.page} / ${list.pages || 1} 页`} />
      </AdminTable>
      <AdminAccountDialog isOpen={open === 'account'} {...dialog} onClose={close} />
      {open === 'role' && <AdminRoleDialog permissions={permissions} list={list.key} onClose={close} />}
      {edited && <AdminAccountDialog account={edited} {...dialog} onClose={() => setEdited(undefined)} />}
    </AdminPage>
  );
}
