/*
 * These tests drive the skill listings page against the mocked platform and check both what it
 * asks the server and what becomes of the listings. One follows the query string through paging,
 * category and search. The other ticks three listings, takes them down, then deletes them with a
 * failure halfway. Handlers added by a test stay in force until resetHandlers, so each failure is
 * lifted before the next attempt.
 */
import { screen, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test, vi } from 'vitest';
import { fails, platform, server } from '../../testing/platform';
import { showInConsole } from '../../testing/showInConsole';
import { AdminSkillManagement } from './AdminSkillManagement';

function open() {
  const view = showInConsole(<AdminSkillManagement />, '/admin/skills');
  const press = async (name: string | RegExp) => view.user.click(await screen.findByRole('button', { name }));
  return { ...view, press };
}

const listingOf = (id: number) => platform.listings.find((one) => one.id === id);

test('a category keeps the page, a search leads back to the first one', async () => {
  const asked: string[] = [];
  // The resolver only records the query and returns undefined, so msw goes on to the next matching
  // handler, which gives the real answer.
  server.use(
    http.get('*/api/admin/skills', ({ request }) => void asked.push(new URL(request.url).search.slice(1))),
  );
  const { user, press } = open();
  await press('下一页');
  await screen.findByText(/^第 2 页/);
  await user.selectOptions(screen.getByLabelText('分类'), '💼 咨询顾问');
  await screen.findByText('暂无技能数据');
  await user.type(screen.getByRole('searchbox'), 'market study{Enter}');
  await screen.findByText('A market study in two days');
  // The first two requests are the opening load and the step to page 2. The category then asks for
  // page 2 again, and the search for page 1 with the category kept.
  expect(asked.slice(2)).toEqual([
    'page=2&limit=10&period=all&category=consulting',
    'page=1&limit=10&period=all&search=market+study&category=consulting',
  ]);
});

test('ticked listings leave the market, and a deletion that broke off can be finished', async () => {
  const confirm = vi.spyOn(window, 'confirm').mockReturnValue(true);
  const { user, press } = open();
  const tick = async () => {
    for (const id of [1, 2, 3]) await user.click(await screen.findByLabelText(`选择 ${id}`));
  };
  await tick();
  // Somebody else has deleted one of them.
  server.use(fails('/admin/skills/2', 404));
  await press('已下架');
  await screen.findByText('批量修改状态成功');
  expect(confirm).toHaveBeenLastCalledWith('确定将选中的 3 个技能已下架吗？');
  // Listing 2 stays public because its request got a 404, yet that neither stopped listing 3 nor
  // turned the batch into a failure.
  expect([1, 2, 3, 4].map((id) => listingOf(id)?.isPublic)).toEqual([false, true, false, true]);
  await within(screen.getByRole('table')).findAllByText('已下架');
  server.resetHandlers();

  await tick();
  server.use(http.delete('*/api/admin/skills/2', () => HttpResponse.json({}, { status: 500 })));
  await press('批量删除');
  await screen.findByText('批量删除失败');
  // Listing 1 was deleted, 2 answered 500, and 3 was never tried because the batch ends at the
  // first failure.
  expect([1, 2, 3].map((id) => !!listingOf(id))).toEqual([false, true, true]);
  server.resetHandlers();
  // Nothing is ticked again here: the selection has to outlive the failed batch.
  await press('批量删除');
  await screen.findByText('批量删除成功');
  expect([1, 2, 3].some(listingOf)).toBe(false);
});
