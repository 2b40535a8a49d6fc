/*
 * Draws one account as a `ConnectionRow` with its buttons, worded by whether the account exists
 * and whether it is reached by password. Without an account there is no dot, status or way to
 * disconnect, and the main button connects; with one, the same button renews it through the same
 * `onConnect`. `busy` names one account, yet marks the buttons of each row as busy, while
 * `loading` is set just for the row it names.
 */
import { textIn } from '../../core/session/texts';
import { RowButtons } from '../RowButtons';
import type { OAuthAccount } from '../records';
import { StatusBadge } from '../StatusBadge';
import { MAILBOX_STATUS_LABELS, statusLabel } from '../words';
import { type ConnectionActions, type ConnectionProps, ConnectionRow } from './ConnectionRow';

interface AccountRowProps extends ConnectionProps, ConnectionActions {
  /** Missing until it is connected. */
  account: OAuthAccount | undefined;
}

/** A calendar, a drive or a service that the assistant reaches by itself. */
export function AccountRow({ account, busy, onConnect, onDisconnect, ...row }: AccountRowProps) {
  const { item, language } = row;
  const t = textIn(language);
  // CalDAV takes a password that the owner types in, so its buttons speak of connecting and
  // updating rather than of authorizing.
  const hasPassword = item.kind === 'caldav';
  const connect = hasPassword ? t('Connect', '连接 iCloud 日历') : t('Connect', '去授权连接');
  const renew = hasPassword ? t('Update', '更新') : t('Reconnect', '重新授权');
  // Stays undefined without an account. Any status whose label is not of the `ok` kind turns the
  // dot to `trouble`.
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
      <RowButtons
        busy={busy !== undefined}
        loading={busy === item.id}
        set={account ? renew : connect}
        onSet={() => onConnect(item)}
        remove={account && t('Disconnect', '断开')}
        onRemove={() => onDisconnect(item)}
      />
    </ConnectionRow>
  );
}
