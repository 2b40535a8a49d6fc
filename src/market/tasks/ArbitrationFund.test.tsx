/*
 * Tests the fund page against mocked answers: once with incomplete and mixed data, to pin down how
 * figures and movements are written, and once with one failing request, to show that the page then
 * holds back its figures until a retry succeeds.
 */
import { screen } from '@testing-library/react';
import { HttpResponse, http as msw } from 'msw';
import { expect, test } from 'vitest';
import { fails, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { ArbitrationFund } from './ArbitrationFund';

const answers = (part: string, data: unknown) =>
  msw.get(`*/api/arbitration-fund/${part}`, () => HttpResponse.json({ success: true, data }));

test('the fund shows its figures and movements as they are known', async () => {
  signInAs('Mira');
  server.use(
    answers('status', { name: '', totalBalance: '4929.6754', availableBalance: null }),
    answers('stats', { totalIncome: 5014.5, disputeCount: 3 }),
    answers('logs', {
      list: [
        { id: 1, amount: '12.50', description: 'Fees' },
        { id: 2, amount: 0, type: 'penalty' },
        { id: 3, amount: -24, type: 'payout' },
      ],
    }),
  );
  show(<ArbitrationFund />);
  await screen.findByRole('heading', { name: 'PlatformArbitration Fund' });
  const figures = screen.getAllByRole('definition').map(({ textContent }) => textContent);
  // Four figures of the fund, then three statistics. 4929.6754 is cut to three decimals, and a
  // null or absent amount reads 0.
  expect(figures).toEqual(['4,929.675', '0', '0', '0', '5,014.5', '0', '3']);
  const rows = screen.getAllByRole('listitem').map(({ textContent }) => textContent);
  // Movements print the amount as it came, so "12.50" keeps its last zero. A plus is added above 0
  // only, and a row without a description falls back to its type.
  expect(rows).toEqual(['Fees+12.50', 'penalty0', 'payout-24']);
});

test('without one of its parts the fund says that it could not be loaded, and shows no zeros', async () => {
  signInAs('Mira');
  server.use(fails('/arbitration-fund/logs', 500));
  const { user } = show(<ArbitrationFund />);
  await screen.findByText('The fund could not be loaded.');
  expect(screen.queryByText('0')).toBeNull();
  // Takes back the failing answer, so that the retry meets the platform's usual ones, in which the
  // fund has a name of its own.
  server.resetHandlers();
  await user.click(screen.getByRole('button', { name: 'Retry' }));
  await screen.findByRole('heading', { name: 'Kovalo Arbitration Fund' });
});
