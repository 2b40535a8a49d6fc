/*
 * Checks the package list on the test platform: which requests the filters cause, what the details
 * dialog shows after a failed load, and how a deletion is repeated. Handlers set within a test
 * either watch requests on their way to the platform or spoil the answers.
 */
import { screen, within } from '@testing-library/react';
import { http } from 'msw';
import { expect, test } from 'vitest';
import { breaks, platform, server } from '../../testing/platform';
import { showInConsole } from '../../testing/showInConsole';
import { AdminAgentSkillsStoreManagement } from './AdminAgentSkillsStoreManagement';

const base = '/admin/agent-skills-store';

function open() {
  const view = showInConsole(<AdminAgentSkillsStoreManagement />, base);
  // Each row has the same buttons, so `place` picks the row, counted from 0.
  const press = async (name: string, place = 0) =>
    view.user.click((await screen.findAllByRole('button', { name }))[place] as HTMLElement);
  return { ...view, press };
}

test('filters keep the page, the search waits for its button, and a reset is one load', async () => {
  const asked: string[] = [];
  server.use(
    http.get(`*/api${base}`, ({ request }) => void asked.push(new URL(request.url).search.slice(1))),
  );
  const { user, press } = open();
  await press('下一页');
  await screen.findByText('2 / 2');
  await user.type(screen.getByLabelText('搜索名称、描述...'), 'fax');
  await user.selectOptions(screen.getByLabelText('状态'), 'archived');
  await screen.findByText('共 1 条');
  screen.getByText('暂无数据');
  await press('搜索');
  await screen.findByText('1USD');
  await press('重置');
  await screen.findByText('共 28 条');
  // Typing `fax` asks nothing. Choosing the status loads at once, takes the typed text along and
  // stays on page 2, which is empty for a single match. The search button then goes to page 1, and
  // the reset adds one request, not two.
  expect(asked).toEqual([
    'page=1&limit=20&sort=newest',
    'page=2&limit=20&sort=newest',
    'page=2&limit=20&sort=newest&search=fax&status=archived',
    'page=1&limit=20&sort=newest&search=fax&status=archived',
    'page=1&limit=20&sort=newest',
  ]);
});

test('a package opens with its figures; the next one never shows them when it fails', async () => {
  const { press, user } = open();
  await press('查看', 1);
  const dialog = await screen.findByRole('dialog', { name: '会议记录' });
  within(dialog).getByText('5 (1人)');
  await press('关闭');
  // The figures of this package alone fail, and that is enough to leave the whole dialog empty,
  // without anything of the package opened before.
  server.use(breaks(`${base}/21/stats`));
  await press('查看');
  await screen.findByText('加载详情失败');
  const empty = screen.getByRole('dialog', { name: 'Agent Skills 详情' });
  expect(within(empty).queryByText('基本信息')).toBeNull();
  expect(within(empty).getByRole<HTMLButtonElement>('button', { name: '编辑' }).disabled).toBe(true);
  await user.keyboard('{Escape}');
  expect(screen.queryByRole('dialog')).toBeNull();
});

test('a deletion that failed can be repeated, though the package has gone meanwhile', async () => {
  const { press } = open();
  await press('删除');
  screen.getByText('确定要删除「Exact drawings」吗？此操作不可恢复。');
  server.use(
    http.all(`*/api${base}/21`, async ({ request }) => {
      // The platform really deletes the package, and then the answer is replaced by a network
      // error. The second try therefore concerns a package that is gone, and must still end as a
      // success.
      await platform.fetch(request);
      return Response.error();
    }),
  );
  await press('确认删除');
  await screen.findByText('删除失败');
  server.resetHandlers();
  await press('确认删除');
  await screen.findByText('删除成功');
  expect(screen.queryByRole('dialog')).toBeNull();
  await screen.findByText('共 27 条');
});
