/*
 * Drives the whole page against a simulated platform, whose state under platform.gateway shows
 * what was really stored. Tests press buttons inside one named section through open, then compare
 * the fields, the alerts and that state. Three kinds of trouble are staged: a refusal by the
 * server, a broken connection, and an answer that is lost after the work was done. The later tests
 * depend on the difference: after a lost answer a repeat must not do the work twice.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { follow } from '../../testing/follow';
import { breaks, fails, losesAnswer, platform, server } from '../../testing/platform';
import { showInConsole } from '../../testing/showInConsole';
import { PacCapabilityModels } from './PacCapabilityModels';

/**
 * One spy serves the whole file. mockClear before each test drops the recorded calls but keeps the
 * silent answer.
 */
const told = vi.spyOn(window, 'alert').mockReturnValue();
beforeEach(() => {
  told.mockClear();
  // Each question asked through confirm is answered with yes, so no test here covers a refusal by
  // the user.
  vi.spyOn(window, 'confirm').mockReturnValue(true);
});

/** The page, and what can be done in its section with this heading. */
async function open(title: string) {
  // unmount is passed on for tests that leave the page and open it again.
  const { user, unmount } = showInConsole(<PacCapabilityModels />, '/admin/pac-capabilities');
  // Queries are bound to the section element found here; after an unmount the test needs the
  // result of a new open.
  const section = within(await screen.findByRole('region', { name: title }));
  // Rows repeat the same button names, so index picks the row: press('上移', 1) presses the button
  // of the second one.
  const press = async (name: string, index = 0) =>
    user.click(section.getAllByRole('button', { name })[index] as HTMLElement);
  // Reads the fields anew at each call, so the order returned is the one on the page at that
  // moment.
  const models = () => section.getAllByLabelText<HTMLInputElement>('模型').map(({ value }) => value);
  return { user, unmount, section, press, models };
}

// The chain starts as aurora-2, aurora-2-mini, tide-1.
test('a model moves to the top of its chain; what was edited outlives every failure', async () => {
  const { user, section, press, models } = await open('对话模型（Agent 的大脑）');
  // Reads the stored routes at each call; a list taken once would miss a later save.
  const saved = () => platform.gateway.routes.filter(({ capability }) => capability === 'chat');
  await press('上移', 1);
  // Switches on the third model, tide-1, whose provider has no key, so the save that follows is
  // refused.
  await user.click(section.getAllByLabelText('启用')[2] as HTMLElement);
  await press('保存顺序');
  await waitFor(() =>
    expect(told).toHaveBeenCalledWith(
      '保存失败：该供应商还没有在 /etc/kovalo/gateway.env 配置 Key，不能启用',
    ),
  );
  // The refusal has undone nothing: the second model still stands first.
  expect(models()).toEqual(['aurora-2-mini', 'aurora-2', 'tide-1']);

  // With tide-1 gone the reason for the refusal is gone too, and the next failure can come only
  // from the connection.
  await press('移除', 2);
  server.use(breaks('/admin/pac-capabilities/routes/chat'));
  await press('保存顺序');
  await waitFor(() => expect(told).toHaveBeenLastCalledWith('保存失败：网络错误，请稍后重试'));
  // Waits for the button to bear its usual name before the fields are read.
  await section.findByRole('button', { name: '保存顺序' });
  expect(models()).toEqual(['aurora-2-mini', 'aurora-2']);
  server.resetHandlers();
  await press('保存顺序');
  // Compares the stored routes, not the page, so it proves that the edits reached the server after
  // two failures.
  await waitFor(() => expect(saved().map(({ model }) => model)).toEqual(['aurora-2-mini', 'aurora-2']));
});

// The expected list is complete: any further link in the section would fail the test.
test('of what a web search found, only addresses of the web are links', async () => {
  const { section, press } = await open('付费搜索');
  await press('测试');
  await section.findByText('测试结果：成功，耗时 2.3 秒');
  expect(section.getAllByRole('link').map((link) => link.getAttribute('href'))).toEqual([
    'https://lamps.example/linen',
    'https://lamps.example/glass',
  ]);
  // This result is still shown, but only as text, since its address is not among the links above.
  expect(section.getByText('Free lamps')).toBeDefined();
  server.use(fails('/admin/pac-capabilities/test', 503, { code: 'GATEWAY_UNAVAILABLE' }));
  await press('测试');
  await section.findByText('测试结果：失败 能力网关没有响应');
  // The outcome of a trial belongs in the section, so even the failed one raises no alert.
  expect(told).not.toHaveBeenCalled();
});

