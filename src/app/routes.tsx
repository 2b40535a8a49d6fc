import { type ComponentType, lazy, type ReactNode, Suspense } from 'react';
import { matchPath, Navigate, Route, Routes } from 'react-router';
import { isNativeApp, isOnChatOrigin } from '../config';
import { RequireAuth } from '../core/session/auth';
import { SessionBridge } from '../core/session/SessionBridge';
import { ScreensContext } from '../core/ui/screens';
import { AppLayout } from './AppLayout';
import { ChatHostRedirect } from './ChatHostRedirect';
import { Loading } from './Loading';
import { NotFound } from './NotFound';

interface RouteRow {
  path: string;
  element: ReactNode;
}

/** A screen that is fetched when it is first shown. */
function screen(load: () => Promise<ComponentType>): ReactNode {
  const Screen = lazy(async () => ({ default: await load() }));
  return (
    <Suspense fallback={<Loading />}>
      <Screen />
    </Suspense>
  );
}

const signedIn = (element: ReactNode) => <RequireAuth>{element}</RequireAuth>;
const profile = signedIn(screen(() => import('../accounts/profile/Profile').then((unit) => unit.Profile)));
const dashboard = signedIn(
  screen(() => import('../accounts/dashboard/KovaloDashboard').then((unit) => unit.KovaloDashboard)),
);
const redirect = (to: string) => <Navigate to={to} replace />;
const chat = screen(() => import('../chat/page/TeamChat').then((unit) => unit.TeamChat));

/** A native app starts with the chat, and so does the chat origin. */
const start = isNativeApp
  ? redirect('/team-chat')
  : isOnChatOrigin()
    ? signedIn(chat)
    : redirect('/dashboard');

/** Every address of the user's side that has a screen. */
const userRoutes: RouteRow[] = [
  { path: '/', element: start },
  {
    path: '/login',
    element: isOnChatOrigin()
      ? screen(() => import('../accounts/ChatSignInPrompt').then((unit) => unit.ChatSignInPrompt))
      : screen(() => import('../accounts/Login').then((unit) => unit.Login)),
  },
  { path: '/register', element: screen(() => import('../accounts/Register').then((unit) => unit.Register)) },
  {
    path: '/forgot-password',
    element: screen(() => import('../accounts/ForgotPassword').then((unit) => unit.ForgotPassword)),
  },
  {
    path: '/reset-password',
    element: screen(() => import('../accounts/ResetPassword').then((unit) => unit.ResetPassword)),
  },
  {
    path: '/verify-email',
    element: signedIn(screen(() => import('../accounts/VerifyEmail').then((unit) => unit.VerifyEmail))),
  },
  {
    path: '/app-auth',
    element: screen(() => import('../accounts/AppAuthAuthorize').then((unit) => unit.AppAuthAuthorize)),
  },
  {
    path: '/auth/callback',
    element: screen(() => import('../accounts/AppAuthCallback').then((unit) => unit.AppAuthCallback)),
  },
  { path: '/dashboard', element: dashboard },
  { path: '/my-weni', element: dashboard },
  { path: '/my-ezu', element: dashboard },
  { path: '/profile', element: profile },
  { path: '/user/:userId', element: profile },
  { path: '/team-chat', element: signedIn(<ChatHostRedirect>{chat}</ChatHostRedirect>) },
  {
    path: '/team-chat/join/:code',
    element: (
      <RequireAuth comeBack>
        {screen(() => import('../chat/JoinTeam').then((unit) => unit.JoinTeam))}
      </RequireAuth>
    ),
  },
  { path: '/agent-teams', element: redirect('/my-weni?mode=plugin') },
];

const hasScreen = (address: string) => {
  const path = address.replace(/[?#].*/, '');
  return userRoutes.some((route) => matchPath(route.path, path));
};

/** The console stands in a frame of its own, which nobody fetches who only uses Kovalo. */
const ConsoleRoutes = lazy(async () => ({ default: (await import('./consoleRoutes')).ConsoleRoutes }));

export function AppRoutes() {
  return (
    <ScreensContext value={hasScreen}>
      <Routes>
        <Route path="/chat-session-bridge" element={<SessionBridge />} />
        <Route path="/admin/*" element={<ConsoleRoutes />} />
        <Route path="*" element={<UserScreens />} />
      </Routes>
    </ScreensContext>
  );
}

function UserScreens() {
  return (
    <AppLayout>
      <Routes>
        {userRoutes.map(({ path, element }) => (
          <Route key={path} path={path} element={element} />
        ))}
        <Route path="*" element={<NotFound />} />
      </Routes>
    </AppLayout>
  );
}
