import type { QueryKey } from '@tanstack/react-query';
import { adminsApi } from '../kit/adminServices';
import { refusal } from '../kit/refusal';

/** An operator as the list of accounts gives it. */
export interface AdminRow {
  id: number;
  username: string;
  email: string;
  roleId: number;
  role?: { name?: string; permissions?: Partial<AdminPermission>[] } | null;
  status: string;
  lastLoginAt?: string | null;
  createdAt: string;
}

export interface AdminsPage {
  admins: AdminRow[];
  pagination: { page?: number; total?: number; totalPages?: number };
}

export interface AdminRole {
  id: number;
  name: string;
}

/** Something that a role can permit. Its key begins with "admin." and names an area and an action. */
export interface AdminPermission {
  key: string;
  name: string;
  category?: string;
}

export interface AdminForm {
  username: string;
  email: string;
  /** Left empty, the password of an account stays as it is. */
  password: string;
  roleId: number | string;
  status: string;
}

interface RoleForm {
  name: string;
  description: string;
  permissionKeys: string[];
}

export const emptyAdmin: AdminForm = { username: '', email: '', password: '', roleId: '', status: 'active' };
export const emptyRole: RoleForm = { name: '', description: '', permissionKeys: [] };

/** The account as it is now. The server finds it by its name, with others whose name or address holds the same text. */
export async function findAccount({ id, username }: AdminRow): Promise<AdminForm | undefined> {
  for (let page = 1, last = 1; page <= last; page++) {
    const { data } = await adminsApi.getAdmins<AdminsPage>({
      page,
      search: username,
      status: '',
      roleId: '',
    });
    const found = data.admins.find((one) => one.id === id);
    if (found) return formOf(found);
    last = data.pagination.totalPages ?? 1;
  }
}

export const formOf = ({ username, email, roleId, status }: AdminRow): AdminForm => ({
  username,
  email,
  password: '',
  roleId,
  status,
});

/** What a change of accounts or roles tells, and the list that shows it. */
export const telling = (success: string, failure: string, list: QueryKey) => ({
  success,
  failure: (error: unknown) => refusal(error, failure, failure),
  reloads: [list],
});

const permissionGroups: [prefix: string, label: string][] = [
  ['admin.dashboard', '仪表板'],
  ['admin.users', '用户管理'],
  ['admin.agents', '智能体管理'],
  ['admin.tasks', '任务管理'],
  ['admin.comments', '评论管理'],
  ['admin.kyc', 'KYC 管理'],
  ['admin.reports', '举报管理'],
  ['admin.withdrawals', 'withdrawal管理'],
  ['admin.credits', '美元管理'],
  ['admin.ledger', '账本管理'],
  ['admin.audit_logs', '审计日志'],
  ['admin.admins', '管理员管理'],
];

const groupOf = ({ category, key }: AdminPermission) =>
  permissionGroups.find(([prefix]) => (category || key).startsWith(prefix))?.[1] ?? '其他';

/** The permissions below the names of their groups, everything in the order in which it comes first. */
export function groupPermissions(permissions: AdminPermission[]) {
  const groups = new Map<string, AdminPermission[]>();
  for (const permission of permissions) {
    const label = groupOf(permission);
    groups.set(label, [...(groups.get(label) ?? []), permission]);
  }
  return [...groups];
}
