/*
 * Checks the credit overview on the page, against answers of a mocked server. The first test leads
 * one page through an empty answer, a good one, one that never comes and a refused one, so its
 * steps depend on their order. The second compares the totals of two periods.
 */
import { screen, waitFor } from '@testing-library/react';
import { delay, HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import { fails, server } from '../../../testing/platform';
import { showInConsole } from '../../../testing/showInConsole';
import { CreditOverview } from './CreditOverview';

/** What a card says, its label first. */
const card = (label: string) => screen.getByText(label).parentElement?.textContent;

/**
 * With null the request succeeds but holds no totals, which `loadOverview` turns into an error.
 */
const answers = (data: object | null) =>
  http.get('*/api/admin/credits/overview', () => HttpResponse.json({ success: true, data }));

test('figures that nobody knows are none, and neither are those of another period', async () => {
  server.use(answers(null));
  const { user } = showInConsole(<CreditOverview />, '/admin/credits');
  await screen.findByText('加载失败');
  for (const label of ['总withdrawal', '用户数', '净流动', '活跃用户']) expect(card(label)).toBe(`${label}-`);

  server.use(
    answers({
      totalRecharge: { amount: '12345.6789', count: 3 },
      totalWithdraw: null,
      netFlow: -12.5,
      sourceDistribution: { recharge: 9, rechargePercent: 130 },
    }),
  );
  await user.click(screen.getByRole('button', { name: '重试' }));
  // Amount and count follow each other without a gap: "US$12,345.679", then "3 笔".
  await waitFor(() => expect(card('总recharge')).toBe('总rechargeUS$12,345.6793 笔'));
  expect(card('净流动')).toMatch(/^净流动-12.5recharge/);
  expect(screen.queryByText('加载失败')).toBeNull();

  // The new period never gets its answer, so a figure left from the period before would show up
  // here.
  server.use(http.get('*/api/admin/credits/overview', () => delay('infinite')));
  await user.click(screen.getByRole('button', { name: '本周' }));
  expect(card('总recharge')).toBe('总recharge-');

  server.use(fails('/admin/credits/overview', 200));
  await user.click(screen.getByRole('button', { name: '本月' }));
  await screen.findByText('加载失败');
  expect(card('总recharge')).toBe('总recharge-');
});

test('each period has its own totals', async () => {
  const { user } = showInConsole(<CreditOverview />, '/admin/credits');
  const total = () => Number(card('总recharge')?.replace(/^.*\$|\d+ 笔$|,/g, ''));
  // A card that still reads "-" gives NaN, which is not greater than anything, so this also waits
  // for the load.
  await waitFor(() => expect(total()).toBeGreaterThan(0));
  const today = total();
  await user.click(screen.getByRole('button', { name: '全部' }));
  await waitFor(() => expect(total()).toBeGreaterThan(today));
});
