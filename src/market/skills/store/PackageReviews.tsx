/*
 * Shows the reviews of one package and, to a signed-in visitor, a form of stars and text for a new
 * one. The list comes from the reviews query, while the count in the heading is read from the
 * package, so the form names the keys of both to be reloaded after a review is posted. Rating and
 * text are kept under one place name, which ties the draft to its package.
 */
import { explain } from '../../../core/api/errors';
import { useAuth } from '../../../core/session/auth';
import { useWaitingForm } from '../../../core/session/useWaitingForm';
import { Avatar } from '../../../core/ui/controls/Avatar';
import { drawEach } from '../../../core/ui/controls/Boundary';
import { Card } from '../../../core/ui/controls/Card';
import { Stars } from '../../../core/ui/controls/Stars';
import { tell } from '../../../core/ui/dialogs/browserDialogs';
import { ReplyBox } from '../../../core/ui/lists/ReplyBox';
import { LoadFailure } from '../../../core/ui/loading/LoadFailure';
import { LoadingPart } from '../../../core/ui/loading/LoadingPart';
import { formatMinute } from '../../../core/ui/texts/dates';
import type { AgentSkillPackage, AgentSkillReview } from '../records';
import { packageKey, packageReviewsKey, postReview, usePackageReviews } from './packages';

/** What people say about a package, and the form for those who have an account. */
export function PackageReviews({ skill: { id, ratingCount = 0 } }: { skill: AgentSkillPackage }) {
  // The states below are checked separately. Reviews that were loaded once stay on screen when a
  // later fetch fails, with the failure shown above them. During a retry the failure gives way,
  // and the loading part appears only if there are no reviews to show.
  const { data: reviews, isError, isFetching, refetch } = usePackageReviews(id);
  const isSignedIn = useAuth().user !== null;
  return (
    <Card as="section" className="flex flex-col gap-5">
      <h2 className="text-lg">User Reviews ({ratingCount})</h2>
      {isSignedIn && <ReviewForm id={id} />}
      {!reviews && isFetching && <LoadingPart />}
      {isError && !isFetching && (
        <LoadFailure language="en" onRetry={refetch}>
          The reviews could not be loaded.
        </LoadFailure>
      )}
      {reviews?.length === 0 && <p className="text-sm text-kv-muted">No reviews yet</p>}
      <ul className="flex flex-col divide-y divide-kv-line empty:hidden">
        {drawEach(reviews, (review) => (
          <li key={review.id} className="flex gap-3 py-4 first:pt-0 last:pb-0">
            <Review review={review} />
          </li>
        ))}
      </ul>
    </Card>
  );
}

function Review({ review }: { review: AgentSkillReview }) {
  const { rating = 0, content, reviewer, isAnonymous, created_at } = review;
  // An anonymous review drops the name even if the answer carries a reviewer. The avatar then gets
  // an empty name, whereas a review that is not anonymous but lacks a username gets "?".
  const name = isAnonymous ? '' : reviewer?.username;
  return (
    <>
      <Avatar name={isAnonymous ? '' : name || '?'} size={36} />
      <div className="min-w-0 flex-1 text-sm">
        <p className="flex flex-wrap items-center gap-x-3 gap-y-1">
          {name && <span className="font-medium wrap-anywhere">{name}</span>}
          <Stars value={rating} />
          <span className="text-[13px] text-kv-muted">{formatMinute(created_at)}</span>
        </p>
        {content && <p className="mt-1.5 whitespace-pre-wrap wrap-anywhere">{content}</p>}
      </div>
    </>
  );
}

function ReviewForm({ id }: Pick<AgentSkillPackage, 'id'>) {
  // The id keeps drafts of different packages apart. ReplyBox is given the same name as the
  // waiting form, and the two must stay equal for the stars to share the fate of the text.
  const place = `review of package ${id}`;
  // The stars wait, and go, with the text.
  const { form, change } = useWaitingForm(place, { rating: 5 });
  // Starts at five, so a review sent without touching the stars carries a rating of 5.
  const { rating } = form;
  return (
    <div className="flex flex-col gap-2.5">
      <div className="flex items-center gap-2 text-sm">
        Rating: <Stars value={rating} onPick={(rating) => change({ rating })} />
      </div>
      <ReplyBox
        place={place}
        placeholder="Share your experience..."
        send={(content) => postReview(id, { rating, content })}
        failure={explain('Failed to submit review')}
        report={tell}
        reloads={[packageReviewsKey(id), packageKey(id)]}
        submit="Submit Review"
        submitting="Submitting..."
      />
    </div>
  );
}
