/*
 * Lets a review be written for a hire order, or says that it has been. The state read by
 * useReviewState decides between the button with its dialog and a short note. Sending creates the
 * review, drops the waiting draft and then sets that same state to 'written', which makes the
 * outer component replace the dialog with the note.
 */
import { useState } from 'react';
import { reason, wasDeclined } from '../../../core/api/errors';
import { apply } from '../../../core/api/queries';
import { skillHireReviewAPI } from '../../../core/api/services';
import { useWaitingForm } from '../../../core/session/useWaitingForm';
import { Button } from '../../../core/ui/controls/Button';
import { FieldLabel, Textarea } from '../../../core/ui/controls/fields';
import { Notice } from '../../../core/ui/controls/Notice';
import { Stars } from '../../../core/ui/controls/Stars';
import { useAction } from '../../../core/ui/controls/useAction';
import { DialogActions, Modal } from '../../../core/ui/dialogs/Dialog';
import { useTakeOver } from '../../../core/ui/focus/useTakeOver';
import { type ReviewState, reviewKey, useReviewState } from './order';
import type { SkillHireRequest } from './records';
import { ratingLabels } from './vocabulary';

/** The buyer's word about the seller of a completed order: to be written, or written. */
export function HireReview({ order }: { order: SkillHireRequest }) {
  // Undefined until the state is known; neither branch then draws anything, and empty:hidden keeps
  // the bare div from taking up space.
  const { data: state } = useReviewState(order.id);
  // The hook gets a list only once there is a state. The note's tabIndex of -1 lets script focus
  // it without making it a tab stop.
  const parts = useTakeOver<HTMLDivElement>(state && [state]);
  return (
    <div ref={parts} className="empty:hidden">
      {state === 'open' && <HireReviewDialog order={order} />}
      {state === 'written' && (
        <p tabIndex={-1} className="text-sm">
          ⭐ YouReview
        </p>
      )}
    </div>
  );
}

/** The button and its dialog. What was entered outlives the dialog and the page until it is sent. */
function HireReviewDialog({ order: { id, skill } }: { order: SkillHireRequest }) {
  const [isOpen, setOpen] = useState(false);
  // The key contains the order's id, which keeps the drafts of different orders apart. An
  // untouched form starts at five stars with no comment.
  const { form, change, forget } = useWaitingForm(`review for hire ${id}`, { rating: 5, comment: '' });
  const { rating, comment } = form;
  // The three steps must stay in this order: if create throws, forget is not reached and the
  // entered text is still there for another try.
  const { run, busy, error } = useAction(
    async () => {
      // The comment is trimmed, and one of nothing but spaces is sent as null. The counter and the
      // limit of 500 in the dialog work on the untrimmed text.
      await skillHireReviewAPI.create({ skillHireId: id, rating, comment: comment.trim() || null });
      forget();
      await apply<ReviewState>(reviewKey(id), 'written');
    },
    {
      // The fallback text suggests trying again only when the request was not declined.
      failure: (error) =>
        reason(error, wasDeclined(error) ? 'Submission failed' : 'Submission failed, please try again'),
      reloads: [reviewKey(id)],
    },
  );
  // Closing only hides the dialog. The form is held by this component, outside the isOpen
  // condition, so opening it again shows the same entries.
  const close = () => setOpen(false);

  // While a submission runs, the comment is read-only and both buttons are disabled. Ratings start
  // at 1 and the labels at index 0, hence the minus one: five stars take ratingLabels[4].
  return (
    <>
      <Button onClick={() => setOpen(true)}>⭐ Review service provider</Button>
      {isOpen && (
        <Modal
          title="Review Service Provider"
          closeLabel="Close"
          lang="en"
          dismiss="buttons"
          busy={busy}
          onClose={close}
        >
          <div className="flex flex-col gap-5">
            <p className="text-sm wrap-anywhere text-kv-body">
              Review the service provider for skill "{skill?.title || 'SkillsService'}"
            </p>
            {error && <Notice>{error}</Notice>}
            <div className="text-[13px] font-medium text-kv-body">
              Please select a rating
              <div className="mt-1 flex flex-wrap items-center gap-3 text-base text-kv-ink">
                <Stars value={rating} onPick={(rating) => change({ rating })} />
                <span>
                  {rating} stars - {ratingLabels[rating - 1]}
                </span>
              </div>
            </div>
            <FieldLabel>
              Comment (optional)
              <Textarea
                rows={4}
                maxLength={500}
                placeholder="Share your review to help others understand the service provider's quality..."
                value={comment}
                readOnly={busy}
                onChange={(event) => change({ comment: event.target.value })}
              />
              <span className="self-end font-normal text-kv-muted tabular-nums">{comment.length}/500</span>
            </FieldLabel>
          </div>
          <DialogActions>
            <Button variant="secondary" disabled={busy} onClick={close}>
              Cancel
            </Button>
            <Button loading={busy} disabled={busy} onClick={() => run()}>
              {busy ? 'Submitting...' : 'Submit Review'}
            </Button>
          </DialogActions>
        </Modal>
      )}
    </>
  );
}
