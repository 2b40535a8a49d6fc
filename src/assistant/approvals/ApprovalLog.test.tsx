/*
 * Reads the approval history as the user sees it: its filters, its refresh, and the difference
 * between a history that is empty and one that failed to load. The four entries at the start come
 * from the test platform.
 */
import { screen, waitFor } from '@testing-library/react';
import { expect, test } from 'vitest';
import { fails, platform, server } from '../../testing/platform';
import { showInChat } from '../../testing/showInChat';
import { ApprovalLog } from './ApprovalLog';

/**
 * `textContent` joins the parts of an entry without spaces, hence “Auto-blockedChange” in the
 * pattern below.
 */
const entries = () => screen.queryAllByRole('listitem').map(({ textContent }) => textContent);

test('the history tells who decided what, the guardian included', async () => {
  const { user } = showInChat(<ApprovalLog />);
  await waitFor(() => expect(entries()).toHaveLength(4));
  await user.click(screen.getByRole('button', { name: 'Auto-blocked' }));
  expect(entries()).toEqual([
    expect.stringMatching(/^Auto-blockedChange a web page.*Payments are never made/),
  ]);
  await user.click(screen.getByRole('button', { name: 'Waiting' }));
  screen.getByText('No matching activity records yet.');
  platform.approvals.ask(11, { tool: 'cron', action: 'add', summary: '' });
  await user.click(screen.getByRole('button', { name: 'Refresh' }));
  // The filter outlasts the refresh: one waiting entry is listed, not all five.
  await waitFor(() => expect(entries()).toHaveLength(1));
});

test('a history that could not be read is not shown as an empty one', async () => {
  server.use(fails('/personal-ai/11/approvals', 500));
  const { user } = showInChat(<ApprovalLog />);
  await screen.findByText('Could not read the approval history.');
  server.resetHandlers();
  // The notice for an empty list must not stand beside the error.
  expect(screen.queryByText('No matching activity records yet.')).toBeNull();
  await user.click(screen.getByRole('button', { name: 'Retry' }));
  await waitFor(() => expect(entries()).toHaveLength(4));
});
