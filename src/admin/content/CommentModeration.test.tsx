/*
 * Runs the comment moderation page against the simulated platform and checks its paging, its batch
 * approval and the way to a single comment and back. Each test starts with open, which signs in an
 * operator, records the query of the list requests and returns helpers for buttons and selects.
 * Further handlers are put in front of the platform's own where a test needs a refusal, a failure
 * or special rows.
 */
import { screen, waitFor } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { beforeEach, expect, test, vi } from 'vitest';
import { breaks, fails, platform, server, signInAsOperator } from '../../testing/platform';
import { show } from '../../testing/show';
import { CommentModeration } from './CommentModeration';

const told = vi.spyOn(window, 'alert').mockReturnValue();
// The void matters: mockClear returns the mock, and a function returned from beforeEach would be
// run by Vitest as a cleanup, which would count as a call of alert.
beforeEach(() => void told.mockClear());

function open(at = '/admin/comments?type=post') {
  signInAsOperator('admin');
  const asked: string[] = [];
  // The handler only takes notes. It returns undefined, so msw passes the request on to the next
  // matching handler, which gives the real answer.
  server.use(
    http.get('*/api/admin/comments', ({ request }) => void asked.push(new URL(request.url).search.slice(1))),
  );
  const view = show(<CommentModeration />, { at, route: '/admin/comments/:id?' });
  const press = async (name: string) => view.user.click(await screen.findByRole('button', { name }));
  const choose = (label: string, value: string) =>
    view.user.selectOptions(screen.getByLabelText(label), value);
  return { ...view, asked, press, choose };
}

// On page 1 a new order causes no request by itself; on page 2 it leads back to page 1 and loads
// at once.
test('another order waits on page 1 and leads there from any other; the type keeps page and order', async () => {
  const { asked, press, choose } = open();
  await screen.findByText('点踩');
  await choose('排序', 'upvotes');
  await press('下一页');
  await screen.findByText('第 2 页');
  // The two are the first load and page 2. Choosing 'upvotes' on page 1 has added none.
  expect(asked).toHaveLength(2);
  await choose('顺序', 'asc');
  await screen.findByText('第 1 页');
  await press('下一页');
  await screen.findByText('第 2 页');
  await press('任务评论');
  await waitFor(() => expect(screen.queryByText('点踩')).toBeNull());
  // Status and search are empty here and do not appear in the queries. The last entry shows that
  // the other type was asked for with page 2 and the same order.
  expect(asked.slice(2)).toEqual([
    'page=1&limit=10&period=all&type=post&sortBy=upvotes&sortOrder=asc',
    'page=2&limit=10&period=all&type=post&sortBy=upvotes&sortOrder=asc',
    'page=2&limit=10&period=all&type=task&sortBy=upvotes&sortOrder=asc',
  ]);
});

test('a comment without a text stands among the others', async () => {
  open();
  const comments = [
    { id: 5, content: null },
    { id: 6, content: 'Well said' },
  ];
  server.use(
    http.get('*/api/admin/comments', () => HttpResponse.json({ success: true, data: { comments } })),
  );
  // The preview puts dots after any text, even a short one, so a comment without content is shown
  // as the dots alone.
  await screen.findByText('Well said...');
  screen.getByText('...');
});

test('a page of comments is approved in one go, without a word; the next load begins without ticks', async () => {
  const { user, asked, press, choose } = open();
  await screen.findByText('点踩');
  await choose('状态', 'pending');
  await waitFor(() => expect(screen.getAllByText('待审核', { selector: 'td *' })).toHaveLength(10));
  // Counts in the platform's own data and not on the screen, so it proves what the approval really
  // changed.
  const waiting = () => platform.community.comments.filter(({ status }) => status === 'pending').length;
  const before = waiting();
  await user.click(screen.getByLabelText('全选'));
  server.use(fails('/admin/comments/batch-approve', 403, { message: '权限不足' }));
  await press('批量批准');
  await waitFor(() => expect(told).toHaveBeenCalledExactlyOnceWith('权限不足'));
  screen.getByText('已选 10 条');
  // Taken after the refusal, so that the wait below counts just the loads that follow the broken
  // attempt.
  const loads = asked.length;
  server.use(breaks('/admin/comments/batch-approve'));
  await press('批量批准');
  await waitFor(() => expect(asked.length).toBeGreaterThan(loads + 1));
  await screen.findByText('点踩');
  screen.getByText('已选 10 条');
  told.mockClear();
  // This drops the broken handler and also the one that takes notes in open, so asked no longer
  // grows from here on.
  server.resetHandlers();
  await press('批量批准');
  // Ten is the page size, and all rows of the page were ticked.
  await waitFor(() => expect(waiting()).toBe(before - 10));
  await waitFor(() => expect(screen.queryByText(/已选/)).toBeNull());
  expect(told).not.toHaveBeenCalled();
  await user.click(await screen.findByLabelText('全选'));
  await press('今日');
  await waitFor(() => expect(screen.queryByText(/已选/)).toBeNull());
});

test('a comment on a task is deleted from its own page, and the list keeps its type', async () => {
  vi.spyOn(window, 'confirm').mockReturnValue(true);
  const { user, press, choose } = open('/admin/comments');
  await screen.findByText('任务ID', { selector: 'th' });
  await choose('状态', 'pending');
  // Once no approved row is left, the first row is a waiting one, and its page has the delete
  // button.
  await waitFor(() => expect(screen.queryByText('已批准', { selector: 'td *' })).toBeNull());
  await user.click(screen.getAllByText('查看详情')[0] as HTMLElement);
  await screen.findByText('评论详情');
  // Counted before the deletion, to compare with afterwards.
  const shown = platform.taskComments.shown().length;
  await press('删除');
  await screen.findByText('任务ID', { selector: 'th' });
  expect(platform.taskComments.shown()).toHaveLength(shown - 1);
  expect(screen.getByLabelText<HTMLSelectElement>('状态').value).toBe('pending');
});
