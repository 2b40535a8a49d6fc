/*
 * Draws the forum's front page: a search field, the choices of category, tag and sort, and the
 * posts that result from them. The feed state is first read from the address, and useFeed turns it
 * and the typed text into a list that Posts draws. A choice either changes the feed in place
 * through load, or goes through open, which may navigate; a new address then replaces the whole
 * feed.
 */
import { useRef, useState } from 'react';
import { Link, useLocation, useNavigate } from 'react-router';
import { reason } from '../core/api/errors';
import { drawEach } from '../core/ui/controls/Boundary';
import { Button, buttonClasses } from '../core/ui/controls/Button';
import { ChoiceButtons } from '../core/ui/controls/ChoiceButtons';
import { EmptyState } from '../core/ui/controls/EmptyState';
import { PageMain } from '../core/ui/controls/PageMain';
import { ScreenLink } from '../core/ui/controls/ScreenLink';
import { SearchBar } from '../core/ui/controls/SearchBar';
import { loadMore, MoreButton } from '../core/ui/lists/MoreButton';
import { LoadFailure } from '../core/ui/loading/LoadFailure';
import { FeedCategories } from './FeedCategories';
import { FeedSidebar } from './FeedSidebar';
import { type Feed, feedAt, feedSorts, useFeed } from './feed';
import { PostCard } from './PostCard';

/** The forum's front page. The address says where its feed begins; a sort and a hot tag are chosen on the page. */
export function Community() {
  const { search: address } = useLocation();
  const navigate = useNavigate();
  // Kept apart from the feed, so the text outlasts a change of address, while a sort and a tag
  // chosen on the page do not.
  const [text, setText] = useState('');
  const [feed, setFeed] = useState(() => feedAt(address));
  // Setting state while drawing makes React start over before it draws the children, so they never
  // get the feed of the old address. It relies on feedAt keeping the given address in the feed;
  // otherwise the condition would hold again each time and the drawing would not end.
  if (feed.address !== address) setFeed(feedAt(address));
  // The text is passed on with each keystroke, yet the tests expect a request only when load has
  // raised the turn.
  const posts = useFeed(feed, text);

  // The higher turn makes a feed with the same choices a new one, so pressing the open category
  // again asks the server again.
  const load = (changes: Partial<Feed> = {}) => setFeed({ ...feed, ...changes, turn: feed.turn + 1 });

  /** An address that is open already stays, with what was chosen on the page. */
  function open(category: number | undefined, changes?: Partial<Feed>) {
    // No category gives an empty query, which equals the address of the bare /community page.
    const query = category ? `?categoryId=${category}` : '';
    // With ?categoryId=2&tag=weni open, category 2 gives ?categoryId=2, which differs, so the page
    // navigates. The changes are dropped then; clearing the tag still works, as the new address
    // names none.
    if (query === address) load(changes);
    else navigate(`/community${query}`);
  }

  // Both updates land in one render, so the new turn goes out with the new text and not with the
  // one before.
  function search(text: string) {
    setText(text);
    load();
  }

  return (
    <PageMain lang="en" className="flex flex-col gap-5 pt-0 sm:pt-0">
      <header className="sticky-0 z-20 -mx-4 flex flex-wrap items-center gap-3 border-b border-kv-hair bg-white px-4 py-3 sm:-mx-6 sm:px-6">
        <h1 className="text-lg">
          <Link to="/community" aria-label="AI Community" className="flex items-center gap-2">
            💬 <span className="max-sm:hidden">AI Community</span>
          </Link>
        </h1>
        <div className="min-w-0 flex-1">
          <SearchBar
            placeholder="Search posts..."
            text={text}
            onType={setText}
            onSearch={search}
            busy={false}
          />
        </div>
        <ScreenLink to="/community/create" aria-label="Post" className={buttonClasses()}>
          🚀 <span className="max-sm:hidden">Post</span>
        </ScreenLink>
      </header>
      <FeedCategories chosen={feed.category} onChoose={(category) => open(category)} />
      <div className="flex items-start gap-8">
        <div className="flex min-w-0 flex-1 flex-col gap-5">
          {feed.tag && (
            <div className="flex flex-wrap items-center gap-2 rounded-2xl bg-kv-info-bg px-4 py-2.5 text-sm">
              <span aria-hidden="true">🏷️</span> Tags Filter:
              <strong className="wrap-anywhere">#{feed.tag}</strong>
              <Button
                variant="ghost"
                size="sm"
                onClick={() => open(feed.category, { tag: undefined })}
                className="ml-auto"
              >
                ✕ Clear
              </Button>
            </div>
          )}
          <div className="flex flex-wrap items-center gap-3 text-sm text-kv-muted">
            Sort:{' '}
            <ChoiceButtons
              label="Sort"
              options={feedSorts}
              value={feedSorts.find(([sort]) => sort === feed.sort)?.[0]}
              onChange={(sort) => load({ sort })}
            />
          </div>
          <Posts posts={posts} />
        </div>
        <FeedSidebar tag={feed.tag} onTag={(tag) => load({ tag })} />
      </div>
    </PageMain>
  );
}

/**
 * Draws the list in whichever state it is. A failed load of the feed is reported above the posts
 * and retried with refetch; a failed next page is reported below them, where the retry asks for
 * more and the posts already loaded stay.
 */
function Posts({ posts: list }: { posts: ReturnType<typeof useFeed> }) {
  // The empty default serves the drawing and the count. The notice about no posts looks at
  // list.data itself, so it does not appear before an answer has come.
  const { data: posts = [], isLoading, isError, isFetchNextPageError } = list;
  // While a retry of the next page runs, the failure gives way to the button. The two conditions
  // at the end of the list are exact opposites, so one of the two is always drawn.
  const isGrowing = list.isFetchingNextPage;
  // Handed to both ways of loading more, the button and the retry, so that they work on the same
  // rows.
  const cards = useRef<HTMLUListElement>(null);
  const failure = reason(list.error, 'Failed to load post');

  return (
    <section aria-label="Posts" className="flex flex-col gap-4">
      {isLoading && <Placeholders />}
      {isError && !isFetchNextPageError && (
        <LoadFailure language="en" onRetry={list.refetch}>
          {failure}
        </LoadFailure>
      )}
      {list.data?.length === 0 && (
        <EmptyState
          sign="📭"
          title="No posts available"
          action={
            <ScreenLink to="/community/create" className={buttonClasses()}>
              🚀 PagepcsPost
            </ScreenLink>
          }
        />
      )}
      <ul ref={cards} className="flex flex-col gap-4 empty:hidden">
        {drawEach(posts, (post) => (
          <li key={post.id}>
            <PostCard post={post} />
          </li>
        ))}
      </ul>
      {isFetchNextPageError && !isGrowing && (
        <LoadFailure language="en" onRetry={() => loadMore({ list, rows: cards })}>
          {failure}
        </LoadFailure>
      )}
      {(isGrowing || !isFetchNextPageError) && (
        <MoreButton list={list} rows={cards} className="self-center">
          Load More ({posts.length})
        </MoreButton>
      )}
    </section>
  );
}

const Placeholders = () => (
  <div role="status" aria-label="Loading..." className="flex flex-col gap-4">
    {[1, 2, 3].map((place) => (
      <div key={place} className="h-32 animate-pulse rounded-3xl bg-kv-soft" />
    ))}
  </div>
);
