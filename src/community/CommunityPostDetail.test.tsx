/*
 * Plays whole visits to a post's page against a mocked server: reading, voting, commenting,
 * replying, deleting, and what happens when loading fails. Each test signs somebody in or stays a
 * visitor, opens the page and waits for the comment heading before it acts. The server's data
 * stands in a shared platform object, which tests read, and in one case change, to compare it with
 * the screen. Handlers added during a test make single requests fail, and resetting them lets the
 * next try succeed.
 */
import { act, screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { beforeEach, expect, test, vi } from 'vitest';
import { endSession } from '../core/session/storedSession';
import { follow } from '../testing/follow';
import { breaks, fails, platform, server, signInAs } from '../testing/platform';
import { show } from '../testing/show';
import { CommunityPostDetail } from './CommunityPostDetail';

const alert = vi.spyOn(window, 'alert');
const confirm = vi.spyOn(window, 'confirm');
// Calls are forgotten before each test, which toHaveBeenCalledOnce depends on. A confirm answers
// yes unless a test says otherwise, so deletions go through without further setup.
beforeEach(() => {
  alert.mockReset().mockReturnValue();
  confirm.mockReset().mockReturnValue(true);
});

/** The post about lamps, by Juno, with five comments. */
const lamp = 60;
/**
 * The route pattern is needed for the page to read its id from the address. The query is appended
 * as given, so it takes its own question mark.
 */
const open = (id = lamp, query = '') =>
  show(<CommunityPostDetail />, { at: `/community/post/${id}${query}`, route: '/community/post/:id' });

/**
 * Waits until the comments are loaded, as the count is part of the name. After a comment is sent
 * or deleted, the new count shows that the list has caught up.
 */
const heading = (count: number) => screen.findByRole('heading', { name: `Comment (${count})` });
const button = (name: string) => screen.getByRole('button', { name });
/**
 * Limits queries to the nearest list item around the text, since buttons such as Reply occur in
 * many comments. It throws at once when the text stands outside a list item.
 */
const commentWith = (text: string | RegExp) => {
  const comment = screen.getByText(text).closest('li');
  if (!comment) throw new Error('The text stands in no comment.');
  return within(comment);
};

test('a visitor reads, and is led to the sign-in and back', async () => {
  const { user, address } = open(lamp, '?from=mail');
  await heading(5);
  const picture = screen.getByAltText('The lamp in its tube');
  expect(picture.getAttribute('src')).toMatch(/\.png\?_t=\d{13}$/);
  screen.getByText('<b>This stays as it was typed.</b>');
  expect(screen.getByText('💬 11 Comment')).toBeTruthy();
  // Path and query are encoded together, so "?from=mail" stays inside the return value and does
  // not become a parameter of the login page itself.
  const back = `return=${encodeURIComponent('/community/post/60?from=mail')}`;
  expect(screen.getByRole('link', { name: 'Login' }).getAttribute('href')).toBe(`/login?${back}`);

  // Finding Cancel is the check that the press opened the dialog, because getByRole throws
  // otherwise. Cancelling closes it before the next button is tried.
  for (const name of ['Upvote', '☆ Favorite', '👍 5']) {
    await user.click(button(name));
    await user.click(button('Cancel'));
  }
  await user.click(screen.getAllByRole('button', { name: 'Reply' })[0] as HTMLElement);
  await user.click(button('Register'));
  screen.getByRole('dialog', { name: 'Registration Required' });
  await user.click(button('Go to Register'));
  expect(address()).toBe(`/register?${back}`);
});

test('a comment asks for a verified address, and nothing takes its text before it is there', async () => {
  signInAs('Theo');
  const theo = open();
  await heading(5);
  const sent = follow('/community/comments', { success: false });
  const field = () => screen.getByRole<HTMLTextAreaElement>('textbox', { name: 'Post your comment...' });
  await theo.user.type(field(), 'Hello');
  // This answer holds for the rest of the test. Mira's comments below go out all the same, so
  // nothing she does depends on a yes.
  confirm.mockReturnValue(false);
  await theo.user.click(button('Post Comment'));
  expect(confirm).toHaveBeenCalledWith('You Need Verify Email can Post Comment, Verify Now?');
  expect(field().value).toBe('Hello');
  expect(sent).toEqual([]);
  theo.unmount();

  signInAs('Mira');
  const { user } = open();
  await heading(5);
  // The picture's address contains the time it was drawn. Finding the same address at the end
  // proves that the post's text was not drawn again, although its comment count went from 11 to
  // 12.
  const picture = screen.getByAltText('The lamp in its tube').getAttribute('src');
  await user.type(field(), ' Hello ');
  await user.click(button('Post Comment'));
  // The refusal carries no message of its own, so the page's own words appear. In the reply test
  // further down, the server's "Too fast." is shown instead.
  await waitFor(() => expect(alert).toHaveBeenCalledWith('创建评论失败'));
  expect(field().value).toBe(' Hello ');
  await user.click(button('Post Comment'));
  await heading(6);
  // Both tries carry the text as typed, spaces included, and the post's id as the string from the
  // address.
  expect(sent).toEqual(Array(2).fill({ postId: '60', content: ' Hello ' }));
  await waitFor(() => expect(field().value).toBe(''));
  await screen.findByText('💬 12 Comment');
  expect(alert).toHaveBeenCalledOnce();
  expect(screen.getByAltText('The lamp in its tube').getAttribute('src')).toBe(picture);
});

test('whose session ends while they write is led to the sign-in, and finds the text', async () => {
  signInAs('Mira');
  const { user, address, unmount } = open();
  const field = () => screen.findByRole<HTMLTextAreaElement>('textbox', { name: 'Post your comment...' });
  await user.type(await field(), 'Hello');
  // The session ends outside any user event, so act is needed for React to apply the change before
  // the address is read.
  act(() => endSession());
  expect(address()).toBe('/login?return=%2Fcommunity%2Fpost%2F60');
  // The second page starts with fresh component state, so the text it shows must have been kept
  // somewhere outside the component.
  unmount();
  signInAs('Mira');
  open();
  expect((await field()).value).toBe('Hello');
});

test('a reply to a reply belongs to the comment, stays open when it fails, and outlives a vote', async () => {
  signInAs('Mira');
  const { user } = open();
  await heading(5);
  const canoe = commentWith(/canoe bag/);
  await user.click(canoe.getByRole('button', { name: 'View More Replies (2)' }));
  canoe.getByRole('button', { name: 'Collapse Replies' });
  const openReply = () =>
    user.click(commentWith(/@Mira We ship them/).getByRole('button', { name: 'Reply' }));
  await openReply();
  await user.type(canoe.getByRole('textbox'), 'Wait');
  await user.click(button('Close'));
  await openReply();
  const field = canoe.getByRole<HTMLTextAreaElement>('textbox');
  await user.type(field, 'How much?');
  // The vote updates the page while the reply is half written. The field must stay open and keep
  // its text through that.
  await user.click(button('Upvote'));
  await waitFor(() => expect(button('Upvote').getAttribute('aria-pressed')).toBe('true'));

  const sent = follow('/community/comments', { success: false, message: 'Too fast.' });
  await user.click(button('Send'));
  await waitFor(() => expect(alert).toHaveBeenCalledWith('Too fast.'));
  expect(field.value).toBe('@Harbor How much?');
  await user.click(button('Send'));
  await canoe.findByText('@Mira @Harbor How much?');
  // The answer was given to a reply, yet the request must name the comment at the top of the
  // thread as its parent.
  const parentId = platform.community.comments.find(({ content }) => /canoe bag/.test(content))?.id;
  expect(sent[1]).toEqual({ postId: '60', parentId, content: '@Mira @Harbor How much?' });
  await waitFor(() => expect(canoe.queryByRole('textbox')).toBeNull());
  // When the field disappears, focus has to land on a Reply button, or keyboard users would lose
  // their place.
  await waitFor(() => expect(document.activeElement?.textContent).toBe('Reply'));
});

test('a vote whose answer got lost is not taken back by the next press', async () => {
  signInAs('Theo');
  const { user } = open();
  await heading(5);
  const votes = follow('/community/vote', 'lost');
  const comment = commentWith('Why not build it where it hangs?');
  // Reloading fails as well, so the page cannot learn from the server that the vote was counted.
  // The next press meets an outdated screen, which is the case under test.
  server.use(breaks('/community/posts/*'));
  const down = () => comment.getByRole<HTMLButtonElement>('button', { name: /^👎/ });
  await user.click(down());
  await waitFor(() => expect(alert).toHaveBeenCalledWith('Operation failed'));
  // A disabled button ignores clicks, so pressing before the first vote has settled would test
  // nothing.
  await waitFor(() => expect(down().disabled).toBe(false));
  server.resetHandlers();
  await user.click(down());
  await comment.findByRole('button', { name: '👎 1', pressed: true });
  // A vote on a comment names the comment and sends null for the post.
  expect(votes).toEqual([{ type: -1, postId: null, commentId: expect.any(Number) }]);
});

test('whoever wrote something may delete it', async () => {
  signInAs('Mira');
  const first = open();
  await heading(5);
  expect(screen.queryByRole('button', { name: 'Delete Post' })).toBeNull();
  // A name given as a string must match in full, so "Delete Post" would not be counted here.
  expect(screen.getAllByRole('button', { name: 'Delete' })).toHaveLength(1);
  await first.user.click(button('Delete'));
  await heading(4);
  // Two mounted pages would share one document, and queries for a single element would then find
  // duplicates.
  first.unmount();

  // If no post matched, open would fall back to the lamp, where Mira has no Delete Post button,
  // and the test would fail there.
  const own = platform.community.posts.find(({ userId, status }) => userId === 1 && status === 'approved');
  const { user, address } = open(own?.id);
  await user.click(await screen.findByRole('button', { name: 'Delete Post' }));
  await waitFor(() => expect(address()).toBe('/community'));
  expect(alert).toHaveBeenCalledWith('PostsDeleteCompleted');
  expect(own?.status).toBe('deleted');
});

test('replies that cannot be loaded again after a vote stay, with a word', async () => {
  signInAs('Mira');
  const { user } = open();
  await heading(5);
  const replies = screen.getAllByText(/^@/).length;
  const isReplies = (address: string) => new URL(address).searchParams.has('parent_id');
  // Only requests with a parent_id break. For the others the handler returns undefined, which
  // makes msw pass them on to the next matching handler, so the comments themselves still load and
  // show the new vote.
  server.use(
    http.get('*/api/community/posts/60/comments', ({ request }) =>
      isReplies(request.url) ? HttpResponse.error() : undefined,
    ),
  );
  await user.click(button('👍 5'));
  await screen.findByText('Some replies could not be loaded.');
  button('👍 6');
  expect(screen.getAllByText(/^@/)).toHaveLength(replies);
  server.resetHandlers();
  await user.click(button('Retry'));
  await waitFor(() => expect(screen.queryByText('Some replies could not be loaded.')).toBeNull());
});

test('authors read why nobody else sees their post', async () => {
  signInAs('Juno');
  const post = platform.community.posts.find(({ id }) => id === lamp);
  const { unmount } = open();
  await heading(5);
  expect(screen.queryByText(/^Only you/)).toBeNull();
  unmount();
  // Changes the server's own record after the first page is gone, so the second visit loads the
  // post as pending.
  Object.assign(post ?? {}, { status: 'pending' });
  open();
  await screen.findByText('Only you can see this post. It waits for review.');
});

test('what cannot be loaded is not taken for missing', async () => {
  server.use(breaks('/community/posts/60/comments'));
  const { user, unmount } = open();
  await screen.findByText('The comments could not be loaded.');
  expect(screen.queryByText(/^No comments yet/)).toBeNull();
  server.resetHandlers();
  await user.click(button('Retry'));
  await heading(5);
  unmount();
  // A failure other than 404 must show the server's message and a way to retry, not the text for a
  // missing post.
  server.use(fails('/community/posts/59', 500, { message: 'Closed for an hour.' }));
  open(59);
  await screen.findByText('Closed for an hour.');
  button('Retry');
});
