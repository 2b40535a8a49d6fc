/*
 * Draws one comment of a task with its like button, its replies and, for a signed-in user, a box
 * for a new reply. TaskCommentItem and Reply both draw through Comment, which maps the record to a
 * CommentFrame, and both use LikeButton. Posting, deleting and liking all name the task's comment
 * list for reloading, so what appears afterwards comes from the server and not from local changes.
 */
import { type ComponentProps, useState } from 'react';
import { useAuth } from '../../../core/session/auth';
import { useMayPost } from '../../../core/session/mayPost';
import { useWaitingForm } from '../../../core/session/useWaitingForm';
import { drawEach } from '../../../core/ui/controls/Boundary';
import { Button } from '../../../core/ui/controls/Button';
import { mergeClasses } from '../../../core/ui/controls/mergeClasses';
import { useAction } from '../../../core/ui/controls/useAction';
import { spoken, tell } from '../../../core/ui/dialogs/browserDialogs';
import { Replies } from '../../../core/ui/lists/Replies';
import { ReplyBox } from '../../../core/ui/lists/ReplyBox';
import { formatDateTime, formatMinute } from '../../../core/ui/texts/dates';
import { CommentFrame } from '../../../messages/people/CommentFrame';
import type { MarketTask, TaskComment } from '../records';
import { stepFailed } from '../task';
import { commentId, deleteReply, like, postComment, taskCommentsKey } from './comments';

type FrameProps = ComponentProps<typeof CommentFrame>;

/**
 * Serves replies as well, as they are of the same type as comments.
 */
interface CommentProps {
  taskId: MarketTask['id'];
  comment: TaskComment;
}

/** A comment on a task, with its replies and the way to add one. */
export function TaskCommentItem({ taskId, comment }: CommentProps) {
  const { user } = useAuth();
  const [isReplying, setReplying] = useState(false);
  // Set while a reply is on its way, to lock the button that would close the box.
  const [isSending, setSending] = useState(false);
  const { username = '', replies = [] } = comment;
  const id = commentId(comment);
  // Shared with the ReplyBox below, so that forget here drops the very text typed there.
  const place = `reply to comment ${id}`;
  const { forget } = useWaitingForm(place, { text: '' });

  // Closing with this button gives the text up; opening leaves the held text alone.
  function toggle() {
    if (isReplying) forget();
    setReplying(!isReplying);
  }

  async function reply(text: string) {
    const content = `@${username} ${text.trim()}`;
    setSending(true);
    try {
      // There is no catch, so a rejection passes on to the ReplyBox that called send. The finally
      // unlocks the button in either case.
      await postComment({ taskId, content, parentId: id });
    } finally {
      setSending(false);
    }
  }

  return (
    <li id={`comment-${id}`}>
      <Comment comment={comment} time={formatMinute(comment.createdAt) || 'Not set'}>
        <LikeButton taskId={taskId} comment={comment} />
        {user && (
          <Button
            variant="ghost"
            size="sm"
            aria-expanded={isReplying}
            // Closing the box would lose a text that may yet be refused.
            disabled={isSending}
            onClick={toggle}
          >
            Reply
          </Button>
        )}
        {replies.length > 0 && <span className="px-2">{replies.length} Reply</span>}
      </Comment>
      <div className="mt-3 flex flex-col gap-4 empty:hidden sm:ml-13">
        <Replies
          rows={drawEach(replies, (reply) => (
            <Reply key={commentId(reply)} taskId={taskId} comment={reply} />
          ))}
          more={(_, all) => `View MoreReply(${all})`}
        />
        {user && isReplying && (
          <ReplyBox
            place={place}
            title={`Reply: @${username}`}
            placeholder={`Reply @${username}...`}
            send={reply}
            failure={stepFailed}
            report={tell}
            reloads={[taskCommentsKey(taskId)]}
            submit="Reply"
            submitting="Post..."
            cancel="Cancel"
            onClose={() => setReplying(false)}
          />
        )}
      </div>
    </li>
  );
}

function Reply({ taskId, comment: reply }: CommentProps) {
  const { user } = useAuth();
  // The check for undefined keeps a reply without an author from counting as the user's own. A
  // guest has a null user and owns nothing.
  const isOwn = user !== null && reply.userId !== undefined && user.id === reply.userId;
  const remove = useAction(() => deleteReply(reply), {
    ...spoken,
    // The question that is put to the user before the reply is deleted.
    ask: () => 'OK to delete this reply?',
    failure: stepFailed,
    reloads: [taskCommentsKey(taskId)],
  });
  return (
    <li>
      <Comment isReply comment={reply} time={formatDateTime(reply.createdAt, 'en')}>
        <LikeButton taskId={taskId} comment={reply} />
        {isOwn && (
          <Button variant="ghost" size="sm" disabled={remove.busy} onClick={remove.run}>
            Delete
          </Button>
        )}
      </Comment>
    </li>
  );
}

/**
 * Picks the author's details out of the record and passes time, isReply and the children on to the
 * frame unchanged.
 */
function Comment({
  comment,
  ...frame
}: { comment: TaskComment } & Pick<FrameProps, 'time' | 'isReply' | 'children'>) {
  const { userId: id, username, avatar, userType, gender, skills } = comment;
  // Without a userId there is no author to pass, but the name and the text are still shown.
  const author = id === undefined ? undefined : { id, username, avatar, userType, gender, skills };
  return <CommentFrame author={author} name={username ?? ''} text={comment.content} {...frame} />;
}

function LikeButton({ taskId, comment }: CommentProps) {
  // Asked at the click, not while drawing: guests see the button too, and run is reached only when
  // mayPost agrees.
  const mayPost = useMayPost();
  const { run, busy } = useAction(() => like(taskId, comment), {
    failure: stepFailed,
    report: tell,
    reloads: [taskCommentsKey(taskId)],
  });
  // Both come from the record, so the number and the pressed state change only once the reloaded
  // comment arrives.
  const { isLiked = false, likes = 0 } = comment;
  return (
    <Button
      variant="ghost"
      size="sm"
      aria-pressed={isLiked}
      disabled={busy}
      onClick={() => mayPost(['account', 'Please Login']) && run()}
      className={mergeClasses(isLiked && 'bg-kv-info-bg font-semibold text-kv-info')}
    >
      👍 {likes}
    </Button>
  );
}
