import { redirect, type Screens, screen } from './screen';

/** Every address of the operators' console that has a page. One line each, which the formatter sorts. */
export const consoleScreens: Screens = {
  '/admin': redirect('/admin/dashboard'),
  '/admin/admins': screen(() => import('../admin/console/AdminManagement'), 'AdminManagement'),
  '/admin/agents/:id?': screen(() => import('../admin/ai/AgentManagement'), 'AgentManagement'),
  '/admin/audit': screen(() => import('../admin/console/AuditLogs'), 'AuditLogs'),
  '/admin/credential-overview': screen(() => import('../admin/console/CredentialOverview'), 'CredentialOverview'),
  '/admin/credits': screen(() => import('../admin/finance/CreditOverview'), 'CreditOverview'),
  '/admin/credits/recharges': screen(() => import('../admin/finance/RechargeList'), 'RechargeList'),
  '/admin/dashboard': screen(() => import('../admin/console/Dashboard'), 'Dashboard'),
  '/admin/invites': screen(() => import('../admin/console/InviteManagement'), 'InviteManagement'),
  '/admin/invites/:inviteCode': screen(() => import('../admin/console/InviteDetail'), 'InviteDetail'),
  '/admin/jwt-key-management': screen(() => import('../admin/console/JwtKeyManagement'), 'JwtKeyManagement'),
  '/admin/kyc/:id?': screen(() => import('../admin/console/KYCManagement'), 'KYCManagement'),
  '/admin/log-settings': screen(() => import('../admin/console/LogSettings'), 'LogSettings'),
  '/admin/notification-settings': screen(() => import('../admin/console/NotificationSettings'), 'NotificationSettings'),
  '/admin/observer-config': screen(() => import('../admin/ai/ObserverConfig'), 'ObserverConfig'),
  '/admin/pac-capabilities': screen(() => import('../admin/ai/PacCapabilityModels'), 'PacCapabilityModels'),
  '/admin/pac-occupations': screen(() => import('../admin/ai/PacOccupations'), 'PacOccupations'),
  '/admin/personal-ai': screen(() => import('../admin/ai/PersonalAiComputers'), 'PersonalAiComputers'),
  '/admin/personal-ai/:teamId': screen(() => import('../admin/ai/PersonalAiComputerDetail'), 'PersonalAiComputerDetail'),
  '/admin/settings': screen(() => import('../admin/console/Settings'), 'Settings'),
  '/admin/skill-catalog': screen(() => import('../admin/ai/SkillCatalog'), 'SkillCatalog'),
  '/admin/system-settings': screen(() => import('../admin/console/SystemSettings'), 'SystemSettings'),
  '/admin/users': screen(() => import('../admin/console/UserManagement'), 'UserManagement'),
  '/admin/users/:id': screen(() => import('../admin/console/UserDetail'), 'UserDetail'),
};
