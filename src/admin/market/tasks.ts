import { statusOf } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { unlessFoundDone } from '../../core/api/queries';
import { isRecord } from '../../core/records';
import type { BadgeTone } from '../../core/ui/Card';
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
  if (!isRecord(data?.task)) throw new Error('The answer holds no task.');
  return data.task as AdminMarketTask;
}

/** The states that a decision leads to. */
const outcomes: Record<Exclude<TaskWork, 'delete'>, string[]> = {
  approve: ['active'],
  reject: ['cancelled', 'rejected'],
  'force-complete': ['completed'],
  'force-cancel': ['cancelled'],
};

async function isDone(id: Id, work: TaskWork) {
  try {
    const { status = '' } = await loadAdminTaskDetail(id);
    return work !== 'delete' && outcomes[work].includes(status);
  } catch (error) {
    return work === 'delete' && statusOf(error) === 404;
  }
}

/** Gives the server's message, which says what has become of the task, or words for it where the answer got lost. */
export async function submitAdminTaskAction(
  id: Id,
  work: TaskWork,
  body?: { reason: string; refund?: boolean },
) {
  const sending = adminClient.post(path`/tasks/${id}/${work}`, body);
  const answer = await unlessFoundDone(work === 'delete' ? unlessGone(sending) : sending, () =>
    isDone(id, work),
  );
  return answer?.message || '操作成功';
}
