/*
 * Puts a button on the page that opens a dialog for rating a task's worker, and sends what was
 * entered. The entries are held by the component through `useWaitingForm`, while the dialog is
 * only mounted when open. Submitting runs in a fixed order: create the review, look it up if the
 * answer got lost, forget the entries, store the record under the key that `ownReview` uses, and
 * close. A failure before the entries are forgotten leaves them in place for another try.
 */
import { useState } from 'react';
import { explain, isAnswerLost } from '../../../core/api/errors';
import { logFailure } from '../../../core/api/logFailure';
import { apply, readNow } from '../../../core/api/queries';
import { serverTime } from '../../../core/api/serverClock';
import { workerReviewAPI } from '../../../core/api/services';
import { toggled } from '../../../core/records';
import { useWaitingForm } from '../../../core/session/useWaitingForm';
import { Button } from '../../../core/ui/controls/Button';
import { ChoiceButtons } from '../../../core/ui/controls/ChoiceButtons';
import { FieldLabel, Textarea } from '../../../core/ui/controls/fields';
import { Stars } from '../../../core/ui/controls/Stars';
import { useAction } from '../../../core/ui/controls/useAction';
import { DialogActions, Modal } from '../../../core/ui/dialogs/Dialog';
import { ratingText } from '../../../core/ui/texts/ratingText';
import type { MarketTask, TaskWorkerInfo } from '../records';
import { onTask, ownReview, ownReviewKey } from '../task';
import { workerReviewTags } from '../vocabulary';
import { WorkerLine } from './WorkerLine';

/** Lets the publisher write about the worker. What was entered outlives the dialog and the page until it is sent. */
export function ReviewWorker({ task }: { task: MarketTask }) {
  const { id: taskId, workerInfo } = task;
  const [isOpen, setOpen] = useState(false);
  // The task's id is part of the name, so that entries for different tasks stay apart. The values
  // given here are the starting ones: five stars, no tags and no comment.
  const { form, change, forget } = useWaitingForm(`review for task ${taskId}`, {
    rating: 5,
    tags: [] as string[],
    comment: '',
  });
  const { rating, tags, comment } = form;
  // Closing only hides the dialog and leaves the entries alone. Cancel, the dialog's own close and
  // a successful submission all share it.
  const close = () => setOpen(false);

  // `onTask` names only the task's own query for reloading. The query for the publisher's review
  // has another key, which is why the action hands over the new record itself.
  const { run, busy } = useAction(
    async () => {
      // One object serves both the request and the record kept afterwards, so the two can't differ
      // in comment or tags. An empty choice of tags goes out as null, while `['a']` goes out as it
      // is.
      const written = { taskId, rating, comment, tags: tags.length > 0 ? tags : null };
      const key = ownReviewKey(taskId);
      const { data } = await workerReviewAPI
        .create<{ reviewId?: number; rating?: number } | null>(written)
        .catch(logFailure('SubmitReviewsFailed:'))
        .catch(async (error) => {
          // Where only the answer got lost, the review is there.
          const stored = isAnswerLost(error) && (await readNow(ownReview(task)).catch(() => null));
          // `stored` is false when the error wasn't a lost answer, and null when the lookup failed
          // or found nothing. In each case the first error goes on, so the message is about the
          // submission and not about the lookup.
          if (!stored) throw error;
          // The found review takes the shape of a normal answer, so the steps below needn't know
          // which way it came. An id may be a text, hence the conversion: '12' becomes 12.
          return { data: { reviewId: Number(stored.id), rating: stored.rating } };
        });
      // Must come after the request has succeeded or the review was found, as a throw above skips
      // it and keeps the entries.
      forget();
      // The data may be null or lack a field. With an answer of `{ reviewId: 7 }` and four stars
      // entered, the record gets id 7 and rating 4; with null it gets id 0 and rating 4. A rating
      // in the answer wins over the entered one.
      const { reviewId = 0, rating: kept = rating } = data ?? {};
      await apply(key, {
        ...written,
        id: reviewId,
        rating: kept,
        created_at: new Date(serverTime()).toISOString(),
      });
    },
    {
      ...onTask(taskId),
      success: 'Review submitted!',
      failure: explain('Failed to submit review'),
      done: close,
    },
  );

  // Like the other controls, this hands over only the field that changes. The new list is worked
  // out from the tags of the current render.
  const toggle = (tag: string) => change({ tags: toggled(tags, tag) });

  return (
    <>
      <Button onClick={() => setOpen(true)}>ReviewsWorker</Button>
      {isOpen && (
        <Modal title="ReviewsWorker" closeLabel="Close" lang="en" busy={busy} onClose={close}>
          <div className="flex flex-col gap-5">
            {workerInfo && <Figures worker={workerInfo} />}
            <div className="text-[13px] font-medium text-kv-body">
              Rating
              <div className="mt-1 flex items-center gap-3 text-base text-kv-ink">
                <Stars value={rating} onPick={(rating) => change({ rating })} /> {rating}
              </div>
            </div>
            <div className="text-[13px] font-medium text-kv-body">
              Tag( (optional))
              <ChoiceButtons
                label="Tag( (optional))"
                look="chips"
                options={workerReviewTags}
                value={tags}
                onChange={toggle}
                className="mt-2"
              />
            </div>
            <FieldLabel>
              ReviewsContent( (optional))
              <Textarea
                rows={4}
                placeholder="Share your reviews and feedback..."
                value={comment}
                onChange={(event) => change({ comment: event.target.value })}
              />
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

/**
 * Sums up the worker above the form. Missing counts read as 0, and a missing rating is left to
 * `ratingText`. Each label precedes its figure in the markup, as a description list wants it, and
 * `flex-col-reverse` shows the figure on top.
 */
function Figures({ worker }: { worker: TaskWorkerInfo }) {
  const figures = [
    ['Rating', ratingText(worker.rating)],
    ['Completed', worker.completedTasks ?? 0],
    ['Reviews', worker.totalReviews ?? 0],
  ] as const;
  return (
    <div className="rounded-2xl bg-kv-soft p-4">
      <WorkerLine worker={worker} />
      <dl className="mt-4 grid grid-cols-3 gap-1 text-center">
        {figures.map(([label, figure]) => (
          <div key={label} className="flex flex-col-reverse">
            <dt className="text-xs text-kv-muted">{label}</dt>
            <dd className="font-semibold">{figure}</dd>
          </div>
        ))}
      </dl>
    </div>
  );
}
