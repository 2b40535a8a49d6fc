/*
 * Shows one post with its writer, votes, tags, actions and comments, and decides what stands there
 * while it loads, fails or does not exist. The id from the address selects the post, and the
 * loaded record is handed down to the parts that draw it. Voting and marking as favorite reload
 * the post under its key, so the screen follows the server, while deleting leaves for the forum.
 * Everything sits inside a login prompt, which the buttons consult before they send anything for a
 * visitor.
 */
import { ArrowLeft } from 'lucide-react';
import type { ReactNode } from 'react';
import { Link, useNavigate, useParams } from 'react-router';
import { explain, statusOf } from '../core/api/errors';
import { path } from '../core/api/path';
import { tagsIn } from '../core/records';
import { SignInAgain, useAuth } from '../core/session/auth';
import { userIdOf } from '../core/session/user';
import { Avatar } from '../core/ui/controls/Avatar';
import { Button, buttonClasses } from '../core/ui/controls/Button';
import { Badge, Card } from '../core/ui/controls/Card';
import { EmptyState } from '../core/ui/controls/EmptyState';
import { Notice } from '../core/ui/controls/Notice';
import { PageMain } from '../core/ui/controls/PageMain';
import { ScreenLink } from '../core/ui/controls/ScreenLink';
import { useAction } from '../core/ui/controls/useAction';
import { spoken } from '../core/ui/dialogs/browserDialogs';
import { LoadFailure } from '../core/ui/loading/LoadFailure';
import { LoadingPage } from '../core/ui/loading/LoadingPage';
import { formatDateTime } from '../core/ui/texts/dates';
import { PersonLink } from '../messages/people/PersonLink';
import { UserCard } from '../messages/people/UserCard';
import { CommunityComments } from './CommunityComments';
import { communityApi } from './communityApi';
import { LoginPrompt, useNeedsLogin } from './LoginPromptModal';
import { MarkdownPreview } from './MarkdownPreview';
import { postKey, toggleFavorite, usePost, voteForPost } from './post';
import { type CommunityPost, isBy } from './records';
import { scoreOf, VoteColumn } from './VoteColumn';

/** The page of one post, with what people say about it. */
export function CommunityPostDetail() {
  const { id = '' } = useParams();
  // The key makes everything below start anew when the address moves to another post, so no open
  // dialog or busy action is carried over. The prompt has to enclose the page: outside it,
  // useNeedsLogin finds the default context, whose function does nothing, and a visitor's press
  // would have no visible effect.
  return (
    <LoginPrompt key={id}>
      <SignInAgain />
      <PostPage id={id} />
    </LoginPrompt>
  );
}

const Page = ({ children }: { children: ReactNode }) => (
  <PageMain lang="en" className="flex max-w-4xl flex-col gap-5">
    <Link
      to="/community"
      className="flex w-fit items-center gap-1.5 text-sm font-medium text-kv-muted hover:text-kv-ink"
    >
      <ArrowLeft aria-hidden="true" className="size-4" />
      Back to Community
    </Link>
    {children}
  </PageMain>
);

function PostPage({ id }: { id: string }) {
  const { data: post, error, refetch } = usePost(id);
  // The post is checked before the error, so one that is already there stays on screen even if an
  // error is present too. The notice appears only for the statuses listed in hidden; any other, or
  // none, adds nothing.
  if (post) {
    return (
      <Page>
        {hidden.has(post.status) && (
          <Notice tone="info">Only you can see this post. {hidden.get(post.status)}</Notice>
        )}
        <Post id={id} post={post} />
        <CommunityComments postId={id} />
      </Page>
    );
  }
  // Undefined without an error means no answer yet. Null is an answer without a post and goes on
  // to "Post does not exist".
  if (post === undefined && !error) return <LoadingPage language="en">Loading...</LoadingPage>;
  const text = error ? explain('Failed to load post')(error) : 'Post does not exist';
  // A 404 or an empty answer is final and gets no retry button. Any other error may pass, so it
  // offers one.
  return (
    <Page>
      {error && statusOf(error) !== 404 ? (
        <LoadFailure language="en" onRetry={refetch}>
          {text}
        </LoadFailure>
      ) : (
        <EmptyState title={text} />
      )}
    </Page>
  );
}

/** Why nobody but its author sees a post. */
const hidden = new Map<string | undefined, string>([
  ['pending', 'It waits for review.'],
  ['rejected', 'It was rejected.'],
]);

interface PostProps {
  /** As the address writes it. */
  id: string;
  /**
   * The loaded record. Its own id is used for deleting, while votes, favorites and reloads go by
   * the id from the address.
   */
  post: CommunityPost;
}

