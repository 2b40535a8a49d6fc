/*
 * Describes forum posts as the console receives them, names and colours their states, and loads a
 * single post.
 */
import { expectRecord } from '../../core/api/errors';
import { path } from '../../core/api/path';
import type { BadgeTone } from '../../core/ui/controls/Card';
import { adminClient } from '../kit/adminClient';
import type { Id } from '../kit/useSelection';

interface Author {
  username?: string;
}

/** A post of the forum as operators review it. */
export interface ModeratedPost {
  id: number;
  title?: string;
  content?: string;
  status?: string;
  author?: Author | null;
  upvotes?: number;
  downvotes?: number;
  commentCount?: number;
  createdAt?: string;
  /** Only where the post is read by itself. */
  comments?: { id: number; author?: Author | null; content?: string }[];
}

export interface PostPage {
  posts?: ModeratedPost[];
  pagination?: { total?: number };
  stats?: { total?: number; approved?: number; pending?: number; rejected?: number };
}

export const postLabels = { approved: '已发布', pending: '待审核', rejected: '已拒绝' };

/**
 * Typed by any string, unlike `postLabels`, so a status straight from the server can be looked up;
 * one that is not listed gives no tone.
 */
export const postTones: Record<string, BadgeTone> = { approved: 'ok', pending: 'warn', rejected: 'error' };

/**
 * `?.` hands `undefined` to `expectRecord` when the body is empty. The return reads `data.post`
 * without it and so relies on that check having stopped a missing post.
 */
export async function loadPost(id: Id) {
  const { data } = await adminClient.get<{ post: ModeratedPost }>(path`/posts/${id}`);
  expectRecord(data?.post);
  return data.post;
}
