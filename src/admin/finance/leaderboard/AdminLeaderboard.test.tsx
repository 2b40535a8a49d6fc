/*
 * Renders the leaderboard in the console against a mocked endpoint and switches it through three
 * periods. The mock answers each period differently: the rows in order, the rows reversed after a
 * delay, and a failure. This checks the podium, the table and the requests in one run.
 */
import { screen, waitFor } from '@testing-library/react';
import { delay, HttpResponse, http } from 'msw';
import { expect, test, vi } from 'vitest';
import { server } from '../../../testing/platform';
import { showInConsole } from '../../../testing/showInConsole';
import { AdminLeaderboard } from './AdminLeaderboard';

/**
 * The balances cover both ways to the available amount. Id 7 has the string '0.00', which is
 * truthy and is shown as US$0. Id 8 has the number 0, so 50 - 20 = 30 is shown instead.
 */
const people = [
  { id: 7, username: 'Ada', balance: '1234.5', available: '0.00', locked: 34.5 },
  { id: 8, username: '', balance: 50, available: 0, locked: 20, totalDeposits: 2.3456 },
  { id: 9, username: 'Fei', balance: 50, available: 0, locked: 50, totalEarnings: null },
];

/**
 * 'balance' is also a column heading, so the selector keeps to list items.
 */
const podium = () =>
  screen.queryAllByText('balance', { selector: 'li *' }).map((line) => line.closest('li')?.textContent);

test('the first three stand on a podium, once the answer for the chosen period is there', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const periods: string[] = [];
  server.use(
    http.get('*/api/admin/credits/leaderboard', async ({ request }) => {
      const { search } = new URL(request.url);
      periods.push(search);
      if (search.includes('week')) return HttpResponse.json({ success: false });
      // The delay leaves time to see the podium empty while the request is under way.
      if (search.includes('today')) await delay(100);
      // Reversed, id 9 comes first and so stands in the middle, at index 1.
      const leaderboard = search.includes('today') ? people.toReversed() : people;
      return HttpResponse.json({ success: true, data: { leaderboard } });
    }),
  );
  const { user } = showInConsole(<AdminLeaderboard />, '/admin/credits/leaderboard');
  await screen.findByText('👑');
  expect(podium()).toEqual(['🥈用户8US$50balance', '👑AdaUS$1,234.5balance', '🥉FeiUS$50balance']);
  // The link text of the last column is cut off to keep the expected rows short.
  const rows = () => screen.getAllByRole('row').map((row) => row.textContent?.replace('查看详情', ''));
  expect(rows().slice(1)).toEqual([
    '1AdaUS$1,234.5US$0US$34.5US$0US$0',
    '2用户8US$50US$30US$20US$2.346US$0',
    '3FeiUS$50US$0US$50US$0US$0',
  ]);

  await user.click(screen.getByText('今日'));
  expect(podium()).toEqual([]);
  await waitFor(() => expect(podium()[1]).toContain('Fei'));
  await user.click(screen.getByText('本周'));
  await screen.findByText('加载失败');
  expect(podium()).toEqual([]);
  // Each period is requested exactly once, the failing one included.
  expect(periods).toEqual(['all', 'today', 'week'].map((period) => `?period=${period}&limit=100`));
});
