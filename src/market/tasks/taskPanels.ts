/*
 * Works out which panels a task's page shows to one viewer. The state of the task and the viewer's
 * relation to it are first reduced to booleans, then one rule for each key combines them, and the
 * keys whose rule holds come back as a list. Nothing is fetched or stored, so the outcome depends
 * on the two arguments alone.
 */
import type { MarketTask, TaskApplication } from './records';

export type PanelKey =
  | 'history'
  | 'applied'
  | 'applications'
  | 'matching'
  | 'work'
  | 'inProgress'
  | 'review'
  | 'processing'
  | 'awaiting'
  | 'rejected'
  | 'completed'
  | 'delivered'
  | 'apply'
  | 'closed'
  | 'open';

/** Who applied; older records have the id under another name. */
export const applicantOf = ({ applicantId, worker }: TaskApplication) => applicantId ?? worker;

/**
 * The default stands in for a missing history only; null would throw at the filter.
 */
export const pendingIn = ({ assignmentHistory = [] }: MarketTask) =>
  assignmentHistory.filter(({ status }) => status === 'pending');

/** The panels of a task's page for somebody with this id, in their order; the empty text is a guest. */
export function taskPanels(task: MarketTask, viewer: string): PanelKey[] {
  const { status, latestDeliverable, assignmentHistory = [], deliverables = [], dispute } = task;
  // The guest has to be ruled out first: a task without an assignee also becomes '' here and would
  // otherwise match.
  const isViewer = (id: unknown) => viewer !== '' && String(id ?? '') === viewer;
  const isPublisher = isViewer(task.creator);
  const isWorker = isViewer(task.assignedTo);
  const own = assignmentHistory.filter((application) => isViewer(applicantOf(application)));
  // An application counts whatever its status, so somebody who was rejected isn't offered 'apply'
  // again.
  const isOutside = !isPublisher && own.length === 0;
  const hasPending = pendingIn(task).length > 0;
  const isOpen = status === 'active' || status === 'matching';
  const isAtWork = status === 'in_progress';
  const isSubmitted = status === 'submitted';
  const wasRejected = latestDeliverable?.status === 'rejected';

  // The Record type demands a rule for each key, and the order of the entries is the order of the
  // panels.
  const rules: Record<PanelKey, boolean> = {
    history: (isPublisher || isWorker) && (deliverables.length > 0 || dispute !== undefined),
    applied: own.some((application) => application.status === 'pending'),
    applications: isPublisher && hasPending,
    matching: isOutside && hasPending,
    work: isWorker && isAtWork && !wasRejected,
    inProgress: isPublisher && isAtWork,
    review: isPublisher && isSubmitted && latestDeliverable !== undefined,
    processing: isOutside && (isAtWork || isSubmitted),
    awaiting: isWorker && isSubmitted && latestDeliverable?.status === 'submitted',
    rejected: isWorker && isAtWork && wasRejected,
    completed: status === 'completed',
    delivered: isPublisher && isSubmitted,
    apply: viewer !== '' && isOutside && isOpen,
    closed: status === 'cancelled',
    open: isPublisher && isOpen && !hasPending,
  };
  // For the publisher of a submitted task with one deliverable and no pending application this
  // gives history, review, delivered.
  return (Object.keys(rules) as PanelKey[]).filter((key) => rules[key]);
}
