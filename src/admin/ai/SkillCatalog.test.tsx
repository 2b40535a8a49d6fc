/*
 * Covers the skill catalogue from checking a package to listing, correcting and deleting it, with
 * the mocked platform as the server. Most tests work through `open`, which returns helpers for the
 * form and the buttons. `platform.skillCatalogue` is the server's own state, so tests read it to
 * see what was really saved and change it to imitate another operator. Requests that must finish
 * late are held back by a promise that the test resolves itself.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { beforeEach, expect, test, vi } from 'vitest';
import { breaks, fails, platform, server } from '../../testing/platform';
import { showInConsole } from '../../testing/showInConsole';
import { SkillCatalog } from './SkillCatalog';
import { knownText, packageFacts } from './skills/catalog';

const told = vi.spyOn(window, 'alert').mockReturnValue();
// `mockClear` returns the spy, which is a function, and Vitest would call a function returned from
// `beforeEach` as a cleanup. `void` prevents that.
beforeEach(() => void told.mockClear());

const scan = { slug: 'a', sha256: 'new', files: 2, sizeBytes: 300 };

test('a package of 300 bytes has 1 KB, and says when it would replace another', () => {
  // 300 bytes are about 0.29 KB, which plain rounding would show as 0 KB.
  expect(packageFacts(scan)).toBe('2 个文件 · 1 KB · 许可：未写明');
  expect(knownText(scan)).toBeUndefined();
  // The same hash means the same package, so no replacement is announced. Below, the hash differs
  // and the missing `listed` counts as not listed.
  expect(knownText({ ...scan, catalog: { listed: true, sha256: 'new' } })).toBe(
    '目录里已有这个技能（已上架）。',
  );
  expect(knownText({ ...scan, catalog: { sha256: 'old' } })).toBe(
    '目录里已有这个技能（未上架）；这是不同的版本，保存会替换目录里的版本。',
  );
});

function open() {
  const { user } = showInConsole(<SkillCatalog />, '/admin/skill-catalog');
  // The field keeps its text after a check, so it is cleared before the next reference is typed.
  // Enter submits the form.
  const check = async (ref: string) => {
    const field = await screen.findByLabelText('ClawHub 链接或 作者/技能名');
    await user.clear(field);
    await user.type(field, `${ref}{Enter}`);
  };
  // Several rows have buttons of the same name, and `index` picks one of them in page order.
  const press = async (name: string, index = 0) =>
    user.click((await screen.findAllByRole('button', { name }))[index] as HTMLElement);
  return { user, check, press };
}

test('a newer package starts with the texts of the catalogue, even when that was not loaded, but needs a review of its own', async () => {
  // The first load fails, so the page has no entries when the check starts and must fetch them
  // again to find the existing texts. The handlers are reset before the check so that this second
  // fetch succeeds.
  server.use(breaks('/admin/skill-catalog'));
  const { user, check, press } = open();
  await screen.findByText('网络错误，请稍后重试');
  server.resetHandlers();
  await check('meeting-notes');
  await screen.findByText(/这是不同的版本，保存会替换目录里的版本/);
  const summary = screen.getByLabelText<HTMLTextAreaElement>(/^中文简介/);
  const note = screen.getByLabelText<HTMLTextAreaElement>(/^审核记录/);
  const tick = screen.getByLabelText<HTMLInputElement>(/^上架：/);
  // The summary is carried over from the catalogue, while the review note and the tick start empty
  // because they spoke for a different package.
  expect([summary.value, note.value, tick.checked]).toEqual([
    '把录音整理成决定、待定问题和分工。',
    '',
    false,
  ]);
  // Leaves an unsaved draft behind, which is expected back when the same package is checked again.
  await user.type(note, 'Read 1.2.0');
  await user.click(tick);
  await press('关闭');

  // What was written about one package waits for it, and stands on no other.
  await press('编辑 / 看文件', 1);
  expect((await screen.findByLabelText<HTMLTextAreaElement>(/^审核记录/)).value).toMatch(/^读完全部文件/);
  await check('meeting-notes');
  await waitFor(() => expect(screen.getByLabelText(/^审核记录/)).toHaveProperty('value', 'Read 1.2.0'));
  screen.getByText('之前的修改还在，尚未保存。');
  await press('保存');
  await waitFor(() => expect(screen.queryByLabelText(/^审核记录/)).toBeNull());
  const saved = platform.skillCatalogue.entries.find(({ slug }) => slug === 'meeting-notes');
  expect(saved).toMatchObject({ version: '1.2.0', reviewNote: 'Read 1.2.0', listed: true });
});

test('a blocked package has no form, and one that was cleaned away says so', async () => {
  const { check, press } = open();
  await check('freebies/photo-unlocker');
  await screen.findByText('安全检查未通过，不能加入目录。');
  expect(screen.queryByRole('button', { name: '保存' })).toBeNull();
  // Opening an entry of the catalogue replaces the blocked card, so its message has to go.
  await press('编辑 / 看文件');
  expect(screen.queryByText('安全检查未通过，不能加入目录。')).toBeNull();
  server.use(fails('/admin/skill-catalog/packages/:sha/files', 404, { code: 'PACKAGE_NOT_FOUND' }));
  await press('逐个查看文件');
  await screen.findByText('技能包已被清理，请重新检查');
});

test('what was checked while another card was open waits to be opened', async () => {
  // The placeholder satisfies the compiler. The promise runs its callback at once, so `answer` is
  // the real `resolve` before anything can call it.
  let answer = () => {};
  const answered = new Promise<void>((resolve) => {
    answer = resolve;
  });
  // This handler resolves to nothing, and msw then passes the request on to the next matching
  // handler. The usual answer therefore arrives, only later.
  server.use(http.post('*/api/admin/skill-catalog/prepare', () => answered));
  const { check, press } = open();
  await check('freebies/photo-unlocker');
  await press('编辑 / 看文件');
  const note = await screen.findByLabelText(/^审核记录/);
  answer();
  await screen.findByText(/检查完了/);
  // Checks the very element found before: it would be detached if the finished check had replaced
  // or remounted the open card.
  expect(note.isConnected).toBe(true);
  await press('打开');
  await screen.findByText('安全检查未通过，不能加入目录。');
  expect(note.isConnected).toBe(false);
});

