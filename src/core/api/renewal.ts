import { apiBase, isNativeApp, isOnChatOrigin } from '../../config';
import { secureStorage } from '../native/secureStorage';
import { emitApp } from '../realtime/events';
import { platformEnd, platformLoginRequired, requestPlatformSession } from '../session/platformSession';
import { readStored, store } from '../session/storage';
import { endSession, hasSession } from '../session/storedSession';
import { userIdOf } from '../session/user';
import { type Client, createClient } from './client';
import { ApiError, statusOf } from './errors';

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
  pending ??= (isOnChatOrigin ? borrowToken() : withSessionLock(expected, renewTokens)).finally(() => {
    pending = undefined;
  });
  return pending;
}

async function borrowToken() {
  const { accessToken, user } = await requestPlatformSession('refresh');
  if (!hasSession()) throw new SessionEnded('Kovalo session ended');
  store('accessToken', accessToken);
  store('user', JSON.stringify(user));
  // Somebody else may have signed in on the platform.
  store('userId', userIdOf(user));
  emitApp('user-updated');
  return accessToken;
}

async function renewTokens() {
  const [refused, userId] = [readStored('accessToken'), readStored('userId')];
  const isLate = () => readStored('accessToken') !== refused;
  try {
    const tokens = await requestTokens(client, await readRefreshToken());
    if (!isLate()) {
      if (tokens?.accessToken) store('accessToken', tokens.accessToken);
      if (tokens?.refreshToken) void keepRefreshToken(tokens.refreshToken);
    }
  } catch (error) {
    if (!isLate()) throw error;
  }
  // Another tab may have been faster. Whoever signed out or in meanwhile has nothing to do with this renewal.
  const current = readStored('accessToken');
  if (!current || readStored('userId') !== userId) throw new SessionEnded('Kovalo session ended');
  return current;
}

/** The refresh token of this moment, also when a sign-out takes it away while the shell looks for it. */
async function readRefreshToken() {
  const plain = readStored('refreshToken');
  return (isNativeApp && (await secureStorage.get('refreshToken'))) || plain;
}

async function requestTokens(from: Client, refreshToken: string | null) {
  const body = refreshToken ? { refreshToken } : {};
  const { data } = await from.act<Tokens | undefined>('/auth/refresh-token', body, { renew: false });
  return data;
}

/**
 * In an app the refresh token belongs into the shell's secure store. Nobody waits for that: a session is good without it
 * until its access token has run out.
 */
export async function keepRefreshToken(token: string | undefined) {
  try {
    if (!token) await secureStorage.remove('refreshToken');
    else if (isNativeApp) await secureStorage.set('refreshToken', token);
    else store('refreshToken', token);
  } catch (error) {
    console.warn('[session] the refresh token was not kept:', error);
  }
}

/** Speaks for the person who is signing out, with the tokens that the browser forgets now. */
export function partingClient(): Client {
  let accessToken = readStored('accessToken');
  const refreshToken = readRefreshToken();
  const parting = createClient({
    base: apiBase,
    timeout: 30_000,
    credentials: true,
    token: () => accessToken,
    async renew() {
      const tokens = await requestTokens(parting, await refreshToken);
      accessToken = tokens?.accessToken ?? accessToken;
    },
  });
  return parting;
}

/** One renewal at a time among all tabs and frames; whoever waited takes the token that was renewed meanwhile. */
export async function withSessionLock(
  expected: string | null,
  renew: () => Promise<string>,
): Promise<string> {
  const renewUnlessDone = async () => {
    const current = readStored('accessToken');
    if (!current) throw new SessionEnded('Kovalo session ended');
    if (current !== expected) return current;
    const renewed = await renew();
    // The other tabs see only a moment later what this one has stored.
    await new Promise((resolve) => setTimeout(resolve, 100));
    return renewed;
  };
  if (navigator.locks) return navigator.locks.request('kovalo-user-session', renewUnlessDone);
  if (window.top !== window) throw new Error('This browser does not support safe Kovalo session refresh');
  return renewUnlessDone();
}

/** Renews a refused token, or the stored one. A 401 says that the session is over, and ends it on this origin. */
export async function renewSession(refused = readStored('accessToken')): Promise<string> {
  try {
    return await performRefresh(refused);
  } catch (error) {
    if (!sessionIsOver(error)) throw error;
    // Whoever signed out or in meanwhile stays where they are.
    if (refused && readStored('accessToken') === refused) endSession(platformEnd(error));
    throw new ApiError({ status: 401 });
  }
}

/** Whoever the server won't even tell who they are has no session any more; else it was the request that it refused. */
export async function checkSession() {
  const token = readStored('accessToken');
  try {
    await client.get('/auth/profile');
  } catch (error) {
    if (statusOf(error) === 401 && token && readStored('accessToken') === token) endSession();
  }
}

/**
 * A lost answer or a broken server ends no session, nor does the page of some server on the way: the next request tries
 * again.
 */
export function sessionIsOver(error: unknown) {
  if (!(error instanceof ApiError)) return error instanceof SessionEnded || platformLoginRequired(error);
  const { status, body } = error;
  return status === 401 || (body.success === false && status < 500 && status !== 429);
}
