/*
 * Corrects listings on their page and compares what was typed, what was sent and what the platform
 * has stored. The main concern is that nothing gets lost or overwritten: values the form can't
 * show, unsaved texts after a failure or a visit elsewhere, and changes a colleague made
 * meanwhile. Visits are separated by `cleanup`, which removes the page but neither the unsaved
 * texts nor the platform's records.
 */
import { cleanup, screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import { fails, platform, server, signInAsOperator } from '../../testing/platform';
import { show } from '../../testing/show';
import { AdminSkillDetail } from './AdminSkillDetail';

/**
 * The id reaches the page through the route, as in the console, and `press` waits until the
 * listing has loaded and the button is there.
 */
function open(id: number) {
  signInAsOperator('admin');
  const view = show(<AdminSkillDetail />, { at: `/admin/skills/${id}`, route: '/admin/skills/:id' });
  const press = async (name: string) => view.user.click(await screen.findByRole('button', { name }));
  return { ...view, press };
}

/**
 * Gives the platform's own record, so assigning to it changes what the next load delivers. It is
 * looked up at each call and is `undefined` after a deletion.
 */
const listingOf = (id: number) => platform.listings.find((one) => one.id === id);

test('the whole listing goes back, and what nobody touched keeps its value', async () => {
  // Three values the form can't represent: its fields show `published` for the empty status and
  // nothing for the price of 0. The first save must nevertheless send back `''`, `0` and
  // `falconry`, not what the fields show.
  Object.assign(listingOf(1) ?? {}, { status: '', price: 0, category: 'falconry' });
  const sent: Record<string, unknown>[] = [];
  server.use(
    http.put('*/api/admin/skills/1', async ({ request }) => {
      // Notes a copy of the body and returns nothing, so the platform still does the saving.
      sent.push((await request.clone().json()) as Record<string, unknown>);
    }),
  );
  const { user, press } = open(1);
  await screen.findByText('已关闭');
  screen.getByText('US$0.00');
  screen.getByText('falconry');
  await press('编辑技能');
  expect(screen.getByLabelText('状态')).toHaveProperty('value', 'published');
  expect(screen.getByLabelText('价格')).toHaveProperty('value', '');
  // The `0` is added behind the stored figure, which is why `'20'` is sent.
  await user.type(screen.getByLabelText('预计工期'), '0');
  await press('保存修改');
  await screen.findByText('更新成功');
  await press('编辑技能');
  await user.type(screen.getByLabelText('价格'), '12.5');
  await user.selectOptions(screen.getByLabelText('上架状态'), '下架（前台隐藏）');
  await press('保存修改');
  await screen.findByText('US$12.50');
  // One entry for each save. Typed numbers go out as texts, as in `'12.5'`, while the choice of
  // hiding the listing becomes `false`.
  expect(sent).toMatchObject([
    { status: '', price: 0, category: 'falconry', slaDays: '20', skillUser: {}, tags: listingOf(1)?.tags },
    { price: '12.5', isPublic: false },
  ]);
});

test('a failed save keeps what was typed, and without saving everything is as before', async () => {
  const { user, press } = open(2);
  await press('编辑技能');
  await user.type(screen.getByLabelText('技能标题'), '!');
  server.use(fails('/admin/skills/2', 500));
  await press('保存修改');
  await screen.findByText('更新失败');
  expect(screen.getByLabelText('技能标题')).toHaveProperty('value', `${listingOf(2)?.title}!`);
  // Leaving the form drops the typed `!`, so opening it again starts from the stored title.
  await press('取消编辑');
  await press('编辑技能');
  expect(screen.getByLabelText('技能标题')).toHaveProperty('value', listingOf(2)?.title);
});

test('a saved correction stays when the page can not be loaded again', async () => {
  const { user, press } = open(2);
  await press('编辑技能');
  await user.type(screen.getByLabelText('技能标题'), '!');
  // The failure is set up from within the save, which itself still reaches the platform. So the
  // correction is stored, and the load that follows it fails.
  server.use(http.put('*/api/admin/skills/2', () => server.use(fails('/admin/skills/2', 500))));
  await press('保存修改');
  await screen.findByText('加载技能详情失败');
  expect(listingOf(2)?.title).toMatch(/!$/);
  // Outside the form the label belongs to plain text, hence `textContent` and not `value`.
  expect(screen.getByLabelText('技能标题').textContent).toBe(listingOf(2)?.title);
});

test('a listing that a colleague has taken off the market stays there, also after a visit in between', async () => {
  const first = open(2);
  await first.press('编辑技能');
  await first.user.type(screen.getByLabelText('技能标题'), '!');
  cleanup();

  // The colleague's change falls between the two visits, while the `!` of the first is still
  // unsaved.
  Object.assign(listingOf(2) ?? {}, { isPublic: false, price: 30 });
  const second = open(2);
  await screen.findByText('之前的修改还在，尚未保存。');
  await second.user.type(await screen.findByLabelText('交付格式'), '?');
  await second.press('保存修改');
  await screen.findByText('更新成功');
  // The touched fields come from the operator, title and format from different visits. Price and
  // visibility must be the colleague's, although a save sends the whole listing.
  expect(listingOf(2)).toMatchObject({
    isPublic: false,
    price: 30,
    title: expect.stringMatching(/!$/),
    deliveryFormat: expect.stringMatching(/\?$/),
  });

  // After the save the kept text is used up, so new typing brings no notice. It becomes an unsaved
  // change of its own, which the third visit can discard.
  await second.press('编辑技能');
  await second.user.type(screen.getByLabelText('技能标题'), '!');
  expect(screen.queryByText('之前的修改还在，尚未保存。')).toBeNull();
  cleanup();
  const third = open(2);
  await third.press('放弃修改');
  expect(screen.getByLabelText('技能标题')).toHaveProperty('value', listingOf(2)?.title);
});

test('a listing is deleted after a question, which stays open when that fails', async () => {
  const { user, press, address } = open(3);
  await press('删除技能');
  const dialog = within(await screen.findByRole('dialog', { name: '确认删除' }));
  server.use(http.delete('*/api/admin/skills/3', () => HttpResponse.json({}, { status: 500 })));
  await user.click(dialog.getByRole('button', { name: '确认删除' }));
  await screen.findByText('删除失败');
  server.resetHandlers();
  // `dialog` is bound to the element found at first, so this click also proves that the question
  // stayed open after the failure.
  await user.click(dialog.getByRole('button', { name: '确认删除' }));
  await waitFor(() => expect(address()).toBe('/admin/skills'));
  expect(listingOf(3)).toBeUndefined();
});
