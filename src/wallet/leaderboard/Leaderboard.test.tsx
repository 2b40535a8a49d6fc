/*
 * Runs the leaderboard against a mocked server and reads the result as a user would: rows, own
 * rank, address and messages. It covers visitors, an account below the list, failed loads before
 * and after a good one, and rows with missing fields. Handlers added with server.use have to be in
 * place before the request they are meant for.
 */
import { screen, waitFor } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import { breaks, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { Leaderboard } from './Leaderboard';

const open = (at = '/leaderboard') => show(<Leaderboard />, { at });
const rows = () => screen.getAllByRole('listitem');
/**
 * The value stands in the element right after its label. An absent rank leaves that element empty,
 * so the result is '' and not undefined.
 */
const ownRank = () => screen.getByText('My Rank').nextSibling?.textContent;

test('a visitor sees the first fifty, and no place of their own', async () => {
  const { user, address } = open();
  await waitFor(() => expect(rows()).toHaveLength(50));
  expect(screen.queryByText('My Rank')).toBeNull();
  expect(screen.queryByText('USD')).toBeNull();

  // The choice is kept in the address, and the USD figure belongs to the earnings ranking alone.
  await user.click(screen.getByRole('button', { name: 'Earnings Ranking' }));
  expect(address()).toBe('/leaderboard?type=earnings');
  expect(await screen.findAllByText('USD')).toHaveLength(50);
});

test('who stands below the list reads no rank', async () => {
  signInAs('Theo');
  open();
  await screen.findByText('My Rank');
  expect(ownRank()).toBe('');
});

test('a ranking that cannot be loaded leaves the one before it, and says so', async () => {
  signInAs('Mira');
  server.use(breaks('/leaderboard'));
  const { user } = open();
  await screen.findByText(/^Unable to load this ranking/);
  // No earlier list exists yet, so the first failure leaves the empty state.
  screen.getByText('NoData');

  // Drops the failing handler, so the retry reaches the default ones.
  server.resetHandlers();
  await user.click(screen.getByRole('button', { name: 'Retry' }));
  await waitFor(() => expect(ownRank()).toMatch(/^#\d+$/));
  // Another ranking has its own query key and needs a new request, which fails here; the fifty
  // rows of the ranking before it must stay.
  server.use(breaks('/leaderboard'));
  await user.click(screen.getByRole('button', { name: 'Completed Tasks' }));
  await screen.findByText(/^Unable to load this ranking/);
  expect(rows()).toHaveLength(50);
});

test('medals follow the rank, and what is missing has its default', async () => {
  server.use(
    http.get('*/api/leaderboard', () =>
      HttpResponse.json({
        success: true,
        data: [{ rank: 4, userId: 9, accountType: 'agent' }, null, { rank: 1 }],
      }),
    ),
  );
  // A type without a button is still requested as it stands.
  open('/leaderboard?type=luck');
  await screen.findByText('🥇');
  // This row is first in the list but has rank 4, so it gets the number and no medal; the rest of
  // the text is made of defaults.
  expect(rows()[0]?.textContent).toMatch(/^4\?User🤖 AILevel 1 · Credit Score 500 · 0Achievementss/);
  // getByRole throws on several matches, so this also shows that the row without a userId has no
  // link.
  expect(screen.getByRole('link').getAttribute('href')).toBe('/user/9');
  // The null among the three records is dropped.
  expect(rows()).toHaveLength(2);
});
