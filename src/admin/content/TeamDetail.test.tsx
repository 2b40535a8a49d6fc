/*
 * Checks the page of one space with its tabs, and on their own the badges and the memory card that
 * belong to it. The page tests go through `open`, which signs in and renders a space by its id.
 * They change the platform's store or its answers while the page stands, to see when a tab asks
 * again and what it keeps.
 */
import { render, screen } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import { breaks, platform, server, signInAsOperator } from '../../testing/platform';
import { show } from '../../testing/show';
import { TeamDetail } from './TeamDetail';
import { MemoryCard } from './teams/MemoryCards';
import { SourceBadge, StateBadge } from './teams/TeamBadges';

function open(id: number) {
  signInAsOperator('admin');
  const view = show(<TeamDetail />, { at: `/admin/teams/${id}`, route: '/admin/teams/:id' });
  // A tab's text ends in its count, as in '成员列表 (3)', so the name is matched as a part of it.
  const choose = async (tab: string) => view.user.click(await screen.findByText(tab, { exact: false }));
  return { ...view, choose };
}

test('each tab loads when it is chosen, again as well, and keeps its list when that fails', async () => {
  const { choose } = open(12);
  await screen.findByText('成员列表 (3)');
  // A dash stands for the count while the tab has not been loaded.
  expect(screen.getByText('聊天记录 (-)')).toBeTruthy();
  await choose('承诺列表');
  await screen.findByText('承诺列表 (4)');
  expect(screen.getByText('进行中')).toBeTruthy();

  const space = platform.store.spaces.find(({ id }) => id === 12);
  // The page isn't told of the new member, so a count of 4 proves that choosing the tab asked
  // again.
  space?.memberIds.push(4);
  await choose('成员列表');
  await screen.findByText('成员列表 (4)');
  // From here on the members can't be loaded. The 4 found before must still stand at the end.
  server.use(breaks('/admin/teams/12/members'));
  await choose('成员列表');
  await choose('关系图');
  await screen.findByText('关系图 (2)');
  expect(screen.getByText('成员列表 (4)')).toBeTruthy();
});

test('the chat is searched from its first page on, and chosen again it begins there', async () => {
  const asked: string[] = [];
  server.use(
    http.get('*/api/admin/teams/11/messages', ({ request }) => {
      asked.push(new URL(request.url).search);
      // The request is only noted on its way and then answered by the platform as usual.
      return platform.fetch(request);
    }),
  );
  const { user, choose } = open(11);
  await choose('聊天记录');
  await user.click(await screen.findByText('下一页'));
  await screen.findByText('第 2 页，共 60 页');
  await choose('成员列表');
  await choose('聊天记录');
  await screen.findByText('第 1 页，共 60 页');
  await user.type(screen.getByRole('searchbox'), 'dimmer flickers');
  await user.click(screen.getByText('搜索'));
  await screen.findByText('聊天记录 (1)');
  expect(screen.queryByText('下一页')).toBeNull();
  // Coming back to the chat asks for page 1 although page 2 was open. Typing sends nothing by
  // itself: there is one request for the search, not one for each letter.
  expect(asked).toEqual([
    '?page=1&limit=50',
    '?page=2&limit=50',
    '?page=1&limit=50',
    '?page=1&limit=50&search=dimmer+flickers',
  ]);
});

test('an unknown space, and one whose lists are odd', async () => {
  const { unmount } = open(9999);
  await screen.findByText('团队不存在');
  unmount();
  // A successful answer may hold null in place of the list, which has to read as no members.
  server.use(
    http.get('*/api/admin/teams/12/members', () => HttpResponse.json({ success: true, data: null })),
  );
  open(12);
  await screen.findByText('暂无成员');
});

// In the first row both sources are set and the task wins. Archived and deleted share one label.
test.each([
  [{ teamSource: 'task', hireSource: 'hire', status: 'active' }, '任务协作群活跃'],
  [{ hireSource: 'hire', status: 'archived' }, '技能雇佣群已解散'],
  [{ status: 'deleted' }, '普通群已解散'],
])('a space with %j is labelled %s', (more, labels) => {
  const team = { id: 1, name: '', ...more };
  const { container } = render(
    <>
      <SourceBadge of={team} />
      <StateBadge of={team} />
    </>,
  );
  expect(container.textContent).toBe(labels);
});

// React prints a bare 0, so `isPinned: 0` could leave a digit in the text. Comparing the whole
// text catches it.
test('a memory that is not pinned shows no stray value', () => {
  const { container } = render(
    <MemoryCard memory={{ id: 1, importance: 5, isPinned: 0, content: 'Glass', memoryTags: '["slow"]' }} />,
  );
  expect(container.textContent).toBe('短期记忆重要度: 5摘要: -Glassslow创建者: - | -');
});
