/*
 * Checks the list of invitation codes and the page of a single code against answers of a mocked
 * service. The first two tests replace an answer to see how rows are worded when fields are null
 * or absent. The last one works with the mocked platform's own data and follows a failed page, a
 * retry and a move to another code.
 */
import { screen } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { Link } from 'react-router';
import { expect, test } from 'vitest';
import { fails, server, signInAsOperator } from '../../testing/platform';
import { show } from '../../testing/show';
import { showInConsole } from '../../testing/showInConsole';
import { InviteDetail } from './InviteDetail';
import { InviteManagement } from './InviteManagement';

/**
 * The texts of a row's cells, from left to right. An undefined row gives an empty list, so a
 * comparison fails with a readable difference instead of a crash.
 */
const textsOf = (row: HTMLElement | undefined) =>
  [...(row?.querySelectorAll('td') ?? [])].map((cell) => cell.textContent);

/**
 * The leading * matches whatever origin the client uses. The address is appended as it stands, so
 * it has to be written in its encoded form.
 */
const answer = (address: string, data: object) =>
  server.use(http.get(`*/api/admin/invites${address}`, () => HttpResponse.json({ success: true, data })));

test('the list tells what each code has left and has earned', async () => {
  // The slash is there on purpose: it shows at the end of the test whether the link encodes the
  // code.
  const code = {
    username: 'Ada',
    email: 'ada@example.com',
    inviteCode: 'A/1',
    inviteCount: 7,
    usedThisMonth: 7,
  };
  // pendingCards is left out, and the row must count it as 0.
  const pacReward = { grantedCards: 4, skipped: 1 };
  // The null between the records must neither break the table nor take up a row: the rows picked
  // below are the two real ones.
  answer('', {
    list: [
      { ...code, id: 1, remainingThisMonth: 3, estimatedReward: 35, realReward: 12.5, pacReward },
      null,
      { ...code, id: 2, remainingThisMonth: 4, estimatedReward: 0, realReward: 0 },
    ],
    page: 1,
    totalPages: 1,
  });
  showInConsole(<InviteManagement />, '/admin/invites');
  // The number stands in a span of its own, apart from "/10", so the pattern finds just the 3 and
  // the 4, in the order of the rows.
  const [scarce, enough] = await screen.findAllByText(/^[34]$/);
  expect([scarce?.className, enough?.className]).toEqual([
    expect.stringContaining('text-kv-warn'),
    expect.stringContaining('text-kv-ok'),
  ]);
  // The first row is the table's head and is skipped. Cells 5 to 8 are those from the remaining
  // uses to the computer rewards.
  const [, first, second] = screen.getAllByRole('row');
  expect(textsOf(first).slice(5, 9)).toEqual([
    '3/10',
    '35 USD',
    '12.5 USD',
    '已发 4 张 / 待发 0 张 / 不符合 1 人',
  ]);
  expect(textsOf(second).slice(5, 9)).toEqual(['4/10', '0 USD', '-', '已发 0 张 / 待发 0 张 / 不符合 0 人']);
  expect(screen.getAllByText('详情')[0]?.getAttribute('href')).toBe('/admin/invites/A%2F1');
});

/**
 * The link beside the page leads to the same route with another code. The router therefore keeps
 * the component, and just the parameter changes.
 */
function openCode(code: string) {
  signInAsOperator('admin');
  return show(
    <>
      <InviteDetail />
      <Link to="/admin/invites/NOBODY">Next</Link>
    </>,
    { at: `/admin/invites/${code}`, route: '/admin/invites/:inviteCode' },
  );
}

test('a code shows who came with it', async () => {
  // The null for stats and the sparse records are deliberate: no email, no reward type and no
  // registration date in the first, no inviteeReward in the second.
  answer('/detail/A%2F1', {
    inviter: { username: 'Ada', email: 'ada@example.com', inviteCode: 'A/1', totalInvites: 2 },
    stats: null,
    list: [
      { id: 1, inviteeId: 17, rewardSent: false, pacReward: null, inviterReward: 0, inviteeReward: 0 },
      {
        id: 2,
        inviteeId: 18,
        inviteeEmail: 'b@c.d',
        rewardSent: true,
        rewardType: 'skill',
        inviterReward: 5,
      },
    ],
    pagination: { page: 1, totalPages: 1 },
  });
  openCode('A%2F1');
  await screen.findByText('2 人');
  const [, first, second] = screen.getAllByRole('row');
  const noComputer = '已注册，尚未开通 AI 电脑';
  // textContent joins the name and the small line without a space, hence "用户17ID: 17".
  expect(textsOf(first)).toEqual(['用户17ID: 17', '-', '待完成', noComputer, '-', '-', '-']);
  expect(textsOf(second)).toEqual(['b@c.dID: 18', '-', '已完成', noComputer, '技能雇佣', '+5', '-']);
});

test("a page that can't be loaded is told, and nobody sees another code's", async () => {
  const { user } = openCode('ADAW2527');
  await screen.findByText('第 1 / 2 页');
  // Replaces the answer after the first page has arrived, so it is the step to page 2 that fails.
  server.use(fails('/admin/invites/detail/ADAW2527', 500));
  await user.click(screen.getByRole('button', { name: '下一页' }));
  await screen.findByText('数据加载失败');
  // Takes the failure away again. The retry must then land on page 2, the page asked for, and not
  // on the first.
  server.resetHandlers();
  await user.click(screen.getByRole('button', { name: '重试' }));
  await screen.findByText('第 2 / 2 页');
  await user.click(screen.getByText('Next'));
  await screen.findByText('数据加载失败');
  // Ada's data was on the screen a moment ago; under the address of another code it must be gone
  // even though that code fails to load.
  expect(screen.queryByText('ada@example.com')).toBeNull();
});
