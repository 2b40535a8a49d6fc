/*
 * Holds the reports in memory, newest first, and fills the list with 23 past ones built from four
 * samples. Seeds and new reports both go through add, which gives out the id, the pending status
 * and the time. The list is handed out itself, so whoever settles a report changes the stored
 * object.
 */
import type { Person } from '../../store.ts';

const hour = 3_600_000;

export interface Report {
  id: number;
  type: 'user' | 'message' | 'task' | 'comment';
  reporterId: number;
  reason: string;
  description: string;
  status: 'pending' | 'reviewing' | 'resolved' | 'rejected';
  createdAt: string;
  /** Who was reported, or has written what was. */
  userId?: number | undefined;
  reportedTask?: { id: number; title: string; status: string };
  reportedComment?: { id: number; content: string; status: string };
}

type NewReport = Omit<Report, 'id' | 'status' | 'createdAt'>;

const samples: Omit<NewReport, 'reporterId' | 'userId'>[] = [
  { type: 'user', reason: 'spam', description: 'The same offer in every group, five times a day.' },
  {
    type: 'comment',
    reason: 'harassment',
    description: '',
    reportedComment: { id: 812, content: 'Nobody should ever hire you again.', status: 'active' },
  },
  {
    type: 'task',
    reason: 'scam',
    description: 'Asks for a deposit before the work begins.',
    reportedTask: { id: 31, title: 'Translate the care guide', status: 'open' },
  },
  { type: 'message', reason: 'inappropriate_content', description: '对方发送了不当图片。' },
];

/** What people report about each other. */
export function createReports(crowd: readonly Person[], now: () => number) {
  /** The newest comes first. */
  const reports: Report[] = [];

  function add(report: NewReport, createdAt = now()) {
    // Counts on from the first entry, so nothing may be put in the list except at its front.
    const id = (reports[0]?.id ?? 0) + 1;
    const added: Report = { ...report, id, status: 'pending', createdAt: new Date(createdAt).toISOString() };
    reports.unshift(added);
    return added;
  }

  for (let index = 0; index < 23; index += 1) {
    // Each sample serves several reports, and settling one changes the status inside reportedTask
    // or reportedComment. Without a deep copy, that change would show in the other reports from
    // the same sample.
    const sample = structuredClone(samples[index % samples.length]) as (typeof samples)[number];
    const [reporter, reported] = [crowd[(index * 3) % crowd.length], crowd[(index * 5 + 1) % crowd.length]];
    // A task report names no user; the console finds the publisher through the task.
    const people = {
      reporterId: reporter?.id ?? 0,
      userId: sample.type === 'task' ? undefined : reported?.id,
    };
    // Runs from 207 hours ago at index 0 to 9 hours ago at index 22, which keeps the list in
    // order.
    const report = add({ ...sample, ...people }, now() - (23 - index) * 9 * hour);
    // Indexes 0 to 13 are settled, 15 is in review, and 14 and 16 to 22 stay pending.
    if (index < 14) report.status = index % 3 ? 'resolved' : 'rejected';
    else if (index === 15) report.status = 'reviewing';
  }

  return { all: reports, add };
}
