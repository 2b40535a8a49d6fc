/*
 * Plays an operator's work on one package of the skill store: creating it, giving it a ZIP file,
 * saving it. The page runs against the test platform, and single requests are overridden through
 * `server.use` to lose, delay or refuse an answer. Texts on the screen are awaited before the next
 * step, because the page shows a result after its request has ended. The last test renders nothing
 * and checks `draftOf` and `bodyOf`, which turn a record into form values and back.
 */
import { screen, waitFor } from '@testing-library/react';
import { http } from 'msw';
import { expect, test, vi } from 'vitest';
import { zipOf } from '../../../platform/zip';
import * as saving from '../../core/ui/controls/saveAs';
import { breaks, fails, losesAnswer, platform, server, signInAsOperator } from '../../testing/platform';
import { show } from '../../testing/show';
import { AdminAgentSkillsStoreDetail } from './AdminAgentSkillsStoreDetail';
import { bodyOf, draftOf, newPackage } from './packageDraft';

const base = '/admin/agent-skills-store';

/**
 * Signs in before rendering, so that the page's first request already has an operator. `press`
 * waits for its button, and can therefore follow `open` directly while the record is still
 * loading.
 */
function open(id: string | number) {
  signInAsOperator('admin');
  const view = show(<AdminAgentSkillsStoreDetail />, { at: `${base}/${id}`, route: `${base}/:id` });
  const press = async (name: string) => view.user.click(await screen.findByRole('button', { name }));
  return { ...view, press };
}

test('a package is written, gets its file, and is offered with it', async () => {
  const save = vi.spyOn(saving, 'saveFile').mockReturnValue();
  const { user, press, address } = open('create');
  // The first try has no name and must stop at the message about it; the one after the fields are
  // filled goes through.
  await press('创建');
  await screen.findByText('名称不能为空');
  await user.type(screen.getByLabelText('名称 *'), 'Knots');
  // The blank entry between the commas and the space at the end have to vanish: `Ropes, , Boats `
  // is stored as `['Ropes', 'Boats']`.
  await user.type(screen.getByLabelText('标签（用逗号分隔）'), 'Ropes, , Boats ');
  const price = screen.getByLabelText<HTMLInputElement>(/^价格（USD）/);
  await user.clear(price);
  expect(price.validity.valid).toBe(false);
  await user.type(price, '9.90');
  expect(price.validity.valid).toBe(true);
  // Before the package exists there is nothing to attach a file to, so the tab can be opened but
  // its input is disabled.
  await press('ZIP 文件');
  expect(screen.getByLabelText<HTMLInputElement>('上传 ZIP 文件').disabled).toBe(true);
  await press('创建');
  await screen.findByText('创建成功');
  // The new id in the address changes the form's `key`, so a fresh form is mounted. The chosen tab
  // lives in the component above it and survives that.
  await waitFor(() => expect(address()).toBe(`${base}/49`));
  expect(platform.skillPackages.packages.at(-1)).toMatchObject({ name: 'Knots', tags: ['Ropes', 'Boats'] });

  // The tab stays.
  await screen.findByText('暂无 ZIP 文件数据');
  // Packs one entry at `path` into a ZIP. The file name is given separately, so both uploads are
  // called `knots.zip` and differ in their contents alone.
  const upload = (path: string, name: string) =>
    user.upload(
      screen.getByLabelText('上传 ZIP 文件'),
      new File([new Uint8Array(zipOf({ [path]: 'Tie it.' }))], name),
    );
  await upload('knots/README.md', 'knots.zip');
  await screen.findByText('ZIP 包中缺少 SKILL.md');
  await upload('knots/SKILL.md', 'knots.zip');
  await screen.findByText('ZIP 上传成功');
  await screen.findByText('📄 knots/SKILL.md');
  await press('下载 ZIP');
  await waitFor(() => expect(save).toHaveBeenCalledWith(expect.anything(), 'knots.zip'));
});

test('after a lost answer a package is created again only by who has seen the newest ones', async () => {
  server.use(losesAnswer(base));
  const { user, press } = open('create');
  await user.type(await screen.findByLabelText('名称 *'), 'Knots');
  await press('创建');
  await screen.findByText(/^No answer came/);
  await press('创建');
  await screen.findByText(/• Knots/);
  await press('Cancel');
  expect(platform.skillPackages.packages.filter(({ name }) => name === 'Knots')).toHaveLength(1);
});

