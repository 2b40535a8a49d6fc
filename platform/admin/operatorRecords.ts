/** Somebody who runs the service from the console. */
export interface Operator {
  id: number;
  username: string;
  email: string;
  password: string;
  roleId: number;
  status: 'active' | 'disabled';
  lastLoginAt: string | null;
  createdAt: string;
}

/** What operators may do. Role 1 is the super administrator's. */
export interface OperatorRole {
  id: number;
  name: string;
  description: string;
  /**
   * Full keys such as admin.users.read, spelled as in permissions.
   */
  permissionKeys: string[];
}

interface Permission {
  key: string;
  name: string;
  category?: string;
}

/**
 * Each name here becomes part of a permission key: users turns into admin.users.read. Renaming one
 * cuts off the roles and routes that spell out the old key.
 */
const readable = {
  dashboard: '查看仪表板',
  users: '查看用户',
  agents: '查看 Agent',
  agent_skills_store: '查看 Agent Skills 库',
  tasks: '查看任务',
  comments: '查看评论',
  kyc: '查看 KYC',
  reports: '查看举报',
  withdrawals: '查看提现',
  credits: '查看美元数据',
  ledger: '查看账本',
  audit_logs: '查看审计日志',
  admins: '查看管理员',
  documents: '查看文档',
  community: '查看社区',
  pac: '查看 AI 电脑',
};

/** Everything that a role can permit. */
export const permissions: Permission[] = [
  ...Object.entries(readable).map(([area, name]) => ({ key: `admin.${area}.read`, name })),
  { key: 'admin.users.ban', name: '封禁用户' },
  { key: 'admin.withdrawals.approve', name: '批准提现' },
  { key: 'admin.withdrawals.reject', name: '拒绝提现' },
  { key: 'admin.withdrawals.markPaid', name: '标记提现已付款' },
  { key: 'admin.admins.manage', name: '管理管理员和设置' },
  { key: 'admin.settings.read', name: '查看凭据总览', category: 'admin.admins' },
  { key: 'admin.settings.write', name: '更换签名密钥', category: 'admin.admins' },
];

/**
 * Takes the keys without their common beginning, so users.ban is stored as admin.users.ban.
 */
const role = (id: number, name: string, description: string, keys: string[]): OperatorRole => ({
  id,
  name,
  description,
  permissionKeys: keys.map((key) => `admin.${key}`),
});

/**
 * The id is also the month in createdAt: 2 gives February, and only 1 to 9 fit behind the single
 * 0.
 */
const operator = (id: number, username: string, roleId: number): Operator => ({
  id,
  username,
  email: `${username}@kovalo.test`,
  password: 'kovalo2027',
  roleId,
  status: 'active',
  lastLoginAt: null,
  createdAt: `2026-0${id}-05T09:00:00.000Z`,
});

/**
 * Builds new records on each call, so two stores never share an operator or a role. The first role
 * gets its keys straight from permissions, where the later permissionKeys replaces the empty list,
 * so a permission added there reaches it without further work. The other two roles name their keys
 * and have to be extended by hand.
 */
export const createOperators = () => ({
  operators: [operator(1, 'admin', 1), operator(2, 'vera', 2), operator(3, 'otto', 3)],
  operatorRoles: [
    { ...role(1, '超级管理员', '可以使用全部功能', []), permissionKeys: permissions.map(({ key }) => key) },
    role(2, '用户支持', '处理用户问题', ['users.read', 'users.ban', 'kyc.read', 'reports.read']),
    role(3, '审计员', '', ['audit_logs.read', 'admins.read']),
  ],
});
