/*
 * Drives the moderation screen against a simulated forum whose posts the tests read and change
 * directly. They follow the filters, single decisions and above all batches, whose selection spans
 * pages. Several steps alter a post or the list behind the screen's back, so what the operator has
 * seen and what the server holds differ on purpose. Alerts are caught by one shared spy, and their
 * texts mark the end of an action.
 */
import { screen, waitFor } from '@testing-library/react';
import { delay, HttpResponse, http } from 'msw';
import { beforeEach, expect, test, vi } from 'vitest';
import { fails, platform, server } from '../../testing/platform';
import { showInConsole } from '../../testing/showInConsole';
import { PostManagement } from './PostManagement';

const told = vi.spyOn(window, 'alert').mockReturnValue();
// The count of alerts begins at zero for each test. `void` matters: mockClear returns the mock,
// and Vitest would call a function returned from beforeEach as a cleanup.
beforeEach(() => void told.mockClear());

function open() {
  const view = showInConsole(<PostManagement />, '/admin/posts');
  const press = async (name: string) => view.user.click(await screen.findByRole('button', { name }));
  const tick = async (id: number) => view.user.click(await screen.findByLabelText(`选择 ${id}`));
  return { ...view, press, tick };
}

/**
 * Reads the status from the simulated server's data, not from the screen.
 */
const statusOf = (id: number) => platform.community.posts.find((post) => post.id === id)?.status;

test('filters keep the page, and the order counts from the next load', async () => {
  const asked: string[] = [];
  // Only notes the query without its question mark. The handler returns undefined, so the request
  // goes on to the usual one.
  server.use(
    http.get('*/api/admin/posts', ({ request }) => void asked.push(new URL(request.url).search.slice(1))),
  );
  const { user, press } = open();
  await press('下一页');
  await screen.findByText('第 2 页 / 共 4 页');
  await user.selectOptions(screen.getByLabelText('状态'), 'pending');
  // The filter keeps page 2 although the pending posts fill only one page, hence the empty table.
  await screen.findByText('第 2 页 / 共 1 页');
  await screen.findByText('暂无帖子');
  await user.selectOptions(screen.getByLabelText('顺序'), 'asc');
  // The three are the first load, the next page and the status filter. Choosing the order has sent
  // nothing by itself.
  expect(asked).toHaveLength(3);
  await press('搜索');
  await waitFor(() => expect(asked).toHaveLength(4));
  // The waiting order goes along with this load, the page is still 2, and the empty search is left
  // out.
  expect(asked[3]).toBe('page=2&limit=20&period=all&sortBy=createdAt&sortOrder=asc&status=pending');
});

test('a post is read and approved; a refusal is told in the server’s words', async () => {
  const { user, press } = open();
  await user.selectOptions(await screen.findByLabelText('状态'), 'pending');
  await waitFor(() => expect(screen.getAllByRole('button', { name: '通过' })).toHaveLength(6));
  await user.click(screen.getAllByRole('button', { name: '详情' })[0] as HTMLElement);
  await screen.findByRole('dialog', { name: '帖子详情' });
  await press('关闭');
  const [approve] = screen.getAllByRole('button', { name: '通过' });
  server.use(fails('/admin/posts/:id/approve', 409, { message: '该内容已处理' }));
  await user.click(approve as HTMLElement);
  await waitFor(() => expect(told).toHaveBeenCalledWith('该内容已处理'));
  server.resetHandlers();
  await user.click((await screen.findAllByRole('button', { name: '通过' }))[0] as HTMLElement);
  await waitFor(() => expect(told).toHaveBeenLastCalledWith('帖子已通过'));
  // One of the six pending posts has been approved, and the list was loaded again without it.
  await waitFor(() => expect(screen.getAllByRole('button', { name: '通过' })).toHaveLength(5));
});

