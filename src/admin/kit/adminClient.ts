import { apiBase } from '../../config';
import { platformHeader } from '../../core/api/clients';
import { ApiError } from '../../core/api/errors';
import { createPostingClient } from '../../core/api/postingClient';
import { reload } from '../../core/api/queries';
import { sessionIsOver } from '../../core/api/renewal';
import { readStored, removeStored, store } from '../../core/session/storage';
import { writingOperator } from '../../core/session/unsentTexts';

export interface AdminTokens {
  accessToken?: string;
  refreshToken?: string;
}

export function keepAdminTokens({ accessToken, refreshToken }: AdminTokens) {
  if (accessToken) store('admin_access_token', accessToken);
  if (refreshToken) store('admin_refresh_token', refreshToken);
}

/** A session that ended by itself leaves the name of who had it. They go on where they were. */
export const hadAdminSession = () => readStored('adminUser') !== null;
const removeAdminTokens = () => removeStored('admin_access_token', 'admin_refresh_token');

export function clearAdminSession() {
  removeAdminTokens();
  removeStored('adminUser');
}

/** What the console's frame shows of the server. It is loaded again on every change of page. */
export const frameKey = ['console frame'];

/**
 * Every page's way to the console's server. A session that is over is told by the frame, which leads to the sign-in: to
 * the page its requests are called off, and it says nothing.
 */
export const adminClient = createPostingClient({
  base: `${apiBase}/admin`,
  timeout: 0,
  headers: () => platformHeader,
  token: ownToken,
  user: writingOperator,
  renew: renewAdminSession,
});

function ownToken() {
  const token = readStored('admin_access_token');
  if (!token) throw new ApiError({ status: 401, lost: 'cancelled' });
  return token;
}

let pending: Promise<void> | undefined;

/** One renewal for all who ask meanwhile, and none for a token that has been replaced already. */
async function renewAdminSession(refused: string) {
  if (pending || ownToken() === refused) {
    pending ??= renew().finally(() => {
      pending = undefined;
    });
    await pending;
  }
  ownToken();
}

async function renew() {
  const refreshToken = readStored('admin_refresh_token');
  // After a sign-out, or a renewal in another tab, the answer has nothing to say any more.
  const isLate = () => readStored('admin_refresh_token') !== refreshToken;
  try {
    if (!refreshToken) throw new ApiError({ status: 401 });
    const options = { anonymous: true };
    const { data } = await adminClient.act<AdminTokens>('/auth/refresh', { refreshToken }, options);
    if (!isLate()) keepAdminTokens(data ?? {});
  } catch (error) {
    if (isLate()) return;
    if (!sessionIsOver(error)) throw error;
    removeAdminTokens();
    void reload(frameKey);
  }
}
