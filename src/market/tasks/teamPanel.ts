import type { TeamContext } from '../team/teamContext';
import type { MarketTask, TaskDeliverable } from './records';

/** What the chat space of a task shows of it. */
export interface TaskContext extends TeamContext {
  taskId?: MarketTask['id'];
  taskTitle?: string;
  taskStatus?: string;
  taskBudget?: MarketTask['budget'];
  taskDeadline?: string;
  taskDescription?: string;
  /** "task": the platform made the space. */
  teamSource?: string;
  publisher?: { username?: string };
  worker?: { username?: string };
  deliverables?: TaskDeliverable[];
  /** "publisher" or "worker"; anybody else only reads along. */
  currentUserRole?: string;
  isMember?: boolean;
}

interface NextStep {
  /** What the others do first. */
  text?: string;
  /** What leads to the task's page, where it is done. */
  links?: string[];
}

const steps: Record<string, NextStep> = {
  'worker in_progress': { links: ['📤 Submit Deliverable'] },
  'worker submitted': { text: 'Waiting for Publisher to Accept' },
  'publisher in_progress': {
    text: 'Waiting for Worker to Submit Deliverable',
    links: ['🔍 ViewTask Details'],
  },
  'publisher submitted': { links: ['✅ Accept Deliverable', '❌ Reject Deliverable'] },
  'publisher completed': { text: '✅ Task completed' },
};

/** What a member of the space can do about the task now, if there is anything to say. */
export function nextStep({ isMember, currentUserRole = '', taskStatus }: TaskContext): NextStep | undefined {
  if (!isMember) return undefined;
  if (!['publisher', 'worker'].includes(currentUserRole)) {
    return { text: 'Only Publisher and Worker can take actions' };
  }
  return steps[`${currentUserRole} ${taskStatus}`];
}

const MAX_LENGTH = 200;

/** The beginning of a long description. */
export function excerpt(text: string) {
  const signs = [...text];
  return signs.length > MAX_LENGTH ? `${signs.slice(0, MAX_LENGTH).join('')}...` : text;
}
