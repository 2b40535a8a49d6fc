import { type ComponentType, lazy, type ReactNode, Suspense } from 'react';
import { matchPath, Navigate, Route, Routes } from 'react-router';
import { isNativeApp, isOnChatOrigin } from '../config';
import { RequireAuth } from '../core/session/auth';
import { SessionBridge } from '../core/session/SessionBridge';
import { LoadingScreen } from '../core/ui/LoadingScreen';
import { ScreensContext } from '../core/ui/screens';
import { AppLayout } from './AppLayout';
import { NotFound } from './NotFound';

interface RouteRow {
  path: string;
  element: ReactNode;
}

/** A screen that is fetched when it is first shown. */
function screen(load: () => Promise<ComponentType>): ReactNode {
  const Screen = lazy(async () => ({ default: await load() }));
  return (
    <Suspense fallback={<LoadingScreen />}>
      <Screen />
    </Suspense>
  );
}

const signedIn = (element: ReactNode) => <RequireAuth>{element}</RequireAuth>;
const redirect = (to: string) => <Navigate to={to} replace />;

/** Every address of the user's side that has a screen. */
const userRoutes: RouteRow[] = [
  { path: '/', element: redirect(isNativeApp ? '/team-chat' : '/dashboard') },
  {
    path: '/login',
    element: isOnChatOrigin()
      ? screen(() => import('../accounts/ChatSignInPrompt').then((unit) => unit.ChatSignInPrompt))
      : screen(() => import('../accounts/Login').then((unit) => unit.Login)),
  },
  { path: '/agent-teams', element: redirect('/my-weni?mode=plugin') },
];

const hasScreen = (address: string) => {
  const path = address.replace(/[?#].*/, '');
  return userRoutes.some((route) => matchPath(route.path, path));
};

export function AppRoutes() {
  return (
    <ScreensContext value={hasScreen}>
      <Routes>
        <Route path="/chat-session-bridge" element={<SessionBridge />} />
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
