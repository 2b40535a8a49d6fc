import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { isNativeApp, isOnChatOrigin } from '../../config';
import { authClient } from '../api/authClient';
import { forgetQueries } from '../api/queries';
import { keepRefreshToken, partingClient } from '../api/renewal';
import { emitApp, onAppEvent } from '../realtime/events';
import { refuseConfirmations } from '../ui/dialogs/ConfirmHost';
import {
  platformEnd,
  platformLoginRequired,
  requestPlatformSession,
  watchPlatformSession,
} from './platformSession';
import { readStored, removeStored, store } from './storage';
import { endSession, hasSession, lastEnd } from './storedSession';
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
  session.setState({ user, loading: false, expired: !user && lastEnd() === 'expired' });
  forgetUnsentTexts();
  if (before.loading || userIdOf(user) === userIdOf(before.user)) return;
  // The next user reads no question that was asked of the former one.
  refuseConfirmations();
  // After the screens of the former user have gone: those would only be refused.
  setTimeout(forgetQueries);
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

/** Keeps a new session. */
export function signIn({ user, accessToken, refreshToken }: SignIn) {
  store('accessToken', accessToken);
  if (user.role === 'agent' && user.agentId) store('agentId', user.agentId);
  else removeStored('agentId');
  keepUser(user);
  void keepRefreshToken(refreshToken);
}

/** Signs out at once. The promise waits until the server knows of it or can't be told. */
export function signOut(): Promise<unknown> {
  const told = isOnChatOrigin ? requestPlatformSession('logout') : endOnServer();
  endSession('signed-out');
  return told.catch(() => {});
}

/** Ends the push to this phone and the sign-in. */
async function endOnServer() {
  const client = partingClient();
  if (isNativeApp) {
    await import('../realtime/push')
      .then(({ unregisterNativePush }) => unregisterNativePush(client))
      .catch(() => {});
  }
  await client.act('/auth/logout');
}

/** Reads the session and follows what other tabs and the platform do with it, until the returned stop. */
export function startSession(): () => void {
  const stops = [followStorage()];
  if (isOnChatOrigin) stops.push(borrowSession());
  else readSession();
  return () => {
    for (const stop of stops) stop();
  };
}

/** Takes over the session that is stored, unless it is that of the user who is shown already. */
function readSession() {
  const { user } = session.getState();
  try {
    const stored = hasSession() && (JSON.parse(readStored('user') ?? '') as SessionUser);
    if (!stored) show(null);
    else if (!user || userIdOf(stored) !== userIdOf(user)) keepUser(stored);
  } catch (error) {
    console.error('解析用户信息失败:', error);
    removeStored('user', 'accessToken', 'refreshToken', 'userId');
    show(null);
  }
}

/** How long the chat origin waits before it asks the platform again, and before it offers the sign-in. */
const retryMs = 5000;
const patienceMs = 15_000;

/**
 * On the chat origin the platform's session counts, also after the user signed in there in another tab. Until the
 * platform has said who is signed in, it is asked again.
 */
function borrowSession() {
  let stopped = false;
  let asking = false;
  let nextTry: ReturnType<typeof setTimeout> | undefined;

  const ask = async () => {
    if (asking) return;
    asking = true;
    clearTimeout(nextTry);
    try {
      const { user, accessToken } = await requestPlatformSession('session');
      if (stopped) return;
      removeStored('refreshToken', 'agentId');
      store('accessToken', accessToken);
      keepUser(user);
    } catch (error) {
      if (stopped) return;
      if (platformLoginRequired(error)) endSession(platformEnd(error));
      else if (!session.getState().user) nextTry = setTimeout(ask, retryMs);
    } finally {
      asking = false;
    }
  };
  const onReturn = () => {
    if (document.visibilityState === 'visible') void ask();
  };

  void ask();
  // Whoever can't be helped here finds the way to the platform.
  const patience = setTimeout(() => session.setState({ loading: false }), patienceMs);
  window.addEventListener('focus', onReturn);
  document.addEventListener('visibilitychange', onReturn);
  const stopWatching = watchPlatformSession(endSession);
  return () => {
    stopped = true;
    clearTimeout(nextTry);
    clearTimeout(patience);
    window.removeEventListener('focus', onReturn);
    document.removeEventListener('visibilitychange', onReturn);
    stopWatching();
  };
}

/**
 * What happens to the session in any tab happens in all: it ends, it comes back after it had ended by itself, it passes
 * to somebody else. A page that the browser revives has missed that and looks again.
 */
function followStorage() {
  const onStorage = ({ key, newValue }: StorageEvent) => {
    if (key === 'adminUser') {
      forgetUnsentTexts();
      refuseConfirmations();
    }
    if (key !== null && key !== 'accessToken' && key !== 'user') return;
    const { user, expired } = session.getState();
    if (!newValue) show(null);
    else if (user || expired) readSession();
  };
  const onPageShow = ({ persisted }: PageTransitionEvent) => {
    if (persisted) readSession();
  };
  window.addEventListener('storage', onStorage);
  window.addEventListener('pageshow', onPageShow);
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
    window.removeEventListener('pageshow', onPageShow);
    for (const stop of stops) stop();
  };
}
