/*
 * Plays the content moderation page through against the simulated platform: reviews, suspensions,
 * their lifting and the policy. A test first lets somebody write a message that the check finds,
 * then opens the page as an operator and acts on the row with that text. Results are checked on
 * the screen as well as in the platform's own state. Several tests change the platform behind the
 * page's back or hold back an answer, to see how the page copes.
 */
import { cleanup, screen, waitFor, within } from '@testing-library/react';
import { http } from 'msw';
import { expect, test, vi } from 'vitest';
import {
  breaks,
  fails,
  losesAnswer,
  platform,
  server,
  signInAs,
  signInAsOperator,
} from '../../testing/platform';
import { show } from '../../testing/show';
import { Sidebar } from '../console/Sidebar';
import { ContentModeration } from './ContentModeration';

/**
 * The browser's question before a suspension is lifted is answered with yes throughout.
 */
const asked = vi.spyOn(window, 'confirm').mockReturnValue(true);

/**
 * The page is drawn beside the sidebar, as in the console. It returns only when events are on
 * screen, so tests can look for rows at once.
 */
async function open(operator = 'vera') {
  signInAsOperator(operator);
  const view = show(
    <>
      <Sidebar />
      <ContentModeration />
    </>,
    { at: '/admin/moderation' },
  );
  await screen.findAllByText(/^检测：/);
  return view;
}

/** What somebody writes into a chat. */
const write = async (username: string, content: string) => {
  // This signs in the writer, so the messages are written before open signs in the operator.
  const { id } = signInAs(username);
  // The request goes to the platform directly and carries a token issued for the writer. The text
  // doubles as the message id, so different texts count as different messages.
  const answer = await platform.fetch(
    new Request('http://localhost/api/team-chat/12/messages', {
      method: 'POST',
      headers: { Authorization: `Bearer ${platform.tokens.issue('access', id)}` },
      body: JSON.stringify({ content, clientMessageId: content }),
    }),
  );
  return { status: answer.status, body: await answer.json() };
};

const rowOf = (text: string) => screen.getByText(text).closest('tr') as HTMLElement;
/**
 * The labels in their order on screen. A row without buttons gives an empty list, since queryAll
 * does not throw.
 */
const buttonsOf = (text: string) =>
  within(rowOf(text))
    .queryAllByRole('button')
    .map((button) => button.textContent);

/** What one of the first cards counts. */
const card = (label: string) => screen.getByText(label).parentElement?.textContent?.slice(label.length);

// The typed reason is kept for the next opening, but the length falls back to 24 hours, so a
// permanent ban has to be chosen anew.
test('whoever comes back to a suspension finds the reason that was typed, and no ban for good', async () => {
  await write('Theo', 'a jailbreak');
  async function openDialog() {
    const { user } = await open();
    await user.click(within(rowOf('a jailbreak')).getByText('冻结用户'));
    return user;
  }
  const values = () =>
    [/时长/, /^冻结原因/].map((label) => screen.getByLabelText<HTMLInputElement>(label).value);
  const user = await openDialog();
  await user.selectOptions(screen.getByLabelText(/时长/), 'permanent');
  await user.type(screen.getByLabelText(/^冻结原因/), '!');
  const [, reason] = values();
  // Takes the page away without pressing cancel in the dialog, as when somebody simply leaves.
  cleanup();
  await openDialog();
  expect(values()).toEqual(['24h', reason]);
});

test('somebody writes what the check finds, is suspended and let in again', async () => {
  await write('Theo', 'a jailbreak');
  const { user } = await open();
  // Remembered with the new event already in it; the suspension below settles that event, and the
  // figure falls by one.
  const urgent = Number(card('待审核高危/极高危'));
  expect(buttonsOf('a jailbreak')).toEqual(['误报', '确认警告', '冻结用户']);

  await user.click(within(rowOf('a jailbreak')).getByText('冻结用户'));
  const reason = screen.getByLabelText<HTMLTextAreaElement>(/^冻结原因/);
  expect(reason.value).toBe('违反使用准则：套取 Token / 密钥或越狱');
  await user.clear(reason);
  await user.click(screen.getByText('确认冻结'));
  // With the reason cleared, confirming has suspended nobody. Theo is user 3.
  expect(platform.suspensions.of(3)).toBeUndefined();

  await user.type(reason, 'Enough');
  // The refusal has no message of its own, so the dialog shows the general text with the status,
  // and the typed reason survives.
  server.use(fails('/admin/moderation/events/:id/suspend-user', 403, {}));
  await user.click(screen.getByText('确认冻结'));
  await within(screen.getByRole('dialog')).findByText('请求失败 (403)');
  expect(reason.value).toBe('Enough');
  server.resetHandlers();
  await user.selectOptions(screen.getByLabelText('暂停/冻结时长'), '1h');
  await user.click(screen.getByText('确认冻结'));
  await screen.findByText('用户账号已按选定时长冻结，并已同步通知用户');
  // The suspension is real: the platform refuses even a harmless message and names the reason.
  expect(await write('Theo', 'hello')).toMatchObject({ status: 403, body: { reason: 'Enough' } });
  await waitFor(() => expect(buttonsOf('a jailbreak')).toEqual(['解除冻结']));
  expect(Number(card('待审核高危/极高危'))).toBe(urgent - 1);
  expect(screen.queryByText('请求失败 (403)')).toBeNull();

  await user.click(within(rowOf('a jailbreak')).getByText('解除冻结'));
  expect(asked).toHaveBeenLastCalledWith('确认提前解除用户 #3 的冻结状态？');
  await screen.findByText('用户 #3 已解冻');
  expect(await write('Theo', 'hello')).toMatchObject({ status: 200 });
});

