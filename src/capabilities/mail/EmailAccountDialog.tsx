/*
 * Holds the state of the mailbox form and decides which form is drawn: settings if the snapshot
 * has an account, connecting if not. Both forms report changes as parts, and submitting passes the
 * built save together with the result of mailProblem to the sealed save, which closes the dialog
 * when it is done.
 */
import { type ReactNode, useState } from 'react';
import { textIn } from '../../core/session/texts';
import { InSight } from '../../core/ui/controls/InSight';
import { Modal } from '../../core/ui/dialogs/Dialog';
import type { Authorization } from '../connections/useAuthorization';
import type { PanelPartProps } from '../panelParts';
import { useSealedSave } from '../useSealedSave';
import { ConnectMailbox } from './ConnectMailbox';
import { MailboxSettings } from './MailboxSettings';
import { firstMailForm, type MailForm, mailProblem, mailSave } from './mailSettings';

interface EmailAccountDialogProps extends PanelPartProps {
  authorization: Authorization;
  onClose: () => void;
  /** What the panel has to tell: an authorization may have begun here. */
  children?: ReactNode;
}

/** Connects a mailbox, or changes what the assistant may do with the connected one. */
export function EmailAccountDialog({ authorization, onClose, children, ...panel }: EmailAccountDialogProps) {
  const { teamId, language, snapshot } = panel;
  const { email } = snapshot;
  const t = textIn(language);
  // The initializer runs only on the first render, so a newer snapshot doesn't overwrite what has
  // been typed.
  const [form, setForm] = useState(() => firstMailForm(email));
  // Merges into the latest state, so two changes before the next render don't undo each other.
  const change = (part: Partial<MailForm>) => setForm((latest) => ({ ...latest, ...part }));
  const saving = useSealedSave({
    ...panel,
    // Only the password is emptied after sealing; the other fields stay as typed.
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
      <InSight className="top-11 mb-4">{children}</InSight>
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
