/*
 * Checks which panels each kind of visitor sees, and in which order, as a task moves from open to
 * its end. Small builders add applications, a worker and a deliverable step by step, and a table
 * pairs each resulting task with the expected panels.
 */
import { expect, test } from 'vitest';
import type { MarketTask } from './records';
import { taskPanels } from './taskPanels';

/**
 * Viewers' ids are texts, with an empty one for the guest, while the tasks below mix numbers and
 * texts. The expectations thus hold only if ids are compared regardless of type.
 */
const [guest, outsider, applicant, refused, worker, publisher] = ['', '9', '3', '4', '5', '1'];
const people = { guest, outsider, applicant, refused, worker, publisher };

/**
 * `more` is spread last, so a history given there replaces the default one entirely.
 */
const task = (status: string, more: Partial<MarketTask> = {}): MarketTask => ({
  id: 1,
  status,
  creator: 1,
  assignmentHistory: [{ id: 12, worker: '4', status: 'rejected' }],
  ...more,
});

/**
 * Repeats the refused application for that reason, next to a pending one.
 */
const waiting: Partial<MarketTask> = {
  assignmentHistory: [
    { id: 11, applicantId: 3, status: 'pending' },
    { id: 12, worker: '4', status: 'rejected' },
  ],
};
/**
 * Adds the accepted worker and leaves application 11 pending, so a late applicant is covered too.
 */
const atWork: Partial<MarketTask> = {
  assignedTo: 5,
  assignmentHistory: [...(waiting.assignmentHistory ?? []), { id: 13, applicantId: 5, status: 'accepted' }],
};
/**
 * The same deliverable stands in the list and as the latest, so their statuses can't disagree.
 */
const delivered = (status: string): Partial<MarketTask> => {
  const deliverable = { id: 21, status };
  return { ...atWork, deliverables: [deliverable], latestDeliverable: deliverable };
};

/** For each person who sees anything, the panels in their order. */
const cases: [what: string, task: MarketTask, shown: Partial<Record<keyof typeof people, string>>][] = [
  ['open', task('active'), { outsider: 'apply', applicant: 'apply', worker: 'apply', publisher: 'open' }],
  [
    'open, with an application',
    task('matching', waiting),
    {
      guest: 'matching',
      outsider: 'matching apply',
      applicant: 'applied',
      worker: 'matching apply',
      publisher: 'applications',
    },
  ],
  [
    'in progress, while another application waits',
    task('in_progress', atWork),
    {
      guest: 'matching processing',
      outsider: 'matching processing',
      applicant: 'applied',
      worker: 'work',
      publisher: 'applications inProgress',
    },
  ],
  [
    'submitted',
    task('submitted', delivered('submitted')),
    {
      guest: 'matching processing',
      outsider: 'matching processing',
      applicant: 'applied',
      worker: 'history awaiting',
      publisher: 'history applications review delivered',
    },
  ],
  [
    'in progress after a rejection, and to be cancelled',
    task('in_progress', { ...delivered('rejected'), cancellation_info: { type: 'apply_cancellation' } }),
    {
      guest: 'matching processing',
      outsider: 'matching processing',
      applicant: 'applied',
      worker: 'history rejected',
      publisher: 'history applications inProgress',
    },
  ],
  [
    'completed',
    task('completed', { assignedTo: '5', assignmentHistory: undefined }),
    Object.fromEntries(Object.keys(people).map((who) => [who, 'completed'])),
  ],
  ['cancelled', task('cancelled'), Object.fromEntries(Object.keys(people).map((who) => [who, 'closed']))],
  ['expired', task('expired'), {}],
];

test.each(cases)('a task that is %s', (_, task, shown) => {
  const seen = Object.entries(people).map(([who, id]) => [who, taskPanels(task, id).join(' ')]);
  // People who see nothing are dropped before comparing. Leaving someone out of a case therefore
  // asserts that they see no panel: `{}` for the expired task means nobody does.
  expect(Object.fromEntries(seen.filter(([, panels]) => panels))).toEqual(shown);
});
