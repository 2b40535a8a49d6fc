import type { ReactNode } from 'react';
import { Button, type ButtonVariant } from '../../core/ui/controls/Button';
import { DialogActions, type DialogSize, Modal } from '../../core/ui/dialogs/Dialog';

interface FormDialogProps {
  title: string;
  /** The text of the button that sends the form, as Enter does. */
  confirm: string;
  variant?: ButtonVariant;
  size?: DialogSize;
  /** What closes the dialog besides its buttons: a press beside it would throw away what was typed. */
  dismiss?: 'anyhow' | 'escape' | 'buttons';
  /** The work goes on: nothing closes the dialog. */
  busy?: boolean;
  /** The form can't be sent yet. */
  disabled?: boolean;
  /** Hears of a form that has passed the browser's own checks. */
  onConfirm: () => unknown;
  onClose: () => void;
  children: ReactNode;
}

/**
 * A dialog with fields, or with a question of the page's own. The page holds what is typed, and closes the dialog when
 * the work has succeeded.
 */
export function FormDialog({
  confirm,
  variant,
  busy = false,
  disabled = false,
  dismiss = 'escape',
  onConfirm,
  onClose,
  children,
  ...dialog
}: FormDialogProps) {
  return (
    <Modal busy={busy} dismiss={dismiss} onClose={onClose} {...dialog}>
      <form
        onSubmit={(event) => {
          event.preventDefault();
          if (!busy && !disabled) onConfirm();
        }}
      >
        <div className="mt-3 flex flex-col gap-4 text-sm">{children}</div>
        <DialogActions>
          <Button variant="outline" aria-disabled={busy} onClick={() => !busy && onClose()}>
            取消
          </Button>
          <Button type="submit" variant={variant} loading={busy} aria-disabled={busy || disabled}>
            {confirm}
          </Button>
        </DialogActions>
      </form>
    </Modal>
  );
}
