/*
 * Draws one comment with its votes, its replies and at most one open reply box. The Reply buttons
 * of the comment and of its replies set the same reply state, so a press on one replaces what
 * another had opened. Sending goes through postComment with this comment as the parent, whichever
 * button began it. Votes are handled apart, by CommentVotes, for comments and replies alike.
 */
import { useState } from 'react';
import { explain } from '../core/api/errors';
import { useAuth } from '../core/session/auth';
import { useMayPost } from '../core/session/mayPost';
import { userIdOf } from '../core/session/user';
import { useWaitingForm } from '../core/session/useWaitingForm';
import { drawEach } from '../core/ui/controls/Boundary';
import { Button, IconButton } from '../core/ui/controls/Button';
import { useAction } from '../core/ui/controls/useAction';
import { spoken, tell } from '../core/ui/dialogs/browserDialogs';
import { Replies } from '../core/ui/lists/Replies';
import { ReplyBox } from '../core/ui/lists/ReplyBox';
import { formatDay } from '../core/ui/texts/dates';
import { CommentFrame } from '../messages/people/CommentFrame';
import { commentsKey, postComment, voteForComment } from './comments';
import { communityApi } from './communityApi';
import { useNeedsLogin } from './LoginPromptModal';
import { postKey } from './post';
import { type CommunityComment, isBy } from './records';

interface CommentProps {
  postId: string;
  comment: CommunityComment;
}

/**
 * An empty name counts as a missing one, too. The result is shown and also written into the text
 * of replies.
 */
const nameOf = ({ author }: CommunityComment) => author?.username || 'Unknown User';

/** A comment on a post with its replies. All of them are answered in one place: there are no replies to replies. */
export function CommunityCommentItem({ postId, comment }: CommentProps) {
  const { id, authorId, author, replies = [] } = comment;
  const { user } = useAuth();
  const viewer = userIdOf(user);
  // Asked at the click and not while drawing: guests see the buttons, and a false answer stops the
  // action.
  const hasAccount = useNeedsLogin();
  const mayPost = useMayPost();
  /** The text with which the open reply begins. */
  const [reply, setReply] = useState<{ first: string }>();
  // Held here because the Reply buttons lie outside the reply box and have to be locked while it
  // sends.
  const [isSending, setSending] = useState(false);
  // Used after a deletion and after a reply: both the comments and the post itself are loaded
  // again.
  const reloads = [commentsKey(postId), postKey(postId)];
  const remove = useAction(() => communityApi.deleteComment(id), {
    ...spoken,
    ask: () => 'Are you sure you want to delete this comment?',
    failure: explain('DeleteFailed to comment'),
    reloads,
  });
  const name = nameOf(comment);
  const place = `reply to forum comment ${id} ${reply?.first}`;
  const { forget } = useWaitingForm(place, { text: reply?.first });

  // For the ✕ in the title: it drops the draft as well as the box. The onClose given to ReplyBox
  // only takes the box away.
  function close() {
    forget();
    setReply(undefined);
  }

  async function send(text: string) {
    setSending(true);
    try {
      await postComment({ postId, parentId: id, content: `@${name} ${text}` });
    } finally {
      // There is no catch: the buttons are unlocked in any case, and the error goes on to
      // ReplyBox, which is given the words for it.
      setSending(false);
    }
  }

  // The comment's own button passes no text. The state is then an object with an empty string,
  // which still counts as open where reply is tested.
  const replyButton = (first = '') => (
    // Another reply would take the text that may yet be refused.
    <Button
      variant="ghost"
      size="sm"
      disabled={isSending}
      onClick={() => hasAccount() && setReply({ first })}
    >
      Reply
    </Button>
  );

  return (
    <li>
      <CommentFrame
        author={author ?? { id: authorId, username: name }}
        name={name}
        time={formatDay(comment.createdAt)}
        text={comment.content}
      >
        <CommentVotes postId={postId} comment={comment} />
        {replyButton()}
        {isBy(viewer, comment) && (
          <Button variant="ghost" size="sm" disabled={remove.busy} onClick={remove.run}>
            Delete
          </Button>
        )}
      </CommentFrame>
      <div className="mt-3 flex flex-col gap-4 empty:hidden sm:ml-13">
        {user && reply && (
          <ReplyBox
            key={reply.first}
            place={place}
            title={
              <span className="flex items-center gap-1">
                Reply @{name}
                <IconButton label="Close" size={36} disabled={isSending} onClick={close}>
                  ✕
                </IconButton>
              </span>
            }
            placeholder="Write your reply..."
            first={reply.first}
            rows={2}
            may={() => mayPost(['email', 'You Need Verify Email can Reply Comment, Verify Now?'])}
            send={send}
            failure={explain('ReplyFailed')}
            report={tell}
            reloads={reloads}
            submit="Send"
            cancel="Cancel"
            onClose={() => setReply(undefined)}
          />
        )}
        <Replies
          rows={drawEach(replies, (one) => (
            <li key={one.id}>
              <CommentFrame
                isReply
                author={one.author ?? { id: one.userId, username: nameOf(one) }}
                name={nameOf(one)}
                time={formatDay(one.createdAt)}
                text={one.content}
              >
                <CommentVotes postId={postId} comment={one} />
                {user && replyButton(`@${nameOf(one)} `)}
              </CommentFrame>
            </li>
          ))}
          more={(hidden) => `View More Replies (${hidden})`}
          less="Collapse Replies"
        />
      </div>
    </li>
  );
}

function CommentVotes({ postId, comment }: CommentProps) {
  // A vote of 0 equals neither 1 nor -1, so neither button is shown as pressed.
  const { upvotes = 0, downvotes = 0, userVote = 0 } = comment;
  const hasAccount = useNeedsLogin();
  // Both buttons share this one action, so while a vote is under way neither thumb can be pressed.
  // Unlike a reply or a deletion, a vote reloads the comments only.
  const { run, busy } = useAction((type: 1 | -1) => voteForComment(postId, comment, type), {
    failure: explain('Operation failed'),
    report: tell,
    reloads: [commentsKey(postId)],
  });
  const button = (type: 1 | -1, text: string) => (
    <Button
      variant="ghost"
      size="sm"
      aria-pressed={userVote === type}
      disabled={busy}
      onClick={() => hasAccount() && run(type)}
      className="aria-pressed:bg-kv-info-bg aria-pressed:font-semibold aria-pressed:text-kv-info"
    >
      {text}
    </Button>
  );
  return (
    <>
      {button(1, `👍 ${upvotes}`)}
      {button(-1, `👎 ${downvotes}`)}
    </>
  );
}
