/*
 * Tells the visitor that an address leads nowhere and offers several ways on: one step back, the
 * home page, or a few common screens. It takes the space its parent leaves rather than the whole
 * window, so it can stand between the header and the footer.
 */
import { useNavigate } from 'react-router';
import { useText } from '../core/session/language';
import { Button } from '../core/ui/controls/Button';
import { BrandSymbol } from '../core/ui/controls/pictures';
import { ScreenLink } from '../core/ui/controls/ScreenLink';

export function NotFound() {
  const t = useText();
  // Back moves one entry in the browser's history, so it does nothing when this page was the first
  // one opened in the tab. The home button adds a new entry instead, and Back then returns here.
  const navigate = useNavigate();
  // Path to label; the paths double as React keys, and the links appear in the order written.
  // Built on each render, so the labels follow the chosen language.
  const links = {
    '/dashboard': t('Dashboard', '管理中心'),
    '/my-weni': t('My Weni', '我的 Weni'),
    '/profile': t('Profile', '个人资料'),
    '/transactions': t('Transactions', '交易记录'),
  };
  return (
    <main className="flex min-h-[70vh] flex-1 items-center justify-center bg-white px-6 py-16">
      <div className="flex max-w-md flex-col items-center text-center">
        <BrandSymbol size={64} />
        <p className="mt-6 text-sm text-kv-muted">404</p>
        <h1 className="mt-1">{t('Page not found', '页面不存在')}</h1>
        <p className="mt-3 text-kv-body">
          {t(
            'The page you are looking for does not exist or has moved. Check the address or go back.',
            '你要找的页面不存在或已移动，请检查地址或返回上一页。',
          )}
        </p>
        <div className="mt-6 flex flex-wrap justify-center gap-3">
          <Button variant="secondary" onClick={() => navigate(-1)}>
            {t('Go back', '返回')}
          </Button>
          <Button onClick={() => navigate('/')}>{t('Go to home', '回到首页')}</Button>
        </div>
        <nav
          aria-label={t('Quick links', '快捷入口')}
          className="mt-8 flex flex-wrap justify-center gap-x-5 gap-y-2"
        >
          {Object.entries(links).map(([to, label]) => (
            <ScreenLink
              key={to}
              to={to}
              className="kovalo-reach text-sm text-kv-body underline underline-offset-4 hover:text-kv-ink"
            >
              {label}
            </ScreenLink>
          ))}
        </nav>
      </div>
    </main>
  );
}
