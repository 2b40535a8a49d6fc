/*
 * Shows the reviews others gave the user, as a summary above a paged list. Both parts receive the
 * same complete array from useReceivedReviews: the summary computes its figures from all of it,
 * while the list cuts out one page at a time. Turning pages therefore leaves the figures alone. A
 * card adapts to the source of its review, a task or a hire.
 */
import { path } from '../../../core/api/path';
import { tagsIn } from '../../../core/records';
import { useAuth } from '../../../core/session/auth';
import { userIdOf } from '../../../core/session/user';
import { Avatar } from '../../../core/ui/controls/Avatar';
import { drawEach } from '../../../core/ui/controls/Boundary';
import { Badge, Card } from '../../../core/ui/controls/Card';
import { EmptyState } from '../../../core/ui/controls/EmptyState';
import { PageMain } from '../../../core/ui/controls/PageMain';
import { PercentBar } from '../../../core/ui/controls/PercentBar';
import { ScreenLink } from '../../../core/ui/controls/ScreenLink';
import { Stars } from '../../../core/ui/controls/Stars';
import { Pager } from '../../../core/ui/lists/Pager';
import { useSlices } from '../../../core/ui/lists/usePages';
import { LoadFailure } from '../../../core/ui/loading/LoadFailure';
import { LoadingPart } from '../../../core/ui/loading/LoadingPart';
import { formatDay } from '../../../core/ui/texts/dates';
import { type ReceivedReview, statsOf, tagLabel, timeOf, useReceivedReviews } from './receivedReviews';

/**
 * Reviews per page; eleven reviews make two pages.
 */
const SIZE = 10;

/** What others wrote about the user's work, and what that comes to. */
export function MyReceivedReviews() {
  const userId = userIdOf(useAuth().user);
  const { data: reviews, error, isFetching, refetch } = useReceivedReviews(userId);
  // Reviews already loaded stay visible whatever a later request does. Without them, the failure
  // shows only while no request is running, so pressing retry brings back the loading part.
  return (
    <PageMain lang="en" className="flex max-w-4xl flex-col gap-5">
      <header>
        <h1>Received Reviews</h1>
        <p className="mt-1 text-kv-muted">Other User to You Reviews</p>
      </header>
      {reviews ? (
        <>
          <Summary reviews={reviews} />
          <ReviewList reviews={reviews} />
        </>
      ) : error && !isFetching ? (
        <LoadFailure language="en" onRetry={refetch}>
          Your reviews could not be loaded.
        </LoadFailure>
      ) : (
        <LoadingPart />
      )}
    </PageMain>
  );
}

/** From one star to five. */
const fills = ['bg-kv-err', 'bg-kv-err/60', 'bg-kv-warn', 'bg-kv-ok/60', 'bg-kv-ok'];

/**
 * The counts run from one star at index 0 to five at index 4. A rating that is not a whole star
 * can be part of the total without being in any row.
 */
function Summary({ reviews }: { reviews: ReceivedReview[] }) {
  const { total, average, counts } = statsOf(reviews);
  // The gap skips three stars, which belong to neither group. The two groups therefore need not
  // add up to the total: counts of [0, 0, 0, 1, 1] with a total of 3 give 2 and 0.
  const [one = 0, two = 0, , four = 0, five = 0] = counts;
  const figures = [
    [total, 'Reviews'],
    [five + four, '(4-5)'],
    [one + two, '(1-2)'],
  ] as const;
  // The average is a string and is rounded to whole stars for the drawing, so '3.8' fills four. In
  // the figures, flex-col-reverse puts the number above its label while the markup keeps the term
  // before its value.
  return (
    <Card as="section" aria-label="Average Rating" className="flex flex-wrap items-center gap-x-12 gap-y-6">
      <div className="flex flex-col items-center gap-1.5">
        <p className="text-4xl font-semibold tabular-nums">{average}</p>
        <p className="text-[13px] text-kv-muted">Average Rating</p>
        <Stars value={Math.round(Number(average))} />
      </div>
      <dl className="flex gap-8 text-center">
        {figures.map(([figure, label]) => (
          <div key={label} className="flex flex-col-reverse">
            <dt className="text-[13px] text-kv-muted">{label}</dt>
            <dd className="text-xl font-semibold tabular-nums">{figure}</dd>
          </div>
        ))}
      </dl>
      <ul className="flex min-w-48 flex-1 basis-60 flex-col gap-2">
        {[5, 4, 3, 2, 1].map((stars) => {
          const count = counts[stars - 1] ?? 0;
          // The share is taken of all reviews, so 9 of 11 fill about 82 percent. The check on
          // total avoids dividing by zero when there are none.
          return (
            <li key={stars} className="flex items-center gap-3 text-[13px] tabular-nums">
              <span className="w-2">{stars}</span>
              <PercentBar
                percent={total ? (count / total) * 100 : 0}
                label={stars === 1 ? '1 star' : `${stars} stars`}
                fill={fills[stars - 1] ?? ''}
                className="flex-1"
              />
              <span className="w-6 text-right text-kv-muted">{count}</span>
            </li>
          );
        })}
      </ul>
    </Card>
  );
}

