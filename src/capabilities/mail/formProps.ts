import type { Language } from '../../core/session/texts';
import type { Authorization } from '../connections/useAuthorization';
import type { CapabilitiesSnapshot } from '../records';
import type { SealedSaving } from '../useSealedSave';
import type { MailForm } from './mailSettings';

/** What the parts of the dialog for the mailbox work with. */
export interface MailFormProps {
  form: MailForm;
  onChange: (part: Partial<MailForm>) => void;
  email: CapabilitiesSnapshot['email'];
  language: Language;
}

/** What each of its two forms works with. */
export interface MailDialogProps extends MailFormProps {
  saving: SealedSaving;
  authorization: Authorization;
  onSubmit: () => void;
  onClose: () => void;
}
