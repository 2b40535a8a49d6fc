/*
 * Checks the path from a filled-in release form to a published and staged release. The first test
 * calls uploadUpgradeArtifact with a stubbed client to see how a file is cut; the others render
 * the console and click through it, with requests answered by the mocked platform. fillIn brings
 * each of those to the same point: a complete form that still lacks its file. They then cover
 * success, lost answers, failures and leaving the page, mostly by counting the requests that went
 * out.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { beforeEach, expect, test, vi } from 'vitest';
import { follow } from '../../../testing/follow';
import { breaks, platform, server } from '../../../testing/platform';
import { showInConsole } from '../../../testing/showInConsole';
import { adminClient } from '../../kit/adminClient';
import { uploadUpgradeArtifact } from './publishRelease';
import { VmUpgradeConsole } from './VmUpgradeConsole';

// The void matters: Vitest takes a function returned from beforeEach as a cleanup, and a spy is a
// function.
beforeEach(() => void vi.spyOn(window, 'confirm').mockReturnValue(true));

const address = '*/api/admin/pac-vm-upgrades';
/**
 * The same 32 * 1024 * 1024 bytes as WHOLE_FILE_LIMIT in publishRelease, which is not exported, so
 * the two must change together.
 */
const limit = 33_554_432;

// At the limit the file goes whole and the slice size is not looked at. One byte more, with slices
// of 20,000,000, gives offsets 0 and 20,000,000, and the second slice ends at the file's end,
// 33,554,433. A slice size of 0 would never move the offset, so the upload has to stop after init.
test.each([
  [limit, 0, ['/artifacts']],
  [limit + 1, 20_000_000, ['/artifacts/init', '/chunk 0-20000000', '/chunk 20000000-33554433', '/complete']],
  [limit + 1, 0, ['/artifacts/init']],
])('a file of %i bytes travels in slices of %i as %o', async (size, chunkSize, expected) => {
  const sent: string[] = [];
  const act = vi.spyOn(adminClient, 'act').mockImplementation(async (path, body) => {
    // The upload's own address is cut down too: /pac-vm-upgrades/artifacts/u/chunk is noted as
    // /chunk, while /artifacts/init keeps its name.
    const name = path.replace('/pac-vm-upgrades', '').replace('/artifacts/u/', '/');
    sent.push(typeof body === 'string' ? `${name} ${body}` : name);
    return { success: true, data: { uploadId: 'u', chunkSize, filename: 'f', sha256: 's' } as never };
  });
  const file = { size, slice: (from: number, to: number) => `${from}-${to}` } as unknown as File;
  const told: string[] = [];
  const options = {
    onProgress: (text: string) => void told.push(text),
    signal: new AbortController().signal,
  };
  const upload = uploadUpgradeArtifact('core', file, options);
  if (size > limit && !chunkSize) await expect(upload).rejects.toThrow('UPGRADE_UNAVAILABLE');
  else await expect(upload).resolves.toMatchObject({ filename: 'f', sha256: 's' });
  expect(sent).toEqual(expected);
  if (chunkSize) expect(told[0]).toBe('正在分片上传 core：0%（0.0 / 32.0 MB）…');
  act.mockRestore();
});

/**
 * Fills in everything but the file. The caller decides when to pick one and when to publish.
 */
async function fillIn() {
  const view = showInConsole(<VmUpgradeConsole />, '/admin/personal-ai');
  const { user } = view;
  const press = async (name: string) => user.click(await screen.findByRole('button', { name }));
  await press('登记新版本（v2 多组件）');
  const field = (label: string | RegExp) => screen.getByLabelText<HTMLInputElement>(label);
  const type = (label: string | RegExp, text: string) => user.type(field(label), text);
  await type(/^发布版本号/, '2027.1.1');
  await type('组件版本号', '5');
  await type('40 位 Git Commit SHA', 'abc');
  await type(/^中文更新说明/, '更快');
  await type(/^英文更新说明/, 'Faster');
  await user.click(field('已在全新服务器验证'));
  await user.click(field('已在 dunvar 实测'));
  const pick = () => user.upload(field('选择文件'), new File(['code'], 'plugin.tgz'));
  return { ...view, field, pick, publish: () => press('上传、校验并签名发布') };
}

