/*
 * Gathers the console's requests into one object per resource, each member a thin call on the
 * shared client. Reads go out with `get`, changes with `act`, `put` or `delete`, and the client's
 * promise comes back to the caller. Where `logBreakdown` is attached, a rejection passes through
 * it first, with a label naming the call. Only `authApi` also changes what the browser keeps:
 * login stores the tokens and the account, logout clears the session. A type argument `T` is the
 * caller's word for the shape of the data; nothing here checks it.
 */
import { logBreakdown } from '../../core/api/logFailure';
import { path } from '../../core/api/path';
import { readStored, store } from '../../core/session/storage';
import { forgetUnsentTexts } from '../../core/session/unsentTexts';
import { type AdminTokens, clearAdminSession, adminClient as client, keepAdminTokens } from './adminClient';

/**
 * The console's shared requests by resource, like the platform's in `core/api/services`. Those of a single page go
 * through `adminClient` and stand beside it.
 */

type Id = string | number;

/** An operator of the console. */
export interface AdminAccount {
  id: number;
  username: string;
  email?: string;
  roleId: number;
  /**
   * Comes as a plain text, as an object with a name, or as null, so code that shows it has to tell
   * these apart.
   */
  role?: string | { name: string } | null;
  roleName?: string;
  permissions?: string[];
}

export const authApi = {
  async login(username: string, password: string) {
    const answer = await client
      .act<(AdminTokens & { admin: AdminAccount }) | undefined>(
        '/auth/login',
        { username, password },
        { anonymous: true },
      )
      .catch(logBreakdown('Login error:'));
    // An answer without data leaves the stored session as it was and still goes back, so the
    // caller has to look at it before treating the operator as signed in.
    if (answer.data) {
      keepAdminTokens(answer.data);
      // Stored as JSON text, so whoever reads it has to parse it. It is a copy from the moment of
      // login.
      store('adminUser', JSON.stringify(answer.data.admin));
      // Done here as well as in `logout`, since a session can also end without that function being
      // called.
      forgetUnsentTexts();
    }
    return answer;
  },
  /** The session ends here at once. The server is told, with the token that the request has taken along. */
  logout() {
    // Has to be read before `clearAdminSession` runs below. Without a token no request goes out,
    // but the local session is cleared all the same.
    const refreshToken = readStored('admin_refresh_token');
    if (refreshToken) {
      // Not awaited, so a slow or failing server can't hold up the logout. The promise needs its
      // own `catch`, as no caller ever receives it.
      client
        .act('/auth/logout', { refreshToken }, { renew: false })
        .catch((error) => console.error('Logout error:', error));
    }
    clearAdminSession();
    forgetUnsentTexts();
  },
  getMe: () => client.get<{ admin: AdminAccount }>('/auth/me'),
};

export const dashboardApi = {
  getStats: <T>() => client.get<T>('/dashboard/stats').catch(logBreakdown('Load stats error:')),
};

export const usersApi = {
  list: <T>(params: object = {}) =>
    client.get<T>('/users', { params }).catch(logBreakdown('Load users error:')),
  // `path` is a template tag: it receives the id apart from the fixed text of the address.
  getDetail: <T>(id: Id) => client.get<T>(path`/users/${id}`).catch(logBreakdown('Load user detail error:')),
  updateStatus: <T>(id: Id, body: object) => client.put<T>(path`/users/${id}/status`, body),
  updateBalance: <T>(id: Id, body: object) => client.put<T>(path`/users/${id}/balance`, body),
  getTransactions: <T>(id: Id, params: object = {}) =>
    client
      .get<T>(path`/users/${id}/transactions`, { params })
      .catch(logBreakdown('Load transactions error:')),
};

export const withdrawalsApi = {
  // No `catch` is attached to these three, so a failure reaches the page without a label from
  // here.
  list: <T>(params: object = {}) => client.get<T>('/withdrawals', { params }),
  approve: <T>(id: Id) => client.act<T>(path`/withdrawals/${id}/approve`),
  reject: <T>(id: Id, rejectionReason: string) =>
    client.act<T>(path`/withdrawals/${id}/reject`, { rejectionReason }),
};

export const adminsApi = {
  getAdmins: <T>(params: object = {}) => client.get<T>('/admins', { params }),
  getRoles: <T>() => client.get<T>('/admins/roles'),
  createAdmin: <T>(body: object) => client.act<T>('/admins', body).catch(logBreakdown('创建管理员失败:')),
  updateAdmin: <T>(id: Id, body: object) =>
    client.put<T>(path`/admins/${id}`, body).catch(logBreakdown('更新管理员失败:')),
  deleteAdmin: <T>(id: Id) => client.delete<T>(path`/admins/${id}`).catch(logBreakdown('删除管理员失败:')),
  createRole: <T>(body: object) => client.act<T>('/admins/roles', body).catch(logBreakdown('创建角色失败:')),
  updateRole: <T>(id: Id, body: object) =>
    client.put<T>(path`/admins/roles/${id}`, body).catch(logBreakdown('更新角色失败:')),
  deleteRole: <T>(id: Id) => client.delete<T>(path`/admins/roles/${id}`),
};

export const documentsApi = {
  list: <T>() => client.get<T>('/documents'),
  get: <T>(id: Id) => client.get<T>(path`/documents/${id}`),
  update: <T>(id: Id, body: object) => client.put<T>(path`/documents/${id}`, body),
  getTypes: <T>() => client.get<T>('/documents/meta/types'),
};

export const creditsApi = {
  overview: <T>(params?: object) => client.get<T>('/credits/overview', { params }),
};
