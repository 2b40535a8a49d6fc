import type { BadgeTone } from '../../core/ui/controls/Card';

/** A comment on a task of the market or on a post of the forum, as operators review it. */
export interface ModeratedComment {
  id: number;
  content?: string | null;
  status?: string;
  user?: { id?: number; username?: string } | null;
  taskId?: number;
  task?: { title?: string } | null;
  postId?: number;
  likes?: number;
  upvotes?: number;
  downvotes?: number;
  createdAt?: string;
}

export interface CommentPage {
  comments?: ModeratedComment[];
  stats?: { total?: number; pending?: number; approved?: number; rejected?: number };
}

export const commentLabels = {
  pending: '待审核',
  approved: '已批准',
  rejected: '已拒绝',
  deleted: '已删除',
};

export const commentTones: Record<string, BadgeTone> = { pending: 'warn', approved: 'ok', rejected: 'error' };

/** Only comments on tasks call them likes. */
export const likesOf = ({ likes, upvotes }: ModeratedComment) => likes ?? upvotes ?? 0;
