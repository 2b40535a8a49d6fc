/*
 * Tests the page of received reviews, which joins two server lists, one for tasks and one for
 * hires. The first two tests go through the rendered page, the last calls the merging and counting
 * functions directly.
 */
import { screen } from '@testing-library/react';
import { HttpResponse, http as msw } from 'msw';
import { expect, test } from 'vitest';
import { breaks, server, signInAs } from '../../../testing/platform';
import { show } from '../../../testing/show';
import { MyReceivedReviews } from './MyReceivedReviews';
import { merged, statsOf } from './receivedReviews';

/**
 * Answers one of the two review lists for the worker with id 1, the id under which the page must
 * ask for the signed-in user.
 */
const answers = (kind: string, reviews: unknown) =>
  msw.get(`*/api/${kind}/worker/1`, () => HttpResponse.json({ success: true, data: { reviews } }));

/**
 * Pads the day to two digits, so 5 gives 2026-12-05T10:00:00Z, a valid timestamp.
 */
const day = (day: number) => `2026-12-${String(day).padStart(2, '0')}T10:00:00Z`;

test('reviews of tasks and hires stand in one list with pages, and the figures count all of them', async () => {
  signInAs('Mira');
  server.use(
    answers('worker-reviews', [
      { id: 1, rating: 1, createdAt: day(1), comment: 'The oldest one', task: null, tags: null },
      {
        id: 2,
        rating: 5,
        createdAt: day(20),
        task: { id: 31, title: 'Care guide' },
        tags: ['patient', 'odd'],
      },
    ]),
    answers(
      'skill-hire-reviews',
      Array.from({ length: 9 }, (_, place) => ({
        ...{ id: place + 1, skillHireId: 40 + place, rating: 4, created_at: day(place + 5) },
      })),
    ),
  );
  const { user } = show(<MyReceivedReviews />);
  await screen.findByText('Page 1 / 2 of');
  // Eleven reviews add up to 1 + 5 + 9 × 4 = 42, and 42 / 11 rounds to 3.8.
  screen.getByText('3.8');
  // A known tag is shown by its label, an unknown one as it came.
  screen.getByText('patience');
  screen.getByText('odd');
  expect(screen.getByRole('link', { name: '📋 Care guide' }).getAttribute('href')).toBe('/tasks/31');
  screen.getByRole('link', { name: '💼 SkillsHiredOrder #48' });
  // Ten reviews fit on a page, so the oldest of the eleven is left for the second.
  expect(screen.queryByText('The oldest one')).toBeNull();
  await user.click(screen.getByRole('button', { name: 'Next' }));
  screen.getByText('The oldest one');
  // Unchanged on page two: the average covers the whole list and not just the visible rows.
  screen.getByText('3.8');
});

test('half of the reviews is no list', async () => {
  signInAs('Mira');
  // Only the hire reviews break; the task reviews alone must not produce a summary.
  server.use(breaks('/skill-hire-reviews/worker/1'));
  const { user } = show(<MyReceivedReviews />);
  await screen.findByText('Your reviews could not be loaded.');
  expect(screen.queryByText('Average Rating')).toBeNull();
  // Brings back the default handlers, so that the retry can succeed.
  server.resetHandlers();
  await user.click(screen.getByRole('button', { name: 'Retry' }));
  await screen.findByText('Average Rating');
});

test('of the same time the task comes first; odd ratings count in no row', () => {
  const reviews = merged(
    [{ id: 1, rating: 5, createdAt: day(3) }],
    [
      { id: 2, rating: 4, created_at: day(3) },
      { id: 3, rating: '4.5', createdAt: day(4) },
    ],
  );
  // The newest comes first, and the tie on day 3 goes to the task review. The dates are read from
  // both createdAt and created_at.
  expect(reviews.map(({ id }) => id)).toEqual([3, 1, 2]);
  // The string '4.5' counts in the average, (5 + 4 + 4.5) / 3 = 4.5, and in the total, but belongs
  // to no whole-star row.
  expect(statsOf(reviews)).toEqual({ total: 3, average: '4.5', counts: [0, 0, 0, 1, 1] });
  expect(statsOf([]).average).toBe('0');
});
