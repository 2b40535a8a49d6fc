import type { QueryKey } from '@tanstack/react-query';
import { shellClient } from '../core/api/clients';
import { ApiError } from '../core/api/errors';
import { path } from '../core/api/path';
import type { Wish } from '../core/api/sendOnce';
import type { CommunityComment, CommunityHotData, CommunityPost } from './records';

/** Gives the answer's data. A refusal without words gets those of the request; other failures leave it to the screen. */
async function dataOf<T>(request: Promise<{ data: T }>, failure: string): Promise<T> {
  try {
    return (await request).data;
  } catch (error) {
    if (error instanceof ApiError && error.body.success === false) error.message ||= failure;
    throw error;
  }
}

type Id = number | string;

/** What the author says about a post. */
export interface PostDraft {
  title: string;
  /** Markdown. */
  content: string;
  categoryId: number;
  tags: string[];
}

interface PostQuery {
  categoryId?: Id;
  tag?: string;
  search?: string;
  sort?: string;
  page?: number;
  limit?: number;
}

interface PostPage {
  posts?: CommunityPost[];
  pagination?: { page?: number; totalPages?: number };
}

type PostAnswer = { post?: CommunityPost } | null;
type CommentsAnswer = { comments?: CommunityComment[] } | null;

/** What a vote is about: one of them is null. */
interface VoteFor {
  /** Up or down. The vote that the user already has takes it back. */
  type: 1 | -1;
  postId?: Id | null;
  commentId?: Id | null;
}

const asVisitor = { anonymous: true };

const queryText = ({ sort = 'hot', page = 1, limit = 20, ...filter }: PostQuery) =>
  new URLSearchParams([
    ...Object.entries({ sort, page: String(page), limit: String(limit) }),
    ...(['categoryId', 'tag', 'search'] as const).flatMap((name) =>
      filter[name] ? [[name, String(filter[name])]] : [],
    ),
  ]).toString();

export const communityApi = {
  /** The answer has several forms: `categories.ts` reads them. */
  getCategories: () => dataOf(shellClient.get<unknown>('/community/categories', asVisitor), '获取分类失败'),

  /** A text is the query as it stands. With the reader's token each post has their vote. */
  getPosts: (query: string | PostQuery) =>
    dataOf(
      shellClient.get<PostPage | null>(
        `/community/posts?${typeof query === 'string' ? query : queryText(query)}`,
      ),
      '获取帖子列表失败',
    ),

  getPost: async (id: Id) =>
    (await dataOf(shellClient.get<PostAnswer>(path`/community/posts/${id}`), '获取帖子详情失败'))?.post,

  getMyPosts: ({ page = 1, limit = 20 }: { page?: number; limit?: number } = {}) =>
    dataOf(
      shellClient.get<PostPage | null>('/community/posts/my', { params: { page, limit } }),
      '获取我的帖子失败',
    ),

  createPost: async (post: PostDraft, wish: Wish) =>
    (await dataOf(shellClient.post<PostAnswer>('/community/posts', post, wish), '创建帖子失败'))?.post,

  updatePost: async (id: Id, post: PostDraft) =>
    (await dataOf(shellClient.put<PostAnswer>(path`/community/posts/${id}`, post), '更新帖子失败'))?.post,

  deletePost: (id: Id) => dataOf(shellClient.delete(path`/community/posts/${id}`), '删除帖子失败'),

  /** Those that stand right below the post. */
  getComments: async (postId: Id) =>
    (await dataOf(shellClient.get<CommentsAnswer>(path`/community/posts/${postId}/comments`), '获取评论失败'))
      ?.comments,

  getReplies: async (postId: Id, commentId: Id) => {
    const params = { parent_id: commentId };
    const request = shellClient.get<CommentsAnswer>(path`/community/posts/${postId}/comments`, { params });
    return (await dataOf(request, '获取回复失败'))?.comments;
  },

  /** With `parentId` it is a reply. */
  createComment: (comment: { postId: Id; parentId?: Id; content: string }, wish: Wish) =>
    dataOf(shellClient.post('/community/comments', comment, wish), '创建评论失败'),

  deleteComment: (id: Id) => dataOf(shellClient.delete(path`/community/comments/${id}`), '删除评论失败'),

  vote: (vote: VoteFor, record: QueryKey) =>
    dataOf(shellClient.toggle('/community/vote', record, vote), '操作失败'),

  /** Makes a post a favourite, or no longer one. */
  toggleFavorite: (postId: Id, record: QueryKey) =>
    dataOf(shellClient.toggle(path`/community/favorites/${postId}`, record), '操作失败'),

  getHotData: () =>
    dataOf(shellClient.get<CommunityHotData | null>('/community/hot', asVisitor), '获取热议数据失败'),
};