function Post({ id, post }: PostProps) {
  const { title, category } = post;
  const tags = tagsIn(post.tags);
  const hasAccount = useNeedsLogin();
  // Works from the post as it is drawn now, and reloads under the same id that usePost was given.
  // With another form of the id, the key might not match and the old score would stay.
  const vote = useAction((type: 1 | -1) => voteForPost(id, post, type), {
    ...spoken,
    failure: explain('Operation failed'),
    reloads: [postKey(id)],
  });
  // hasAccount opens the login prompt for a visitor and returns false, so vote.run is not reached.
  // The column is hidden on small screens.
  return (
    <Card as="article" className="flex gap-5">
      <VoteColumn
        post={post}
        score={scoreOf(post)}
        busy={vote.busy}
        onVote={(type) => hasAccount() && vote.run(type)}
        className="max-sm:hidden"
      />
      <div className="flex min-w-0 flex-1 flex-col gap-4">
        <h1 className="wrap-anywhere">{title}</h1>
        <Writer post={post} />
        {(category || tags.length > 0) && (
          <div className="flex flex-wrap items-center gap-x-3 gap-y-2 text-sm">
            {category && (
              <Badge tone="info">
                {category.icon} {category.name}
              </Badge>
            )}
            {tags.map((tag) => (
              <Link
                key={tag}
                to={`/community?tag=${encodeURIComponent(tag)}`}
                className="wrap-anywhere text-kv-info hover:underline"
              >
                #{tag}
              </Link>
            ))}
          </div>
        )}
        <MarkdownPreview text={post.content} />
        <PostActions id={id} post={post} />
      </div>
    </Card>
  );
}

function Writer({ post: { author, authorId, createdAt } }: { post: CommunityPost }) {
  // Without an author record, the card and the link still get the id to work with. The name is
  // then checked with || because an empty username should also become "Unknown User", which ??
  // would let through.
  const person = author ?? { id: authorId, username: 'Unknown User' };
  const name = person.username || 'Unknown User';
  return (
    <div className="flex items-center gap-2.5 text-sm">
      <UserCard user={person}>
        <Avatar name={name} picture={author?.avatar} size={36} />
      </UserCard>
      <PersonLink user={person} className="min-w-0 font-semibold wrap-anywhere">
        {name}
      </PersonLink>
      <time dateTime={createdAt} className="text-[13px] text-kv-muted max-sm:hidden">
        {formatDateTime(createdAt)}
      </time>
    </div>
  );
}

function PostActions({ id, post }: PostProps) {
  const { userFavorited = false, commentCount = 0, viewCount = 0 } = post;
  // Delete and Edit are drawn only for the writer, which is why they skip the login check that the
  // favorite button needs.
  const isOwn = isBy(userIdOf(useAuth().user), post);
  const hasAccount = useNeedsLogin();
  const navigate = useNavigate();
  // toggleFavorite gets the post as drawn, so the button is disabled while a change is under way;
  // a second press would otherwise start from the old state.
  const mark = useAction(() => toggleFavorite(id, post), {
    ...spoken,
    reloads: [postKey(id)],
    failure: explain('Operation failed'),
  });
  // Has no reloads, unlike the other actions: the post is gone afterwards, and loading it again
  // would only bring an error onto a page that is being left.
  const remove = useAction(() => communityApi.deletePost(post.id), {
    ...spoken,
    ask: () => 'Are you sure you want to delete this post?',
    failure: explain('Delete post failed'),
    success: 'PostsDeleteCompleted',
    // Runs after a successful deletion only; a failure keeps the user on the post.
    done: () => navigate('/community'),
  });
  return (
    <div className="flex flex-wrap items-center gap-x-4 gap-y-2 border-t border-kv-hair pt-4 text-sm text-kv-muted">
      <Button
        variant={userFavorited ? 'secondary' : 'outline'}
        size="sm"
        aria-pressed={userFavorited}
        disabled={mark.busy}
        onClick={() => hasAccount() && mark.run()}
      >
        {userFavorited ? '⭐ Favorited' : '☆ Favorite'}
      </Button>
      <span>💬 {commentCount} Comment</span>
      <span>👁️ {viewCount} views</span>
      {isOwn && (
        <div className="flex flex-wrap gap-2 sm:ml-auto">
          <Button
            variant="danger-outline"
            size="sm"
            loading={remove.busy}
            disabled={remove.busy}
            onClick={() => remove.run()}
          >
            Delete Post
          </Button>
          <ScreenLink to={path`/community/post/${id}/edit`} className={buttonClasses('outline', 'sm')}>
            Edit Post
          </ScreenLink>
        </div>
      )}
    </div>
  );
}
