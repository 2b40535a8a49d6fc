/*
 * Draws the console's navigation for the signed-in operator. The items come from a fixed list and
 * are filtered at each drawing by screen, feature gate and permission, so a change of permissions
 * shows without a reload. Beside it a query counts waiting moderation work for the badges.
 */
import { useQuery } from '@tanstack/react-query';
import { Link, useLocation } from 'react-router';
import { featureGateFor } from '../../core/features';
import { CountBadge } from '../../core/ui/controls/CountBadge';
import { useHasScreen } from '../../core/ui/controls/screens';
import { useAdminPermissions } from '../kit/account';
import { moderationSummary } from '../kit/moderationSummary';
import { adminNavItems, isNavItemVisible, moderationCount } from './navigation';

/** The console's pages that the operator may see. */
export function Sidebar({ onNavigate }: { onNavigate?: () => void }) {
  const { pathname } = useLocation();
  const { admin, permissions } = useAdminPermissions();
  const hasScreen = useHasScreen();
  const waiting = useWaitingModeration();
  // Takes the first that is there: `roleName`, a role that is plain text, or the name inside a
  // role object. An empty `roleName` with `{ name: 'Editor' }` gives Editor; with no operator
  // loaded the badge is left out.
  const role = admin?.roleName || (typeof admin?.role === 'string' ? admin.role : admin?.role?.name);
  const items = adminNavItems.filter(
    (item) =>
      hasScreen(item.path) && !featureGateFor(item.path) && isNavItemVisible(item, permissions, admin),
  );

  // An item is marked as current on an exact match: one for `/admin/users` isn't marked at
  // `/admin/users/1`.
  return (
    <nav aria-label="Admin 后台" className="flex flex-col gap-0.5 p-3 text-sm text-white/70">
      <p className="flex items-center justify-between gap-2 px-3 pt-2 pb-4">
        <span className="text-base font-semibold text-white">Admin 后台</span>
        {role && <span className="truncate rounded-full bg-white/10 px-2.5 py-0.5 text-xs">{role}</span>}
      </p>
      {items.map(({ path, icon, label, badgeKey }) => (
        <Link
          key={path}
          to={path}
          onClick={onNavigate}
          aria-current={path === pathname ? 'page' : undefined}
          className="flex min-h-9 items-center pointer-coarse:min-h-11 gap-3 rounded-xl px-3 hover:bg-white/5 hover:text-white aria-[current=page]:bg-white/12 aria-[current=page]:text-white"
        >
          <span aria-hidden="true" className="w-5 text-center">
            {icon}
          </span>
          {label}
          {badgeKey && <CountBadge count={waiting} className="ml-auto" />}
        </Link>
      ))}
    </nav>
  );
}

/** How much content waits for moderation; a failed look leaves the last count. */
function useWaitingModeration() {
  // Asks again every 60 seconds. Until the first answer `data` is an empty object, so the count is
  // worked out from nothing instead of failing.
  const { data = {} } = useQuery({ ...moderationSummary, refetchInterval: 60_000 });
  return moderationCount(data);
}
