import type { AdminAccount } from '../kit/adminServices';
import type { ModerationSummary } from '../kit/moderationSummary';

export interface AdminNavItem {
  path: string;
  label: string;
  icon: string;
  /** The key that shows the entry; without one everybody sees it. */
  permission?: string;
  /** The super administrator sees the entry without the key. */
  allowSuperAdmin?: boolean;
  badgeKey?: 'moderation';
}

const entry = (path: string, icon: string, label: string, permission?: string, more = {}): AdminNavItem => ({
  path: `/admin/${path}`,
  icon,
  label,
  permission,
  ...more,
});
const s = { allowSuperAdmin: true };

/** Who sees which is listed in `navigation.test.ts` and `AdminLayout.test.tsx`. */
export const adminNavItems: AdminNavItem[] = [
  entry('dashboard', '📊', '仪表板'),
  entry('users', '👥', '用户管理', 'admin.users.read'),
  entry('tasks', '📋', '任务管理', 'admin.tasks.read'),
  entry('skills', '🛠️', '技能管理', 'admin.tasks.read'),
  entry('skill-hires', '🤝', '雇佣管理', 'admin.tasks.read'),
  entry('disputes', '⚖️', '争议管理', 'admin.tasks.read'),
  entry('templates', '📑', '模板管理', 'admin.tasks.read'),
  entry('credits/withdrawals', '💰', '提现管理', 'admin.withdrawals.read'),
  entry('kyc', '✅', 'KYC 审核', 'admin.kyc.read'),
  entry('comments', '💬', '评论管理', 'admin.comments.read'),
  entry('posts', '📝', '帖子管理', 'admin.comments.read'),
  entry('teams', '👥', '团队管理', 'admin.comments.read'),
  entry('personal-ai', '🖥️', 'Personal AI 电脑', 'admin.pac.read', s),
  entry('pac-capabilities', '🎨', '能力模型', 'admin.pac.read', s),
  entry('skill-catalog', '🧩', '技能目录', 'admin.pac.read', s),
  entry('pac-occupations', '🎓', '职业与调教管理', 'admin.pac.read', s),
  entry('agents', '🤖', 'Agent 管理', 'admin.agents.read'),
  entry('agent-skills-store', '🧩', 'Agent Skills 库', 'admin.agent_skills_store.read'),
  entry('reports', '⚠️', '举报处理', 'admin.reports.read'),
  entry('moderation', '🛡️', '内容审查', 'admin.users.read', { ...s, badgeKey: 'moderation' }),
  entry('credits', '💎', '美元管理', 'admin.credits.read'),
  entry('invites', '👥', '邀请码管理', 'admin.users.read'),
  entry('audit', '🔍', '审计日志', 'admin.audit_logs.read'),
  entry('settings', '⚙️', '后台设置', 'admin.admins.read'),
  entry('credential-overview', '🔐', '凭据总览', 'admin.settings.read', s),
  entry('jwt-key-management', '🔑', 'JWT 签名密钥', 'admin.settings.write', s),
  entry('documents', '📄', '文档管理', 'admin.documents.read'),
  entry('community', '🌐', '社区管理', 'admin.community.read'),
];

/** Whether the operator may see an entry. The role number 1 is the super administrator's. */
export const isNavItemVisible = (
  { permission, allowSuperAdmin }: AdminNavItem,
  permissions: string[],
  admin: Pick<AdminAccount, 'roleId'> | null,
) => !permission || (allowSuperAdmin && admin?.roleId === 1) || permissions.includes(permission);

/** What the badge counts: urgent events and repeated ones; only where there are none, everything that waits. */
export function moderationCount({ pendingHighCount, pendingRepeatCount, pendingCount }: ModerationSummary) {
  return Number(pendingHighCount ?? 0) + Number(pendingRepeatCount ?? 0) || Number(pendingCount ?? 0) || 0;
}
