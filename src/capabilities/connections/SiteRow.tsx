/*
 * Renders the row of one web site from its record: a sign-out under way ends the matter early,
 * otherwise the status picks the dot, the badge and the button texts. Presses are passed up with
 * the catalogue item.
 */
import { textIn } from '../../core/session/texts';
import { Badge } from '../../core/ui/controls/Card';
import { RowButtons } from '../RowButtons';
import type { BrowserAccount } from '../records';
import { type ConnectionActions, type ConnectionProps, ConnectionRow } from './ConnectionRow';

interface SiteRowProps extends ConnectionProps, ConnectionActions {
  site: BrowserAccount | undefined;
}

/** A web site that the browser of the AI computer may be signed in to. */
export function SiteRow({ site, busy, onConnect, onDisconnect, ...row }: SiteRowProps) {
  const { item, language } = row;
  const t = textIn(language);
  // Checked before the status, since a record can still say 'logged_in' while its logout is
  // pending. The row then has no buttons.
  if (site?.pendingAction === 'logout') {
    return <ConnectionRow {...row} facts={<Badge tone="warn">{t('Signing out…', '正在退出…')}</Badge>} />;
  }
  const isIn = site?.status === 'logged_in';
  // A missing record or another status leaves both flags false: no dot, no badge, and the plain
  // sign-in text.
  const isExpired = site?.status === 'expired';
  const signIn = isExpired ? t('Sign in again', '重新登录') : t('Sign in on browser', '去浏览器登录');
  // `busy` is the id of the row at work, so it marks each row as busy but only its own as loading.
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
      <RowButtons
        busy={busy !== undefined}
        loading={busy === item.id}
        set={isIn ? t('Open', '打开验证') : signIn}
        onSet={() => onConnect(item)}
        remove={isIn && t('Sign out', '退出清除')}
        onRemove={() => onDisconnect(item)}
      />
    </ConnectionRow>
  );
}
