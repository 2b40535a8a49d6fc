import { apiBase, isNativeApp, isOnChatOrigin } from '../../config';
import { secureStorage } from '../native/secureStorage';
import { platformLoginRequired, requestPlatformSession } from '../session/platformSession';
import { readStored, removeStored, store } from '../session/storage';
import { createClient } from './client';
import { ApiError } from './errors';

/** Nobody is signed in, or somebody else is: there is nothing to renew. */
class SessionEnded extends Error {
  override name = 'SessionEnded';
}

interface Tokens {
  accessToken?: string;
  refreshToken?: string;
}

const client = createClient({
  base: apiBase,
  timeout: 30_000,
  credentials: true,
  token: () => readStored('accessToken'),
});

let pending: Promise<string> | undefined;

/**
 * Gets a new access token in place of the expected one. Whoever asks while a renewal runs gets its outcome; across
 * tabs the first one renews and the others find its token.
 */
export function performRefresh(expected = readStored('accessToken')): Promise<string> {
  pending ??= (isOnChatOrigin() ? borrowToken() : withSessionLock(expected, renewTokens)).finally(() => {
    pending = undefined;
  });
  return pending;
}

async function borrowToken() {
  const { accessToken, user } = await requestPlatformSession('refresh');
  store('accessToken', accessToken);
  store('user', JSON.stringify(user));
  return accessToken;
}

async function renewTokens() {
  const renewed = readStored('accessToken');
  const refreshToken =
    (isNativeApp && (await secureStorage.get('refreshToken'))) || readStored('refreshToken');
  const { data } = await client.post<Tokens | undefined>(
    '/auth/refresh-token',
    refreshToken ? { refreshToken } : {},
  );
  // Whoever signed out or in meanwhile has nothing to do with these tokens.
  if (readStored('accessToken') !== renewed) throw new SessionEnded('Kovalo session ended');
  if (data?.accessToken) store('accessToken', data.accessToken);
  if (data?.refreshToken) await keepRefreshToken(data.refreshToken);
  return data?.accessToken || readStored('accessToken') || '';
}

/** In an app the refresh token belongs into the shell's secure store. */
export async function keepRefreshToken(token: string) {
  if (isNativeApp) await secureStorage.set('refreshToken', token);
  else store('refreshToken', token);
}

/** One renewal at a time among all tabs and frames; whoever waited takes the token that was renewed meanwhile. */
export async function withSessionLock(
  expected: string | null,
  renew: () => Promise<string>,
): Promise<string> {
  const renewUnlessDone = async () => {
    const current = readStored('accessToken');
    if (!current) throw new SessionEnded('Kovalo session ended');
    return current === expected ? renew() : current;
  };
  if (navigator.locks) return navigator.locks.request('kovalo-user-session', renewUnlessDone);
  if (window.top !== window) throw new Error('This browser does not support safe Kovalo session refresh');
  return renewUnlessDone();
}

/** Renews a refused token for a client. A 401 says that the session is over; the page then goes to the sign-in. */
export async function renewSession(refused: string | null) {
  try {
    await performRefresh(refused ?? undefined);
  } catch (error) {
    if (!sessionIsOver(error)) throw error;
    // Whoever signed out or in meanwhile stays where they are.
    if (readStored('accessToken') === refused) leaveForSignIn();
    throw new ApiError({ status: 401 });
  }
}

/** A lost answer or a broken server ends no session: the next request tries again. */
export function sessionIsOver(error: unknown) {
  if (error instanceof ApiError)
    return error.refused || (error.status >= 400 && error.status < 500 && error.status !== 429);
  return error instanceof SessionEnded || platformLoginRequired(error);
}

let leaving = false;

function leaveForSignIn() {
  clearUserSession();
  if (leaving) return;
  leaving = true;
  setTimeout(() => window.location.assign('/login'), 1500);
}

export function clearUserSession() {
  removeStored('accessToken', 'refreshToken', 'user');
  if (isNativeApp) void secureStorage.remove('refreshToken');
}
