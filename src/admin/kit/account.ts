import { useQuery } from '@tanstack/react-query';
import { statusOf } from '../../core/api/errors';
import { logFailure } from '../../core/api/logFailure';
import { sessionIsOver } from '../../core/api/renewal';
import { hasAdminToken, removeAdminTokens } from './adminClient';
import { type AdminAccount, authApi } from './adminServices';

/** What the console's frame shows of the server; it is loaded again on every change of page. */
export const frameKey = ['console frame'];
const accountKey = [...frameKey, 'account'];

/** Nobody, when there is no session or the server won't have it; a lost answer says nothing about that. */
async function loadAccount(): Promise<AdminAccount | null> {
  if (!hasAdminToken()) return null;
  try {
    const { data } = await authApi.getMe();
    return data.admin;
  } catch (error) {
    if (!sessionIsOver(error)) return logFailure('[useAdminAuth]')(error);
    if (statusOf(error) >= 400) removeAdminTokens();
    return null;
  }
}

const useAccount = () => useQuery({ queryKey: accountKey, queryFn: loadAccount });

/** The signed-in operator. Inside the console's frame there always is one. */
export function useAdminAuth() {
  const { data: admin = null, isFetching, isLoadingError, refetch } = useAccount();
  return {
    admin,
    loading: !admin && isFetching,
    isAuthenticated: admin !== null,
    /** Nobody knows yet who is signed in: the first answer got lost. */
    unreachable: isLoadingError,
    retry: refetch,
    hasPermission: (key: string) => mayUse(admin, key),
  };
}

/** An account with a list of permissions is judged by the list alone, whatever its role. */
export function mayUse(admin: AdminAccount | null, key: string) {
  if (!admin) return false;
  if (Array.isArray(admin.permissions)) return admin.permissions.includes(key);
  return (typeof admin.role === 'string' ? admin.role : admin.role?.name) === 'super_admin';
}

/** The operator's permission keys as they are written in the account; no role stands above them. */
export function useAdminPermissions() {
  const { data: admin = null, isFetching } = useAccount();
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