// Changing the kind of a component drops the file picked for the old kind, so publishing asks for
// one again. Level D brings its own estimate of 15 minutes in place of the form's initial 1.
test('a release is published once it has its files, and then steered', async () => {
  const { user, field, pick, publish } = await fillIn();
  await pick();
  await user.selectOptions(field('组件类型'), 'config_pack');
  await publish();
  await screen.findByText('请为组件 config_pack 选择安装包文件');
  await pick();
  await user.selectOptions(field(/^升级级别/), 'D');
  expect(field(/^预计耗时/).value).toBe('15');

  await publish();
  const cell = await screen.findByText('5 / 2027.1.1');
  await waitFor(() => expect(field(/^发布版本号/).value).toBe(''));
  expect(screen.queryByRole('alert')).toBeNull();

  // The step buttons have the same names for each release, so the search is confined to this one's
  // row.
  const row = within(cell.closest('tr') as HTMLElement);
  await user.click(row.getByRole('button', { name: '暂停' }));
  await row.findByText(/已暂停\(ADMIN_PAUSED\)/);
  await user.click(row.getByRole('button', { name: '推进放量' }));
  await row.findByText(/^10% 放量/);
  await user.click(row.getByRole('button', { name: '撤回' }));
  await row.findByText('已撤回');
});

// Here the server does the work but its answer is lost. A second try has to find the release or
// the new stage and ask first; cancelling must leave the count of requests at one.
test('what got no answer is neither published nor advanced again unseen', async () => {
  const { user, pick, publish } = await fillIn();
  const press = async (name: string) => user.click(await screen.findByRole('button', { name }));
  const published = follow('/admin/pac-vm-upgrades/releases', 'lost');
  const uploaded = vi.fn();
  // The handler returns nothing, so msw passes the request on to the platform's own handler. It
  // only counts uploads: the second try must ask before it uploads again.
  server.use(http.post(`${address}/artifacts`, () => uploaded()));
  await pick();
  await publish();
  await screen.findByText(/^No answer came/);
  const cell = await screen.findByText('5 / 2027.1.1');
  await publish();
  await screen.findByText(/• 2027\.1\.1 · /);
  await press('Cancel');
  expect(published).toHaveLength(1);
  expect(uploaded).toHaveBeenCalledOnce();

  const row = within(cell.closest('tr') as HTMLElement);
  const advance = () => user.click(row.getByRole('button', { name: '推进放量' }));
  const advanced = follow('/admin/pac-vm-upgrades/releases/5/rollout', 'lost');
  await advance();
  await row.findByText('10% 放量');
  await screen.findByText(/^No answer came/);
  await advance();
  await screen.findByText(/• 2027\.1\.1 · 10% 放量/);
  await press('Cancel');
  expect(advanced).toHaveLength(1);

  // A colleague has gone on meanwhile.
  Object.assign(platform.rollout.releases[0] ?? {}, { rolloutStage: 'batch_50' });
  // The screen still shows 10% while the server is at 50%, so takeStep refuses before it sends
  // anything, and the row catches up.
  await advance();
  await screen.findByText(/^This has changed meanwhile/);
  row.getByText('50% 放量');
  expect(advanced).toHaveLength(1);
});

test('a failure keeps the form, and silence about success is one', async () => {
  const { field, pick, publish } = await fillIn();
  await pick();
  // The answer has status 200 and a usable artifact but no success field, which confirmed treats
  // as a failure.
  server.use(
    http.post(`${address}/artifacts`, () => HttpResponse.json({ data: { filename: 'f', sha256: 's' } })),
  );
  await publish();
  await screen.findByText('UPGRADE_UNAVAILABLE');
  server.use(breaks('/admin/pac-vm-upgrades/artifacts'));
  await publish();
  await screen.findByText('网络错误，请稍后重试');
  expect(field(/^发布版本号/).value).toBe('2027.1.1');
  expect(screen.getByText('plugin.tgz')).toBeDefined();
});

// The upload is held open until the page is gone, then let through. The registration that would
// follow it must not be sent.
test('who leaves the page publishes nothing', async () => {
  const { pick, publish, unmount } = await fillIn();
  await pick();
  const registered = vi.fn();
  let letThrough = () => {};
  const held = new Promise<void>((resolve) => {
    letThrough = resolve;
  });
  const uploading = vi.fn();
  server.use(
    http.post(`${address}/artifacts`, async () => {
      uploading();
      await held;
    }),
    http.post(`${address}/releases`, registered),
  );
  await publish();
  await waitFor(() => expect(uploading).toHaveBeenCalled());
  unmount();
  letThrough();
  // That nothing happens cannot be waited for: waitFor would pass at once. The pause gives a wrong
  // request time to arrive.
  await new Promise((resolve) => setTimeout(resolve, 100));
  expect(registered).not.toHaveBeenCalled();
});