test('the contents are those of the new file, though the answer to its upload got lost', async () => {
  const { user, press } = open(21);
  await press('ZIP 文件');
  // Set after the page has loaded, so that it affects the upload alone. The upload counts as
  // failed for the page, yet the new entry must appear: the contents are to be read again after a
  // failure, too.
  server.use(losesAnswer(`${base}/21/upload-zip`));
  await user.upload(
    screen.getByLabelText('上传 ZIP 文件'),
    new File([new Uint8Array(zipOf({ 'k/SKILL.md': 'Tie it.' }))], 'k.zip'),
  );
  await screen.findByText('上传失败');
  await screen.findByText('📄 k/SKILL.md');
});

test('an upload goes on while another tab shows', async () => {
  // The promise runs its callback at once, so `arrive` is the real resolver before anything uses
  // it. The handler holds the upload until then; as it resolves with nothing, msw passes the
  // request on to the platform, which stores the file.
  let arrive = () => {};
  const arrival = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  server.use(http.post(`*/api${base}/21/upload-zip`, () => arrival));
  const { user, press } = open(21);
  await press('ZIP 文件');
  // A function instead of a constant: after a change of tabs it finds the input that is on the
  // page now, not one kept from before.
  const picker = () => screen.getByLabelText<HTMLInputElement>('上传 ZIP 文件');
  await user.upload(picker(), new File([new Uint8Array(zipOf({ 'k/SKILL.md': 'Tie it.' }))], 'k.zip'));
  await press('基本信息');
  await press('ZIP 文件');
  expect(picker().disabled).toBe(true);
  await press('基本信息');
  // The upload ends while the other tab shows. Its message must appear there, and the contents
  // must be found on returning.
  arrive();
  await screen.findByText('ZIP 上传成功');
  await press('ZIP 文件');
  await screen.findByText('📄 k/SKILL.md');
});

test('the next save sends the name that the upload answered, also while the record has the old one', async () => {
  const upload = `*/api${base}/21/upload-zip`;
  // Answers in place of the platform, so the stored record keeps its old name and `k-2` is known
  // from the answer alone. The file needs no real ZIP contents for the same reason.
  server.use(http.post(upload, () => Response.json({ success: true, data: { zipName: 'k-2' } })));
  const { user, press } = open(21);
  await press('ZIP 文件');
  await user.upload(screen.getByLabelText('上传 ZIP 文件'), new File(['x'], 'k.zip'));
  await screen.findByText('ZIP 上传成功');
  await screen.findByText('k-2');
  let sent: unknown;
  server.use(
    http.put(`*/api${base}/21`, async ({ request }) => {
      // A body can be read once, so a copy is read. Returning nothing lets the untouched request
      // go on to the platform.
      sent = await request.clone().json();
    }),
  );
  await press('保存');
  await screen.findByText('保存成功');
  expect(sent).toMatchObject({ zipName: 'k-2' });
});

test('what could not be loaded is not replaced by a new package', async () => {
  server.use(breaks(`${base}/21`));
  open(21);
  await screen.findByText('加载详情失败');
  expect(screen.queryByRole('button', { name: '保存' })).toBeNull();
});

test('a refused save says why and keeps what was typed', async () => {
  const { user, press } = open(21);
  await user.type(await screen.findByLabelText('名称 *'), '!');
  // First a refusal with status 200 and `success: false`, whose own message is shown; then a bare
  // 500, for which the page has a general text.
  server.use(http.put(`*/api${base}/21`, () => Response.json({ success: false, message: '名称已存在' })));
  await press('保存');
  await screen.findByText('名称已存在');
  server.use(fails(`${base}/21`, 500));
  await press('保存');
  await screen.findByText('保存失败');
  // `type` adds to the stored name, hence `Exact drawings!`, and both failures must leave it
  // standing.
  expect(screen.getByLabelText<HTMLInputElement>('名称 *').value).toBe('Exact drawings!');
});

test('a form sends typed numbers as texts, tags as JSON, and the rest as it came', () => {
  const stored = { id: 1, name: 'Knots', price: 9.99, slaDays: 0, isOfficial: true, examples: 'Bowline' };
  const draft = draftOf({ ...stored, tags: '["Ropes","Boats"]', isPublic: 1, isActive: 0 });
  expect(draft.tags).toBe('Ropes, Boats');
  const { isOfficial: _, id: __, ...fields } = stored;
  // The typed `'7'` stays a text while the untouched price stays the number 9.99. `newPackage`
  // fills what the record lacks, and the stored `id` and `isOfficial` must not come along.
  expect(bodyOf({ ...draft, slaDays: '7' })).toEqual({
    ...{ ...newPackage, ...fields, slaDays: '7' },
    ...{ tags: '["Ropes","Boats"]', isPublic: 1, isActive: 0 },
  });
  // Tags that are no JSON give an empty field instead of an error.
  expect(draftOf({ id: 1, tags: 'Ropes' }).tags).toBe('');
});
