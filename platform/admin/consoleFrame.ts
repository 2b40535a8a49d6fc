/*
 * Signs operators in and out of the console, tells them who they are, and shows the audit log.
 * Setup first fills the log with sample entries; the audit routes then filter, page and look up in
 * store.auditLog. Operators have token kinds of their own, separate from those of ordinary people.
 * Records leave through account or entry, which drop the password and shorten the admin to a name.
 */
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import type { AuditRecord } from '../store.ts';
import { isFound, pageOf } from './lists.ts';
import type { Operator } from './operatorRecords.ts';

const samples: [action: string, targetType: string, details?: object][] = [
  ['user.ban', 'user', { reason: 'Spam in three spaces', duration: '1w' }],
  ['user.balance', 'user', { amount: 25, reason: 'Refund of a failed run' }],
  ['task.force_cancel', 'task', { refund: true }],
  ['user.unban', 'user'],
  ['task.approve', 'task'],
  ['settings.update', 'settings', { changed: ['maintenance_notice'] }],
];

/** Signing operators in and out, and the audit log. */
export const consoleFrame: Feature = (api, platform) => {
  const { store, tokens, now } = platform;

  // Replaces the whole log with 46 entries, newest first, 90 minutes apart. Index 6, for instance,
  // starts the samples over with 'user.ban' and gets id 40, target 3, no admin and a time 9 hours
  // back.
  store.auditLog = Array.from({ length: 46 }, (_, index): AuditRecord => {
    const [action = '', targetType, details] = samples[index % samples.length] ?? [];
    return {
      id: 46 - index,
      action,
      targetType,
      targetId: 1 + (index % 4),
      admin: index % 7 === 6 ? null : (store.operators[index % 2] ?? null),
      ip: `203.0.113.${10 + (index % 5)}`,
      createdAt: new Date(now() - index * 5_400_000).toISOString(),
      details,
    };
  });

  /** An operator as the frame reads it: the role counts as it is now. */
  const account = ({ password, ...operator }: Operator) => {
    // Looks the role up on each call, so changed permissions apply without a new sign-in. A role
    // that no longer exists leaves the name undefined and the permissions empty. Role 1 is
    // reported as 'super_admin' whatever its name is.
    const { id, name, permissionKeys } = store.operatorRoles.find((one) => one.id === operator.roleId) ?? {};
    return {
      ...operator,
      role: id === 1 ? 'super_admin' : name,
      roleName: name,
      permissions: permissionKeys ?? [],
    };
  };
  // Entries without an admin keep their null, which the && passes through.
  const entry = ({ admin, ...record }: AuditRecord) => ({
    ...record,
    admin: admin && { username: admin.username },
  });

  api.post('/admin/auth/login', async (c) => {
    const { username, password } = await bodyOf<Operator>(c);
    const operator = store.operators.find((one) => one.username === username && one.password === password);
    if (!operator) refuse(200, '用户名或密码错误');
    // Comes after the password check, so only somebody who knows the password learns that the
    // account is disabled.
    if (operator.status === 'disabled') refuse(200, '账号已禁用');
    // Set before account() copies the operator, so the answer already carries the new time.
    operator.lastLoginAt = new Date(now()).toISOString();
    return done(c, { ...tokens.issuePair('operator', operator.id), admin: account(operator) });
  });

  api.post('/admin/auth/refresh', async (c) => {
    const { refreshToken } = await bodyOf<{ refreshToken: string }>(c);
    const id = tokens.read('operator-refresh', refreshToken);
    // Disabling an operator stops renewals, too, as the status is read again here.
    const isKnown = store.operators.some((one) => one.id === id && one.status === 'active');
    if (id === undefined || !isKnown) refuse(401, '登录已过期');
    return done(c, tokens.issuePair('operator', id, refreshToken));
  });

  api.post('/admin/auth/logout', async (c) => {
    const { refreshToken } = await bodyOf<{ refreshToken: string }>(c);
    // No operator is asked for first, so signing out doesn't depend on a valid access token.
    tokens.endSignIn(refreshToken);
    return done(c);
  });

  api.get('/admin/auth/me', (c) => done(c, { admin: account(platform.operator(c)) }));

  api.get('/admin/audit', (c) => {
    platform.operator(c, 'admin.audit_logs.read');
    const { action, targetType } = c.req.query();
    // A filter that is missing or empty lets every entry through. The search also looks into the
    // details, as JSON text.
    const logs = store.auditLog.filter(
      (log) =>
        (!action || log.action === action) &&
        (!targetType || log.targetType === targetType) &&
        isFound(c, log.action, JSON.stringify(log.details)),
    );
    const { rows, pagination } = pageOf(c, logs);
    return done(c, { logs: rows.map(entry), pagination });
  });

  api.get('/admin/audit/meta/actions', (c) => {
    platform.operator(c, 'admin.audit_logs.read');
    // Taken from the entries themselves, so the console offers only actions that occur in the log.
    return done(c, { actions: [...new Set(store.auditLog.map((log) => log.action))].sort() });
  });

  api.get('/admin/audit/meta/targets', (c) => {
    platform.operator(c, 'admin.audit_logs.read');
    return done(c, { targets: [...new Set(store.auditLog.map((log) => log.targetType))].sort() });
  });

  api.get('/admin/audit/:id', (c) => {
    platform.operator(c, 'admin.audit_logs.read');
    // Compared as text, so '7' finds entry 7 but '07' finds nothing.
    const log = store.auditLog.find((one) => String(one.id) === c.req.param('id'));
    return log ? done(c, { log: entry(log) }) : refuse(404, '记录不存在');
  });
};
