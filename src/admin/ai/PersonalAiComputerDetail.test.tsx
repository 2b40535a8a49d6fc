/*
 * Follows one space's computer through linking, suspension, deletion, resizing and backups, as an
 * operator sees it. The simulated fleet moves on with the clock, so tests jump ahead in time to
 * bring a server online or a backup to its end. The three browser dialogs are replaced by spies,
 * which also record what was asked and told. Each test opens the page through open, and changes to
 * the fleet that the page should start with come before that call.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { beforeEach, expect, test, vi } from 'vitest';
import { follow } from '../../testing/follow';
import { losesAnswer, platform, server, signInAsOperator } from '../../testing/platform';
import { show } from '../../testing/show';
import { PersonalAiComputerDetail } from './PersonalAiComputerDetail';

const told = vi.spyOn(window, 'alert').mockReturnValue();
/**
 * Questions get yes and prompts get null, as if cancelled, unless a test sets another answer.
 */
const asked = vi.spyOn(window, 'confirm').mockReturnValue(true);
const prompted = vi.spyOn(window, 'prompt').mockReturnValue(null);
beforeEach(() => {
  // Only the recorded calls are dropped; the default answers stay.
  for (const dialog of [told, asked, prompted]) dialog.mockClear();
  // The fake clock also runs along with real time. Without that, waits such as findByText could
  // hang, while jumps with advanceTimersByTime still work.
  vi.useFakeTimers({ shouldAdvanceTime: true });
});

/**
 * The route pattern is needed besides the address so that the page can read teamId from it.
 */
function open(teamId: number) {
  signInAsOperator('admin');
  const route = '/admin/personal-ai/:teamId';
  const view = show(<PersonalAiComputerDetail />, { at: `/admin/personal-ai/${teamId}`, route });
  const press = async (name: string) => view.user.click(await screen.findByRole('button', { name }));
  return { ...view, press };
}

/** Somebody buys the smallest computer, which waits for an operator. */
function buy() {
  const home = platform.store.addSpace(1, 'Juno', { runtimeKind: 'managed_vm' });
  // Setup is due 90 seconds after the order and readiness 30 seconds later, so the computer is
  // still waiting when the page opens.
  const later = Date.now() + 90_000;
  platform.fleet.addFor(home, 'basic', { orderedAt: Date.now(), setupAt: later, readyAt: later + 30_000 });
  return home;
}

test('a server is linked with a startup file that is shown once, and the owner has the computer', async () => {
  const home = buy();
  const { user, press } = open(home.id);
  const copied = vi.spyOn(navigator.clipboard, 'writeText');
  const field = await screen.findByLabelText('实例 ID');
  // Enter submits the field. The incomplete ID is refused with a message on the page.
  await user.type(field, ' lhins {Enter}');
  await screen.findByText('实例 ID 格式不对（轻量应用服务器为 lhins- 开头）。');
  await user.clear(field);
  await user.type(field, 'lhins-abcd1234{Enter}');
  const file = await screen.findByRole('region', { name: /^启动文件/ });
  expect(asked).toHaveBeenLastCalledWith(expect.stringMatching(/^把 lhins-abcd1234 链接到空间/));
  await press('复制启动文件内容');
  // The second pre of the section holds the file's content.
  const shown = file.querySelectorAll('pre')[1]?.textContent ?? '';
  // The copy is the same JSON without the line breaks and indents of the display.
  expect(copied).toHaveBeenCalledWith(JSON.stringify(JSON.parse(shown)));

  // Linking alone doesn't bring the computer online; that takes time, here less than the 50
  // seconds jumped.
  expect(home.agentOnline).toBe(false);
  vi.advanceTimersByTime(50_000);
  expect(home.agentOnline).toBe(true);
});

test('after a lost answer the page shows how it stands; a deletion sends whatever was typed', async () => {
  const { user, press } = open(11);
  const state = (name: string) => screen.findByText(name, { selector: 'strong' });
  server.use(losesAnswer('/admin/personal-ai/11/suspend'));
  await press('暂停并关机');
  await state('suspended');
  // The alert speaks of a failure although the state above already reads suspended: the page
  // loaded the truth again.
  expect(told).toHaveBeenCalledExactlyOnceWith('操作失败：网络错误，请稍后重试');

  await press('删除电脑…');
  // The cancelled prompt ends quietly, so the earlier alert is still the only one.
  expect(told).toHaveBeenCalledOnce();
  // An empty text is an answer, unlike null, and is refused as a wrong ID; ' 11 ' is accepted
  // despite its spaces.
  prompted.mockReturnValueOnce('').mockReturnValueOnce(' 11 ');
  await press('删除电脑…');
  await waitFor(() => expect(told).toHaveBeenCalledWith('输入的空间 ID 不对，没有删除。'));
  await press('删除电脑…');
  await state('deleted');
  expect(screen.queryByRole('region', { name: /操作|更换服务器/ })).toBeNull();
  // The whole section has gone, but not the keyboard.
  await user.tab();
  // Tab must land in a section that still exists, though the pressed button has gone.
  expect(document.activeElement?.closest('section')?.textContent).toContain('服务商');
});

test('a larger server is confirmed once the computer is back', async () => {
  const computer = platform.fleet.list.find(({ teamId }) => teamId === 11);
  // Sets up a resize that was already requested, before the page loads.
  Object.assign(computer ?? {}, { plan: 'max', resize: { requestedAt: Date.now() } });
  const { press } = open(11);
  await press('开始扩容');
  await press('扩容完成');
  // Too early: the computer hasn't come back, so the confirmation is refused until 15 more seconds
  // have passed.
  await waitFor(() => expect(told).toHaveBeenCalledWith(expect.stringMatching(/^电脑还没有重新上线/)));
  vi.advanceTimersByTime(15_000);
  await press('扩容完成');
  await screen.findByRole('region', { name: 'Max 扩容：已扩容' });
});

test('backups are made once and followed until they end, also past a failed look', async () => {
  const { press } = open(11);
  // Records the requests and loses the answer, although the backup does get queued.
  const sent = follow('/admin/personal-ai/11/backups/trigger', 'lost');
  await press('立即备份');
  const row = async (text: string) => within((await screen.findByText(text)).closest('tr') as HTMLElement);
  (await row('手动')).getByText('排队中');
  expect(told).toHaveBeenCalledWith(expect.stringMatching(/^No answer came/));
  await press('立即备份');
  await screen.findByText(/• 备份 · 手动 · 排队中/);
  await press('Cancel');
  // Cancelling at the question about the queued backup keeps it at one request.
  expect(sent).toHaveLength(1);
  server.use(http.get('*/api/admin/personal-ai/11/backups', () => new HttpResponse(null, { status: 502 })));
  // The page looks again within 5 seconds; this look meets the 502.
  vi.advanceTimersByTime(5000);
  await screen.findByText('备份列表加载失败：HTTP 502');
  server.resetHandlers();
  // The failed look hasn't stopped the following ones, so the row moves on from queued to running
  // and then to failed.
  vi.advanceTimersByTime(5000);
  (await row('手动')).getByText('进行中…');
  vi.advanceTimersByTime(5000);
  (await row('UPLOAD_TIMEOUT')).getByText('失败');
});
