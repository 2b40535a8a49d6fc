/*
 * Serves the console's routes for operator accounts and the roles given to them. Each handler
 * first asks platform.operator for a permission, read for the lists and manage for changes, and
 * then works on the arrays in the store. Creating and updating share one check of the input, while
 * updating and deleting share one lookup that turns down the account named admin. A change is
 * reported through logAndTell once the store holds it.
 */
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import { isFound, pageOf } from './lists.ts';
import { type Operator, type OperatorRole, permissions } from './operatorRecords.ts';

/** Operators and their roles, as those who may manage them see and change them. */
export const operatorConsole: Feature = (api, platform) => {
  const { store, now } = platform;
  // An id that was deleted never comes back: old tokens name it.
  let lastId = 10;
  // Roles and operators share this counter: a role made first gets 11 and an operator made next
  // gets 12, so gaps within either list are normal.
  const nextId = () => {
    lastId += 1;
    return lastId;
  };

  // Gives undefined when no role has the id, and check relies on that to refuse an unknown role.
  const roleOf = ({ roleId }: Pick<Operator, 'roleId'>) => {
    const role = store.operatorRoles.find(({ id }) => id === roleId);
    return role && { name: role.name, permissions: permissionsOf(role) };
  };
  // Goes through the full list and not through the role's keys, so the result has the order of
  // permissions, and a key that is not listed there drops out.
  const permissionsOf = ({ permissionKeys }: OperatorRole) =>
    permissions.filter(({ key }) => permissionKeys.includes(key)).map(({ key, name }) => ({ key, name }));

  api.get('/admin/admins', (c) => {
    platform.operator(c, 'admin.admins.read');
    const { status, roleId } = c.req.query();
    const found = store.operators.filter(
      (one) =>
        (!status || one.status === status) &&
        (!roleId || String(one.roleId) === roleId) &&
        isFound(c, one.username, one.email),
    );
    const { rows, pagination } = pageOf(c, found);
    const admins = rows.map(({ password, ...one }) => ({ ...one, role: roleOf(one) }));
    return done(c, { admins, pagination });
  });

  api.get('/admin/admins/roles', (c) => {
    platform.operator(c, 'admin.admins.read');
    return done(c, { roles: store.operatorRoles.map(({ id, name }) => ({ id, name })), permissions });
  });

  api.post('/admin/admins/roles', async (c) => {
    const me = platform.operator(c, 'admin.admins.manage');
    const { name = '', description = '', permissionKeys = [] } = await bodyOf<OperatorRole>(c);
    if (!name.trim()) refuse(200, '请输入角色名称');
    if (store.operatorRoles.some((one) => one.name === name)) refuse(200, '角色名称已存在');
    const id = nextId();
    store.operatorRoles.push({ id, name, description, permissionKeys });
    platform.logAndTell(me, 'role.create', ['role', id], { name, permissionKeys });
    return done(c, { id });
  });

  /** What was sent, once nothing speaks against it. */
  const check = (typed: Partial<Operator>, id?: number) => {
    // An update has to send username, email and roleId again, because a missing one falls back to
    // a value that the tests below refuse. A missing status becomes active.
    const { username = '', email = '', password = '', roleId = 0, status = 'active' } = typed;
    if (!username.trim() || !email.trim()) refuse(200, '请填写用户名和邮箱');
    if (store.operators.some((one) => one.id !== id && one.username === username))
      refuse(200, '用户名已存在');
    // An empty password passes on an update and is refused for a new operator; "abc" is refused in
    // both cases.
    if (password.length < 6 && (password || id === undefined)) refuse(200, '密码至少 6 个字符');
    if (!roleOf({ roleId })) refuse(200, '角色不存在');
    // Spreading an empty password adds no key, so an update without one keeps the old password.
    return { username, email, roleId, status, ...(password && { password }) };
  };

  api.post('/admin/admins', async (c) => {
    const me = platform.operator(c, 'admin.admins.manage');
    const typed = check(await bodyOf<Operator>(c));
    const id = nextId();
    const createdAt = new Date(now()).toISOString();
    store.operators.push({ id, password: '', lastLoginAt: null, createdAt, ...typed });
    platform.logAndTell(me, 'admin.create', ['admin', id], { username: typed.username });
    return done(c, { id });
  });

  /** The operator that the address names; the first one stays as it is. */
  const changeable = (id: string) => {
    const operator = store.operators.find((one) => String(one.id) === id) ?? refuse(404, '管理员不存在');
    return operator.username === 'admin' ? refuse(403, '不能修改此账号') : operator;
  };

  api.put('/admin/admins/:id', async (c) => {
    const me = platform.operator(c, 'admin.admins.manage');
    const operator = changeable(c.req.param('id'));
    // check finishes before anything is assigned, so a refused update changes nothing. The record
    // stays the same object, which the deletion below needs when it compares operator with me.
    Object.assign(operator, check(await bodyOf<Operator>(c), operator.id));
    platform.logAndTell(me, 'admin.update', ['admin', operator.id], { username: operator.username });
    return done(c);
  });

  api.delete('/admin/admins/:id', (c) => {
    const me = platform.operator(c, 'admin.admins.manage');
    const operator = changeable(c.req.param('id'));
    if (operator === me) refuse(200, '不能删除自己的账号');
    store.operators = store.operators.filter((one) => one !== operator);
    platform.logAndTell(me, 'admin.delete', ['admin', operator.id], { username: operator.username });
    return done(c);
  });
};
