/*
 * Shows the email row of the capabilities: the connected mailbox with its summary and status, or
 * an invitation to connect one. Whether there is an account decides the text and the buttons
 * alike. The row changes nothing itself; clicks go to the callbacks of its parent.
 */
import { type Language, textIn } from '../../core/session/texts';
import { RowButtons } from '../RowButtons';
import type { CapabilitiesSnapshot, MailAccountState } from '../records';
import { StatusBadge } from '../StatusBadge';
import { MAILBOX_STATUS_LABELS } from '../words';
import { mailboxSummary } from './mailSettings';

interface EmailCapabilityRowProps {
  email: CapabilitiesSnapshot['email'];
  language: Language;
  busy: boolean;
  /**
   * Serves both labels of the first button, Connect mailbox without an account and Settings with
   * one, so the parent has to handle both.
   */
  onConnect: () => void;
  /**
   * Offered only with an account, as the button's label is empty without one.
   */
  onDisconnect: () => void;
}

/** The mailbox that the assistant reads and writes, or the offer to connect one. */
export function EmailCapabilityRow({
  email: { account },
  language,
  busy,
  onConnect,
  onDisconnect,
}: EmailCapabilityRowProps) {
  const t = textIn(language);
  return (
    <div className="flex flex-wrap items-start justify-between gap-x-6 gap-y-3">
      <div className="flex min-w-0 flex-1 basis-60 flex-col items-start gap-1.5">
        <h3>{t('Email', '邮箱')}</h3>
        {account ? (
          <Mailbox account={account} language={language} />
        ) : (
          <p className="text-kv-muted">
            {t(
              'Let your AI read mail, tell you about important new mail, and send mail once you approve.',
              '让 AI 帮你读邮件、提醒重要新邮件，在你批准后代你发邮件。',
            )}
          </p>
        )}
      </div>
      <RowButtons
        busy={busy}
        set={account ? t('Settings', '设置') : t('Connect mailbox', '连接邮箱')}
        onSet={onConnect}
        remove={account && t('Disconnect', '断开')}
        onRemove={onDisconnect}
      />
    </div>
  );
}

function Mailbox({ account, language }: { account: MailAccountState; language: Language }) {
  const t = textIn(language);
  const { address, providerLabel, identity, backup, status } = account;
  // Anything but 'owner' reads as the AI's mailbox. Parts that are missing drop out of the line
  // below, so no doubled dot is left when there is no provider label.
  const owner = identity === 'owner' ? t('My own mailbox', '我自己的邮箱') : t('AI mailbox', 'AI 专属邮箱');
  return (
    <>
      <p className="wrap-anywhere">{[address, providerLabel, owner].filter(Boolean).join(' · ')}</p>
      {backup && (
        <p className="wrap-anywhere text-kv-muted">{t(`Backed up to ${backup}`, `备份到 ${backup}`)}</p>
      )}
      <p className="text-kv-muted">{mailboxSummary(account, t)}</p>
      <StatusBadge status={status} labels={MAILBOX_STATUS_LABELS} language={language} />
    </>
  );
}
