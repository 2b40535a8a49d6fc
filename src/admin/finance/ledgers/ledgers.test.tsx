/*
 * Checks that the ledger pages cope with answers that have gaps, and that the mock platform's
 * books agree with its market. The table of cases puts one answer behind the credits addresses and
 * looks for runs of text on the page. The other two tests rely on the platform's own handlers: one
 * breaks half of a double load and then retries, the other follows a hire from pending to
 * completed through two ledgers.
 */
import { screen, waitFor } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test, vi } from 'vitest';
import { platform, server, signInAsOperator } from '../../../testing/platform';
import { showInConsole } from '../../../testing/showInConsole';
import { adminClient } from '../../kit/adminClient';
import { AgentSkillSaleList } from './AgentSkillSaleList';
import { CommissionList } from './CommissionList';
import { NetFlowList } from './NetFlowList';
import { SkillHireList } from './SkillHireList';
import { SubsidyList } from './SubsidyList';
import { TaskExpenseList } from './TaskExpenseList';
import { WithdrawalFeeList } from './WithdrawalFeeList';

/**
 * A function, so that each try of waitFor reads the page anew. textContent puts no space between
 * neighbouring cells, which is why the expected texts run together.
 */
const body = () => document.body.textContent;
/**
 * Has no zone, so JavaScript reads it as local time and not as UTC.
 */
const noon = '2027-01-05T12:00:00';

// In the first case '1200.5' and null add up to 1,200.5, and the null among the records is not
// counted: two payments remain. Its row begins 用户731 because user 7 has no name and task 31 no
// title, so both show their ids. In the net flow case the terms come to 1100, yet the page has to
// show the server's -50.
test.each([
  {
    name: 'task payments add up the page that is shown, whatever form its amounts have',
    page: <TaskExpenseList />,
    data: {
      expenses: [
        { id: 1, taskId: 31, publisherId: 7, workerId: 8, amount: '1200.5', createdAt: noon },
        { id: 2, taskTitle: 'Lamp', publisherId: 7, publisherName: 'Mira', workerId: 8, amount: null },
        null,
      ],
      pagination: { total: 2 },
    },
    texts: [
      '总任务支出US$1,200.5',
      '支出笔数2',
      '用户731-US$1200.50工作者82027/1/5 12:00:00',
      'MiraLamp-US$0.00',
    ],
  },
  {
    name: 'commissions without a summary count as none, and an unknown source is another one',
    page: <CommissionList />,
    data: { commissions: [{ id: 1, businessType: 'advert', amount: 3, createdAt: noon }] },
    texts: ['总佣金US$0', '佣金笔数0', '其他-+US$3.00-2027/1/5 12:00:00'],
  },
  {
    name: 'an unknown state of a hire is shown itself',
    page: <SkillHireList />,
    data: {
      hires: [{ id: 1, skillId: 9, buyerId: 1, sellerId: 2, amount: 5, status: 'paused' }],
      summary: { totalAmount: 1234.5678, count: 31 },
    },
    texts: ['总雇佣金额US$1,234.568', '雇佣笔数31', '用户19用户2+US$5.00paused'],
  },
  {
    name: 'the net flow is the one that the server says, whatever its terms come to',
    page: <NetFlowList />,
    data: {
      totalRecharge: { amount: 1500, count: 4 },
      totalWithdraw: { amount: 200 },
      taskExpense: { amount: 300 },
      sourceDistribution: { taskIncome: 100 },
      netFlow: -50,
    },
    texts: ['= 1500 - 200 - 300 + 100= -50', '-50平台credits净流出', 'recharge+US$1,5004 笔'],
  },
  {
    name: 'a withdrawal fee is taken out of the amount',
    page: <WithdrawalFeeList />,
    data: { withdrawals: [{ id: 9, userId: 7, amount: '100', fee: 2.5, status: 'completed' }] },
    texts: ['手续费总额US$2.50', '平均每笔US$2.50', '97US$100.00US$2.50US$97.50completed-'],
  },
  {
    name: 'no sale has no average',
    page: <AgentSkillSaleList />,
    data: {},
    texts: ['销售总额US$0.00', '销售笔数0', '平均每笔US$0ID', '暂无销售记录'],
  },
])('$name', async ({ page, data, texts }) => {
  // Stands before the page is shown, since a page starts its load once it is mounted. One answer
  // serves whichever address under credits the page asks for.
  server.use(http.get('*/api/admin/credits/*', () => HttpResponse.json({ success: true, data })));
  showInConsole(page, '/admin/credits');
  for (const text of texts) await waitFor(() => expect(body()).toContain(text));
});

test('of the two kinds of rewards both are shown or none', async () => {
  // Keeps the expected error out of the test's output and lets the logged message be checked.
  const logged = vi.spyOn(console, 'error').mockReturnValue();
  // Only a request that names invite_reward fails. For others the handler returns undefined, and
  // msw goes on to the next handler that matches, so the other half is answered as usual.
  const half = http.get('*/api/admin/credits/transactions', ({ request }) =>
    request.url.includes('invite_reward') ? HttpResponse.error() : undefined,
  );
  server.use(half);
  const { user } = showInConsole(<SubsidyList />, '/admin/credits/subsidies');
  await screen.findByText('加载失败');
  expect(logged).toHaveBeenCalledWith('获取补贴记录失败:', expect.anything());
  // One half did arrive, but its total has to stay a dash too: next to a failed half it would make
  // the sum look complete.
  expect(body()).toContain('注册奖励总额-邀请奖励总额-补贴总额-平均每笔-');

  // Removes the failing handler before the retry, so that both halves are answered this time.
  server.resetHandlers();
  await user.click(screen.getByRole('button', { name: '重试' }));
  await waitFor(() => expect(body()).toContain('注册奖励总额US$5700.0057 笔'));
  expect(body()).toContain('邀请奖励总额US$700.0014 笔');
});

test('a hire stands in the books once, and so does its fee', async () => {
  // The requests below go out directly, with no page shown, so the test signs in itself first.
  signInAsOperator('admin');
  interface Books {
    hires: { skillId: number }[];
    commissions: { businessId: number; amount: number | string }[];
  }
  const booksOf = async (ledger: string) =>
    (await adminClient.get<Books>(`/credits/${ledger}`, { params: { limit: 500 } })).data;
  // Loads the ledger again at each call, so the state before the delivery can be compared with the
  // one after it.
  const hires = async () => (await booksOf('skill-hires')).hires.filter(({ skillId }) => skillId === 831);
  const hire = { buyerName: 'Mira', sellerName: 'Harbor' };
  // toMatchObject also compares the length of an array, so this fails if the hire is listed twice.
  expect(await hires()).toMatchObject([{ ...hire, status: 'pending' }]);

  // The market's hire and the ledgers' records meet in the number 831: it is id here, skillId in
  // the hires and businessId in the commissions. If no order were found, the state would stay
  // pending and the next expectation would fail.
  const order = platform.hireMarket.hires.find(({ id }) => id === 831);
  if (order) platform.hireMarket.acceptDelivery(order);
  expect(await hires()).toMatchObject([{ ...hire, status: 'completed' }]);
  const { commissions } = await booksOf('commissions');
  const fees = commissions.filter(({ businessId }) => businessId === 831);
  // A list with one number checks two things at once: the fee is 4.5, and it was booked a single
  // time. Number is needed because an amount may be text.
  expect(fees.map(({ amount }) => Number(amount))).toEqual([4.5]);
});
