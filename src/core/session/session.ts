import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { isNativeApp, isOnChatOrigin } from '../../config';
import { forgetQueries } from '../api/queries';
import { keepRefreshToken } from '../api/renewal';
import { secureStorage } from '../native/secureStorage';
import { emitApp, onAppEvent } from '../realtime/events';
import { platformLoginRequired, requestPlatformSession, watchPlatformSession } from './platformSession';
import { readStored, removeSession, removeStored, store } from './storage';
import { type SessionUser, userIdOf } from './user';

interface SessionState {
  user: SessionUser | null;
  /** True until the stored or borrowed session has been read. */
  loading: boolean;
}

export interface SignIn {
  user: SessionUser;
  accessToken: string;
  refreshToken?: string;
}

export const session = createStore<SessionState>(() => ({ user: null, loading: true }));

export const useSession = <T>(select: (state: SessionState) => T) => useStore(session, select);

function show(user: SessionUser | null) {
  const before = session.getState();
  session.setState({ user });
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
  keepUser({ ...user, ...changes });
  emitApp('user-updated');
}

/** Keeps a new session. The promise tells whether the refresh token has found its place. */
export function signIn({ user, accessToken, refreshToken }: SignIn): Promise<void> {
  store('accessToken', accessToken);
  if (user.role === 'agent' && user.agentId) store('agentId', user.agentId);
  else removeStored('agentId');
  keepUser(user);
  return refreshToken ? keepRefreshToken(refreshToken) : secureStorage.remove('refreshToken');
}

/** Forgets the session on this origin. */
export function forgetSession() {
  removeSession();
  show(null);
}

export function signOut() {
  if (isOnChatOrigin()) requestPlatformSession('logout').catch(() => {});
  if (isNativeApp) {
    const token = readStored('accessToken');
    import('../realtime/push')
      .then(({ unregisterNativePush }) => unregisterNativePush(token))
      .catch(() => {});
    secureStorage.remove('refreshToken').catch(() => {});
  }
  forgetSession();
}

/** Reads the session and follows what other tabs and the platform do with it, until the returned stop. */
export function startSession(): () => void {
  const stops = [followStorage(), isOnChatOrigin() ? borrowSession() : restoreSession()];
  return () => {
    for (const stop of stops) stop();
  };
}

function restoreSession() {
  const user = readStored('user');
  if (user && readStored('accessToken')) {
    try {
      keepUser(JSON.parse(user));
    } catch (error) {
      console.error('解析用户信息失败:', error);
      removeStored('user', 'accessToken', 'refreshToken', 'userId');
    }
  }
  session.setState({ loading: false });
  return () => {};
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
    void ask((error) => platformLoginRequired(error) && forgetSession());
  };

  void ask(forgetSession);
  window.addEventListener('focus', askAgain);
  document.addEventListener('visibilitychange', askAgain);
  const stopWatching = watchPlatformSession(forgetSession);
  return () => {
    stopped = true;
    window.removeEventListener('focus', askAgain);
    document.removeEventListener('visibilitychange', askAgain);
    stopWatching();
  };
}

/** A sign-out in another tab signs this one out; a record changed by another screen is read again. */
function followStorage() {
  const onStorage = ({ key, newValue }: StorageEvent) => {
    if ((key === 'accessToken' || key === 'user') && !newValue) show(null);
  };
  window.addEventListener('storage', onStorage);
  const stops = [
    onAppEvent('kovalo-session-cleared', () => show(null)),
    onAppEvent('user-updated', () => {
      const stored = readStored('user');
      const { user } = session.getState();
      if (!user || !stored || stored === JSON.stringify(user)) return;
      show(JSON.parse(stored));
    }),
  ];
  return () => {
    window.removeEventListener('storage', onStorage);
    for (const stop of stops) stop();
  };
}
