/*
 * Runs the list of the user's own posts against the simulated platform. The first test pages to a
 * lone last post, refuses and then confirms its deletion, and checks list and focus afterwards.
 * The second makes the load fail, then lets Retry read an answer full of gaps.
 */
import { screen, waitFor } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test, vi } from 'vitest';
import { breaks, platform, server, signInAs } from '../testing/platform';
import { show } from '../testing/show';
import { MyPosts } from './MyPosts';

const cards = () => screen.queryAllByRole('article');

test('whoever deletes the last post of a page reads the one before', async () => {
  // The first question is answered with no and later ones with yes, so the same button is tried
  // both ways.
  const confirm = vi.spyOn(window, 'confirm').mockReturnValueOnce(false).mockReturnValue(true);
  const { id } = signInAs('Mira');
  const own = platform.community.posts.filter(({ userId }) => userId === id);
  // Eleven posts stay: ten fill the first page, one is left for the second.
  for (const post of own.slice(11)) post.status = 'deleted';
  const { user } = show(<MyPosts />);
  await waitFor(() => expect(cards()).toHaveLength(10));
  await user.click(screen.getByRole('button', { name: 'Next' }));
  await waitFor(() => expect(cards()).toHaveLength(1));

  await user.click(screen.getByRole('button', { name: 'Delete' }));
  expect(confirm).toHaveBeenCalledWith('Are you sure you want to delete this post?');
  expect(own[0]?.status).not.toBe('deleted');
  await user.click(screen.getByRole('button', { name: 'Delete' }));
  await screen.findByText('Deleted successfully');
  await waitFor(() => expect(cards()).toHaveLength(10));
  expect(own[0]?.status).toBe('deleted');
  // Tab has to land inside a card, so the focus was not lost with the deleted one.
  await user.tab();
  expect(cards()).toContain(document.activeElement?.closest('article'));
  expect(screen.queryByText('No Posts')).toBeNull();
});

test('posts show whatever is missing in them, and a failed load is no empty list', async () => {
  signInAs('Mira');
  server.use(breaks('/community/posts/my'));
  const { user } = show(<MyPosts />);
  await screen.findByText('Failed to get, please retry');
  expect(screen.queryByText('No Posts')).toBeNull();
  // The null entry must be dropped. The other has a status without wording of its own, shown as it
  // is, and no content, which leaves just the dots.
  const posts = [null, { id: 1, title: 'Bees', status: 'hidden', content: null, category: null }];
  server.use(
    http.get('*/api/community/posts/my', () => HttpResponse.json({ success: true, data: { posts } })),
  );
  await user.click(screen.getByRole('button', { name: 'Retry' }));
  await screen.findByText('hidden');
  screen.getByText('...');
});
