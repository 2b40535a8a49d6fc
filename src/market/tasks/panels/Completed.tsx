/*
 * Shows a finished task: details of the worker if the task carries them and, for the publisher
 * alone, the review of that worker. CompletedTask decides who gets the review part. OwnReview then
 * waits for the query and draws either the written review or the form for one.
 */
import { tagsIn } from '../../../core/records';
import { useAuth } from '../../../core/session/auth';
import { userIdOf } from '../../../core/session/user';
import { Badge } from '../../../core/ui/controls/Card';
import { Stars } from '../../../core/ui/controls/Stars';
import { useTakeOver } from '../../../core/ui/focus/useTakeOver';
import { ratingText } from '../../../core/ui/texts/ratingText';
import type { MarketTask, WorkerReview } from '../records';
import { useOwnReview } from '../task';
import { Panel } from './Panel';
import { ReviewWorker } from './ReviewWorker';
import { WorkerLine } from './WorkerLine';

/** A task that is done and paid, with the publisher's word about the worker. */
export function CompletedTask({ task }: { task: MarketTask }) {
  // Compared as text below, so a creator stored as the number 7 matches the viewer '7'. Without a
  // viewer or an assigned worker, no review is offered.
  const viewer = userIdOf(useAuth().user);
  const { workerInfo, assignedTo, creator } = task;
  return (
    <Panel title="TasksCompleted" text="shouldTasksCompleted. ">
      {workerInfo && (
        <section aria-label="Worker Information" className="w-full rounded-2xl bg-kv-soft p-4">
          <h3 className="mb-3 text-sm">Worker Information</h3>
          <WorkerLine worker={workerInfo}>
            <span>★ {ratingText(workerInfo.rating)}</span>
            <span>{workerInfo.completedTasks ?? 0} Completed</span>
          </WorkerLine>
        </section>
      )}
      {viewer && assignedTo !== undefined && String(creator) === viewer && <OwnReview task={task} />}
    </Panel>
  );
}

function OwnReview({ task }: { task: MarketTask }) {
  const { data: review, isFetched } = useOwnReview(task);
  // Called before the early return because hooks must run in the same order on every render. It
  // gets undefined until the query has finished, then a single name that changes from 'to write'
  // to 'written'.
  const parts = useTakeOver<HTMLDivElement>(isFetched ? [review ? 'written' : 'to write'] : undefined);
  if (!isFetched) return null;
  return <div ref={parts}>{review ? <WrittenReview review={review} /> : <ReviewWorker task={task} />}</div>;
}

/**
 * A review without a rating shows 0. The negative tabIndex lets code focus the block without
 * making it a tab stop.
 */
function WrittenReview({ review }: { review: WorkerReview }) {
  const { rating = 0, comment } = review;
  const tags = tagsIn(review.tags);
  return (
    <div tabIndex={-1} className="flex flex-col items-start gap-2.5 text-sm">
      <p className="flex flex-wrap items-center gap-2">
        Your Reviews: <Stars value={rating} /> {rating}
      </p>
      {tags.length > 0 && (
        <p className="flex flex-wrap gap-1.5">
          {tags.map((tag) => (
            <Badge key={tag}>{tag}</Badge>
          ))}
        </p>
      )}
      {comment && <p className="whitespace-pre-wrap wrap-anywhere text-kv-body">{comment}</p>}
    </div>
  );
}
