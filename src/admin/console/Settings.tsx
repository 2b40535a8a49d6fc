/*
 * Draws a page of cards that lead to further admin pages, leaving out those whose permission the
 * operator lacks.
 */
import { AdminPage } from '../kit/AdminPage';
import { useAdminPermissions } from '../kit/account';
import { PageCards } from '../kit/PageCards';

/**
 * The filter below picks the permission by its position, the fifth, so a new entry has to keep
 * this order. It decides on the card alone and doesn't guard the page behind it.
 */
const settingsCards: [icon: string, title: string, line: string, to: string, permission: string][] = [
  ['👨‍💼', '管理员管理', '管理管理员账号和角色权限', '/admin/admins', 'admin.admins.read'],
  ['⚙️', '系统设置', '系统配置和参数设置', '/admin/system-settings', 'admin.admins.manage'],
  ['💳', '支付方式配置', '支付宝、微信支付等支付渠道配置', '/admin/payment-settings', 'admin.admins.manage'],
  ['🔭', 'Observer 配置', 'Observer 服务器同步配置', '/admin/observer-config', 'admin.admins.manage'],
  ['📧', '通知设置', '邮件和短信通知配置', '/admin/notification-settings', 'admin.admins.manage'],
  ['📌', '日志配置', '系统日志和审计配置', '/admin/log-settings', 'admin.audit_logs.read'],
];

/** The way to the configuration pages that the sidebar doesn't list. */
export function Settings() {
  const { hasPermission } = useAdminPermissions();
  return (
    <AdminPage title="后台设置" line="管理系统配置和权限设置">
      <PageCards cards={settingsCards.filter(([, , , , permission]) => hasPermission(permission))} />
    </AdminPage>
  );
}
