/*
 * Draws a panel of the forum's hot posts, latest posts and hot tags, which any page can place
 * beside its own content. The outer component asks whether the forum's screen exists and only then
 * mounts the part that loads the lists with one shared hook. That part shows the lists, a skeleton
 * or a failure with a retry. Each list is left out when empty, and the closing lines depend on
 * whether there are posts at all.
 */
import type { ReactNode } from 'react';
import { path } from '../core/api/path';
import { drawEach } from '../core/ui/controls/Boundary';
import { ScreenLink } from '../core/ui/controls/ScreenLink';
import { useHasScreen } from '../core/ui/controls/screens';
import { LoadFailure } from '../core/ui/loading/LoadFailure';
import { formatDay } from '../core/ui/texts/dates';
import { type HotTopicLists, useHotTopics } from './hotTopics';

/** What the forum talks about, beside other pages. It is there as soon as the forum is. */
export function CommunityHotTopics() {
  // The loading hook sits in a component of its own because hooks cannot be called conditionally:
  // without the screen, HotTopics is not mounted and its hook does not run.
  return useHasScreen()('/community') ? <HotTopics /> : null;
}

function HotTopics() {
  const { data, isFetching, refetch } = useHotTopics('[CommunityHotTopics] Failed to fetch hot topics data:');
  // Data comes before both other states, so lists already there stay while they are fetched again
  // or when that fails. A retry without data sets isFetching, which swaps the failure for the
  // skeleton.
  return (
    <section aria-labelledby="hot-topics" className="flex flex-col gap-5 rounded-3xl bg-kv-soft p-5">
      <h2 id="hot-topics" className="text-base">
        🔥 Community Hot Topics
      </h2>
      {data && <Topics {...data} />}
      {!data && isFetching && (
        <div role="status" aria-label="Loading..." className="flex flex-col gap-3">
          {['w-full', 'w-4/5', 'w-3/5'].map((width) => (
            <div key={width} className={`h-4 animate-pulse rounded-full bg-kv-chip-hover ${width}`} />
          ))}
        </div>
      )}
      {!data && !isFetching && (
        <LoadFailure language="en" onRetry={refetch}>
          The hot topics could not be loaded.
        </LoadFailure>
      )}
    </section>
  );
}

function Topics({ hotPosts, latestPosts, hotTags }: HotTopicLists) {
  // Tags do not count here. With tags but no posts, the tags are drawn and the invitation to write
  // the first thread still follows them.
  const hasPosts = hotPosts.length > 0 || latestPosts.length > 0;
  return (
    <>
      {hotPosts.length > 0 && (
        <Part icon="📈" title="Today's Hot">
          {drawEach(hotPosts, ({ id, title, upvotes = 0, commentCount = 0 }) => (
            <PostLink key={id} id={id} title={title}>
              <span className="mr-2">👍 {upvotes}</span> 💬 {commentCount}
            </PostLink>
          ))}
        </Part>
      )}
      {latestPosts.length > 0 && (
        <Part icon="🆕" title="Latest Posts">
          {drawEach(latestPosts, ({ id, title, createdAt }) => (
            <PostLink key={id} id={id} title={title}>
              ⏰ {formatDay(createdAt, 'zh')}
            </PostLink>
          ))}
        </Part>
      )}
      {hotTags.length > 0 && (
        <Part icon="🏷️" title="Hot Tags" className="flex flex-wrap gap-2">
          {hotTags.map(({ tag }) => (
            <li key={tag} className="max-w-full">
              <ScreenLink
                to={`/community?tag=${encodeURIComponent(tag)}`}
                className="block truncate rounded-full bg-white px-3 py-1.5 text-[13px] hover:bg-kv-chip"
              >
                #{tag}
              </ScreenLink>
            </li>
          ))}
        </Part>
      )}
      {!hasPosts && (
        <div className="text-sm text-kv-muted">
          <p>No content in community yet</p>
          <ScreenLink to="/community/create" className="mt-1 inline-block text-kv-ink underline">
            Post the first thread
          </ScreenLink>
        </div>
      )}
      {hasPosts && (
        <ScreenLink to="/community" className="w-fit text-sm font-medium hover:underline">
          View More →
        </ScreenLink>
      )}
    </>
  );
}

interface PartProps {
  icon: string;
  title: string;
  /**
   * Replaces the default classes of the list instead of adding to them. The tags rely on this:
   * they wrap in rows, which the default column would prevent.
   */
  className?: string;
  children: ReactNode;
}

const Part = ({ icon, title, className = 'flex flex-col gap-1', children }: PartProps) => (
  <div>
    <h3 className="mb-2 text-sm">
      <span aria-hidden="true">{icon}</span> {title}
    </h3>
    <ul className={className}>{children}</ul>
  </div>
);

/**
 * The path tag builds the address from an id that may be a number or a string. What is passed as
 * children becomes the muted line below the title.
 */
const PostLink = ({ id, title, children }: { id: string | number; title?: string; children: ReactNode }) => (
  <li>
    <ScreenLink
      to={path`/community/post/${id}`}
      className="-mx-2 block rounded-xl px-2 py-1.5 text-sm hover:bg-kv-chip"
    >
      <span className="line-clamp-2 wrap-anywhere">{title}</span>
      <span className="text-[13px] text-kv-muted">{children}</span>
    </ScreenLink>
  </li>
);