test('without a review nothing is listed; the page says why, until the next try', async () => {
  vi.spyOn(window, 'confirm').mockReturnValue(true);
  const { user, press } = open();
  await press('上架');
  const refusal = await screen.findByRole('alert');
  expect(refusal.textContent).toBe('上架前要写审核记录（读过哪些文件、做了什么测试、结论）');
  // A function, because the row has to be queried again after the deletion.
  const row = () => screen.queryByRole('row', { name: /lamp-calculator/ });
  await user.click(within(row() as HTMLElement).getByRole('button', { name: '删除' }));
  await waitFor(() => expect(row()).toBeNull());
  // The refusal belonged to the earlier attempt, and the next action clears it even though it
  // concerns another button.
  expect(screen.queryByRole('alert')).toBeNull();
  expect(told).not.toHaveBeenCalled();
});

test('an open card follows what the row of its skill does, and a save that fails after it was closed is told', async () => {
  const { user, press } = open();
  const [listed] = await screen.findAllByRole('row', { name: /已上架/ });
  await user.click(within(listed as HTMLElement).getByRole('button', { name: '编辑 / 看文件' }));
  const tick = await screen.findByLabelText<HTMLInputElement>(/^上架：/);
  expect(tick.checked).toBe(true);
  // Presses the first button of this name, which belongs to the first listed row, the one whose
  // card is open. The tick must follow without the card being opened again.
  await press('下架');
  await waitFor(() => expect(tick.checked).toBe(false));

  let answer = () => {};
  const answered = new Promise<void>((resolve) => {
    answer = resolve;
  });
  server.use(
    http.put('*/api/admin/skill-catalog/:slug', async () => {
      await answered;
      return HttpResponse.json({ success: false, code: 'INVALID_TEXT' }, { status: 400 });
    }),
  );
  await press('保存');
  // The card is gone before the server refuses, so the message has to appear on the page itself.
  await press('关闭');
  answer();
  await screen.findByText('文字太长');
});

test('a corrected text does not list again what was taken down; nobody vouches for a package that they have not seen', async () => {
  const { user, press } = open();
  const slug = platform.skillCatalogue.entries[0]?.slug;
  // Looks the entry up on each call, so the checks see what the server holds at that moment.
  const entry = () => platform.skillCatalogue.entries.find((one) => one.slug === slug);
  const correct = async (change: object) => {
    await press('编辑 / 看文件');
    await user.type(await screen.findByLabelText('名称'), '!');
    // Changes the server's entry after the card was opened, as another operator might. The page
    // still holds the earlier state when it saves.
    Object.assign(entry() ?? {}, change);
    await press('保存');
  };
  expect(entry()?.listed).toBe(true);
  await correct({ listed: false });
  // Exactly one exclamation mark at the end: the correction was saved once. The entry must stay
  // unlisted although the card was opened while it was listed.
  await waitFor(() => expect(entry()?.name).toMatch(/[^!]!$/));
  expect(entry()?.listed).toBe(false);
  await correct({ sha256: 'another' });
  await screen.findByText(/^目录里的这个技能已有变化/);
  // The second correction was refused because the hash had changed. Had it been saved, the name
  // would end in two exclamation marks.
  expect(entry()?.name).toMatch(/[^!]!$/);
});
