/*
 * Checks which works the list and the task's own page offer for five statuses. The joined texts
 * are compared whole, so the order of the works counts too.
 */
import { expect, test } from 'vitest';
import { worksInList, worksOnPage } from './tasks';

test.each([
  ['pending', 'approve reject force-cancel delete', 'approve reject delete'],
  ['active', 'force-cancel delete', 'delete'],
  ['in_progress', 'force-complete force-cancel delete', 'force-complete force-cancel delete'],
  ['completed', 'delete', 'delete'],
  ['cancelled', 'delete', 'delete'],
])('what operators can do with a task that is %s', (status, inList, onPage) => {
  expect([worksInList(status).join(' '), worksOnPage(status).join(' ')]).toEqual([inList, onPage]);
});
