import { type ReactNode, useEffect, useRef } from 'react';
import { type Language, textIn } from '../core/session/texts';
import { Button } from '../core/ui/controls/Button';
import { Notice } from '../core/ui/controls/Notice';
import { DialogActions } from '../core/ui/dialogs/Dialog';
import type { SealedSaving } from './useSealedSave';

interface SealedFormProps {
  saving: SealedSaving;
  language: Language;
  /** What the button says that saves. */
  action?: string;
  onSubmit: () => void;
  onClose: () => void;
  /** The fields. */
  children: ReactNode;
}

/** The form of a dialog that asks for a secret: its fields, what went wrong, and the two ways out. */
export function SealedForm({ saving, language, action, onSubmit, onClose, children }: SealedFormProps) {
  const t = textIn(language);
  const { error } = saving;
  const line = useRef<HTMLDivElement>(null);
  // In a long form it stands below what can be seen.
  useEffect(() => {
    if (error) line.current?.scrollIntoView({ block: 'nearest' });
  }, [error]);
  return (
    <form
      noValidate
      onSubmit={(event) => {
        event.preventDefault();
        onSubmit();
      }}
    >
      <fieldset disabled={saving.busy} className="flex flex-col gap-4">
        {children}
      </fieldset>
      {error && (
        <Notice ref={line} className="mt-4 scroll-mb-24">
          {error.text}
        </Notice>
      )}
      <DialogActions>
        <Button variant="secondary" disabled={saving.busy} onClick={onClose}>
          {t('Cancel', '取消')}
        </Button>
        <Button type="submit" loading={saving.busy} disabled={saving.busy}>
          {action ?? t('Encrypt and save', '加密并保存')}
        </Button>
      </DialogActions>
    </form>
  );
}