function ReviewList({ reviews }: { reviews: ReceivedReview[] }) {
  // Called before the early return for an empty list, because hooks must run in the same order on
  // every render.
  const { page, pages, rows, turns } = useSlices(reviews, SIZE);
  if (reviews.length === 0) {
    return <EmptyState sign="☆" title="No reviews yet" description="Complete more tasks get Reviews!" />;
  }
  // The key joins source and id, since a task review and a hire review can have the same id. The
  // pager appears only when there is more than one page.
  return (
    <>
      <ul className="flex flex-col gap-4">
        {drawEach(rows, (review) => (
          <li key={`${review.source} ${review.id}`}>
            <ReviewCard review={review} />
          </li>
        ))}
      </ul>
      {pages > 1 && <Pager {...turns} toTop language="en" position={`Page ${page} / ${pages} of`} />}
    </>
  );
}

/**
 * Each piece is drawn only if its data is there: the link needs the id of the task or hire, and
 * the reply shows its date only if it has one. A reviewer without a name becomes 'User', with 'U'
 * for the avatar.
 */
function ReviewCard({ review }: { review: ReceivedReview }) {
  const { source, reviewer, rating, task, skillHireId, comment, response, response_at } = review;
  const tags = tagsIn(review.tags);
  // Any source other than 'task' is treated as a hire, in the caption as well as in the link.
  const isTask = source === 'task';
  const link = 'text-sm font-medium underline underline-offset-2 wrap-anywhere';
  // Ratings may arrive as strings: '4.5' is passed on as 4.5, and one that is missing or not a
  // number as 0.
  return (
    <Card as="article" className="flex flex-col items-start gap-3">
      <div className="flex w-full flex-wrap items-center gap-x-3 gap-y-2">
        <Avatar name={reviewer?.username || 'U'} picture={reviewer?.avatar} size={40} />
        <div className="min-w-0 flex-1">
          <h2 className="text-base wrap-anywhere">{reviewer?.username || 'User'}</h2>
          <p className="text-[13px] text-kv-muted">
            Reviews{isTask ? 'Tasks' : 'SkillsHired'} · {formatDay(timeOf(review), 'en')}
          </p>
        </div>
        <Stars value={Number(rating) || 0} />
      </div>
      {isTask && task?.id && (
        <ScreenLink to={path`/tasks/${task.id}`} className={link}>
          📋 {task.title}
        </ScreenLink>
      )}
      {!isTask && skillHireId && (
        <ScreenLink to={path`/hire-order/${skillHireId}`} className={link}>
          💼 SkillsHiredOrder #{skillHireId}
        </ScreenLink>
      )}
      {comment && <p className="text-sm whitespace-pre-wrap wrap-anywhere text-kv-body">{comment}</p>}
      {tags.length > 0 && (
        <ul className="flex flex-wrap gap-1.5">
          {tags.map((tag) => (
            <li key={tag}>
              <Badge>{tagLabel(tag)}</Badge>
            </li>
          ))}
        </ul>
      )}
      {response && (
        <div className="w-full rounded-2xl bg-kv-soft px-4 py-3 text-sm">
          <p className="font-medium">MyReply</p>
          <p className="mt-1 whitespace-pre-wrap wrap-anywhere text-kv-body">{response}</p>
          {response_at && <p className="mt-1 text-[13px] text-kv-muted">{formatDay(response_at, 'en')}</p>}
        </div>
      )}
    </Card>
  );
}
