/*
 * Decides from the operator's session what the console shows: a loading screen, an offer to retry,
 * a redirect to the sign-in, or the sidebar and header around the routed page. A new pathname, or
 * a change of the session in another tab, reloads what is kept under frameKey. A session that ends
 * while its tokens are still stored leaves the page mounted under a dialog, so that what was typed
 * isn't lost.
 */
import { Menu } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { Navigate, Outlet, useLocation, useNavigate } from 'react-router';
import { reload } from '../../core/api/queries';
import { Button, IconButton } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import { EmptyState } from '../../core/ui/controls/EmptyState';
import { Input } from '../../core/ui/controls/fields';
import { ask } from '../../core/ui/dialogs/browserDialogs';
import { Drawer } from '../../core/ui/dialogs/Drawer';
import { LoadingScreen } from '../../core/ui/loading/LoadingScreen';
import { useAdminAuth } from '../kit/account';
import { frameKey, hadAdminSession } from '../kit/adminClient';
import { authApi } from '../kit/adminServices';
import { SessionIsOver } from './SessionIsOver';
import { Sidebar } from './Sidebar';

/** The frame of the console. Its pages can rely on a signed-in operator. */
export function AdminLayout() {
  const { admin, loading, unreachable, isOver, retry } = useAdminAuth();
  const { pathname, search } = useLocation();
  const [menu, setMenu] = useState(false);
  // Both hooks stand above the early returns, because React needs them in the same order in each
  // render.
  useNewPermissions();
  useOtherTabs();

  if (loading) return <LoadingScreen message="加载中..." />;
  // This comes before the check for an operator: a broken network would otherwise look like a
  // missing session and lead to the sign-in.
  if (unreachable) {
    return (
      <main role="alert" className="flex min-h-dvh items-center justify-center">
        <EmptyState title="网络错误，请稍后重试" action={<Button onClick={() => retry()}>重试</Button>} />
      </main>
    );
  }
  // An ended session leaves the page only when no trace of it is stored, as after signing out;
  // otherwise SessionIsOver is laid over the page further down.
  if (!admin || (isOver && !hadAdminSession())) {
    // The address is encoded so that its own query stays in one parameter: "/admin/users?page=2"
    // becomes "?return=%2Fadmin%2Fusers%3Fpage%3D2". A visitor who had no session gets no
    // parameter.
    const back = hadAdminSession() ? `?return=${encodeURIComponent(pathname + search)}` : '';
    return <Navigate to={`/admin/login${back}`} replace />;
  }
  return (
    <div className="flex min-h-dvh bg-kv-soft">
      <aside className="sticky-0 h-dvh w-[250px] shrink-0 overflow-y-auto bg-kv-ink max-[769px]:hidden">
        <Sidebar />
      </aside>
      <div className="flex min-w-0 flex-1 flex-col">
        <Header onMenu={() => setMenu(true)} />
        {/* Who moves the focus by keyboard finds it between the bars that lie over the page, and no toast covers its end. */}
        <div className="flex-1 p-4 pb-20 md:p-6 md:pb-20 [&_:focus]:scroll-mt-20 [&_:focus]:scroll-mb-40">
          {/* Nothing that one operator has opened or typed stays for the next. */}
          <Outlet key={admin.id} />
        </div>
      </div>
      {menu && (
        <Drawer label="菜单" onClose={() => setMenu(false)} className="w-[250px] bg-kv-ink">
          <Sidebar onNavigate={() => setMenu(false)} />
        </Drawer>
      )}
      {isOver && <SessionIsOver />}
    </div>
  );
}

/** A new page is the moment at which permissions and counts are looked at again. */
function useNewPermissions() {
  const { pathname } = useLocation();
  // Starts with the current path, so mounting reloads nothing. Since only the pathname is
  // compared, a change of the query, such as another page of a list, doesn't reload either.
  const last = useRef(pathname);
  useEffect(() => {
    if (last.current === pathname) return;
    last.current = pathname;
    void reload(frameKey);
  }, [pathname]);
}

/** Somebody signs in or out there: this tab follows. */
function useOtherTabs() {
  useEffect(() => {
    // Browsers send this event to the other tabs and not to the one that wrote, so a tab doesn't
    // answer its own changes.
    const follow = ({ key }: StorageEvent) => {
      // The key is null when the whole storage was cleared, which ends a session too.
      if (!key || key.startsWith('admin')) void reload(frameKey);
    };
    window.addEventListener('storage', follow);
    return () => window.removeEventListener('storage', follow);
  }, []);
}

function Header({ onMenu }: { onMenu: () => void }) {
  const { admin } = useAdminAuth();
  const navigate = useNavigate();

  function signOut() {
    if (!ask('确定要退出登录吗？')) return;
    // The answer isn't awaited: a server that hangs can't keep the operator in the console.
    authApi.logout();
    navigate('/admin/login');
  }

  return (
    <header className="sticky-0 z-10 flex items-center gap-3 border-b border-kv-line bg-white px-4 py-2 text-sm md:px-6">
      <IconButton label="菜单" size={40} onClick={onMenu} className="-ml-2 min-[769px]:hidden">
        <Menu aria-hidden="true" className="size-5" />
      </IconButton>
      <Input
        type="search"
        aria-label="全局搜索"
        placeholder="全局搜索..."
        compact
        className="max-w-72 min-w-0 max-sm:hidden"
      />
      <span className="ml-auto max-w-48 shrink-0 truncate font-medium">{admin?.username}</span>
      {admin?.roleName && <Badge className="max-sm:hidden">{admin.roleName}</Badge>}
      <Button variant="outline" size="sm" onClick={signOut} className="shrink-0">
        退出
      </Button>
    </header>
  );
}
