/*
 * Runs the list of occupations and its editor against a simulated library that starts with 31
 * entries. open renders the page and returns helpers that find a row by its name, open its editor
 * and fill in fields. The tests then check the page, and where it matters the library itself. One
 * of them holds back an answer to fix the order in which a save and the next editor happen.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { http } from 'msw';
import { beforeEach, expect, test, vi } from 'vitest';
import { breaks, fails, platform, server } from '../../testing/platform';
import { showInConsole } from '../../testing/showInConsole';
import { PacOccupations } from './PacOccupations';

const confirmed = vi.spyOn(window, 'confirm');
// void matters: Vitest takes a function returned from beforeEach as a cleanup and would call the
// mock after the test. mockReset also drops one-time answers that a test left unused.
beforeEach(() => void confirmed.mockReset().mockReturnValue(true));

const address = '*/api/admin/pac-occupations';
/**
 * Looked up at each call, because an editor that opens again has new fields.
 */
const field = (name: string | RegExp) => screen.getByLabelText<HTMLInputElement>(name);
/** By their texts: looking for roles takes long among so many rows. */
const button = (name: string) => (name === '关闭' ? screen.getByLabelText(name) : screen.getByText(name));
/**
 * Goes from the text up to its table row, so that buttons with the same name in other rows are
 * left out.
 */
const row = async (name: string) => within((await screen.findByText(name)).closest('tr') as HTMLElement);

function open() {
  const { user } = showInConsole(<PacOccupations />, '/admin/pac-occupations');
  const press = (name: string) => user.click(button(name));
  const edit = async (name: string) => user.click((await row(name)).getByText('查看/编辑'));
  /** All at once: each letter would draw the whole editor. */
  async function write(name: string | RegExp, text: string) {
    // The click puts the cursor into the field; the pasted text joins what is already there.
    await user.click(field(name));
    await user.paste(text);
  }
  return { user, press, edit, write };
}

test('a new occupation is refused, corrected and saved', async () => {
  const { press, write } = open();
  await screen.findByText('当前显示 31 / 31 个职业');
  await press('+ 新增职业模板');
  // The space and the capitals are there on purpose: the library ends up with tea-taster.
  await write(/^职业标识/, ' Tea-Taster');
  await press('保存并立即生效');
  await screen.findByText('保存失败：职业名称不能为空');
  await write('中文职业名称', '品茶师');
  await write('英文职业名称（Title EN）', 'Tea Taster');
  await press('3. 英文标准、红线与教案（US / Global）');
  await press('+ 新增一节演练');
  await write('课程标题', 'Two cups');
  await press('保存并立即生效');
  await screen.findByText('职业模板已保存并立即生效。');
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  // Only the English plan got a lesson, so the row counts 0 for Chinese and 1 for English.
  (await row('品茶师')).getByText('中 0 节 / 英 1 节');
  // Opening another editor must not remove the notice of the last save.
  await press('+ 新增职业模板');
  screen.getByText('职业模板已保存并立即生效。');
  // The skills and the sort order were never typed; they are what a new occupation starts with.
  expect(platform.occupationLibrary.find('tea-taster')).toMatchObject({
    skillSlugs: ['data-analyst', 'daily-secretary'],
    sortOrder: 1000,
    coachingPlanEn: { stage1Drills: [{ id: 'drill_1', title: 'Two cups', allowWebRead: true }] },
  });
});

test('an editor that is closed during its save leaves the list, and the next editor, as the save made them', async () => {
  // Calling answer lets the held request go on, so the test decides when the save ends.
  let answer = () => {};
  const answered = new Promise<void>((resolve) => {
    answer = resolve;
  });
  server.use(
    http.put(`${address}/data-analyst`, async ({ request }) => {
      await answered;
      return platform.fetch(request);
    }),
  );
  const { press, edit, write } = open();
  await edit('数据分析师');
  await write('中文职业名称', '（高级）');
  await press('保存并立即生效');
  await screen.findByText('保存中…');
  await press('关闭');
  // Opened while the save is still running, so this editor starts from the old name and has to
  // take over the new one.
  await edit('数据分析师');
  answer();
  await screen.findByText('编辑职业模板：数据分析师（高级）');
  screen.getByText('职业模板已保存并立即生效。');
  expect(field('中文职业名称').value).toBe('数据分析师（高级）');
});

test('what may be removed and what may be reset depends on the built-in template', async () => {
  // Without a Chinese title the row shows the English one, and the question before the deletion
  // names the slug.
  Object.assign(platform.occupationLibrary.find('beekeeping-advisor') ?? {}, { titleZh: null });
  const { press, edit } = open();
  await edit('Beekeeping Advisor');
  expect(screen.queryByText('恢复默认权威模板')).toBeNull();
  // The first question is answered with no. The editor stays, so the same button can be pressed
  // again.
  confirmed.mockReturnValueOnce(false);
  await press('删除该职业');
  expect(confirmed).toHaveBeenCalledWith(expect.stringContaining('「beekeeping-advisor」'));
  await press('删除该职业');
  await screen.findByText('当前显示 30 / 30 个职业');
  // A customised built-in template can be reset but not removed.
  await edit('招聘专员');
  expect(screen.queryByText('删除该职业')).toBeNull();
  await press('恢复默认权威模板');
  await waitFor(() => expect(screen.queryByText('已定制')).toBeNull());
  await edit('数据分析师');
  // This one is not customised, so there is nothing to reset.
  expect(screen.queryByText('恢复默认权威模板')).toBeNull();
});

test('a failure stands on the page until something works again', async () => {
  server.use(breaks('/admin/pac-occupations'));
  const { user, press } = open();
  await screen.findByText('网络错误，请稍后重试');
  screen.getByText('加载职业模板库中…');
  server.resetHandlers();
  await press('重试');
  const analyst = await row('数据分析师');
  // Fails a single switch in the table, whose error must appear on the page and not in the row.
  server.use(fails('/admin/pac-occupations/data-analyst/active', 409, { code: 'LOCKED' }));
  await user.click(analyst.getByText('停用'));
  await screen.findByText('LOCKED');
  await press('同步默认库（不覆盖定制）');
  await screen.findByText('同步完成：新增 1 个、更新 1 个、保留人工定制 1 个。');
  // The success of a different action has cleared the error.
  expect(screen.queryByText('LOCKED')).toBeNull();
});
