import { createContext, Fragment, type ReactNode, useContext, useEffect, useMemo, useState } from 'react';
import { Navigate, useLocation } from 'react-router';
import { isOnChatOrigin } from '../../config';
import { authClient } from '../api/authClient';
import { ApiError, reason } from '../api/errors';
import { renewSession } from '../api/renewal';
import { LoadingScreen } from '../ui/loading/LoadingScreen';
import { followLanguage } from './language';
import { readOwnProfile, type SignIn, setUser, signIn, signOut, startSession, useSession } from './session';
import { readStored, removeStored } from './storage';
import { storedLanguage, type TextPair, textIn } from './texts';
import { type SessionUser, userIdOf } from './user';

/** What an action of the session came to. */
export interface AuthActionResult<T = unknown> {
  success: boolean;
  data?: T;
  message?: string;
}

interface AuthContextValue {
  user: SessionUser | null;
  isAuthenticated: boolean;
  loading: boolean;
  /** Signing in and registering reject when no answer came; the screen knows the text for that. */
  login(credentials: { email: string; password: string }): Promise<AuthActionResult>;
  register(details: object): Promise<AuthActionResult>;
  logout(): void;
  completeExternalLogin(signIn: SignIn): void;
  updateUserProfile(changes: object): Promise<AuthActionResult<{ user: SessionUser }>>;
  refreshUser(): Promise<void>;
  refreshToken(): Promise<{ success: boolean; accessToken?: string }>;
}

const AuthContext = createContext<AuthContextValue | null>(null);

const noStorage: TextPair = [
  'Your browser can’t remember that you are signed in: its storage for this site is full or switched off. Make room or allow it, then try again.',
  '浏览器无法保存登录状态：此网站的存储空间已满或被禁用。请清理或允许存储后重试。',
];

/** Sends a sign-in or registration and keeps the session that it opens. */
async function enter(
  path: string,
  body: object,
  tag: string,
  ...failure: [english: string, chinese: string]
): Promise<AuthActionResult> {
  try {
    const { data } = await authClient.act<SignIn>(path, body, { renew: false });
    signIn(data);
    return { success: true, data };
  } catch (error) {
    const isApiError = error instanceof ApiError;
    const unanswered = isApiError && (error.lost || error.status >= 500) && !error.message;
    if (unanswered || !isApiError) console.error(tag, error);
    if (unanswered) throw error;
    const t = textIn(storedLanguage());
    if (error instanceof DOMException) {
      removeStored('accessToken');
      return { success: false, message: t(...noStorage) };
    }
    return { success: false, message: reason(error, t(...failure)) };
  }
}

const actions = {
  login: (credentials: object) =>
    enter(
      '/auth/login',
      credentials,
      '登录失败:',
      'Sign-in failed. Check your email and password.',
      '登录失败，请检查用户名和密码',
    ),

  register: (details: object) =>
    enter(
      '/auth/register',
      details,
      '注册失败:',
      'Registration failed. Please try again.',
      '注册失败，请重试',
    ),

  logout: signOut,

  completeExternalLogin: signIn,

  async updateUserProfile(changes: object) {
    try {
      const { data } = await authClient.put<{ user: SessionUser }>('/auth/profile', changes);
      setUser(data.user);
      return { success: true, data };
    } catch (error) {
      console.error('更新用户信息失败:', error);
      return { success: false, message: reason(error, '更新失败') };
    }
  },

  async refreshUser() {
    if (!readStored('accessToken')) return;
    try {
      await readOwnProfile();
    } catch (error) {
      console.error('刷新用户数据失败:', error);
    }
  },

  async refreshToken() {
    try {
      return { success: true, accessToken: await renewSession() };
    } catch (error) {
      console.error('刷新 token 失败:', error);
      return { success: false };
    }
  },
};

export function AuthProvider({ children }: { children: ReactNode }) {
  const user = useSession((state) => state.user);
  const loading = useSession((state) => state.loading);
  useEffect(startSession, []);
  useEffect(followLanguage, []);
  const value = useMemo(
    () => ({ user, loading, isAuthenticated: user !== null, ...actions }),
    [user, loading],
  );
  return <AuthContext value={value}>{children}</AuthContext>;
}

/** The signed-in user and what can be done about the session. */
export function useAuth(): AuthContextValue {
  const value = useContext(AuthContext);
  if (!value) throw new Error('useAuth must be used within an AuthProvider');
  return value;
}

/** The sign-in that leads back to the present address. */
export function useSignInAddress() {
  const { pathname, search } = useLocation();
  const back = `?return=${encodeURIComponent(pathname + search)}`;
  return { pathname: '/login', search: isOnChatOrigin ? search : back };
}

/**
 * Leads whoever's session ends by itself to the sign-in, and back again. On a screen that guests see, too, they would find
 * themselves a guest.
 */
export function SignInAgain() {
  const { user } = useAuth();
  const expired = useSession((state) => state.expired);
  const address = useSignInAddress();
  const [wasSignedIn, setSignedIn] = useState(user !== null);
  if (user && !wasSignedIn) setSignedIn(true);
  return wasSignedIn && expired ? <Navigate to={address} replace /> : null;
}

interface RequireAuthProps {
  /**
   * The sign-in leads back to this address, as it does after a session that ended by itself: for links that people get
   * from others.
   */
  comeBack?: boolean;
  children: ReactNode;
}

/** Shows a screen to signed-in users and sends everybody else to the sign-in page. */
export function RequireAuth({ comeBack = false, children }: RequireAuthProps) {
  const { user, loading } = useAuth();
  const expired = useSession((state) => state.expired);
  const address = useSignInAddress();
  if (loading) {
    const t = textIn(storedLanguage());
    return <LoadingScreen message={t('Checking your session…', '正在检查登录状态…')} />;
  }
  // Nothing that one user has opened, typed or ordered stays for the next.
  if (user) return <Fragment key={userIdOf(user)}>{children}</Fragment>;
  const comesBack = comeBack || expired || isOnChatOrigin;
  return <Navigate to={comesBack ? address : '/login'} replace />;
}
