import { queryOptions, useQuery } from '@tanstack/react-query';
import { logFailure } from '../../core/api/logFailure';
import { apply, reload } from '../../core/api/queries';
import { sessionIsOver } from '../../core/api/renewal';
import { frameKey } from './adminClient';
import { type AdminAccount, authApi } from './adminServices';

const account = queryOptions({
  queryKey: [...frameKey, 'account'],
  queryFn: async () => (await authApi.getMe().catch(logFailure('[useAdminAuth]'))).data.admin,
});

/** The signed-in operator. Inside the console's frame there always is one. */
export function useAdminAuth() {
  const { data: admin = null, error, isFetching, refetch } = useQuery(account);
  return {
    admin,
    loading: !admin && isFetching,
    isAuthenticated: admin !== null,
    /** They have to sign in again; a lost answer says nothing about that. */
    isOver: sessionIsOver(error),
    /** Nobody knows yet who is signed in: the first answer got lost. */
    unreachable: !admin && error !== null && !sessionIsOver(error),
    retry: refetch,
    hasPermission: (key: string) => mayUse(admin, key),
  };
}

/** What is on the screen is loaded again for whoever signs in. */
export async function signInOperator(username: string, password: string) {
  const { data } = await authApi.login(username, password);
  await apply(account.queryKey, data?.admin);
  void reload([]);
}

/** An account with a list of permissions is judged by the list alone, whatever its role. */
export function mayUse(admin: AdminAccount | null, key: string) {
  if (!admin) return false;
  if (Array.isArray(admin.permissions)) return admin.permissions.includes(key);
  return (typeof admin.role === 'string' ? admin.role : admin.role?.name) === 'super_admin';
}

/** The operator's permission keys as they are written in the account; no role stands above them. */
export function useAdminPermissions() {
  const { data: admin = null, isFetching } = useQuery(account);
  const permissions = Array.isArray(admin?.permissions) ? admin.permissions : [];
  const hasPermission = (key: string) => permissions.includes(key);
  return {
    permissions,
    admin,
    loading: !admin && isFetching,
    hasPermission,
    hasAnyPermission: (keys: string[]) => keys.some(hasPermission),
    hasAllPermissions: (keys: string[]) => keys.every(hasPermission),
  };
}
