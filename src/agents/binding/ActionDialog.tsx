import type { ReactNode } from 'react';
import { useText } from '../../core/session/language';
import { Button } from '../../core/ui/controls/Button';
import { DialogActions, Modal } from '../../core/ui/dialogs/Dialog';

interface ActionDialogProps {
  title: string;
  description?: string;
  action: string;
  busy: boolean;
  onSubmit: () => void;
  onCancel: () => void;
  /** The fields. */
  children: ReactNode;
}

/** A small form over the page. Only its buttons close it. */
export function ActionDialog({
  title,
  description,
  action,
  busy,
  onSubmit,
  onCancel,
  children,
}: ActionDialogProps) {
  const t = useText();
  return (
    <Modal title={title} size="sm" dismiss="buttons" busy={busy} onClose={onCancel}>
      {/* The server decides about what was typed, also about what the browser's own check refuses. */}
      <form
        noValidate
        onSubmit={(event) => {
          event.preventDefault();
          if (!busy) onSubmit();
        }}
      >
        {description && <p className="text-sm wrap-anywhere text-kv-body">{description}</p>}
        <fieldset disabled={busy} className="mt-4 flex flex-col gap-4">
          {children}
        </fieldset>
        <DialogActions>
          <Button variant="secondary" disabled={busy} onClick={onCancel}>
            {t('Cancel', '取消')}
          </Button>
          <Button type="submit" loading={busy} disabled={busy}>
            {action}
          </Button>
        </DialogActions>
      </form>
    </Modal>
  );
}
