import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { isNativeApp, isOnChatOrigin } from '../../config';
import { authClient } from '../api/clients';
import { forgetQueries } from '../api/queries';
import { keepRefreshToken } from '../api/renewal';
import { secureStorage } from '../native/secureStorage';
import { emitApp, onAppEvent } from '../realtime/events';
import {
  platformEnd,
  platformLoginRequired,
  requestPlatformSession,
  watchPlatformSession,
} from './platformSession';
import { readStored, removeStored, store } from './storage';
import { endSession, lastEnd } from './storedSession';
import { forgetUnsentTexts } from './unsentTexts';
import { type SessionUser, userIdOf } from './user';

interface SessionState {
  user: SessionUser | null;
  /** True until the stored or borrowed session has been read. */
  loading: boolean;
  /** Nobody is signed in because the last session ended by itself. */
  expired: boolean;
}

export interface SignIn {
  user: SessionUser;
  accessToken: string;
  refreshToken?: string;
}

export const session = createStore<SessionState>(() => ({ user: null, loading: true, expired: false }));

export const useSession = <T>(select: (state: SessionState) => T) => useStore(session, select);

function show(user: SessionUser | null) {
  const before = session.getState();
  session.setState({ user, expired: !user && lastEnd() === 'expired' });
  // After the screens of the former user have gone: those would only be refused.
  if (!before.loading && userIdOf(user) !== userIdOf(before.user)) setTimeout(forgetQueries);
}

/** Keeps the record in memory and storage and tells whoever shows it. */
function keepUser(user: SessionUser) {
  store('user', JSON.stringify(user));
  store('userId', userIdOf(user));
  show(user);
}

/**
 * Changes the signed-in user's record, in part or whole, for instance after the e-mail address was verified. The record
 * of somebody else is a late answer and changes nothing.
 */
export function setUser(changes: Partial<SessionUser>) {
  const { user } = session.getState();
  if (!user || (userIdOf(changes) && userIdOf(changes) !== userIdOf(user))) return;
  const changed = { ...user, ...changes };
  if (JSON.stringify(changed) === JSON.stringify(user)) return;
  keepUser(changed);
  emitApp('user-updated');
}

/** Reads the own profile. The session takes the record over, unless it has changed since the request left. */
export async function readOwnProfile() {
  const { user } = session.getState();
  const answer = await authClient.get<(SessionUser & { user?: SessionUser }) | undefined>('/auth/profile');
  const fresh = answer.data?.user ?? answer.data;
  if (fresh && session.getState().user === user) setUser(fresh);
  return answer;
}

/** Keeps a new session. The promise tells whether the refresh token has found its place. */
export function signIn({ user, accessToken, refreshToken }: SignIn): Promise<void> {
  store('accessToken', accessToken);
  if (user.role === 'agent' && user.agentId) store('agentId', user.agentId);
  else removeStored('agentId');
  keepUser(user);
  return refreshToken ? keepRefreshToken(refreshToken) : secureStorage.remove('refreshToken');
}

export function signOut() {
  if (isOnChatOrigin()) requestPlatformSession('logout').catch(() => {});
  if (isNativeApp) {
    const token = readStored('accessToken');
    import('../realtime/push')
      .then(({ unregisterNativePush }) => unregisterNativePush(token))
      .catch(() => {});
  }
  endSession('signed-out');
}

/** Reads the session and follows what other tabs and the platform do with it, until the returned stop. */
export function startSession(): () => void {
  const stops = [followStorage()];
  if (isOnChatOrigin()) stops.push(borrowSession());
  else {
    readSession();
    session.setState({ loading: false });
  }
  return () => {
    for (const stop of stops) stop();
  };
}

/** Takes the session over as it is stored. */
function readSession() {
  try {
    const user = readStored('accessToken') && readStored('user');
    if (user) return keepUser(JSON.parse(user));
  } catch (error) {
    console.error('解析用户信息失败:', error);
    removeStored('user', 'accessToken', 'refreshToken', 'userId');
  }
  leave();
}

/** The stored session has ended, in whichever tab and way. */
function leave() {
  if (lastEnd() === 'signed-out') forgetUnsentTexts();
  show(null);
}

/** On the chat origin the platform's session counts, also after the user signed in there in another tab. */
function borrowSession() {
  let stopped = false;
  let asking = false;

  const ask = async (onFailure: (error: unknown) => void) => {
    if (asking) return;
    asking = true;
    try {
      const { user, accessToken } = await requestPlatformSession('session');
      if (stopped) return;
      removeStored('refreshToken', 'agentId');
      store('accessToken', accessToken);
      keepUser(user);
    } catch (error) {
      if (!stopped) onFailure(error);
    } finally {
      asking = false;
      if (!stopped) session.setState({ loading: false });
    }
  };
  const askAgain = () => {
    if (document.visibilityState !== 'visible') return;
    void ask((error) => platformLoginRequired(error) && endSession(platformEnd(error)));
  };

  void ask((error) => endSession(platformEnd(error)));
  window.addEventListener('focus', askAgain);
  document.addEventListener('visibilitychange', askAgain);
  const stopWatching = watchPlatformSession(endSession);
  return () => {
    stopped = true;
    window.removeEventListener('focus', askAgain);
    document.removeEventListener('visibilitychange', askAgain);
    stopWatching();
  };
}

/**
 * The end of the session in any tab is that of all. One that ended by itself comes back with a sign-in in any tab, and
 * a page that the browser revives after its session has ended looks again.
 */
function followStorage() {
  const onStorage = ({ key, newValue }: StorageEvent) => {
    if (key !== null && key !== 'accessToken' && key !== 'user') return;
    if (!newValue) leave();
    else if (session.getState().expired) readSession();
  };
  const onPageShow = ({ persisted }: PageTransitionEvent) => {
    if (persisted) readSession();
  };
  window.addEventListener('storage', onStorage);
  window.addEventListener('pageshow', onPageShow);
  const stops = [
    onAppEvent('kovalo-session-cleared', leave),
    onAppEvent('user-updated', () => {
      const stored = readStored('user');
      const { user } = session.getState();
      if (!user || !stored || stored === JSON.stringify(user)) return;
      show(JSON.parse(stored));
    }),
  ];
  return () => {
    window.removeEventListener('storage', onStorage);
    window.removeEventListener('pageshow', onPageShow);
    for (const stop of stops) stop();
  };
}
