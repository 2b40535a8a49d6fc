/*
 * Shows which outside accounts a space's assistant can use: a mailbox section where email is
 * allowed, then the list of connections and sites. Connecting the mailbox or a CalDAV account
 * opens a dialog here, other connections go through useAuthorization, and sites bring their own
 * actions from useSites. Disconnecting passes a question and a delete request to
 * useCapabilityChange. One dialog state serves both the mail and the iCloud dialog, so they can't
 * be open together. Messages appear in the page or, while the mail dialog is open, inside it.
 */
import { useState } from 'react';
import { apiClient } from '../core/api/clients';
import { path } from '../core/api/path';
import { textIn } from '../core/session/texts';
import { InSight } from '../core/ui/controls/InSight';
import { mergeClasses } from '../core/ui/controls/mergeClasses';
import { BrowserTakeoverViewer } from './browser/BrowserTakeoverViewer';
import { ConnectionsList } from './connections/ConnectionsList';
import type { Connection } from './connections/catalog';
import { ICloudCalendarDialog } from './connections/ICloudCalendarDialog';
import { SystemBrowserNotice } from './connections/SystemBrowserNotice';
import { useAuthorization } from './connections/useAuthorization';
import { useSites } from './connections/useSites';
import { EmailAccountDialog } from './mail/EmailAccountDialog';
import { EmailCapabilityRow } from './mail/EmailCapabilityRow';
import { mailboxAddress } from './mail/mailSettings';
import { type PanelViewProps, useCapabilityChange, useSecretDialog } from './panelParts';

/** The owner's outside accounts that the assistant may use. */
export function ConnectionsView({ children, focusAccount, ...panel }: PanelViewProps) {
  const { teamId, language, snapshot, report } = panel;
  const { email } = snapshot;
  const t = textIn(language);
  const { run, pending } = useCapabilityChange(panel);
  const openDialog = useSecretDialog(panel);

  // Undefined means that neither dialog is open. The mail dialog has two values, so that the one
  // that was opened can be compared with the one the snapshot calls for now.
  const [dialog, setDialog] = useState<'connect' | 'settings' | 'icloud'>();
  const close = () => setDialog(undefined);
  // Handed to useAuthorization, which can call it after a later render. The updater looks at the
  // dialog that is open at that moment, so an iCloud dialog stays.
  const closeMailDialog = () => setDialog((open) => (open === 'icloud' ? open : undefined));
  // Follows the snapshot, not the click. Opened without an account, the dialog is 'connect'; once
  // a new snapshot has an account, this turns to 'settings', the two differ, and the check below
  // closes the dialog while rendering. The next render finds dialog undefined, so the check
  // doesn't loop.
  const mailDialog = email.account ? 'settings' : 'connect';
  const isMailOpen = dialog === mailDialog;
  // The mailbox that it was to connect or change has come or gone.
  if (dialog && dialog !== 'icloud' && !isMailOpen) close();

  const authorization = useAuthorization(panel, closeMailDialog);
  const sites = useSites(panel);
  // Placed once: in the mail dialog while that is open, otherwise in the page. Without that choice
  // a message could stand behind the dialog or be shown twice.
  const news = (
    <>
      {authorization.isOutside && <SystemBrowserNotice language={language} onCancel={authorization.cancel} />}
      {children}
    </>
  );

  const disconnectFailure = t('Could not disconnect. Please retry.', '没能断开，请重试。');
  const disconnectMailbox = () =>
    run({
      row: 'email',
      question: t(
        'Disconnect the mailbox? Your AI will no longer read or send mail.',
        '断开邮箱？AI 将不能再读、发邮件，也不会再提醒新邮件。',
      ),
      send: () => apiClient.delete(mailboxAddress(teamId)),
      failure: disconnectFailure,
    });

  // The id is both the end of the address and the row of the pending change; the list reads that
  // row back as busy to know which connection is being worked on.
  function disconnect(item: Connection) {
    const { id, label } = item;
    const [english, chinese] = label;
    return run({
      row: id,
      question: t(
        `Disconnect ${english}? Your AI will no longer access this account.`,
        `断开「${chinese}」？断开后 AI 将不能再访问该外部账户。`,
      ),
      send: () => apiClient.delete(path`/personal-ai/${teamId}/oauth-accounts/${id}`),
      failure: disconnectFailure,
    });
  }

  return (
    <>
      <p className="text-kv-body">
        {t(
          'Let your AI use your outside accounts. Passwords, verification codes, and browser logins stay strictly inside your personal AI computer.',
          '授权 AI 使用你的外部账户。密码、验证码和登录状态只在你的专属 AI 电脑内保存，平台不存明文凭证。',
        )}
      </p>
      {email.allowed && (
        <section
          aria-label={t('Email', '邮箱')}
          data-connection-section="email"
          tabIndex={focusAccount === 'email' ? -1 : undefined}
          className={mergeClasses(
            'rounded-2xl border border-kv-line p-4 outline-none',
            focusAccount === 'email' && 'border-kv-accent ring-1 ring-kv-accent',
          )}
        >
          <EmailCapabilityRow
            email={email}
            language={language}
            busy={!!pending}
            onConnect={() => openDialog(() => setDialog(mailDialog))}
            onDisconnect={disconnectMailbox}
          />
        </section>
      )}
      <ConnectionsList
        language={language}
        focusAccount={focusAccount}
        accounts={{
          snapshot,
          actions: {
            busy: authorization.busy ?? pending?.[0].row,
            // A CalDAV account takes the same way through openDialog as the mailbox, so the dialog
            // is set only when openDialog runs the callback. Other kinds start their authorization
            // at once, with nothing but the id.
            onConnect: ({ id, kind }) =>
              kind === 'caldav' ? openDialog(() => setDialog('icloud')) : authorization.start(id),
            onDisconnect: disconnect,
          },
          siteActions: sites.actions,
        }}
      />
      <InSight>{!isMailOpen && news}</InSight>
      {isMailOpen && (
        <EmailAccountDialog
          {...panel}
          authorization={authorization}
          onClose={() => {
            report('');
            close();
          }}
        >
          {news}
        </EmailAccountDialog>
      )}
      {sites.view && (
        <BrowserTakeoverViewer
          key={sites.view.item.takeoverId}
          {...sites.view}
          language={language}
          onClose={sites.closeView}
        />
      )}
      {dialog === 'icloud' && <ICloudCalendarDialog {...panel} onClose={close} />}
    </>
  );
}
