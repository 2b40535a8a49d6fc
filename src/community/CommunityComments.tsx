/*
 * Draws the comments of one post: their number, a form for a new one, the list, and a notice when
 * something could not be loaded. The form and the list do not talk to each other directly. A new
 * comment is posted through ReplyBox, which is given the keys of the comments and the post to
 * reload, and the list then follows from usePostComments.
 */
import { Link, useLocation } from 'react-router';
import { explain } from '../core/api/errors';
import { useAuth } from '../core/session/auth';
import { useMayPost } from '../core/session/mayPost';
import { drawEach } from '../core/ui/controls/Boundary';
import { Card } from '../core/ui/controls/Card';
import { InSight } from '../core/ui/controls/InSight';
import { tell } from '../core/ui/dialogs/browserDialogs';
import { GrowingList } from '../core/ui/lists/GrowingList';
import { ReplyBox } from '../core/ui/lists/ReplyBox';
import { LoadFailure } from '../core/ui/loading/LoadFailure';
import { LoadingPart } from '../core/ui/loading/LoadingPart';
import { CommunityCommentItem } from './CommunityCommentItem';
import { commentsKey, postComment, usePostComments } from './comments';
import { postKey } from './post';

/** What people say about a post. */
export function CommunityComments({ postId }: { postId: string }) {
  // The loading sign needs both a running request and no comments, so a reload leaves the list in
  // place. The number in the heading counts the entries of this list, not the replies inside them.
  // The failure notice waits until no request runs; it may stand below comments that did load, and
  // its retry fetches the list again.
  const { data: comments, isError, isFetching, refetch } = usePostComments(postId);
  return (
    <Card as="section" aria-labelledby="comments" className="flex flex-col gap-6">
      <h2 id="comments">Comment{comments && ` (${comments.length})`}</h2>
      <CommentForm postId={postId} />
      {isFetching && !comments && <LoadingPart />}
      {comments?.length === 0 && (
        <p className="py-6 text-center text-sm text-kv-muted">No comments yet. Be the first to comment!</p>
      )}
      {comments && comments.length > 0 && (
        <GrowingList items={comments}>
          {(drawn) => (
            <ul className="flex flex-col gap-6">
              {drawEach(drawn, (comment) => (
                <CommunityCommentItem key={comment.id} postId={postId} comment={comment} />
              ))}
            </ul>
          )}
        </GrowingList>
      )}
      <InSight>
        {!isFetching && (isError || comments?.some(({ hasOldReplies }) => hasOldReplies)) && (
          <LoadFailure language="en" onRetry={refetch}>
            {isError ? 'The comments could not be loaded.' : 'Some replies could not be loaded.'}
          </LoadFailure>
        )}
      </InSight>
    </Card>
  );
}

function CommentForm({ postId }: { postId: string }) {
  const { user } = useAuth();
  // Path and query become the return address of the login link. They are encoded, since an & in
  // the query would otherwise end the return parameter early.
  const { pathname, search } = useLocation();
  const mayPost = useMayPost();
  // This has to stay below the hooks, which React needs in the same order whether or not somebody
  // is signed in.
  if (!user) {
    return (
      <p className="rounded-2xl bg-kv-soft px-4 py-3 text-sm text-kv-body">
        Please{' '}
        <Link
          to={`/login?return=${encodeURIComponent(pathname + search)}`}
          className="font-semibold text-kv-ink underline"
        >
          Login
        </Link>{' '}
        afterPost Comment
      </p>
    );
  }
  // The place holds the post's id, so drafts for different posts stay apart. Without a parentId
  // the text becomes a comment of its own and not a reply.
  return (
    <ReplyBox
      place={`comment on post ${postId}`}
      placeholder="Post your comment..."
      rows={4}
      may={() => mayPost(['email', 'You Need Verify Email can Post Comment, Verify Now?'])}
      send={(content) => postComment({ postId, content })}
      failure={explain('Post comment failed')}
      report={tell}
      reloads={[commentsKey(postId), postKey(postId)]}
      submit="Post Comment"
    />
  );
}
