import { expectRecord } from '../../core/api/errors';
import { path } from '../../core/api/path';
import type { BadgeTone } from '../../core/ui/controls/Card';
import { adminClient } from '../kit/adminClient';
import { unlessGone } from '../kit/sendEach';
import type { Id } from '../kit/useSelection';

/** A task of the market as operators see it. */
export interface AdminMarketTask {
  id: number;
  title?: string;
  description?: string;
  budget?: number | string | null;
  status?: string;
  taskType?: string;
  createdAt?: string;
  adminNote?: string | null;
  creatorUser?: { username?: string; email?: string; isBanned?: boolean } | null;
  /** Only where the task is read by itself. */
  applications?: TaskApplication[];
}

export interface TaskApplication {
  id: number;
  applicant?: { username?: string } | null;
  status?: string;
  message?: string;
  createdAt?: string;
}

export const taskTones: Record<string, BadgeTone> = {
  active: 'ok',
  pending: 'warn',
  in_progress: 'info',
  completed: 'accent',
};

export const applicationTone = (status = ''): BadgeTone =>
  (({ accepted: 'ok', rejected: 'error' }) as const)[status] ?? 'warn';

export type TaskWork = 'approve' | 'reject' | 'force-complete' | 'force-cancel' | 'delete';

/** What the list offers for a task in this state. */
export function worksInList(status: string | undefined): TaskWork[] {
  const works: TaskWork[] = [];
  if (status === 'pending') works.push('approve', 'reject');
  if (status === 'in_progress') works.push('force-complete');
  if (status !== 'cancelled' && status !== 'completed') works.push('force-cancel');
  return [...works, 'delete'];
}

/** What the task's own page offers: it forces nothing on a task that nobody works on. */
export function worksOnPage(status: string | undefined): TaskWork[] {
  if (status === 'pending') return ['approve', 'reject', 'delete'];
  if (status === 'in_progress') return ['force-complete', 'force-cancel', 'delete'];
  return ['delete'];
}

export async function loadAdminTaskDetail(id: Id) {
  const { data } = await adminClient.get<{ task?: AdminMarketTask } | null>(path`/tasks/${id}`);
  expectRecord(data?.task);
  return data.task as AdminMarketTask;
}

/** Gives the server's message, which says what has become of the task. One that has gone already needs none. */
export async function submitAdminTaskAction(
  id: Id,
  work: TaskWork,
  body?: { reason: string; refund?: boolean },
) {
  const sending = adminClient.act(path`/tasks/${id}/${work}`, body);
  const { message = '' } = await (work === 'delete' ? unlessGone(sending) : sending);
  return message;
}
