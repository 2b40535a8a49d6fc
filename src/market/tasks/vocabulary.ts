import type { BadgeTone } from '../../core/ui/controls/Card';

interface Word {
  text: string;
  tone: BadgeTone;
}

/** The states of tasks and applications, and what they read in the task list, among the own tasks, and beside the chat. */
const statuses: Record<string, [BadgeTone, list?: string, own?: string, chat?: string]> = {
  pending: ['warn', undefined, 'Pending Review'],
  active: ['info', 'Pending', undefined, 'Recruiting'],
  matching: ['info', 'Matching', undefined, 'Matching'],
  open: ['info', undefined, 'Recruiting'],
  in_progress: ['info', 'Processing', 'In Progress', 'In Progress'],
  submitted: ['warn', 'Submitted', undefined, 'Submitted'],
  completed: ['ok', 'Completed', 'Completed', 'Completed'],
  cancelled: ['neutral', 'Cancelled', 'Cancelled', 'Cancelled'],
  canceled: ['neutral', undefined, 'Cancelled'],
  closed: ['neutral', undefined, 'Close'],
  expired: ['neutral', 'Expired', undefined, 'Expired'],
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

const statusIn =
  (column: 2 | 3) =>
  (status = ''): Word => {
    const row = rowOf(status);
    const text = row?.[column];
    return row && text ? { tone: row[0], text } : { tone: 'neutral', text: status };
  };

/** The badge of a task or an application among one's own. */
export const ownStatus = statusIn(2);

/** A task's badge beside the chat of those who work on it. */
export const chatStatus = statusIn(3);

const deliverableStatuses: Record<string, Word> = {
  submitted: { text: 'Pending Acceptance', tone: 'warn' },
  accepted: { text: 'Accepted', tone: 'ok' },
  rejected: { text: 'Rejected', tone: 'error' },
};

/** The badge of something that was delivered. */
export const deliverableStatus = (status = ''): Word =>
  (Object.hasOwn(deliverableStatuses, status) && deliverableStatuses[status]) || {
    text: status,
    tone: 'neutral',
  };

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
