/*
 * Drives the whole page through its controls against a mocked server and checks both the requests
 * sent and the rows shown. `open` signs in, renders and waits, and the readers `rows` and `figure`
 * then look at the current page. Handlers added inside a test only watch, delay or fail a request;
 * where they return nothing, the request goes on to the handlers set up before them.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { delay, http } from 'msw';
import { expect, test } from 'vitest';
import { fails, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { Transactions } from './Transactions';

async function open() {
  signInAs('Mira');
  const { user } = show(<Transactions />, { at: '/transactions' });
  // The heading is rendered only once the list, totals and balance have each been fetched, so a
  // test may count rows straight after this.
  await screen.findByRole('heading', { name: 'Transactions' });
  return user;
}
/**
 * The first row is the header. `getAllByRole` throws when it finds none, so rows that are still
 * loading need `waitFor`.
 */
const rows = () => screen.getAllByRole('row').slice(1);
/**
 * The selector is needed because the heading has the word "Transactions" too.
 */
const figure = (label: string) => screen.getByText(label, { selector: 'dt' }).nextSibling?.textContent;

test('more pages continue what was selected, and what is typed counts from the next choice on', async () => {
  const asked: URLSearchParams[] = [];
  server.use(
    http.get('*/api/transactions', ({ request }) => {
      asked.push(new URL(request.url).searchParams);
    }),
  );
  const user = await open();
  const last = () => Object.fromEntries(asked.at(-1) ?? []);
  const days = () => (Date.parse(last().endDate ?? '') - Date.parse(last().startDate ?? '')) / 86_400_000;
  // No answer has told the server's time yet: by a slow clock, what has just been paid would be missing.
  expect(days()).toBe(31);

  await user.type(screen.getByLabelText('Search transactions'), 'renewal');
  // Typing alone sends nothing: the only request is still that of the opening.
  expect(asked).toHaveLength(1);
  await user.selectOptions(screen.getByLabelText('Time range'), 'Last year');
  await waitFor(() => expect(rows()).toHaveLength(6));
  expect(last()).toMatchObject({ page: '1', limit: '10', search: 'renewal' });
  // An answer has come by now, so the server's time is known and the extra day is gone: 365, not
  // 366.
  expect(days()).toBe(365);

  await user.clear(screen.getByLabelText('Search transactions'));
  await user.keyboard('{Enter}');
  await user.click(await screen.findByRole('button', { name: 'Load more (10 shown)' }));
  await screen.findByRole('button', { name: 'Load more (20 shown)' });
  expect(rows()).toHaveLength(20);
  expect(figure('Transactions')).toBe('20');
  // Equality covers `startDate` and `endDate` as well: page 2 must reuse the period of page 1, or
  // rows could shift between the pages.
  expect(last()).toEqual({ ...Object.fromEntries(asked.at(-2) ?? []), page: '2' });
});

test('the newest selection wins, and one that fails leaves the rows', async () => {
  const user = await open();
  const before = rows().length;
  let answer = () => {};
  server.use(
    http.get('*/api/transactions', async ({ request }) => {
      if (!request.url.includes('type=refund')) return;
      // Holds back the refund answer until the test calls `answer`, by which time a newer
      // selection is on screen.
      await new Promise<void>((resolve) => {
        answer = resolve;
      });
    }),
  );
  const type = screen.getByLabelText('Type');
  await user.selectOptions(type, 'Refund');
  await user.selectOptions(type, 'Task income');
  await screen.findByText('Light plan for a small shop');
  answer();
  // Gives the late answer time to arrive; without the pause the next check would pass before it
  // could do harm.
  await delay(50);
  screen.getByText('Light plan for a small shop');
  await user.selectOptions(type, 'All types');
  await waitFor(() => expect(rows()).toHaveLength(before));

  server.use(fails('/transactions', 200));
  await user.selectOptions(type, 'Penalty');
  await screen.findByText(/^Unable to load your transactions/);
  expect(rows()).toHaveLength(before);
  // Takes the failing handler away, so that Retry gets a real answer, here an empty one.
  server.resetHandlers();
  await user.click(screen.getByRole('button', { name: 'Retry' }));
  await screen.findByText('No transactions found');
  expect(figure('Current balance')).toBe(platform.wallets.balanceOf(1).balance.toFixed(2));
});

test('the details of a transaction name who took part', async () => {
  const user = await open();
  await user.selectOptions(screen.getByLabelText('Time range'), 'All time');
  await user.selectOptions(screen.getByLabelText('Type'), 'Task income');
  const row = (await screen.findByText('Photographs of beehives')).closest('tr') as HTMLElement;
  await user.click(within(row).getByRole('button', { name: 'Details' }));
  const dialog = within(screen.getByRole('dialog', { name: 'Transaction details' }));
  // Awaited, as a name that must be looked up comes after the dialog has opened.
  await dialog.findByText('Jun (2)');
  dialog.getByText('Me');
  dialog.getByText('task #284');
  await user.click(dialog.getAllByRole('button', { name: 'Close' })[0] as HTMLElement);
  expect(screen.queryByRole('dialog')).toBeNull();
});
