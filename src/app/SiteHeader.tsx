/*
 * Draws the top bar of framed pages, whose links depend on the session: account pages and a
 * sign-out button for a signed-in user, sign-in and registration for a visitor. The guide and the
 * wordmark are there in either case.
 */
import { useAuth } from '../core/session/auth';
import { useLanguage, useText } from '../core/session/language';
import { Wordmark } from '../core/ui/controls/pictures';
import { ScreenLink } from '../core/ui/controls/ScreenLink';

const pill =
  'inline-flex min-h-10 shrink-0 items-center rounded-full px-2.5 text-sm font-medium text-kv-body hover:bg-kv-soft hover:text-kv-ink sm:px-3.5';

export function SiteHeader() {
  const { isAuthenticated, loading, logout } = useAuth();
  const t = useText(useLanguage().language);
  // Before the session is known, isAuthenticated can't be relied on to choose, so these links are
  // held back while loading; otherwise a signed-in user could briefly see the sign-in link.
  const links = isAuthenticated
    ? {
        '/dashboard': t('My account', '管理中心'),
        '/my-weni': t('My Weni', '我的 Weni'),
        '/profile': t('Profile', '个人资料'),
        '/notifications': t('Notifications', '通知'),
      }
    : { '/login': t('Sign in', '登录'), '/register': t('Create account', '注册') };
  // The nav has no box of its own (contents), so its links wrap as direct items of the header's
  // flex row, beside the wordmark.
  return (
    <header className="flex flex-wrap items-center justify-end border-b border-kv-line bg-white py-1.5 pr-1.5 pl-4 sm:py-2.5 sm:pr-2.5 sm:pl-6">
      <ScreenLink to="/dashboard" className="kovalo-reach mr-auto flex rounded-lg">
        <Wordmark />
      </ScreenLink>
      {/* On a phone the links begin beside the picture and go on below it. */}
      <nav aria-label="Kovalo" className="contents">
        {!loading &&
          Object.entries(links).map(([to, label]) => (
            <ScreenLink key={to} to={to} className={pill}>
              {label}
            </ScreenLink>
          ))}
        {isAuthenticated && (
          <button type="button" onClick={logout} className={pill}>
            {t('Sign out', '退出')}
          </button>
        )}
        <ScreenLink to="/guide" className={pill}>
          {t('Guide', '使用指南')}
        </ScreenLink>
      </nav>
    </header>
  );
}
