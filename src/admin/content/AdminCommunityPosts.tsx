/*
 * Lists forum posts with a search and a status filter, and offers pinning, viewing and deleting
 * for each row. `useAdminList` owns the filters and the rows; the filter bar changes the former,
 * and `CommunityList` draws the latter. Every action that changes a post names `list.key` as what
 * to reload, so the row shows what the server holds and not a local guess.
 */
import type { CommunityPost } from '../../community/records';
import { logFailure } from '../../core/api/logFailure';
import { path } from '../../core/api/path';
import { Badge, type BadgeTone } from '../../core/ui/controls/Card';
import { formatDay } from '../../core/ui/texts/dates';
import { ActionButton } from '../kit/ActionButton';
import { AdminPage } from '../kit/AdminPage';
import { FilterBar } from '../kit/FilterBar';
import { labelIn } from '../kit/labelIn';
import { RowLink } from '../kit/RowButton';
import { useAdminList } from '../kit/useAdminList';
import { CommunityList, Facts } from './CommunityList';
import { communityAdminApi, failed } from './communityAdminApi';

/**
 * A hidden post has no entry here, so its tone is undefined and `Badge` falls back on its own.
 */
const tones: Record<string, BadgeTone> = { active: 'ok', deleted: 'error' };

/**
 * Likes are shown as a balance: 7 up and 3 down read 4, and 2 up and 5 down read -3. Missing
 * numbers count as 0, while an author or category without a name reads as unknown.
 */
const factsOf = (post: CommunityPost) => [
  `作者: ${post.author?.username || '未知'}`,
  `分类: ${post.category?.name || '未知'}`,
  `评论: ${post.commentCount ?? 0}`,
  `点赞: ${(post.upvotes ?? 0) - (post.downvotes ?? 0)}`,
  `浏览: ${post.viewCount ?? 0}`,
  formatDay(post.createdAt),
];

/** The newest posts of the forum: to pin, to look at, to delete. */
export function AdminCommunityPosts() {
  // The keys of `filters` must match the names of the fields in the `FilterBar` below. Their
  // values here are what the page opens with.
  const list = useAdminList({
    // The rows come bare from `getPosts`, so they are wrapped in `data`, the shape the list
    // expects of an answer.
    load: async (query) => ({
      data: await communityAdminApi.getPosts(query).catch(logFailure('加载帖子失败:')),
    }),
    read: (rows) => ({ rows }),
    filters: { search: '', status: 'all' },
  });

  // The search is `held` and waits for the button, while the status applies as soon as it is
  // chosen. For each post the child function returns a pair: first the content, then the buttons.
  // The first button pins or unpins by `isPinned` as it was last loaded, so its label and its
  // request agree.
  return (
    <AdminPage title="帖子管理" line="管理和审核社区帖子">
      <FilterBar
        list={list}
        fields={[
          { name: 'search', label: '搜索帖子标题或内容...', held: true },
          {
            name: 'status',
            label: '状态',
            options: { all: '全部状态', active: '正常', deleted: '已删除', hidden: '已隐藏' },
          },
        ]}
        button="搜索"
      />
      <CommunityList list={list} empty="暂无帖子">
        {(post: CommunityPost) => [
          <>
            <h2 className="flex flex-wrap items-center gap-2 text-[15px]">
              {post.isPinned && '📌 '}
              {post.title}
              <Badge tone={tones[post.status ?? '']}>
                {labelIn({ active: '正常', deleted: '已删除' }, post.status)}
              </Badge>
            </h2>
            <p className="line-clamp-2 text-kv-body">{post.content}</p>
            <Facts of={factsOf(post)} />
          </>,
          <>
            <ActionButton
              inRow
              work={() =>
                post.isPinned ? communityAdminApi.unpinPost(post.id) : communityAdminApi.pinPost(post.id)
              }
              failure={failed('操作')}
              reloads={[list.key]}
            >
              {post.isPinned ? '取消置顶' : '置顶'}
            </ActionButton>
            <RowLink
              to={path`/community/post/${post.id}`}
              target="_blank"
              rel="noopener noreferrer"
              title="查看详情"
            >
              查看
            </RowLink>
            <ActionButton
              inRow
              variant="danger-outline"
              ask="确定要删除这个帖子吗？"
              work={() => communityAdminApi.deletePost(post.id)}
              failure={failed('删除')}
              reloads={[list.key]}
            >
              删除
            </ActionButton>
          </>,
        ]}
      </CommunityList>
    </AdminPage>
  );
}
