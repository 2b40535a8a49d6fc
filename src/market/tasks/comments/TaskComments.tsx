/*
 * Shows the comments below a task, with a form to add one and a button for further pages.
 * useDiscussion supplies the loaded comments, the total and the page position, and everything else
 * is drawn from that result. Posting names the list for reloading, while "View More" passes the
 * current discussion to showMore. Guests get a link to sign in where the form would be.
 */
import { type RefObject, useRef } from 'react';
import { Link } from 'react-router';
import { useAuth, useSignInAddress } from '../../../core/session/auth';
import { drawEach } from '../../../core/ui/controls/Boundary';
import { Button, buttonClasses } from '../../../core/ui/controls/Button';
import { Card } from '../../../core/ui/controls/Card';
import { Textarea } from '../../../core/ui/controls/fields';
import { useAction } from '../../../core/ui/controls/useAction';
import { tell } from '../../../core/ui/dialogs/browserDialogs';
import { goOnAfter } from '../../../core/ui/focus/goOnAfter';
import { ReplyBox } from '../../../core/ui/lists/ReplyBox';
import { LoadFailure } from '../../../core/ui/loading/LoadFailure';
import { LoadingPart } from '../../../core/ui/loading/LoadingPart';
import type { MarketTask } from '../records';
import { stepFailed } from '../task';
import {
  commentId,
  type Discussion,
  postComment,
  showMore,
  taskCommentsKey,
  useDiscussion,
} from './comments';
import { TaskCommentItem } from './TaskCommentItem';
import { useLinkedComment } from './useLinkedComment';

/** The public discussion of a task. */
export function TaskComments({ taskId }: { taskId: MarketTask['id'] }) {
  // Failure and loading are shown only while there is no data: when a later reload fails, the
  // comments already loaded stay on screen.
  const { data, isError, isFetching, refetch } = useDiscussion(taskId);
  // Lets MoreComments reach the list element, which is drawn here and not there.
  const list = useRef<HTMLUListElement>(null);
  // Called on each render, with undefined until the comments are loaded, as a hook may not stand
  // behind a condition.
  useLinkedComment(data?.comments);
  return (
    <Card as="section" aria-labelledby="comments" className="flex flex-col gap-6">
      <h2 id="comments">Comment{data && ` (${data.count})`}</h2>
      <CommentForm taskId={taskId} />
      {isError && !isFetching && !data && (
        <LoadFailure language="en" onRetry={refetch}>
          The comments could not be loaded.
        </LoadFailure>
      )}
      {isFetching && !data && <LoadingPart />}
      {data?.comments.length === 0 && (
        <p className="py-6 text-center text-sm text-kv-muted">No comments yet, Be the first to comment!!</p>
      )}
      {data && data.comments.length > 0 && (
        <ul ref={list} className="flex flex-col gap-6">
          {drawEach(data.comments, (comment) => (
            <TaskCommentItem key={commentId(comment)} taskId={taskId} comment={comment} />
          ))}
        </ul>
      )}
      {data && data.page < data.pages && <MoreComments taskId={taskId} discussion={data} list={list} />}
    </Card>
  );
}

/**
 * Both hooks run before the branch on the user, so their order stays the same when somebody signs
 * in or out.
 */
function CommentForm({ taskId }: { taskId: MarketTask['id'] }) {
  const { user } = useAuth();
  const signIn = useSignInAddress();
  if (user) {
    // The place contains the task's id, so a text begun below one task does not turn up below
    // another. The content goes out exactly as the box gives it.
    return (
      <ReplyBox
        place={`comment on task ${taskId}`}
        placeholder="AddComment..."
        send={(content) => postComment({ taskId, content })}
        failure={stepFailed}
        report={tell}
        reloads={[taskCommentsKey(taskId)]}
        submit="PostComment"
        submitting="Post..."
      />
    );
  }
  // Used as both label and placeholder, since the disabled field has no other visible name.
  const placeholder = 'PleaseLogin after PostComment...';
  return (
    <div className="flex flex-col items-start gap-2.5">
      <Textarea disabled aria-label={placeholder} placeholder={placeholder} rows={3} />
      <Link to={signIn} className={buttonClasses('primary', 'sm')}>
        Login after Comment
      </Link>
    </div>
  );
}

interface MoreCommentsProps {
  taskId: MarketTask['id'];
  /**
   * The state that the next page continues from; the button is drawn only while its page is below
   * its pages.
   */
  discussion: Discussion;
  list: RefObject<HTMLUListElement | null>;
}

function MoreComments({ taskId, discussion, list }: MoreCommentsProps) {
  const { run, busy } = useAction(() => showMore(taskId, discussion), {
    failure: stepFailed,
    report: tell,
  });

  async function showNext() {
    // Prepared before the request, while the list still ends with the old comments. It is carried
    // out only if run succeeds; after a failure there is nothing new to go on to.
    const goOn = goOnAfter(list);
    if (await run()) goOn();
  }

  return (
    <Button variant="secondary" loading={busy} disabled={busy} onClick={showNext} className="self-center">
      View More
    </Button>
  );
}
