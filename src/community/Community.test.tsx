/*
 * Shows the forum's front page against a mocked server and checks what it asks for, what its
 * address becomes, and what stays on screen when a request fails. The helper open notes the query
 * of each posts request and leaves the answer to the platform's own handlers. Handlers that a test
 * adds later come first, so a test can let the feed fail halfway and then restore it.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { http } from 'msw';
import { expect, test, vi } from 'vitest';
import { follow } from '../testing/follow';
import { fails, platform, server, signInAs } from '../testing/platform';
import { show } from '../testing/show';
import { Community } from './Community';

/** Opens the feed and notes what it asks for. */
function open(at = '/community') {
  const asked: string[] = [];
  // The handler returns nothing, so msw goes on to the next one that matches, and the posts still
  // arrive.
  server.use(
    http.get('*/api/community/posts', ({ request }) => {
      // The page size is cut out together with the & before it: sort=hot&page=1&limit=20 would be
      // noted as sort=hot&page=1.
      asked.push(new URL(request.url).search.slice(1).replace(/&?limit=20/, ''));
    }),
  );
  const view = show(<Community />, { at, route: '/community' });
  const press = async (name: string | RegExp) => view.user.click(await screen.findByRole('button', { name }));
  return { ...view, asked, press };
}

const isPressed = (name: string) =>
  screen.getByRole('button', { name }).getAttribute('aria-pressed') === 'true';
/**
 * Gives an empty list instead of throwing while no post is there.
 */
const cards = () => screen.queryAllByRole('article');

test('the address begins a feed; what is chosen on the page goes with another address', async () => {
  const { user, asked, press, address } = open('/community?categoryId=2&tag=weni&sort=newest');
  await waitFor(() => expect(cards()).toHaveLength(18));
  expect(['📚 How to', '✨ Latest'].map(isPressed)).toEqual([true, true]);
  screen.getByText('Tags Filter:');
  // The open address also holds a tag and a sort, so it differs from ?categoryId=2. The page
  // navigates, and the new feed has no tag and the hot sort.
  await press('📚 How to');
  await waitFor(() => expect(address()).toBe('/community?categoryId=2'));
  expect(isPressed('🔥 Hot')).toBe(true);

  await press('✨ Latest');
  await press('#paper');
  // The address is open already.
  await press('📚 How to');
  // The sort survived the second press on the category, as did the tag. The fourth and fifth
  // requests below are therefore the same.
  expect(isPressed('✨ Latest')).toBe(true);
  // Typing alone asks for nothing. The text goes out with the next load, which is the one that
  // clearing the tag starts.
  await user.type(screen.getByRole('textbox'), ' lamps');
  await press('✕ Clear');
  expect(screen.queryByText('Tags Filter:')).toBeNull();
  await press('🏠 At home');
  // One request for the opening and one for each of the six presses. The last one leads to a new
  // address, which resets the sort but keeps the searched text.
  await waitFor(() => expect(asked).toHaveLength(7));
  expect(asked).toEqual([
    'categoryId=2&tag=weni&sort=newest&page=1',
    'categoryId=2&sort=hot&page=1',
    'categoryId=2&sort=newest&page=1',
    'categoryId=2&tag=paper&sort=newest&page=1',
    'categoryId=2&tag=paper&sort=newest&page=1',
    'categoryId=2&search=lamps&sort=newest&page=1',
    'categoryId=21&search=lamps&sort=hot&page=1',
  ]);
});

test('an address whose category is no number highlights nothing', async () => {
  open('/community?categoryId=bees');
  await waitFor(() => expect(cards()).toHaveLength(20));
  expect(isPressed('🌐 All')).toBe(false);
});

test('posts stay when the next page fails, and a vote leads back to the first', async () => {
  const alert = vi.spyOn(window, 'alert').mockReturnValue();
  signInAs('Mira');
  const { user, press } = open();
  await waitFor(() => expect(cards()).toHaveLength(20));
  server.use(fails('/community/posts', 500));
  await press('Load More (20)');
  await screen.findByText('获取帖子列表失败');
  expect(cards()).toHaveLength(20);
  // The keyboard isn't led to a vote.
  await user.tab();
  expect(document.activeElement?.textContent).toBe('Retry');
  // This takes away the failing handler and also the one that notes requests, so asked would not
  // grow from here on.
  server.resetHandlers();
  await user.keyboard('{Enter}');
  await waitFor(() => expect(cards()).toHaveLength(40));
  // Focus lands on the first of the new posts: index 20 follows the twenty that were there before.
  await waitFor(() => expect(document.activeElement?.closest('article')).toBe(cards()[20]));

  const post = platform.community.posts.find(({ title }) => /^Which of your/.test(title));
  const sent = follow('/community/vote', { success: false, message: 'Not now.' });
  const up = () => within(cards()[0] as HTMLElement).getByRole('button', { name: 'Upvote' });
  await user.click(up());
  await waitFor(() => expect(alert).toHaveBeenCalledWith('Not now.'));
  await user.click(up());
  // Forty cards become twenty because the accepted vote loads the feed from its first page again.
  // The refused one before it left all forty.
  await waitFor(() => expect(cards()).toHaveLength(20));
  // Both votes went out with the same body, the refused one too.
  expect(sent).toEqual(Array(2).fill({ type: 1, postId: post?.id }));
  expect(up().getAttribute('aria-pressed')).toBe('true');
  within(cards()[0] as HTMLElement).getByText('+41');
  expect(alert).toHaveBeenCalledOnce();
});

test('a vote shows although the posts cannot be loaded after it, and a refused one starts no search', async () => {
  const alert = vi.spyOn(window, 'alert').mockReturnValue();
  signInAs('Mira');
  const { user, asked } = open();
  await waitFor(() => expect(cards()).toHaveLength(20));
  const up = () => within(cards()[1] as HTMLElement).getByRole('button', { name: 'Upvote' });
  // The text is typed but not searched for. A reload after the refused vote would show up as a
  // second request.
  await user.type(screen.getByRole('textbox'), 'bees');
  follow('/community/vote', { success: false, message: 'Not now.' });
  await user.click(up());
  await waitFor(() => expect(alert).toHaveBeenCalledWith('Not now.'));
  expect(asked).toHaveLength(1);

  // From here the feed fails, so the pressed button and the twenty cards below cannot come from a
  // new list.
  server.use(fails('/community/posts', 500));
  await user.click(up());
  await screen.findByText('获取帖子列表失败');
  expect(up().getAttribute('aria-pressed')).toBe('true');
  expect(cards()).toHaveLength(20);
});

test('a guest reads, and is told to sign in for a vote', async () => {
  const alert = vi.spyOn(window, 'alert').mockReturnValue();
  const { user } = open();
  const [up] = await screen.findAllByRole('button', { name: 'Upvote' });
  await user.click(up as HTMLElement);
  expect(alert).toHaveBeenCalledWith('PleaseLogin');
});
