/*
 * Shows the signed-in user's posts, ten to a page, with links to read and edit them and a button
 * to delete them. The page hands a single tab description to RecordTabs, which gets from it the
 * loader, the card for a row and the texts for an empty list and a failed load. Loading and
 * drawing meet only in that description, so the card must cope with whatever fields the loader
 * lets through.
 */
import { path } from '../core/api/path';
import { readList, withoutNulls } from '../core/records';
import { buttonClasses } from '../core/ui/controls/Button';
import { Badge } from '../core/ui/controls/Card';
import { EmptyState } from '../core/ui/controls/EmptyState';
import { PageMain } from '../core/ui/controls/PageMain';
import { ScreenLink } from '../core/ui/controls/ScreenLink';
import { RecordCard } from '../core/ui/lists/RecordCard';
import { type RecordTab, RecordTabs } from '../core/ui/lists/RecordTabs';
import { formatDay } from '../core/ui/texts/dates';
import { startOf } from '../core/ui/texts/wording';
import { communityApi } from './communityApi';
import { DeleteOwn } from './DeleteOwn';
import type { CommunityPost } from './records';

/** What the badge says; a draft has none. */
const states: Record<string, string> = { published: 'Posts', draft: '' };

const posts: RecordTab<CommunityPost> = {
  key: 'posts',
  label: 'MyPosts',
  // Null rows are dropped after the server has counted them, so a page can show fewer than ten
  // cards. An answer without pagination counts as a single page.
  async load(page) {
    const data = await communityApi.getMyPosts({ page, limit: 10 });
    return {
      rows: withoutNulls(readList<CommunityPost>(data?.posts)),
      pages: data?.pagination?.totalPages ?? 1,
    };
  },
  card: (post) => <OwnPost post={post} />,
  empty: (
    <EmptyState
      sign="📝"
      title="No Posts"
      description="CommunityPostsYoufirstPosts"
      action={
        <ScreenLink to="/community" className={buttonClasses()}>
          Community →
        </ScreenLink>
      }
    />
  ),
  failure: 'Failed to get, please retry',
};

/** What the user wrote in the forum. */
export const MyPosts = () => (
  <PageMain lang="en" className="flex flex-col gap-5">
    <header className="flex flex-wrap items-start justify-between gap-4">
      <div>
        <h1>MyPosts</h1>
        <p className="mt-1 text-kv-muted">ManageYouPostsCommunityPosts</p>
      </div>
      <ScreenLink to="/community/create" className={buttonClasses()}>
        PostsPosts
      </ScreenLink>
    </header>
    <RecordTabs grid arrows tabs={[posts]} />
  </PageMain>
);

function OwnPost({ post }: { post: CommunityPost }) {
  // These defaults stand in for undefined only: a null content reaches startOf as null.
  const { id, title, content = '', category, status = '' } = post;
  // `??` keeps the empty text of a draft, where `||` would fall back to the word "draft". A status
  // not listed, such as "hidden", is shown as it came, and a missing one gives no badge.
  const state = states[status] ?? status;
  return (
    <RecordCard
      to={path`/community/post/${id}`}
      title={title || 'No title'}
      subtitle={category && `${category.icon ?? ''} ${category.name ?? ''}`}
      badges={state && <Badge tone={status === 'published' ? 'ok' : 'neutral'}>{state}</Badge>}
      text={`${startOf(content, 150)}...`}
      lines={3}
      facts={[
        `💬 ${post.commentCount ?? 0}`,
        `❤️ ${post.favoriteCount ?? 0}`,
        `👁️ ${post.viewCount ?? 0}`,
        `Postsat ${formatDay(post.createdAt, 'zh')}`,
      ]}
      actions={
        <>
          <ScreenLink to={path`/community/post/${id}/edit`} className={buttonClasses('outline', 'sm')}>
            Edit
          </ScreenLink>
          <DeleteOwn
            noun="post"
            work={() => communityApi.deletePost(id)}
            failure="Delete failed, please retry"
          />
        </>
      }
    />
  );
}
