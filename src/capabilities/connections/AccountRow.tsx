import { textIn } from '../../core/session/language';
import { Button } from '../../core/ui/Button';
import type { OAuthAccount } from '../records';
import { StatusBadge } from '../StatusBadge';
import { MAILBOX_STATUS_LABELS, statusLabel } from '../words';
import { type ConnectionProps, ConnectionRow } from './ConnectionRow';
import type { Connection } from './catalog';

export interface AccountActions {
  /** The account that is being connected or disconnected. */
  busy: string | undefined;
  onConnect: (item: Connection) => void;
  onDisconnect: (item: Connection) => void;
}

interface AccountRowProps extends ConnectionProps, AccountActions {
  /** Missing until it is connected. */
  account: OAuthAccount | undefined;
}

/** A calendar, a drive or a service that the assistant reaches by itself. */
export function AccountRow({ account, busy, onConnect, onDisconnect, ...row }: AccountRowProps) {
  const { item, language } = row;
  const t = textIn(language);
  const hasPassword = item.kind === 'caldav';
  const connect = hasPassword ? t('Connect', '连接 iCloud 日历') : t('Connect', '去授权连接');
  const renew = hasPassword ? t('Update', '更新') : t('Reconnect', '重新授权');
  const works = account && statusLabel(account.status, MAILBOX_STATUS_LABELS)[0] === 'ok';
  return (
    <ConnectionRow
      {...row}
      dot={account && (works ? 'on' : 'trouble')}
      facts={
        account && (
          <>
            {account.accountLabel && (
              <span className="wrap-anywhere text-kv-muted">{account.accountLabel}</span>
            )}
            <StatusBadge status={account.status} labels={MAILBOX_STATUS_LABELS} language={language} />
          </>
        )
      }
    >
      <Button
        variant="outline"
        size="sm"
        disabled={busy !== undefined}
        loading={busy === item.id}
        onClick={() => onConnect(item)}
      >
        {account ? renew : connect}
      </Button>
      {account && (
        <Button variant="ghost" size="sm" disabled={busy !== undefined} onClick={() => onDisconnect(item)}>
          {t('Disconnect', '断开')}
        </Button>
      )}
    </ConnectionRow>
  );
}
