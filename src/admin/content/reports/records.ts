import type { BadgeTone } from '../../../core/ui/controls/Card';

/** What somebody has reported about a user, or about something that a user made. */
export interface AdminReport {
  id: number;
  type: string;
  reporter?: { username?: string } | null;
  reason?: string;
  description?: string | null;
  status: string;
  createdAt?: string;
  /** Who was reported, or has written what was. */
  reportedUser?: { username?: string; email?: string; status?: string } | null;
  reportedTask?: { id: number; title?: string; status?: string } | null;
  reportedComment?: { id: number; content?: string; status?: string } | null;
}

/** The tones of the states that reports and reported people have. */
export const statusTones: Record<string, BadgeTone | undefined> = {
  pending: 'warn',
  rejected: 'error',
  banned: 'error',
  active: 'ok',
};

const actions = {
  ban_user: '封禁用户',
  delete_content: '删除内容',
  warn: '发送警告',
  ignore: '忽略',
};

export type ReportAction = keyof typeof actions;

export const labelOfAction = (action: ReportAction) => actions[action];

/** What can be done about a report that waits. */
export const actionsFor = ({ reportedUser }: AdminReport) =>
  (Object.keys(actions) as ReportAction[]).filter((action) => action !== 'delete_content' || !!reportedUser);
