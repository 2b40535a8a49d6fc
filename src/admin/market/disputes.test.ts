/*
 * Checks which target statuses worksOn offers for task and hire disputes, and in which order, by
 * joining them into one string; an empty one means that nothing can be done.
 */
import { expect, test } from 'vitest';
import { type DisputeSource, worksOn } from './disputes';

const onTask = 'investigating arbitrating resolved closed';

test.each<[DisputeSource, string, string]>([
  ['task', 'opened', onTask],
  ['task', 'investigating', onTask],
  ['task', 'rejected', onTask],
  ['task', 'resolved', ''],
  ['task', 'closed', ''],
  ['hire', 'disputed', 'completed cancelled in_progress'],
  ['hire', 'in_progress', ''],
])('where the dispute of a %s that is %s can go', (source, status, next) => {
  expect(
    worksOn(source, status)
      .map((work) => work.status)
      .join(' '),
  ).toBe(next);
});