test('a saved quota reaches its owners, and leaves alone what else was typed, also for who comes back', async () => {
  const { user, press, unmount } = await open('对话模型（Agent 的大脑）');
  // Removes a model without saving. The rest of the test must leave this edit alone, even across
  // an unmount.
  await press('移除');
  // A function, because buttons come and go with unsaved edits and must be looked up each time.
  const media = () => within(screen.getByRole('region', { name: '每月额度（每个空间）' }));
  // Takes the first and the fourth monthly field and skips the two between.
  const [images, , , videos] = media().getAllByLabelText<HTMLInputElement>('每月');
  await user.clear(images as HTMLElement);
  await user.click(media().getByRole('button', { name: '保存' }));
  // An empty field is refused with a message, not read as zero; the 0 typed next is a valid quota.
  await waitFor(() => expect(told).toHaveBeenCalledWith('每月: Please enter a number like 1250'));
  await user.type(images as HTMLElement, '0');
  // Typing adds to what stands in the field, so 5 becomes 50.
  await user.type(videos as HTMLElement, '0');
  await user.click(media().getAllByRole('button', { name: '保存' })[0] as HTMLElement);
  // Two quotas were changed and one was saved; the one button left belongs to the videos.
  await waitFor(() => expect(media().getAllByRole('button', { name: '保存' })).toHaveLength(1));
  const quota = platform.gateway.quotas.find(
    ({ plan, capability }) => plan === 'basic' && capability === 'image',
  );
  // The quota for images is stored as 0, while the typed 50 for videos is still in its field.
  expect([quota?.monthly_units, images?.value, videos?.value]).toEqual([0, '0', '50']);
  unmount();

  const back = await open('对话模型（Agent 的大脑）');
  // Two models, not three: the unsaved removal has outlived the page.
  expect(back.models()).toHaveLength(2);
  await back.press('放弃修改');
  expect(back.models()).toHaveLength(3);
  await user.click(media().getByRole('button', { name: '放弃修改' }));
  // Once the last edit is discarded the section offers no button at all.
  expect(media().queryByRole('button')).toBeNull();
});

test('a colleague’s models and quotas are seen before one’s own take their place', async () => {
  const { user, press, models } = await open('对话模型（Agent 的大脑）');
  await press('上移', 1);
  const { gateway } = platform;
  const chat = gateway.routes.filter(({ capability }) => capability === 'chat');
  // Removes aurora-2-mini behind the page's back, which still holds the older list with its own
  // changed order.
  gateway.routes = gateway.routes.filter((route) => route !== chat[1]);
  await press('保存顺序');
  // The middle place is left empty because the colleague's list no longer has that model.
  const [first, , last] = ['aurora-2 · enabled: Yes', '', 'tide-1 · enabled: No'];
  await screen.findByText(
    new RegExp(`Now: provider: northlight · model: ${first} provider: tidewater · model: ${last} Yours:`),
  );
  await user.click(screen.getByRole('button', { name: 'Keep theirs' }));
  // Keeping theirs drops the moved order as well as the removed model.
  await waitFor(() => expect(models()).toEqual(['aurora-2', 'tide-1']));

  const [month] = screen.getAllByLabelText<HTMLInputElement>('每月（万 token）');
  await user.type(month as HTMLElement, '0');
  const typed = month?.value;
  // The field counts in units of 10,000 tokens, so 70,000 appears as 7 in the question below.
  gateway.setQuota('basic', 'chat', 70_000);
  await user.click(screen.getByRole('button', { name: '保存' }));
  await screen.findByText(`每月（万 token） Now: 7 Yours: ${typed}`, { exact: false });
  await user.click(screen.getByRole('button', { name: 'Use mine' }));
  const stored = () => gateway.quotas.find((one) => one.plan === 'basic' && one.capability === 'chat');
  // The typed number is multiplied by 10,000 again to compare it with the stored units.
  await waitFor(() => expect(stored()?.monthly_units).toBe(Number(typed) * 10_000));
});

