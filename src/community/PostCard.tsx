/*
 * Draws one post of the feed: the vote column at the side, then title, excerpt, category, up to
 * three tags and a line of details. A vote passes the mayPost check first and only then runs
 * voteInFeed through useAction, whose busy flag locks both arrows meanwhile. The card keeps no
 * copy of the votes: the score is worked out from the post on each render, so a new number appears
 * once a changed post is passed in.
 */
import { Link } from 'react-router';
import { reason } from '../core/api/errors';
import { path } from '../core/api/path';
import { tagsIn } from '../core/records';
import { useMayPost } from '../core/session/mayPost';
import { Card } from '../core/ui/controls/Card';
import { ScreenLink } from '../core/ui/controls/ScreenLink';
import { useAction } from '../core/ui/controls/useAction';
import { tell } from '../core/ui/dialogs/browserDialogs';
import { postAge, postExcerpt, voteInFeed } from './feed';
import type { CommunityPost } from './records';
import { scoreOf, VoteColumn } from './VoteColumn';

/** A post in the feed. Its parts lead to different places, so the card is no link itself. */
export function PostCard({ post }: { post: CommunityPost }) {
  const { id, title = '', category } = post;
  const mayPost = useMayPost();
  // A failed vote is told in a dialog, as the card has no place of its own for an error.
  const vote = useAction((type: 1 | -1) => voteInFeed(post, type), {
    failure: (error) => reason(error, 'VoteFailed'),
    report: tell,
  });
  // Only a positive score gets a sign added: 5 up and 2 down read "+3", while 0 and -3 stay plain
  // numbers.
  const score = scoreOf(post);
  return (
    <Card as="article" className="flex gap-3 p-4 sm:gap-4 sm:p-5">
      <VoteColumn
        post={post}
        score={score > 0 ? `+${score}` : score}
        busy={vote.busy}
        onVote={(type) => mayPost(['account', 'PleaseLogin']) && vote.run(type)}
      />
      <div className="min-w-0 flex-1">
        <h3 className="-m-1 truncate p-1">
          {post.isPinned && '📌 '}
          <ScreenLink to={path`/community/post/${id}`} otherwise={title} className="hover:underline">
            {title}
          </ScreenLink>
        </h3>
        <p className="mt-1 line-clamp-2 text-sm wrap-anywhere text-kv-body">{postExcerpt(post.content)}</p>
        <div className="mt-2.5 flex flex-wrap items-center gap-x-2 gap-y-1.5 text-[13px] text-kv-muted">
          {category && (
            <Link
              to={`/community?categoryId=${category.id}`}
              className="rounded-full bg-kv-chip px-2.5 py-0.5 font-medium text-kv-body hover:bg-kv-chip-hover"
            >
              {category.icon} {category.name}
            </Link>
          )}
          {tagsIn(post.tags)
            .slice(0, 3)
            .map((tag) => (
              <Link
                key={tag}
                to={`/community?tag=${encodeURIComponent(tag)}`}
                className="max-w-full truncate text-kv-info hover:underline"
              >
                #{tag}
              </Link>
            ))}
          <Details post={post} />
        </div>
      </div>
    </Card>
  );
}

/**
 * Hidden from screen readers, as it only parts the details visually.
 */
const Dot = () => <span aria-hidden="true">•</span>;

function Details({ post }: { post: CommunityPost }) {
  const { author, authorId, viewCount = 0, commentCount = 0 } = post;
  // The author may be null or lack a name. The name is then empty, the round sign shows "U", and
  // the link below needs its label "User", since the sign itself is hidden from screen readers.
  // Spreading the name takes a whole first character, so an emoji is not cut in half.
  const { username = '' } = author ?? {};
  const person = (
    <>
      <span
        aria-hidden="true"
        className="flex size-5 shrink-0 items-center justify-center rounded-full bg-kv-ink text-[11px] font-semibold text-white"
      >
        {[...username][0]?.toUpperCase() ?? 'U'}
      </span>
      <span className="truncate">{username}</span>
    </>
  );
  const place = 'flex max-w-full items-center gap-1.5';
  // `||` also passes over an id of 0 or an empty one. With neither id there is no page to lead to,
  // and the name stands as plain text.
  const writer = author?.id || authorId;
  // Without an age the time goes together with its dot, so two dots never follow each other.
  const time = postAge(post.createdAt);
  return (
    <>
      <Dot />
      {writer ? (
        <Link
          to={path`/user/${writer}`}
          aria-label={username ? undefined : 'User'}
          className={`${place} hover:text-kv-ink`}
        >
          {person}
        </Link>
      ) : (
        <span className={place}>{person}</span>
      )}
      <Dot />
      {time && (
        <>
          <time dateTime={post.createdAt}>{time}</time>
          <Dot />
        </>
      )}
      <span title="Views">👁️ {viewCount}</span>
      <span title="Comments">💬 {commentCount}</span>
    </>
  );
}
