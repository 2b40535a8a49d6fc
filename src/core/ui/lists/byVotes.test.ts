/*
 * Sorts one list that holds ties, a missing count and missing times.
 */
import { expect, test } from 'vitest';
import { byVotes } from './byVotes';

test('the most voted come first, then the newest; without votes or a time one is last', () => {
  const comments = [
    { id: 1, likes: 2, createdAt: '2026-03-02T09:00:00Z' },
    { id: 2 },
    { id: 3, likes: 5 },
    { id: 4, likes: 2, createdAt: '2026-03-03T09:00:00Z' },
    { id: 5, createdAt: '2026-03-01T09:00:00Z' },
    { id: 6, likes: 2 },
  ];
  // Ids 4, 1 and 6 tie at 2 likes and 6 has no time; 5 and 2 tie at 0.
  expect([...comments].sort(byVotes('likes')).map(({ id }) => id)).toEqual([3, 4, 1, 6, 5, 2]);
});
