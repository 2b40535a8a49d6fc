/*
 * Gathers the requests of the forum's administration: its counts, posts, categories and reports.
 * Reading goes through `read`, which adds the common prefix, and each method then picks its list
 * out of the body. Changes go straight to the admin client. The exported `categories` query is
 * shared with the creation of a category, which reads the list afresh.
 */
import type { CommunityCategory, CommunityPost } from '../../community/records';
import { reason } from '../../core/api/errors';
import { logFailure } from '../../core/api/logFailure';
import { path } from '../../core/api/path';
import { readNow } from '../../core/api/queries';
import { readList } from '../../core/records';
import { adminClient } from '../kit/adminClient';

export interface CommunityStats {
  totalPosts?: number;
  totalComments?: number;
  pendingReports?: number;
  todayPosts?: number;
}

/** Somebody complains about a post or a comment. */
export interface CommunityReport {
  id: number;
  reportType?: string;
  reason?: string;
  reporter?: { username?: string } | null;
  targetType?: string;
  targetId?: number;
  status?: string;
  rejectReason?: string;
  createdAt?: string;
}

/**
 * All four fields must be given, even those that a stored category may lack. The id is no part of
 * a draft.
 */
type CategoryDraft = Required<Pick<CommunityCategory, 'name' | 'icon' | 'description' | 'sortOrder'>>;

/** The fields of these answers stand at the top of the body, or the body is the list. */
const read = <Body>(address: string, params?: object) =>
  adminClient.get<unknown, Body>(`/community/${address}`, { params });

/** The forum's administration. */
export const communityAdminApi = {
  getStats: () => read<CommunityStats>('stats'),

  getPosts: async ({ search = '', status = 'all' }) => {
    // 'all' is turned into no value here, whereas `getReports` below sends the word itself.
    const chosen = status === 'all' ? undefined : status;
    return (await read<{ posts?: CommunityPost[] }>('posts', { search, status: chosen, limit: 50 })).posts;
  },
  pinPost: (id: CommunityPost['id']) => adminClient.act(path`/community/posts/${id}/pin`),
  // Pinning and unpinning use the same address; the method tells them apart.
  unpinPost: (id: CommunityPost['id']) => adminClient.delete(path`/community/posts/${id}/pin`),
  deletePost: (id: CommunityPost['id']) => adminClient.delete(path`/community/posts/${id}`),

  // The body itself is the list here, not a field of it as with posts and reports.
  getCategories: async () => readList<CommunityCategory>(await read('categories')),
  createCategory: (draft: CategoryDraft) =>
    adminClient.post('/community/categories', draft, {
      name: draft.name,
      // Reads the current categories and labels them as icon and name. Without an icon the label
      // keeps its leading space: 'Care' becomes ' Care'. `categories` is declared further down,
      // which works because this function runs only after the module has loaded.
      newest: async () => (await readNow(categories)).map(({ icon = '', name }) => `${icon} ${name}`),
    }),
  updateCategory: (id: number, draft: CategoryDraft) =>
    adminClient.put(path`/community/categories/${id}`, draft),
  deleteCategory: (id: number) => adminClient.delete(path`/community/categories/${id}`),

  getReports: async ({ status = 'all' }) =>
    (await read<{ reports?: CommunityReport[] }>('reports', { status, limit: 100 })).reports,
  approveReport: (id: number) => adminClient.act(path`/community/reports/${id}/approve`),
  // The explanation travels in the body as `reason`.
  rejectReport: (id: number, why: string) =>
    adminClient.act(path`/community/reports/${id}/reject`, { reason: why }),
};

/**
 * Key and function stay together so that its users share one cache entry. Another function under
 * the same key would mix up their data.
 */
export const categories = {
  queryKey: ['console community categories'],
  queryFn: () => communityAdminApi.getCategories().catch(logFailure('加载分类失败:')),
};

/** "删除失败: " with the server's words. */
export const failed = (work: string) => (error: unknown) => `${work}失败: ${reason(error, '未知错误')}`;
