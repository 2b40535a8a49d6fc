/*
 * Runs the announcements page against a mocked server, covering order, filters, and failure with
 * retry. Each test publishes a site document, renders the page and compares the level-two
 * headings, which carry the titles in the order shown.
 */
import { screen, waitFor } from '@testing-library/react';
import { http } from 'msw';
import { expect, test } from 'vitest';
import { breaks, platform, server, signInAs } from '../testing/platform';
import { show } from '../testing/show';
import { AnnouncementsPage } from './AnnouncementsPage';

/**
 * A string is published untouched, so a test can supply content that isn't JSON; anything else is
 * serialised first.
 */
const publish = (content: unknown) =>
  platform.siteDocuments.publish('announcements', {
    title: 'Announcements',
    content: typeof content === 'string' ? content : JSON.stringify(content),
  });
const titles = () => screen.queryAllByRole('heading', { level: 2 }).map((heading) => heading.textContent);

test('pinned announcements come first, then the newest, and filters work together', async () => {
  signInAs('Mira');
  // Starts as a string rather than null, so the check for null below passes only if a request
  // really came in and carried no Authorization header, although a user is signed in.
  let token: string | null = 'none asked';
  // The handler returns nothing, so msw passes the request on to the next handler that matches;
  // this one only listens.
  server.use(
    http.get('*/api/documents/announcements', ({ request }) => {
      token = request.headers.get('Authorization');
    }),
  );
  publish([
    { title: 'Old and pinned', date: '2026-03-01', pinned: true, category: 'News', views: 1234 },
    null,
    { title: 'New', date: '2026-03-05', category: 'News', content: 'secret' },
    { title: 'Undated', excerpt: 'a NEW lamp', category: 'Tips' },
    { title: 'Pinned', date: '2026-03-03', pinned: true, category: 'Tips' },
  ]);
  const { user } = show(<AnnouncementsPage />);
  await screen.findByText('Undated');
  expect(token).toBeNull();
  // The pinned entries lead, March 3 before March 1. An entry without a date counts as time 0 and
  // so ends up last, and the null entry is left out.
  expect(titles()).toEqual(['Pinned', 'Old and pinned', 'New', 'Undated']);
  screen.getByText('Mar 5, 2026');
  screen.getByText('1,234 views');

  const search = screen.getByLabelText('Search announcements');
  // 'New' matches by its title and 'Undated' by the excerpt 'a NEW lamp'. 'Old and pinned' shows
  // that the category isn't searched, as its 'News' would match too.
  await user.type(search, 'new');
  expect(titles()).toEqual(['New', 'Undated']);
  await user.click(screen.getByRole('button', { name: 'Tips' }));
  expect(titles()).toEqual(['Undated']);
  // 'Undated' isn't pinned, so the three filters together leave nothing. Clearing the search keeps
  // the other two, which only 'Pinned' passes.
  await user.click(screen.getByLabelText('Show pinned only'));
  screen.getByText('No announcements found');
  await user.click(screen.getByRole('button', { name: 'Clear search' }));
  expect(titles()).toEqual(['Pinned']);
});

test('a document that can’t be read is told, and read again with a press', async () => {
  server.use(breaks('/documents/announcements'));
  const { user } = show(<AnnouncementsPage />);
  await screen.findByText(/^Unable to load/);
  expect(titles()).toEqual(['Loading...']);

  // Takes away the failing handler. The text published next isn't JSON, so the first retry still
  // ends in the error.
  server.resetHandlers();
  publish('# News');
  await user.click(screen.getByRole('button', { name: 'Retry' }));
  await screen.findByText(/^Unable to load/);

  publish([{ title: 'Here we are' }]);
  await user.click(screen.getByRole('button', { name: 'Retry' }));
  await waitFor(() => expect(titles()).toEqual(['Here we are']));
});
