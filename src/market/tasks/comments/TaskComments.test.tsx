/*
 * Tests the discussion of a task against a simulated server: paging, posting, replying, liking,
 * links to a single comment and failed loading. The helpers open the page, wait for the heading
 * with its total and look inside single comments. Since the heading appears only with loaded data,
 * the tests await it before they touch the list. Most expected numbers follow from the fixed set
 * of comments below one task.
 */
import { cleanup, screen, waitFor, within } from '@testing-library/react';
import { http } from 'msw';
import { beforeEach, expect, test, vi } from 'vitest';
import { follow } from '../../../testing/follow';
import { breaks, platform, server, signInAs } from '../../../testing/platform';
import { show } from '../../../testing/show';
import { TaskComments } from './TaskComments';

const alert = vi.spyOn(window, 'alert');
// Clears the calls of the test before, so that counts start at zero, and keeps alert silent.
// Confirm answers yes, which lets a deletion go through.
beforeEach(() => {
  alert.mockReset().mockReturnValue();
  vi.spyOn(window, 'confirm').mockReturnValue(true);
});

/** Below this task stand 23 comments on three pages. */
const lamp = 307;
/**
 * The address may carry a fragment that names a comment, while the route stays the same.
 */
const open = (at = '/tasks/307') => show(<TaskComments taskId={lamp} />, { at, route: '/tasks/307' });

/**
 * The number counts replies too, which is why it is higher than the number of comments.
 */
const heading = (count: number) => screen.findByRole('heading', { name: `Comment (${count})` });
const button = (name: string) => screen.getByRole<HTMLButtonElement>('button', { name });
/**
 * Finds the nearest list item, so the text of a reply leads to that reply and not to the comment
 * around it.
 */
const commentWith = (text: string | RegExp) => {
  const comment = screen.getByText(text).closest('li');
  if (!comment) throw new Error('The text stands in no comment.');
  return within(comment);
};
/** The likes of the comments from top to bottom, without those of the replies. */
const likes = () =>
  [...document.querySelectorAll('[id^="comment-"]')].map((comment) =>
    Number(
      within(comment as HTMLElement)
        .getAllByRole('button', { name: /^👍/ })[0]
        ?.textContent?.slice(3),
    ),
  );

test('further pages follow in their own order, and stay when somebody writes', async () => {
  signInAs('Mira');
  const { user } = open();
  await heading(29);
  // The first page holds ten comments, the most liked first.
  expect(likes()).toEqual([5, 4, 3, 2, 2, 1, 0, 0, 0, 0]);
  await user.click(button('View More'));
  await waitFor(() => expect(likes()).toHaveLength(20));
  // The second page starts again at 2 after the first ended at 0: pages are appended and not
  // sorted together.
  expect(likes().slice(10, 13)).toEqual([2, 1, 0]);
  await heading(29);

  // Collects the bodies sent. The first post is answered with the refusal given here, the second
  // goes through.
  const sent = follow('/comments', { success: false, code: 'BUSY' });
  const field = screen.getByRole<HTMLTextAreaElement>('textbox', { name: 'AddComment...' });
  await user.type(field, ' It is sold. ');
  await user.click(button('PostComment'));
  await waitFor(() => expect(alert).toHaveBeenCalledWith('Operation failed, please retry'));
  expect(field.value).toBe(' It is sold. ');
  await user.click(button('PostComment'));
  // Now the replies of the second page count as well.
  await heading(31);
  // Both attempts carry the same text with its blanks, as a comment is not trimmed the way a reply
  // is.
  expect(sent).toEqual(Array(2).fill({ taskId: lamp, content: ' It is sold. ' }));
  expect(field.value).toBe('');
  expect(alert).toHaveBeenCalledTimes(1);
  // Still two pages of ten after the reload; the new comment has moved another one to the third
  // page.
  expect(likes()).toHaveLength(20);

  await user.click(button('View More'));
  // The 23 comments from the start and the one just written.
  await waitFor(() => expect(likes()).toHaveLength(24));
  expect(screen.queryByRole('button', { name: 'View More' })).toBeNull();
});

test('no comment is skipped when somebody writes while the next page is on its way', async () => {
  signInAs('Mira');
  const { user } = open();
  await heading(29);
  // Stands in until the promise below is created; its executor runs at once and puts the real
  // resolver here.
  let arrive = () => {};
  const arrival = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  const holdBack = async ({ request }: { request: Request }) => {
    // Returning undefined lets msw go on to the next handler, so only the second page is held
    // back.
    if (!request.url.includes('page=2')) return undefined;
    // The answer is fetched before the wait, so it shows the comments as they were before the new
    // one was written.
    const answer = await platform.fetch(request);
    await arrival;
    return answer;
  };
  server.use(http.get('*/api/comments/task/307', holdBack));
  await user.click(button('View More'));
  await user.type(screen.getByRole('textbox', { name: 'AddComment...' }), 'Sold');
  await user.click(button('PostComment'));
  await heading(30);
  // Released only once the new comment counts, so the old second page arrives after the newer
  // first one.
  arrive();
  await waitFor(() => expect(likes()).toHaveLength(20));
  await user.click(button('View More'));
  // All 24 are there, so none was lost where the old page and the new one meet.
  await waitFor(() => expect(likes()).toHaveLength(24));
});

