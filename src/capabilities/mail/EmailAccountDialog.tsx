import { type ReactNode, useState } from 'react';
import { textIn } from '../../core/session/language';
import { Modal } from '../../core/ui/Dialog';
import type { Authorization } from '../connections/useAuthorization';
import type { PanelPartProps } from '../panelParts';
import { type ErrorLine, useSealedSave } from '../useSealedSave';
import { ConnectMailbox } from './ConnectMailbox';
import { MailboxSettings } from './MailboxSettings';
import { firstMailForm, type MailForm, mailProblem, mailSave } from './mailSettings';

interface EmailAccountDialogProps extends Omit<PanelPartProps, 'report'> {
  authorization: Authorization;
  /** An authorization tells here as well what went wrong. */
  line: ErrorLine;
  onClose: () => void;
  /** News of an authorization that began here. */
  children?: ReactNode;
}

/** Connects a mailbox, or changes what the assistant may do with the connected one. */
export function EmailAccountDialog({
  authorization,
  line,
  onClose,
  children,
  ...panel
}: EmailAccountDialogProps) {
  const { teamId, language, snapshot } = panel;
  const { email } = snapshot;
  const t = textIn(language);
  const [form, setForm] = useState(() => firstMailForm(email));
  const change = (part: Partial<MailForm>) => setForm((latest) => ({ ...latest, ...part }));
  const saving = useSealedSave({
    ...panel,
    line,
    onSealed: () => change({ password: '' }),
    onSaved: onClose,
  });
  const Form = email.account ? MailboxSettings : ConnectMailbox;
  return (
    <Modal
      title={email.account ? t('Mailbox settings', '邮箱设置') : t('Connect mailbox', '连接邮箱')}
      busy={saving.busy}
      onClose={onClose}
    >
      {children && <div className="mb-4">{children}</div>}
      <Form
        form={form}
        onChange={change}
        email={email}
        language={language}
        saving={saving}
        authorization={authorization}
        onSubmit={() => saving.submit(mailSave(form, email, teamId), mailProblem(form, email))}
        onClose={onClose}
      />
    </Modal>
  );
}
