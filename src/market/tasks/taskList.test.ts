/*
 * Checks searching, filtering, sorting and counting on four small tasks. Results are compared as
 * joined ids, so their order counts too.
 */
import { expect, test } from 'vitest';
import { countTasks, findTasks, noFilter } from './taskList';

/**
 * The gaps are deliberate test data: 'c' has no budget, and 'b' and 'c' have no completed count,
 * so both sort as 0.
 */
const tasks = [
  {
    id: 'a',
    title: 'Fold  lamps',
    status: 'active',
    type: 'design',
    difficulty: 'hard',
    budget: '12.5',
    completedCount: 1,
  },
  {
    id: 'b',
    description: 'Two LAMPS',
    status: 'in_progress',
    type: 'design',
    difficulty: 'expert',
    budget: 100,
  },
  { id: 'c', status: 'expired', type: 'web', difficulty: 'easy' },
  {
    id: 'd',
    title: 'Carry',
    status: 'active',
    type: 'web',
    difficulty: 'medium',
    budget: 9,
    completedCount: 3,
  },
];

// Two spaces find only 'a', whose title contains them, so a search isn't trimmed. By completion
// the counts are 3, 1, 0 and 0, and the tied 'b' and 'c' keep their order.
test.each([
  ['', {}, 'abcd'],
  ['lamps', {}, 'ab'],
  ['  ', {}, 'a'],
  ['', { status: 'active' }, 'ad'],
  ['lamp', { status: 'active', type: 'design' }, 'a'],
  ['', { difficulty: 'easy' }, 'c'],
  ['', { sort: 'reward' }, 'badc'],
  ['', { sort: 'difficulty' }, 'cdab'],
  ['', { sort: 'completion' }, 'dabc'],
])('a search for "%s" with %o finds %s', (search, changes, found) => {
  const ids = findTasks(tasks, search, { ...noFilter, ...changes }).map(({ id }) => id);
  expect(ids.join('')).toBe(found);
});

test('a search goes past a task whose title is no text', () => {
  const odd = { id: 'odd', title: {} as string };
  expect(findTasks([odd, ...tasks], 'carry', noFilter).map(({ id }) => id)).toEqual(['d']);
});

// The expired task counts only in the total: 4 in all, 2 active, 0 matching, 1 in progress, 0
// completed.
test('the counters count every task', () => {
  expect(countTasks(tasks).map(([, count]) => count)).toEqual([4, 2, 0, 1, 0]);
});
