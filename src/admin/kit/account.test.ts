/*
 * Checks that a permission list decides alone where there is one, even for `super_admin`, and that
 * the role, as text or object, counts only without it.
 */
import { expect, test } from 'vitest';
import { mayUse } from './account';

test.each([
  [{ role: 'super_admin' }, true],
  [{ role: { name: 'super_admin' } }, true],
  [{ role: 'super_admin', permissions: ['admin.kyc.read'] }, false],
  [{ role: 'support', permissions: ['admin.users.read'] }, true],
  [{ role: 'support' }, false],
])('the account %j may read users: %s', (account, expected) => {
  expect(mayUse({ id: 1, username: 'vera', roleId: 1, ...account }, 'admin.users.read')).toBe(expected);
});
