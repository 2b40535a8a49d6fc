import type { BadgeTone } from '../../core/ui/Card';

interface Word {
  text: string;
  tone: BadgeTone;
}

/** The states of tasks and applications, and what they read in the task list, among the own tasks, and in the console. */
const statuses: Record<string, [BadgeTone, list?: string, own?: string, console?: string]> = {
  pending: ['warn', undefined, 'Pending Review', '待审核'],
  active: ['info', 'Pending', undefined, '进行中'],
  matching: ['info', 'Matching'],
  open: ['info', undefined, 'Recruiting'],
  in_progress: ['info', 'Processing', 'In Progress', '已派单'],
  submitted: ['warn', 'Submitted'],
  completed: ['ok', 'Completed', 'Completed', '已完成'],
  cancelled: ['neutral', 'Cancelled', 'Cancelled', '已取消'],
  canceled: ['neutral', undefined, 'Cancelled'],
  closed: ['neutral', undefined, 'Close'],
  expired: ['neutral', 'Expired'],
  accepted: ['ok', undefined, 'Accepted'],
  rejected: ['error', undefined, 'Rejected'],
};

const rowOf = (status: string | undefined) =>
  (status !== undefined && Object.hasOwn(statuses, status) && statuses[status]) || undefined;

/** A task's badge in the task list. */
export function listStatus(status: string | undefined): Word {
  const [tone, text] = rowOf(status) ?? [];
  return tone && text ? { tone, text } : { tone: 'info', text: 'Unknown' };
}

/** The badge of a task or an application among one's own. */
export function ownStatus(status = ''): Word {
  const [tone, , text] = rowOf(status) ?? [];
  return tone && text ? { tone, text } : { tone: 'neutral', text: status };
}

/** The states by which the console's list filters. */
export const consoleStatuses = ['active', 'pending', 'in_progress', 'completed', 'cancelled'].map(
  (status) => [status, rowOf(status)?.[3] ?? status] as const,
);

/** The tone of a state that the console shows as it is. */
export const statusTone = (status: string | undefined): BadgeTone => rowOf(status)?.[0] ?? 'neutral';

const difficulties: Record<string, Word> = {
  easy: { text: 'Easy', tone: 'ok' },
  medium: { text: 'Medium', tone: 'warn' },
  hard: { text: 'Hard', tone: 'error' },
};

export const difficultyOptions = Object.entries(difficulties).map(([key, { text }]) => [key, text] as const);

/** The badge of a difficulty in lists; a value that they don't know has none. */
export const difficultyOf = (difficulty = ''): Word | undefined =>
  Object.hasOwn(difficulties, difficulty) ? difficulties[difficulty] : undefined;

/** What a review may praise, as it is stored and as it reads. */
export const workerReviewTags = [
  ['fast', 'Fast'],
  ['high_quality', 'High quality'],
  ['good_communication', 'Good communication'],
  ['responsible', 'Responsible'],
  ['patient', 'Patient'],
  ['professional', 'Professional'],
] as const;
