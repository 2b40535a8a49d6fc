/*
 * Puts LoggedInDevicesPanel into a dialog, embedded so that the panel drops its own border and
 * padding. While open is false nothing is mounted, so the panel's own state, such as its error
 * text, starts afresh with each opening.
 */
import { textIn } from '../core/session/texts';
import { Modal } from '../core/ui/dialogs/Dialog';
import { LoggedInDevicesPanel, type LoggedInDevicesProps } from './LoggedInDevicesPanel';

interface LoggedInDevicesModalProps extends LoggedInDevicesProps {
  open: boolean;
  onClose: () => void;
}

export function LoggedInDevicesModal({ open, onClose, language = 'en', ...rest }: LoggedInDevicesModalProps) {
  const t = textIn(language);
  if (!open) return null;
  return (
    <Modal
      label={t('Logged-in devices', '已登录设备')}
      closeLabel={t('Close', '关闭')}
      onClose={onClose}
      className="max-h-[85dvh]"
    >
      <LoggedInDevicesPanel embedded language={language} {...rest} />
    </Modal>
  );
}
