import { screen } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import { breaks, fails, server } from '../../testing/platform';
import { showInConsole } from '../../testing/showInConsole';
import { CredentialOverview } from './CredentialOverview';

const open = () => showInConsole(<CredentialOverview />, '/admin/credential-overview');
/** The status alone decides: this answer counts. */
const answers = (data: object) =>
  http.get('*/api/admin/credential-overview', () => HttpResponse.json({ success: false, data }));

test('each credential says whether it is configured, also where fields are missing', async () => {
  const credentials = [
    {
      id: 'KV-1',
      configured: null,
      locations: ['a.ts', 'b.ts'],
      consumers: ['api', null, 'live'],
      risk: 'high',
    },
    { id: 'KV-2', configured: true, risk: 'constructor' },
    { id: 'KV-3', configured: false },
    { id: 'KV-4' },
    null,
  ];
  server.use(answers({ credentials }));
  open();
  await screen.findByText('凭据与风险目录（4 项）');
  const cells = screen.getAllByRole('row').map((row) => [...row.children].map((cell) => cell.textContent));
  expect(cells.slice(1).map((row) => [row[0], row[6], row[7], row[8]])).toEqual([
    ['KV-1', 'api、live', '权威/审计项', 'high'],
    ['KV-2', '', '已配置（隐藏）', 'constructor'],
    ['KV-3', '', '未配置/未启用', ''],
    ['KV-4', '', '未配置/未启用', ''],
  ]);
});

test.each([
  [fails('/admin/credential-overview', 403, { message: '权限不足' }), '加载失败：权限不足'],
  [fails('/admin/credential-overview', 500), '加载失败：加载失败'],
  [breaks('/admin/credential-overview'), '加载失败：网络错误，请稍后重试'],
])('a failure has its text: %#', async (failure, text) => {
  server.use(failure);
  open();
  await screen.findByText(text);
});
