import { type ComponentType, lazy } from 'react';
import { matchPath, Navigate, Route, Routes } from 'react-router';
import { AdminLayout } from '../admin/console/AdminLayout';
import { AdminLogin } from '../admin/console/AdminLogin';
import { ScreensContext, useHasScreen } from '../core/ui/screens';

/** Every page of the console by its address below /admin, and how it is fetched. */
const consolePages: Record<string, () => Promise<ComponentType>> = {
  dashboard: () => import('../admin/console/Dashboard').then((unit) => unit.Dashboard),
  users: () => import('../admin/console/UserManagement').then((unit) => unit.UserManagement),
  audit: () => import('../admin/console/AuditLogs').then((unit) => unit.AuditLogs),
  settings: () => import('../admin/console/Settings').then((unit) => unit.Settings),
};

const pages = Object.entries(consolePages).map(([path, load]) => ({
  path,
  Page: lazy(async () => ({ default: await load() })),
}));

const hasPage = (address: string) => {
  const path = address.replace(/[?#].*/, '');
  return pages.some((page) => matchPath(`/admin/${page.path}`, path));
};

export function ConsoleRoutes() {
  const hasScreen = useHasScreen();
  return (
    <ScreensContext value={(address) => hasPage(address) || hasScreen(address)}>
      <Routes>
        <Route path="login" element={<AdminLogin />} />
        <Route element={<AdminLayout />}>
          <Route index element={<Navigate to="/admin/dashboard" replace />} />
          {pages.map(({ path, Page }) => (
            <Route key={path} path={path} element={<Page />} />
          ))}
          <Route path="*" element={null} />
        </Route>
      </Routes>
    </ScreensContext>
  );
}
