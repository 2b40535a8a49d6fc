import { textIn } from '../../core/session/language';
import { Button } from '../../core/ui/Button';
import { Badge } from '../../core/ui/Card';
import type { BrowserAccount } from '../records';
import { type ConnectionProps, ConnectionRow } from './ConnectionRow';
import type { Connection } from './catalog';

export interface SiteActions {
  /** The site whose sign-in or sign-out runs. */
  busy: string | undefined;
  onSignIn: (item: Connection) => void;
  onSignOut: (item: Connection) => void;
}

interface SiteRowProps extends ConnectionProps, SiteActions {
  site: BrowserAccount | undefined;
}

/** A web site that the browser of the AI computer may be signed in to. */
export function SiteRow({ site, busy, onSignIn, onSignOut, ...row }: SiteRowProps) {
  const { item, language } = row;
  const t = textIn(language);
  if (site?.pendingAction === 'logout') {
    return <ConnectionRow {...row} facts={<Badge tone="warn">{t('Signing out…', '正在退出…')}</Badge>} />;
  }
  const isIn = site?.status === 'logged_in';
  const isExpired = site?.status === 'expired';
  const signIn = isExpired ? t('Sign in again', '重新登录') : t('Sign in on browser', '去浏览器登录');
  return (
    <ConnectionRow
      {...row}
      dot={isIn ? 'on' : undefined}
      facts={
        <>
          {isIn && <Badge tone="ok">{t('Signed in', '已在浏览器登录')}</Badge>}
          {isExpired && <Badge tone="warn">{t('Session expired', '登录已过期')}</Badge>}
        </>
      }
    >
      <Button
        variant="outline"
        size="sm"
        disabled={busy !== undefined}
        loading={busy === item.id}
        onClick={() => onSignIn(item)}
      >
        {isIn ? t('Open', '打开验证') : signIn}
      </Button>
      {isIn && (
        <Button variant="ghost" size="sm" disabled={busy !== undefined} onClick={() => onSignOut(item)}>
          {t('Sign out', '退出清除')}
        </Button>
      )}
    </ConnectionRow>
  );
}