test('after a lost answer everybody gets their cards only once, also from a page that was left', async () => {
  const { press, section, unmount } = await open('对话额度（每个空间）');
  // Counts only cards granted after the test began, so those the platform starts with don't
  // matter. It reads opened when called, which must therefore be after the next line has run.
  const bulk = () => platform.gateway.cards.filter(({ grantedAt }) => grantedAt > opened).length;
  const opened = Date.now();
  const running = platform.fleet.list.filter(platform.fleet.isRunning).length;
  // The option carries the number of computers, so finding it shows that the fleet has been loaded
  // before anything is granted.
  await section.findByRole('option', { name: `所有套餐（${running} 个）` });
  server.use(losesAnswer('/admin/pac-capabilities/reset-cards/all'));
  await press('全部发放');
  await waitFor(() => expect(told).toHaveBeenLastCalledWith('发放失败：网络错误，请稍后重试'));
  // The page reports a failure although every running computer has got its card.
  expect(bulk()).toBe(running);
  server.resetHandlers();
  unmount();
  // A new mount has none of the old component state, yet the repeat must still be recognised as
  // the same batch.
  const back = await open('对话额度（每个空间）');
  await back.press('全部发放');
  await waitFor(() => expect(told).toHaveBeenLastCalledWith('这批已经发放过，没有重复发放。'));
  expect(bulk()).toBe(running);
  // Another grant is another batch.
  await back.press('全部发放');
  await waitFor(() =>
    expect(told).toHaveBeenLastCalledWith(`已给 ${running} 个空间发放，共 ${running} 张。`),
  );
  expect(bulk()).toBe(2 * running);
});

test('one space gets cards, and loses one again', async () => {
  const { user, press, section } = await open('对话额度（每个空间）');
  // The spaces around the number don't matter; 12 is refused because it isn't a Personal AI space.
  await user.type(section.getByLabelText('空间 ID'), ' 12 ');
  await press('发放');
  await waitFor(() => expect(told).toHaveBeenLastCalledWith('发放失败：没有这个 Personal AI 空间'));
  await user.clear(section.getByLabelText('空间 ID'));
  await user.type(section.getByLabelText('空间 ID'), '11');
  const cards = () => section.getAllByRole('button', { name: '作废' }).length;
  const before = cards();
  // Collects the requests to this address and loses their answer, so the page can't know whether
  // the card was granted.
  const sent = follow('/admin/pac-capabilities/reset-cards', 'lost');
  await press('发放');
  await waitFor(() => expect(told).toHaveBeenLastCalledWith(expect.stringMatching(/^No answer came/)));
  // With another note it is still the same card.
  await user.type(section.getAllByLabelText('备注')[0] as HTMLElement, '补发');
  await press('发放');
  await screen.findByText(/• 5 小时窗口 · /);
  await user.click(screen.getByRole('button', { name: 'Cancel' }));
  // The second press led to a question and Cancel ended it, so no second request went out.
  expect(sent).toHaveLength(1);
  expect(cards()).toBe(before + 1);
  await press('作废');
  // Counting the 作废 buttons works because a revoked card no longer has one.
  await waitFor(() => expect(cards()).toBe(before));
  expect(platform.gateway.cards[0]).toMatchObject({ teamId: 11, status: 'revoked' });
});

test('a load that fails names its cause; with a good status it counts', async () => {
  server.use(fails('/admin/pac-capabilities', 403, { code: 'PAC_FORBIDDEN' }));
  // Doesn't use open, which would wait for a section that a failed load never shows.
  const { user } = showInConsole(<PacCapabilityModels />, '/admin/pac-capabilities');
  await screen.findByText('加载失败：PAC_FORBIDDEN');
  // The status is good but providers is null. The page lists the providers with Object.entries,
  // which throws on null, so the load has to replace it first.
  server.use(fails('/admin/pac-capabilities', 200, { data: { providers: null } }));
  await user.click(screen.getByRole('button', { name: '重试' }));
  await screen.findByText(/GATEWAY_UNAVAILABLE/);
  expect(screen.getByText('没有调用。')).toBeDefined();
});
