/*
 * Checks what the weekly overview of space 11 says for a full, a missing and a failed answer. The
 * handler is installed before the component is drawn, because drawing starts the request.
 */
import { screen } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import { fails, server } from '../../testing/platform';
import { showInChat } from '../../testing/showInChat';
import { NewcomerOverview } from './NewcomerOverview';

/**
 * Has neither highlights nor key decisions, so their headings must stay away even when the report
 * itself is shown.
 */
const week = { weekStart: '2026-03-02', weekEnd: '2026-03-08', content: 'Twelve lamps are packed.' };

// A context without a summary and no context at all are different cases with different words.
test.each([
  [{ weeklySummary: week }, '2026-03-02 ~ 2026-03-08'],
  [{ weeklySummary: null }, 'No weekly report'],
  [null, 'No data'],
])('%j reads "%s"', async (data, text) => {
  server.use(
    http.get('*/api/team-memories/11/context-for-newcomer', () => HttpResponse.json({ success: true, data })),
  );
  showInChat(<NewcomerOverview />);
  await screen.findByText(text);
  expect(screen.queryByText(/Highlights|Key Decisions/)).toBeNull();
});

test('a summary that failed to load can be loaded again', async () => {
  server.use(fails('/team-memories/11/context-for-newcomer', 500));
  const { user } = showInChat(<NewcomerOverview />);
  // The same words also stand for an empty answer; the Retry button is what marks the failure.
  await screen.findByText('No data');
  server.resetHandlers();
  await user.click(screen.getByRole('button', { name: 'Retry' }));
  // The title has a sign before these words, so an exact match would not find it.
  await screen.findByText('Weekly Summary', { exact: false });
  screen.getByText('Highlights');
});
