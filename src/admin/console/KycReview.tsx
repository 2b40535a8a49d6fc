/*
 * Lets an operator approve or reject a waiting submission, each through a dialog with a text. A
 * table describes both decisions, and its keys serve as the state of the open dialog, the names of
 * the texts and the last part of the request address. Confirming runs one shared action, which
 * reloads the record and the list and then closes the dialog; a refusal leaves the dialog as it
 * is. Closing drops the note of an approval but keeps the reason of a rejection.
 */
import type { QueryKey } from '@tanstack/react-query';
import { useState } from 'react';
import { path } from '../../core/api/path';
import { Button, type ButtonVariant } from '../../core/ui/controls/Button';
import { Textarea } from '../../core/ui/controls/fields';
import { adminClient } from '../kit/adminClient';
import { FormDialog } from '../kit/FormDialog';
import { explainOrLog } from '../kit/loggedFailures';
import { useAdminAction } from '../kit/useAdminAction';
import { expiryToApprove, type KycSubmission } from './kyc';

/**
 * What differs between the two decisions. All else, from the request to the dialog, is shared.
 */
interface Decision {
  /**
   * In the dialog it just picks the look of the confirm button: "rejected" gives danger, anything
   * else primary.
   */
  status: string;
  button: string;
  variant: ButtonVariant;
  title: string;
  /** What the operator writes, by its name in the request. */
  field: string;
  placeholder: string;
  confirm: string;
  /** How texts about its failure begin. */
  what: string;
}

/**
 * The keys approve and reject end up in the request address, so renaming one changes the request.
 * With satisfies they stay exact names for the type below, while each entry is still checked as a
 * Decision.
 */
const decisions = {
  approve: {
    status: 'approved',
    button: '批准',
    variant: 'ok-outline',
    title: '批准 KYC',
    field: 'note',
    placeholder: '备注（可选）',
    confirm: '确认批准',
    what: '批准 KYC ',
  },
  reject: {
    status: 'rejected',
    button: '拒绝',
    variant: 'danger-outline',
    title: 'Reject KYC',
    field: 'reason',
    placeholder: 'Reject reason (required)',
    confirm: 'Confirm Reject',
    what: '拒绝 KYC ',
  },
} satisfies Record<string, Decision>;

/**
 * Either "approve" or "reject", taken from the table so that the two can't drift apart.
 */
type Kind = keyof typeof decisions;

interface KycReviewProps {
  kyc: KycSubmission;
  /** The record of the submission. */
  queryKey: QueryKey;
  /** The list, which may be on the screen again before the decision is answered. */
  list: QueryKey;
}

/** The two ways to decide about a submission that waits, each with its dialog. */
export function KycReview({ kyc, queryKey, list }: KycReviewProps) {
  // Which dialog is open; undefined means none.
  const [open, setOpen] = useState<Kind>();
  // One text for each decision, so a reason typed for a rejection can't be sent as the note of an
  // approval.
  const [texts, setTexts] = useState({ approve: '', reject: '' });
  // Sends the text under the name the decision gives it: an approval of submission 7 goes to
  // /kyc/7/approve with { note: … }, a rejection to /kyc/7/reject with { reason: … }.
  const review = useAdminAction(
    (kind: Kind) =>
      adminClient.act(`${path`/kyc/${kyc.id}`}/${kind}`, { [decisions[kind].field]: texts[kind] }),
    {
      // The kind arrives as an argument, so the message fits the decision that was sent even if
      // the dialog has been closed since.
      failure: (error, kind) => explainOrLog(decisions[kind].what)(error),
      reloads: [queryKey, list],
      done: cancel,
    },
  );

  // Serves both as the way out of the dialog and as the last step after a successful decision. It
  // is not run after a refusal, so the text is still there for another attempt.
  function cancel() {
    setOpen(undefined);
    // The reason of a rejection is worth keeping.
    setTexts({ ...texts, approve: '' });
  }

  return (
    <div className="flex gap-3">
      {(['approve', 'reject'] as const).map((kind) => (
        <Button key={kind} variant={decisions[kind].variant} onClick={() => setOpen(kind)}>
          {decisions[kind].button}
        </Button>
      ))}
      {open && (
        <KycReviewDialog
          decision={decisions[open]}
          text={texts[open]}
          expiry={open === 'approve' ? expiryToApprove(kyc) : undefined}
          busy={review.busy}
          disabled={open === 'reject' && !texts.reject}
          onChange={(text) => setTexts({ ...texts, [open]: text })}
          onConfirm={() => review.run(open)}
          onClose={cancel}
        />
      )}
    </div>
  );
}

/**
 * busy, disabled, onConfirm and onClose are passed on to FormDialog untouched. The review disables
 * confirming as long as a rejection has no reason; the note of an approval may stay empty.
 */
interface KycReviewDialogProps {
  decision: Decision;
  text: string;
  /** The end of the document, for whoever approves it. */
  expiry?: string;
  /**
   * Also locks the text while the decision is on its way, so what is shown remains what was sent.
   */
  busy: boolean;
  disabled: boolean;
  onChange: (text: string) => void;
  onConfirm: () => unknown;
  onClose: () => void;
}

/**
 * Holds no state: the text comes in as a prop and each change goes back up. That is why a reason
 * outlives the dialog it was typed in. The expiry block appears just when a value is given, which
 * the review does for approvals.
 */
const KycReviewDialog = ({ decision, text, expiry, onChange, ...dialog }: KycReviewDialogProps) => (
  <FormDialog
    title={decision.title}
    confirm={decision.confirm}
    variant={decision.status === 'rejected' ? 'danger' : 'primary'}
    {...dialog}
  >
    {expiry && (
      <dl className="rounded-2xl bg-kv-soft px-4 py-3">
        <dt className="text-[13px] text-kv-muted">Document Expiry</dt>
        <dd className="font-medium">{expiry}</dd>
      </dl>
    )}
    <Textarea
      aria-label={decision.placeholder}
      placeholder={decision.placeholder}
      disabled={dialog.busy}
      value={text}
      onChange={({ target }) => onChange(target.value)}
    />
  </FormDialog>
);
