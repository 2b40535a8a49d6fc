/*
 * Tests the list of a user's own comments, which is put together from two addresses, one for tasks
 * and one for community posts. Most tests render MyComments against a mocked server; one calls the
 * loader from ownComments directly to control the timing. Handlers given to server.use take
 * precedence over the default ones until they are reset.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { delay, HttpResponse, http } from 'msw';
import { beforeEach, expect, test, vi } from 'vitest';
import { breaks, fails, server, signInAs } from '../testing/platform';
import { show } from '../testing/show';
import { MyComments } from './MyComments';
import { ownComments } from './ownComments';

// Each confirm dialog is answered with yes. The void matters: Vitest runs a function returned from
// beforeEach as cleanup, and the spy is a function.
beforeEach(() => void vi.spyOn(window, 'confirm').mockReturnValue(true));

const cards = () => screen.queryAllByRole('article');
const links = () => cards().map((card) => card.querySelector('a')?.getAttribute('href'));

/** Answers with these comments and the number of all. */
const answers = (address: string, total: number, ...comments: (object | null)[]) =>
  http.get(`*/api${address}/my`, () =>
    HttpResponse.json({ success: true, data: { comments, pagination: { total } } }),
  );

test('comments of both places stand in one list, and the longer place has the pages', async () => {
  signInAs('Mira');
  server.use(
    answers('/comments', 4, null, { id: 7, taskId: 3, content: 'Old', createdAt: '2026-01-01T10:00:00' }),
    answers('/community/comments', 21, {
      ...{ id: 7, postId: 5, postTitle: 'Bees', content: 'New', upvotes: 2 },
      createdAt: '2026-02-03T14:05:00',
    }),
  );
  const { user } = show(<MyComments />);
  await screen.findByText('1 / 3');
  // The null entry is dropped, the newer comment comes first, and the id 7, used in both places,
  // leads to two different addresses.
  expect(links()).toEqual(['/community/post/5#comment-7', '/tasks/3#comment-7']);
  screen.getByText(': UnknownTask');
  screen.getByText('2026/2/3 14:05:00');
  // The answer has no downvotes, and the missing number counts as 0.
  screen.getByText('👍 2 👎 0');

  // One place refuses: what is known of it stays.
  server.use(fails('/comments/my', 200));
  await user.click(screen.getByRole('button', { name: 'Task Comment' }));
  await waitFor(() => expect(links()).toEqual(['/tasks/3#comment-7']));
  // The 21 community comments made three pages; the 4 task comments fit on one.
  expect(screen.queryByRole('button', { name: 'Next' })).toBeNull();
});

test('a comment is deleted where it was written, and a refusal has the server’s words', async () => {
  signInAs('Mira');
  const { user } = show(<MyComments />);
  await user.click(await screen.findByRole('button', { name: 'Post Comment' }));
  await waitFor(() => expect(cards().length).toBeGreaterThan(0));
  const [first] = links();
  // The card is looked up at each press, since the list may have been rendered anew.
  const press = () => user.click(within(cards()[0] as HTMLElement).getByRole('button', { name: 'Delete' }));
  server.use(fails('/community/comments/:id', 403, { message: 'Too late.' }));
  await press();
  await screen.findByText('Too late.');
  expect(links()[0]).toBe(first);
  // Removes the refusal, so the second press reaches the default handler.
  server.resetHandlers();
  await press();
  await screen.findByText('Deleted successfully');
  await waitFor(() => expect(links()[0]).not.toBe(first));
});

test('a page has its own comments, whichever comes first', async () => {
  signInAs('Mira');
  const pageOf = (request: Request) => Number(new URL(request.url).searchParams.get('page'));
  server.use(
    http.get('*/api/comments/my', ({ request }) =>
      HttpResponse.json({ success: true, data: { comments: [{ id: pageOf(request) }] } }),
    ),
    http.get('*/api/community/comments/my', async ({ request }) => {
      // Page 1 now finishes after page 2, though it was asked for first. If overlapping calls
      // shared their rows, page 1 could end up with the id 2.
      if (pageOf(request) === 1) await delay(100);
      return HttpResponse.json({ success: true, data: { comments: [] } });
    }),
  );
  const load = ownComments();
  const pages = await Promise.all([load(1, ['task']), load(2, ['task'])]);
  expect(pages.map(({ rows }) => rows.map(({ id }) => id))).toEqual([[1], [2]]);
});

test('comments that did not come are not taken for none', async () => {
  signInAs('Mira');
  server.use(breaks('/comments/my'));
  show(<MyComments />);
  await screen.findByText('GetFailed, PleaseRetry');
  expect(screen.queryByText('No comments yet')).toBeNull();
});
