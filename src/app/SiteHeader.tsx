import { useAuth } from '../core/session/auth';
import { useLanguage, useText } from '../core/session/language';
import { Wordmark } from '../core/ui/controls/pictures';
import { ScreenLink } from '../core/ui/controls/ScreenLink';

const pill =
  'inline-flex min-h-10 shrink-0 items-center rounded-full px-3.5 text-sm font-medium text-kv-body hover:bg-kv-soft hover:text-kv-ink';

export function SiteHeader() {
  const { isAuthenticated, loading, logout } = useAuth();
  const t = useText(useLanguage().language);
  const links = isAuthenticated
    ? {
        '/dashboard': t('My account', '管理中心'),
        '/my-weni': t('My Weni', '我的 Weni'),
        '/profile': t('Profile', '个人资料'),
        '/notifications': t('Notifications', '通知'),
      }
    : { '/login': t('Sign in', '登录'), '/register': t('Create account', '注册') };
  return (
    <header className="border-b border-kv-line bg-white px-4 pt-2.5 pb-1 sm:px-6 md:flex md:items-center md:justify-between md:pb-2.5">
      <ScreenLink to="/dashboard" className="kovalo-reach flex w-fit rounded-lg">
        <Wordmark />
      </ScreenLink>
      {/* On a phone the row scrolls sideways. */}
      <nav
        aria-label="Kovalo"
        className="kovalo-wide -mx-4 flex min-h-10 items-center px-0.5 [scrollbar-width:none] sm:-mx-6 sm:px-2.5 md:-mx-3.5 md:px-0"
      >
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
