/*
 * Shows when a chat space will be dissolved and lets the user pay for a later date. The button in
 * the TeamEnd notice calls the extension's open, and ExtensionDialog holds the choice of days and
 * hands the confirmation to the extension's pay. Both work out the countdown from the same
 * context, while the busy state and the error live in the extension object that the caller passes
 * in. The dialog doesn't look at the extension's isOpen, so the caller decides when to mount it.
 */
import type { ReactNode } from 'react';
import { Button } from '../../core/ui/controls/Button';
import { Notice } from '../../core/ui/controls/Notice';
import { DialogActions, Modal } from '../../core/ui/dialogs/Dialog';
import { dismissCountdown } from '../../core/ui/dialogs/dismissCountdown';
import { formatDateTime } from '../../core/ui/texts/dates';
import { useNow } from '../../core/ui/texts/useNow';
import type { TeamContext } from './teamContext';
import type { Extension } from './useExtension';

interface TeamEndProps {
  context: TeamContext;
  extension: Extension;
  /** What is lost then. */
  children: ReactNode;
}

/** When the platform disbands the space, and the way to postpone that. */
export function TeamEnd({ context, extension, children }: TeamEndProps) {
  const countdown = useCountdown(context);
  // Without a countdown the whole notice is left out, and the button for extending with it.
  if (!countdown) return null;
  return (
    <section className="rounded-2xl bg-kv-warn-bg p-4 text-sm">
      <p className="font-semibold text-kv-warn">
        <span aria-hidden="true">⏰</span> Will auto-dissolve in{' '}
        <span className="whitespace-nowrap">{countdown}</span>
      </p>
      <p className="mt-1 text-[13px] text-kv-body">{children}</p>
      {context.canPayExtendDismiss && (
        <Button variant="outline" size="sm" className="mt-3" onClick={extension.open}>
          Extend Dissolution Time
        </Button>
      )}
    </section>
  );
}

/**
 * Stands below its first use, which works because it is called on rendering, when the module has
 * been evaluated.
 */
const useCountdown = ({ scheduledDismissAt }: TeamContext) =>
  dismissCountdown(scheduledDismissAt, useNow(60_000));

interface ExtensionDialogProps {
  context: TeamContext;
  extension: Extension;
  title: string;
  /** Only its buttons close it. */
  strict?: boolean;
  /** The choice of the days, with what they cost. */
  children: ReactNode;
}

export function ExtensionDialog({ context, extension, title, strict, children }: ExtensionDialogProps) {
  // While busy is set both buttons are disabled, so a running payment is neither confirmed twice
  // nor left through Cancel.
  const { busy, error, close, pay } = extension;
  // A missing countdown hides only the paragraph about the current time; the choice of days and
  // the buttons stay.
  const countdown = useCountdown(context);
  return (
    <Modal
      lang="en"
      size="sm"
      title={title}
      closeLabel={strict ? undefined : 'Close'}
      dismiss={strict ? 'buttons' : 'anyhow'}
      busy={busy}
      onClose={close}
    >
      {countdown && (
        <p className="mb-5 text-sm text-kv-muted">
          Current dissolution time{' '}
          <span className="font-medium text-kv-ink">{formatDateTime(context.scheduledDismissAt, 'zh')}</span>
          <br />
          Remaining: {countdown}
        </p>
      )}
      {children}
      {error && <Notice className="mt-4">{error}</Notice>}
      <DialogActions>
        <Button variant="secondary" disabled={busy} onClick={close}>
          Cancel
        </Button>
        <Button disabled={busy} loading={busy} onClick={pay}>
          {busy ? 'Submitting...' : 'Confirm Extension'}
        </Button>
      </DialogActions>
    </Modal>
  );
}