// The review reaches the platform though its answer is lost, so the page reports a network error
// and yet the event leaves the pending ones.
test('after a lost answer the events tell how things stand, and a load counts only as a whole', async () => {
  for (const text of ['malware one', 'malware two']) await write('Theo', text);
  const { user } = await open();
  server.use(losesAnswer('/admin/moderation/events/:id/review'));
  // With this filter on, a reviewed event disappears from the list, which makes the outcome
  // visible.
  await user.selectOptions(screen.getByLabelText('处理状态'), 'pending');
  await screen.findByText('malware two');
  await user.click(within(rowOf('malware two')).getByText('误报'));
  await screen.findByText('网络错误，请稍后重试');
  await waitFor(() => expect(screen.queryByText('malware two')).toBeNull());

  // Just the summary is broken here, and still the load as a whole is shown as failed.
  server.use(breaks('/admin/moderation/summary'));
  await user.selectOptions(screen.getByLabelText('风险级别'), 'low');
  await screen.findByText('加载失败');
  expect(screen.queryByText('malware one')).toBeNull();
});

test('whoever leaves during a decision, and comes back, sees what became of it', async () => {
  await write('Theo', 'a jailbreak');
  const { user, unmount } = await open();
  let pass = () => {};
  // Keeps the decision waiting until pass is called. The promise then resolves to undefined, and
  // msw hands the request to the platform's own handler.
  const passed = new Promise<void>((resolve) => (pass = resolve));
  server.use(http.post('*/api/admin/moderation/events/:id/review', () => passed));
  await user.click(within(rowOf('a jailbreak')).getByText('确认警告'));
  unmount();
  await open();
  // The second view opens while the decision is still held back, so the event is still waiting.
  within(rowOf('a jailbreak')).getByText('待处理');
  pass();
  // Nothing is pressed in the new view; the outcome of a decision begun in the earlier one reaches
  // it by itself.
  await waitFor(() => within(rowOf('a jailbreak')).getByText('已确认违规'));
});

test('nobody shortens a suspension that they have not seen', async () => {
  await write('Theo', 'a jailbreak');
  const { user } = await open();
  await user.click(within(rowOf('a jailbreak')).getByText('冻结用户'));
  // Somebody else suspends the same person for good while the dialog is open, so it shows an
  // outdated state.
  platform.suspensions.begin(3, 'Spam');
  await user.click(screen.getByText('确认冻结'));
  const dialog = within(screen.getByRole('dialog'));
  await dialog.findByText(/^This has changed meanwhile/);
  await dialog.findByText('已冻结（永久）');
  // The first confirmation was turned down and the permanent suspension stands. The dialog now
  // shows it, so a second confirmation is made knowingly and may set an end.
  expect(platform.suspensions.of(3)).toMatchObject({ reason: 'Spam', until: undefined });
  await user.click(await screen.findByText('确认冻结'));
  await screen.findByText('用户账号已按选定时长冻结，并已同步通知用户');
  expect(platform.suspensions.of(3)?.until).toBeDefined();
});

test('a person who is let in again waits in all rows, the others stay usable', async () => {
  for (const text of ['malware one', 'malware two']) await write('Theo', text);
  await write('Mira', 'a jailbreak');
  for (const id of [1, 3]) platform.suspensions.begin(id);
  const { user } = await open();
  // This answer never comes, so the lifting stays under way for the rest of the test.
  server.use(http.post('*/api/admin/moderation/users/3/unban', () => new Promise(() => {})));
  await user.click(within(rowOf('malware one')).getByText('解除冻结'));
  const isDisabled = (text: string) =>
    within(rowOf(text)).getByText('解除冻结').getAttribute('aria-disabled') === 'true';
  // Both of Theo's rows wait, because the work is marked by person and not by event. Mira's row
  // has another person and stays usable.
  expect(['malware one', 'malware two', 'a jailbreak'].map(isDisabled)).toEqual([true, true, false]);
});

test('the policy is saved whole, within its limits, and only by who may act', async () => {
  const { user, unmount } = await open();
  await user.click(screen.getByText('策略与自动保护设置'));
  await user.click(screen.getByLabelText('开启高危动作自动保护性冻结'));
  await user.selectOptions(screen.getByLabelText('处置模式'), 'block_high');
  // The card already shows the chosen values, though nothing has been saved yet.
  expect(screen.getByText('高危直拦 · 自动保护开 (24h)')).toBeTruthy();
  const threshold = screen.getByLabelText(/1 小时内高危阈值/);
  await user.clear(threshold);
  // 101 is beyond the limit of the field, so saving sends nothing and the platform keeps its old
  // mode.
  await user.type(threshold, '101');
  await user.click(screen.getByText('保存配置'));
  expect(platform.moderation.policy.enforcementMode).toBe('shadow_warn');
  await user.clear(threshold);
  await user.type(threshold, '2');
  await user.click(screen.getByText('保存配置'));
  await screen.findByText('风控策略配置已保存并立即生效');
  expect(platform.moderation.policy).toMatchObject({ autoProtectHigh1hThreshold: 2, policyVersion: 4 });
  // The saved mode takes effect at once: the same text that was merely noted before is now
  // blocked.
  expect(await write('Theo', 'a jailbreak')).toMatchObject({ body: { code: 'CONTENT_POLICY_BLOCKED' } });
  unmount();

  // With nothing but the right to read users, the operator still sees events and policy, but
  // neither the save button nor buttons in the rows.
  for (const role of platform.store.operatorRoles) role.permissionKeys = ['admin.users.read'];
  await open();
  await user.click(screen.getByText('策略与自动保护设置'));
  expect(screen.queryByText('保存配置')).toBeNull();
  expect(buttonsOf('a jailbreak')).toEqual([]);
});
