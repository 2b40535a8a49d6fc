import { apiBase } from '../../config';
import { createClient } from '../../core/api/client';
import { platformHeader } from '../../core/api/clients';
import { ApiError } from '../../core/api/errors';
import { sessionIsOver } from '../../core/api/renewal';
import { idOf, parsed, partOf } from '../../core/records';
import { readStored, removeStored, store } from '../../core/session/storage';

export interface AdminTokens {
  accessToken?: string;
  refreshToken?: string;
}

export const hasAdminToken = () => readStored('admin_access_token') !== null;

export function keepAdminTokens({ accessToken, refreshToken }: AdminTokens) {
  if (accessToken) store('admin_access_token', accessToken);
  if (refreshToken) store('admin_refresh_token', refreshToken);
}

export const removeAdminTokens = () => removeStored('admin_access_token', 'admin_refresh_token');

export function clearAdminSession() {
  removeAdminTokens();
  removeStored('adminUser');
}

const settings = {
  base: `${apiBase}/admin`,
  timeout: 0,
  headers: () => platformHeader,
  token: () => readStored('admin_access_token'),
  user: () => idOf(partOf(parsed(readStored('adminUser'))).id) ?? null,
};

/** Every page's way to the console's server. When the session can't be renewed, the page hears a 401. */
export const adminClient = createClient({ ...settings, renew: renewAdminSession });

/** The same for the objects of `adminServices`: without a session they leave the page for the sign-in. */
export const leavingClient = createClient({ ...settings, renew: renewOrLeave });

async function renewOrLeave(refused: string) {
  try {
    await renewAdminSession(refused);
  } catch (error) {
    if (!sessionIsOver(error)) throw error;
    clearAdminSession();
    window.location.assign('/admin/login');
    // The page is on its way out: a failure would only flash up, and an alert would hold it back.
    await new Promise(() => {});
  }
}

let pending: Promise<void> | undefined;

/** One renewal for all who ask meanwhile, and none for a token that has been replaced already. */
async function renewAdminSession(refused: string) {
  if (pending || settings.token() === refused) {
    pending ??= renew().finally(() => {
      pending = undefined;
    });
    await pending;
  }
  // Whoever has signed out meanwhile waits for no answer.
  if (!hasAdminToken()) throw new ApiError({ lost: 'cancelled' });
}

async function renew() {
  const expired = new ApiError({ status: 401, body: { message: '登录已过期' } });
  const refreshToken = readStored('admin_refresh_token');
  if (!refreshToken) throw expired;
  // After a sign-out, or a renewal in another tab, the answer has nothing to say any more.
  const isLate = () => readStored('admin_refresh_token') !== refreshToken;
  try {
    const options = { anonymous: true };
    const { data } = await adminClient.act<AdminTokens>('/auth/refresh', { refreshToken }, options);
    if (!isLate()) keepAdminTokens(data ?? {});
  } catch (error) {
    if (!isLate()) throw sessionIsOver(error) ? expired : error;
  }
}
