/*
 * Checks the navigation table against literal lists: which entries an operator gets for given keys
 * and role, which ones hang on a feature gate, and what number the badge shows. The expected lists
 * follow the order of `adminNavItems`, so moving or adding an entry there can break them.
 */
import { expect, test } from 'vitest';
import { featureGateFor } from '../../core/features';
import { adminNavItems, isNavItemVisible, moderationCount } from './navigation';

/**
 * The role is `unknown` so that the string '1' can be passed: the strict comparison with 1 must
 * not take it for the super administrator.
 */
const seenBy = (permissions: string[], roleId: unknown) =>
  adminNavItems
    .filter((item) => isNavItemVisible(item, permissions, { roleId: roleId as number }))
    .map((item) => item.path.replace('/admin/', ''));

const marked = ['personal-ai', 'pac-capabilities', 'skill-catalog', 'pac-occupations', 'moderation'];

test.each([
  [[], 1, ['dashboard', ...marked, 'credential-overview', 'jwt-key-management']],
  [[], '1', ['dashboard']],
  [['admin.users.read'], 2, ['dashboard', 'users', 'moderation', 'invites']],
])('an operator with the keys %j and the role %j sees %j', (permissions, roleId, paths) => {
  expect(seenBy(permissions, roleId)).toEqual(paths);
});

test('a build without the marketplaces closes what belongs to them', () => {
  const closed = adminNavItems.filter((item) => featureGateFor(item.path)).map((item) => item.label);
  expect(closed).toEqual([
    '任务管理',
    '技能管理',
    '雇佣管理',
    '争议管理',
    '模板管理',
    '评论管理',
    '帖子管理',
    'Agent Skills 库',
    '社区管理',
  ]);
});

// Counts may come as strings: '2' and 3 must give 5, not '23'. 'many' becomes NaN, which is falsy,
// so the 7 waiting ones count.
test.each([
  [{ pendingHighCount: 0, pendingRepeatCount: 0, pendingCount: 5 }, 5],
  [{ pendingHighCount: '2', pendingRepeatCount: 3, pendingCount: 40 }, 5],
  [{ pendingHighCount: 'many', pendingCount: '7' }, 7],
  [{}, 0],
])('the summary %j makes the badge count %i', (summary, count) => {
  expect(moderationCount(summary)).toBe(count);
});
