/*
 * Routes the operators' side: the sign-in stands alone, while the console's screens and the page
 * for unknown addresses share the admin layout.
 */
import { Route, Routes } from 'react-router';
import { AdminLayout } from '../admin/console/AdminLayout';
import { AdminLogin } from '../admin/console/AdminLogin';
import { AdminPage } from '../admin/kit/AdminPage';
import { ScreensContext } from '../core/ui/controls/screens';
import { consoleScreens } from './consoleRoutes';
import { userScreens } from './routes';
import { hasScreen, routesOf } from './screen';

/**
 * Only for asking whether an address has a screen: console pages may link to the user's side too,
 * though routes are made here from consoleScreens alone.
 */
const screens = { ...userScreens, ...consoleScreens };

/** The operators' console: its sign-in, and its pages in their frame. */
export function ConsoleApp() {
  return (
    <ScreensContext value={(address) => hasScreen(screens, address)}>
      <Routes>
        <Route path="/admin/login" element={<AdminLogin />} />
        <Route element={<AdminLayout />}>
          {routesOf(consoleScreens)}
          <Route path="*" element={<AdminPage title="页面不存在">请从菜单中选择页面。</AdminPage>} />
        </Route>
      </Routes>
    </ScreensContext>
  );
}