test('a batch spans pages; a deletion that broke off can be finished', async () => {
  vi.spyOn(window, 'confirm').mockReturnValue(true);
  const { press, tick } = open();
  await tick(60);
  await press('下一页');
  // Post 60 stands on the first page and 37 on the second, so the batch below proves that ticks
  // outlive a change of page.
  await tick(37);
  await press('批量拒绝');
  await waitFor(() => expect(told).toHaveBeenCalledWith('已拒绝 2 条内容'));
  expect([60, 37].map(statusOf)).toEqual(['rejected', 'rejected']);
  expect(screen.queryByText(/已选/)).toBeNull();

  await tick(36);
  await press('下一页');
  await tick(20);
  const empty = http.get('*/api/admin/posts', () =>
    HttpResponse.json({ success: true, data: { posts: [] } }),
  );
  server.use(
    http.post('*/api/admin/posts/batch-approve', () => {
      // From the refusal on, the list comes back empty. The selection has to survive even when
      // none of its rows is loaded any more.
      server.use(empty);
      return HttpResponse.json({ success: false, message: '权限不足' });
    }),
  );
  await press('批量通过');
  await waitFor(() => expect(told).toHaveBeenLastCalledWith('权限不足'));
  // Leaves time for a reload to arrive, so that the count below isn't read too early.
  await delay(50);
  screen.getByText('已选 2 个帖子');

  // Only post 20 fails. 36 is deleted before it, so the deletion breaks off halfway and both stay
  // selected.
  server.use(http.delete('*/api/admin/posts/20', () => HttpResponse.json({}, { status: 500 })));
  await press('批量删除');
  await waitFor(() => expect(told).toHaveBeenLastCalledWith('批量删除失败'));
  expect([36, 20].map(statusOf)).toEqual(['deleted', 'approved']);
  screen.getByText('已选 2 个帖子');
  server.resetHandlers();
  // 36 is gone already, yet the second run ends in success and takes 20 along.
  await press('批量删除');
  await waitFor(() => expect(told).toHaveBeenLastCalledWith('批量删除成功'));
  expect(statusOf(20)).toBe('deleted');
});

test('a batch undoes nothing that a colleague has decided unseen, and names it', async () => {
  const { press, tick } = open();
  await tick(60);
  // Changes the stored post as a colleague would, without the open screen learning of it.
  const decide = (status: string) =>
    Object.assign(platform.community.posts.find(({ id }) => id === 60) ?? {}, { status });
  decide('rejected');
  await press('批量通过');
  const refusal = expect.stringMatching(/^This has changed meanwhile: #60 Moth lamps/);
  await waitFor(() => expect(told).toHaveBeenCalledWith(refusal));
  expect(statusOf(60)).toBe('rejected');

  // Now it has been seen, but not what follows while another page is open.
  await press('下一页');
  // 60 is still selected from the first page. Its new status is set while the second page is open,
  // so the screen hasn't shown it.
  await tick(37);
  decide('approved');
  await press('批量拒绝');
  await waitFor(() => expect(told).toHaveBeenCalledTimes(2));
  // Trying again doesn't count as having seen the change: the batch is refused a second time, and
  // 60 stays approved.
  await press('批量拒绝');
  await waitFor(() => expect(told).toHaveBeenCalledTimes(3));
  expect(statusOf(60)).toBe('approved');
  await press('上一页');
  // Once the row of 60 has been loaded with its present status, the same batch goes through for
  // both posts.
  await screen.findByLabelText('选择 60');
  await press('批量拒绝');
  await waitFor(() => expect([60, 37].map(statusOf)).toEqual(['rejected', 'rejected']));
});

test('a batch goes through although new posts move its rows, without the one that the operator has decided already', async () => {
  const { posts } = platform.community;
  const { press, tick, user } = open();
  // 43 stands on the first page near enough to its end that one new post moves it to the second.
  // 50 is a pending post.
  const [last, pending] = [43, 50];
  await tick(last);
  await tick(pending);
  // Approves 50 by the button in its row while it is still ticked, which takes it out of the
  // selection.
  await user.click(await screen.findByRole('button', { name: '通过' }));
  await waitFor(() => expect(screen.queryByRole('button', { name: '通过' })).toBeNull());
  const [newest] = posts.toSorted((one, other) => other.id - one.id);
  if (newest) posts.push({ ...newest, id: 100, createdAt: new Date().toISOString() });
  await press('下一页');
  await screen.findByLabelText(`选择 ${last}`);
  await press('批量拒绝');
  // Only 43 was left to reject, and the approval of 50 stands.
  await waitFor(() => expect(told).toHaveBeenLastCalledWith('已拒绝 1 条内容'));
  expect(statusOf(pending)).toBe('approved');
});