test('a reply names whom it is for, and only its author may delete it', async () => {
  signInAs('Mira');
  const { user } = open();
  await heading(29);
  const ferry = commentWith(/^Would the ferry/);
  // Three replies show at first; the button counts all five, and pressing it brings the other two.
  expect(ferry.getAllByText(/^@Juno/)).toHaveLength(3);
  await user.click(button('View MoreReply(5)'));
  expect(ferry.getAllByText(/^@Juno/)).toHaveLength(5);
  expect(commentWith(/^@Juno On Sundays/).queryByRole('button', { name: 'Delete' })).toBeNull();

  const sent = follow('/comments');
  const toggle = ferry.getByRole('button', { name: 'Reply' });
  const field = () => ferry.getByRole<HTMLTextAreaElement>('textbox', { name: 'Reply @Juno...' });
  await user.click(toggle);
  await user.type(field(), 'Wait');
  // Who closes the box has no use for its text.
  await user.click(toggle);
  // The click before closed the box and this one opens it again, now without "Wait".
  await user.click(toggle);
  expect(field().value).toBe('');
  await user.type(field(), '  thanks ');
  // Two buttons in this comment are called "Reply": the first opens and closes the box, the second
  // sends.
  await user.click(ferry.getAllByRole('button', { name: 'Reply' })[1] as HTMLElement);
  await heading(30);
  const parentId = platform.taskComments.comments.find(({ content }) => /^Would/.test(content))?.id;
  expect(sent).toEqual([{ taskId: lamp, content: '@Juno thanks', parentId }]);
  expect(ferry.queryByRole('textbox')).toBeNull();

  await user.click(commentWith('@Juno thanks').getByRole('button', { name: 'Delete' }));
  await heading(29);
  expect(ferry.getAllByText(/^@Juno/)).toHaveLength(5);
});

test('a like counts; a guest is asked to sign in', async () => {
  signInAs('Mira');
  const { user } = open();
  await heading(29);
  await user.click(commentWith('Which floor?').getByRole('button', { name: '👍 0' }));
  await commentWith('Which floor?').findByRole('button', { name: '👍 1', pressed: true });
  expect(alert).not.toHaveBeenCalled();
  // Takes the first page down, so that the queries below find only that of the guest.
  cleanup();

  localStorage.clear();
  const guest = open();
  await heading(29);
  // The like given before is still counted, now seen by somebody who is not signed in.
  await guest.user.click(commentWith('Which floor?').getByRole('button', { name: '👍 1' }));
  expect(alert).toHaveBeenCalledWith('Please Login');
  expect(screen.queryByRole('button', { name: 'Reply' })).toBeNull();
  await guest.user.click(screen.getByRole('link', { name: 'Login after Comment' }));
  // The way back travels encoded in the address: %2Ftasks%2F307 stands for /tasks/307.
  expect(guest.address()).toBe('/login?return=%2Ftasks%2F307');
});

test('the comment that the address names comes into view once, with whatever page it stands on', async () => {
  signInAs('Mira');
  const scroll = vi.spyOn(Element.prototype, 'scrollIntoView');
  const wanted = platform.taskComments.comments.find(({ content }) => content === 'Is it insured?');
  const { user } = open(`/tasks/307#comment-${wanted?.id}`);
  await heading(29);
  await user.click(button('View More'));
  await waitFor(() => expect(scroll).toHaveBeenCalledOnce());
  // The mock's contexts hold the this of each call, here the element that was scrolled to.
  expect(scroll.mock.contexts[0]).toBe(screen.getByText('Is it insured?').closest('li'));
  await user.click(commentWith('Which floor?').getByRole('button', { name: '👍 0' }));
  await commentWith('Which floor?').findByRole('button', { name: '👍 1' });
  // Real time passes here, so that a second scroll that comes late would still be caught below.
  await new Promise((resolve) => setTimeout(resolve, 400));
  expect(scroll).toHaveBeenCalledOnce();
});

test('comments that cannot be loaded are not taken for none', async () => {
  server.use(breaks('/comments/task/307'));
  const { user } = open();
  await screen.findByText('The comments could not be loaded.');
  // A string name must match in full, so a heading with a count such as "Comment (0)" would fail
  // here.
  screen.getByRole('heading', { name: 'Comment' });
  expect(screen.queryByText(/^No comments yet/)).toBeNull();
  // Removes the failing handler, so that the retry gets a real answer.
  server.resetHandlers();
  await user.click(button('Retry'));
  await heading(29);
});
