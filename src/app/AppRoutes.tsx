import { Outlet, Route, Routes, useMatch } from 'react-router';
import { SessionBridge } from '../core/session/SessionBridge';
import { ScreensContext } from '../core/ui/controls/screens';
import { AppLayout } from './AppLayout';
import { userScreens } from './routes';
import { hasScreen, prefetch, routesOf, screen } from './screen';

/** Nobody fetches the console who only uses Kovalo. */
const consoleApp = screen(() => import('./ConsoleApp'), 'ConsoleApp');

const notFound = screen(() => import('./NotFound'), 'NotFound');

/** Fetches the screen of an address while the splash or the session keeps the visitor waiting. */
export const prefetchScreen = (address: string) =>
  prefetch({ ...userScreens, '/admin/*': consoleApp, '*': notFound }, address);

export function AppRoutes() {
  if (useMatch('/admin/*')) return consoleApp;
  return (
    <ScreensContext value={(address) => hasScreen(userScreens, address)}>
      <Routes>
        <Route path="/chat-session-bridge" element={<SessionBridge />} />
        <Route
          element={
            <AppLayout>
              <Outlet />
            </AppLayout>
          }
        >
          {routesOf(userScreens)}
          <Route path="*" element={notFound} />
        </Route>
      </Routes>
    </ScreensContext>
  );
}
