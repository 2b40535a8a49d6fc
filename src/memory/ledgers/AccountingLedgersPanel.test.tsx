/*
 * Drives the ledgers panel through its buttons, fields and messages, with the server's answers
 * mocked. The helpers open a ledger and correct one cell of a row; the tests build on them for
 * write-backs, refused edits, paging and a failing summary, while the last one enables accounting.
 * Timers are faked, so a test moves the clock itself instead of waiting for a write-back. A
 * handler added with server.use stays in force until resetHandlers, which lets a request fail
 * first and succeed on the next try.
 */
import { act, screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { breaks, fails, server } from '../../testing/platform';
import { showInChat } from '../../testing/showInChat';
import { AccountingLedgersPanel } from './AccountingLedgersPanel';

// With shouldAdvanceTime the faked clock also moves along with real time. Without it, the polling
// of findBy and waitFor could hang on timers that nobody advances.
beforeEach(() => void vi.useFakeTimers({ shouldAdvanceTime: true }));
afterEach(() => void vi.useRealTimers());

/**
 * The async variant lets promises settle between timers, and act applies the state updates they
 * cause before the next check. pass(6) moves the clock by 6000 ms.
 */
const pass = (seconds: number) => act(() => vi.advanceTimersByTimeAsync(seconds * 1000));

const address = '/private-agent-channels/11/accounting';
/**
 * getByRole throws unless exactly one button matches, so a bare call such as press(/^Waiting/,
 * row) is an assertion that the button is there.
 */
const press = (name: string | RegExp, where?: HTMLElement) =>
  (where ? within(where) : screen).getByRole('button', { name });
/**
 * Waits for the text, then returns the table row around it, so that a search for a button like
 * Edit, which other rows have too, can be limited to this row.
 */
const rowOf = async (text: string) => (await screen.findByText(text)).closest('tr') as HTMLElement;

async function open(ledger: RegExp) {
  const { user } = showInChat(<AccountingLedgersPanel />);
  await user.click(await screen.findByRole('button', { name: ledger }));
  return user;
}

/**
 * Ends once Save was pressed, which doesn't mean that the edit was taken; the caller checks what
 * came of it.
 */
async function correct(user: Awaited<ReturnType<typeof open>>, row: string, column: string, text: string) {
  await user.click(press('Edit', await rowOf(row)));
  const field = screen.getByRole('textbox', { name: column });
  await user.clear(field);
  await user.type(field, text);
  await user.click(press('Save'));
}

test('a corrected row is written back, ends in a conflict, or is given up on', async () => {
  const user = await open(/^Subscriptions/);
  await correct(user, 'Beekeepers’ letter', 'amount', '42');
  press(/^Waiting/, await rowOf('Beekeepers’ letter'));
  await correct(user, 'Drawing program', 'amount', '25');
  await pass(6);
  await within(await rowOf('Beekeepers’ letter')).findByText('42');
  await within(await rowOf('Drawing program')).findByRole('button', { name: 'row_hash_not_found' });

  await correct(user, 'Photo archive', 'amount', '8');
  // The row is looked up once and kept, since the checks below follow the same element through its
  // states. It still waits after 26 seconds, is reported as late after 6 more, and waits again
  // once a recheck was asked for.
  const unanswered = await rowOf('Photo archive');
  await pass(26);
  press(/^Waiting/, unanswered);
  await pass(6);
  await user.click(press(/^Sync timeout/, unanswered));
  press(/^Waiting/, unanswered);
});

test('an edit that is refused stays open until it was taken', async () => {
  const user = await open(/^Financial/);
  server.use(fails(`${address}/entries/:entry`, 409, { message: 'The file is locked.' }));
  await correct(user, 'Three arc lamps, Atelier Sol', 'title', 'Four arc lamps');
  await screen.findByText('Edit failed: The file is locked.');
  // With unsaved changes the dialog can be left by its buttons only, so Escape must keep the typed
  // text.
  await user.keyboard('{Escape}');
  expect(screen.getByRole('textbox', { name: 'title' })).toHaveProperty('value', 'Four arc lamps');

  server.resetHandlers();
  await user.click(press('Save'));
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  press(/^Waiting/, await rowOf('Three arc lamps, Atelier Sol'));
});

test('a page that fails leaves the one before it, and each ledger opens where it was left', async () => {
  const user = await open(/^Financial/);
  await screen.findByText('1 / 3 · 121 Entries');
  server.use(breaks(`${address}/entries`));
  await user.click(press('Next'));
  await screen.findByText('Loading failed. Previous page retained.');
  await rowOf('Three arc lamps, Atelier Sol');
  server.resetHandlers();
  await user.click(press('Retry'));
  await screen.findByText('2 / 3 · 121 Entries');

  await user.click(press(/^hives/));
  await rowOf('Took eleven jars');
  expect(screen.queryByText(/121 Entries/)).toBeNull();
  await user.click(press(/^Financial/));
  await screen.findByText('2 / 3 · 121 Entries');

  // Meanwhile most of it was deleted.
  server.use(
    http.get(`*/api${address}/entries`, ({ request }) => {
      // Page index 2 is asked for while a total of 1 leaves a single page, so the reader stands
      // past the end. Previous then has to lead to index 0, where the remaining row is, and not to
      // the empty index 1.
      const isFirst = new URL(request.url).searchParams.get('offset') === '0';
      return HttpResponse.json({
        entries: isFirst ? [{ id: 1, fields: { title: 'Left over' } }] : [],
        total: 1,
      });
    }),
  );
  await user.click(press('Next'));
  await screen.findByText('Records changed; return to previous page · 1 Entries');
  await user.click(press('Previous'));
  await rowOf('Left over');
});

test('a summary that fails later leaves the ledgers that are known', async () => {
  const user = await open(/^Subscriptions/);
  await correct(user, 'Beekeepers’ letter', 'amount', '42');
  // This answer has status 200, yet the panel is expected to report a failed load and to keep
  // listing the ledgers it had read before.
  server.use(
    http.get(`*/api${address}/entries/summary`, () =>
      HttpResponse.json({ ledgerGroups: [], total: 0, warning: 'asleep' }),
    ),
  );
  await pass(6);
  await screen.findByText('observer_entries_unavailable');
  press('Financial (121)');
  server.resetHandlers();
  await user.click(press('Retry'));
  await waitFor(() => expect(screen.queryByText('observer_entries_unavailable')).toBeNull());
});

test('accounting that can’t be enabled says why, and the ledgers follow when it is', async () => {
  server.use(http.get(`*/api${address}/status`, () => HttpResponse.json({ success: true, enabled: false })));
  const { user } = showInChat(<AccountingLedgersPanel />);
  const enable = await screen.findByRole('button', { name: 'Enable Accounting' });
  server.use(fails(`${address}/enable`, 503, { code: 'agent_offline' }));
  await user.click(enable);
  await screen.findByText('Enable failed (agent_offline). Please try again.');
  server.resetHandlers();
  await user.click(enable);
  await screen.findByText('Accounting is already enabled.');
  await screen.findByText('Entries 129 total');
});
