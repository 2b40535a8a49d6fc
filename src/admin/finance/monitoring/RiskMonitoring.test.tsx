/*
 * Checks the risk page on the platform's own alerts, and then on three loads that go wrong. The
 * rule behind the second part is that the all-clear may appear only after an answer that holds a
 * record.
 */
import { screen, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import { breaks, fails, server } from '../../../testing/platform';
import { showInConsole } from '../../../testing/showInConsole';
import { RiskMonitoring } from './RiskMonitoring';

const open = () => showInConsole(<RiskMonitoring />, '/admin/risk');
/**
 * With null the answer claims success but holds no record, which has to count as a failure. With
 * {} there is a record without alerts, which counts as an empty list.
 */
const answers = (data: object | null) =>
  http.get('*/api/admin/risk/alerts', () => HttpResponse.json({ success: true, data }));

test('alerts are shown in their order, with what the page does not know of them', async () => {
  open();
  // Leaves out the row of headings. Three characters cover a known level; 未知 has two, so the third
  // is the first letter of the type in the next cell.
  const [, ...rows] = within(await screen.findByRole('table')).getAllByRole('row');
  expect(rows.map((row) => row.textContent?.slice(0, 3))).toEqual([
    '高风险',
    '中风险',
    '中风险',
    '低风险',
    '未知d',
  ]);
  expect(rows[1]?.textContent).toContain('abnormal_withdraw用户513申请');
  // The name stands in a card and again among the rules, hence the index. The card's text is its
  // name followed by its count, here 2.
  expect(screen.getAllByText('频繁recharge')[0]?.parentElement?.textContent).toBe('频繁recharge2');
});

test.each([
  ['no answer', () => breaks('/admin/risk/alerts')],
  ['a refusal', () => fails('/admin/risk/alerts', 200)],
  ['no record', () => answers(null)],
])('%s gives no all-clear', async (_, answer) => {
  server.use(answer());
  const { user } = open();
  await screen.findByText('加载失败');
  expect(screen.queryByText('暂无预警信息 ✓')).toBeNull();
  // msw asks the handler that was added last first, so this one hides the failing one and the
  // retry succeeds.
  server.use(answers({}));
  await user.click(screen.getByText('重试'));
  await screen.findByText('暂无预警信息 ✓');
  expect(screen.queryByText('加载失败')).toBeNull();
});
