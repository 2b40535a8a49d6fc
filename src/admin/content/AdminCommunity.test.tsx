/*
 * Runs the forum's administration pages against a simulated platform and checks both what the
 * pages show and what the platform holds afterwards. `open` renders a page and gives each test a
 * way to press buttons and the list of queries sent so far. Failures are put in as handlers for a
 * single step, and some tests take them out again with `resetHandlers` to try the same action once
 * more.
 */
import { screen, waitFor } from '@testing-library/react';
import { http } from 'msw';
import { beforeEach, expect, test, vi } from 'vitest';
import { fails, losesAnswer, platform, server } from '../../testing/platform';
import { showInConsole } from '../../testing/showInConsole';
import { AdminCommunity } from './AdminCommunity';
import { AdminCommunityCategories } from './AdminCommunityCategories';
import { AdminCommunityPosts } from './AdminCommunityPosts';
import { AdminCommunityReports } from './AdminCommunityReports';

/**
 * The browser's dialogs are replaced: alerts are recorded without showing, and each confirmation
 * is answered with yes unless a test says otherwise.
 */
const told = vi.spyOn(window, 'alert').mockReturnValue();
const confirmed = vi.spyOn(window, 'confirm');
beforeEach(() => {
  told.mockClear();
  confirmed.mockReturnValue(true);
});

/** Opens a page and notes the queries of its lists. */
function open(page: React.ReactNode) {
  // The handler returns nothing, so msw notes the query here and goes on to the next handler that
  // matches. `asked` is filled in place, which lets a test read it at any later point.
  const asked: string[] = [];
  const listen = http.get('*/api/admin/community/:list', ({ request }) => {
    asked.push(new URL(request.url).search);
  });
  server.use(listen);
  const view = showInConsole(page, '/admin/community');
  const press = async (name: string, place = 0) =>
    view.user.click((await screen.findAllByRole('button', { name }))[place] as HTMLElement);
  // `press` waits until a button of that name exists; `place` picks one of several, counted from
  // 0.
  return { ...view, asked, press };
}

test('the figures are those of the forum, and zeros after a failure are told apart', async () => {
  server.use(fails('/admin/community/stats', 500));
  const { press } = open(<AdminCommunity />);
  await screen.findByText('加载失败');
  // Takes the failure away so that the retry succeeds. The listener of `open` goes with it, which
  // doesn't matter here because `asked` isn't read.
  server.resetHandlers();
  await press('重试');
  const label = await screen.findByText('待处理举报');
  await waitFor(() => expect(label.parentElement?.textContent).toBe('待处理举报3'));
});

test('a typed search waits for its button; a post is pinned and deleted', async () => {
  const { user, asked, press } = open(<AdminCommunityPosts />);
  await user.type(await screen.findByRole('searchbox'), 'two agents');
  // The exact list proves that typing sent nothing: there is just the first query, without a
  // status because 'all' is left out.
  expect(asked).toEqual(['?search=&limit=50']);
  await press('搜索');
  // Once a single row is left, the presses below are sure to hit the post that was searched for.
  await waitFor(() => expect(screen.getAllByRole('button', { name: '删除' })).toHaveLength(1));
  await press('置顶');
  await screen.findByText('取消置顶');
  const post = platform.community.posts.find(({ title }) => /^Two agents/.test(title));
  expect(post?.isPinned).toBe(true);
  await press('删除');
  await screen.findByText('已删除', { selector: 'h2 *' });
  await user.selectOptions(screen.getByLabelText('状态'), 'hidden');
  await screen.findByText('暂无帖子');
  // Choosing a status asks at once, and the search applied before stays in the query.
  expect(asked.at(-1)).toBe('?search=two+agents&status=hidden&limit=50');
});

test('a category keeps an icon that is not offered; a refused one stays in its dialog', async () => {
  Object.assign(platform.community.categories[0] ?? {}, { icon: '🐝' });
  const { user, press } = open(<AdminCommunityCategories />);
  await press('编辑');
  // Counts toggle buttons that aren't pressed; ordinary buttons have no pressed state and don't
  // match.
  expect(screen.getAllByRole('button', { pressed: false })).toHaveLength(10);
  const order = screen.getByLabelText('排序');
  await user.clear(order);
  // Typed as 3.7, the order has to arrive as 3.
  await user.type(order, '3.7');
  server.use(fails('/admin/community/categories/:id', 409, { message: '名称重复' }));
  await press('更新');
  await waitFor(() => expect(told).toHaveBeenCalledWith('更新失败: 名称重复'));
  server.resetHandlers();
  await press('更新');
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  expect(platform.community.categories[0]).toMatchObject({ name: 'Ideas', icon: '🐝', sortOrder: 3 });

  await press('删除');
  await waitFor(() => expect(told).toHaveBeenLastCalledWith('删除失败: 该分类下还有帖子'));
});

test('after a lost answer a category is made again only by who has seen all there are', async () => {
  const { user, press } = open(<AdminCommunityCategories />);
  const { categories } = platform.community;
  const before = categories.length;
  // The platform makes the category, but the page never hears of it.
  server.use(losesAnswer('/admin/community/categories'));
  await press('添加分类');
  await user.type(screen.getByLabelText(/^名称/), 'Lamps');
  await press('创建');
  await waitFor(() => expect(told).toHaveBeenCalledWith(expect.stringMatching(/^No answer came/)));
  await press('创建');
  const question = await screen.findByRole('alertdialog');
  // `categories` is the platform's live array, so the question must also name the one just made.
  for (const { name } of categories) expect(question.textContent).toContain(name);
  await press('Cancel');
  // One more, not two: cancelling the question sent no second request.
  expect(categories).toHaveLength(before + 1);
});

test('a report is rejected with a reason, or approved', async () => {
  // The first prompt gives an empty reason, which must leave the report undecided; the second
  // press on the same row then sends a real one.
  const asked = vi.spyOn(window, 'prompt').mockReturnValueOnce('').mockReturnValue('He is right.');
  const { user, press } = open(<AdminCommunityReports />);
  await screen.findByText('举报理由: He calls my bees lazy.');
  // Place 2 is the third report in the list, the one about the bees.
  await press('拒绝', 2);
  await press('拒绝', 2);
  await waitFor(() => expect(screen.queryByText(/lazy/)).toBeNull());
  expect(asked).toHaveBeenCalledTimes(2);
  await press('批准');
  await waitFor(() => expect(platform.community.reports[0]?.status).toBe('approved'));
  await user.selectOptions(screen.getByLabelText('状态'), 'all');
  await screen.findByText('拒绝原因: He is right.');
});
