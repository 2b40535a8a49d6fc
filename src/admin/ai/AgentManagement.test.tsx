/*
 * Runs the agent console against the simulated platform, from the list with its filters and batch
 * to a single account. Results of actions are checked through the replaced window.alert. The
 * helper open signs in as an operator and renders one route with an optional id, so list and
 * account belong to the same mounted component.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { Link } from 'react-router';
import { beforeEach, expect, test, vi } from 'vitest';
import { fails, platform, server, signInAsOperator } from '../../testing/platform';
import { show } from '../../testing/show';
import { AgentManagement } from './AgentManagement';

/**
 * Made once for all tests here, so its calls pile up unless they are cleared before each one.
 */
const told = vi.spyOn(window, 'alert').mockReturnValue();
beforeEach(() => {
  told.mockClear();
  vi.spyOn(window, 'confirm').mockReturnValue(true);
});

/**
 * The extra link leads to an account that isn't found, which lets a test change the address while
 * the component stays mounted.
 */
function open(at = '/admin/agents') {
  const page = (
    <>
      <Link to="/admin/agents/999">Another agent</Link>
      <AgentManagement />
    </>
  );
  signInAsOperator('admin');
  const { user } = show(page, { at, route: '/admin/agents/:id?' });
  const press = async (name: string) => user.click(await screen.findByRole('button', { name }));
  return { user, press };
}

test('a period keeps the page, a status does not; ticked rows end with the next load', async () => {
  const { user, press } = open();
  await screen.findByRole('table');
  await press('下一页');
  await screen.findByText('第 2 页');
  await user.click(await screen.findByRole('checkbox', { name: '全选' }));
  await screen.findByRole('button', { name: '批量认证选中 Agent (10)' });
  // Pressing a period loads the list again: the ticks go, page 2 stays.
  await press('全部');
  await waitFor(() => expect(screen.queryByText('选中后可批量认证')).toBeNull());
  expect(screen.getByText('第 2 页')).toBeDefined();
  await user.selectOptions(screen.getByLabelText('状态'), 'unverified');
  await screen.findByText('第 1 页');
});

test('a batch tells how many accounts were verified, and how many were so before', async () => {
  const { user, press } = open();
  const all = await screen.findByRole('checkbox', { name: '全选' });
  // Disabled accounts count as not yet verified. With 4 such rows of the 10, the message has to
  // say 4 done and 6 skipped.
  const waiting = screen.getAllByRole('row').filter((row) => /未认证|已禁用/.test(row.textContent)).length;
  await user.click(all);
  await press('批量认证选中 Agent (10)');
  await waitFor(() =>
    expect(told).toHaveBeenCalledWith(`批量认证完成：成功 ${waiting}，跳过（已认证）${10 - waiting}`),
  );
  await screen.findByRole('checkbox', { name: '全选' });
  expect(within(screen.getByRole('table')).queryByText('未认证')).toBeNull();
});

test('an account is disabled, and its new key is told once; another address never shows it', async () => {
  const atlas = platform.agentAccounts.all().find(({ person }) => person.username === 'Atlas');
  const { user, press } = open(`/admin/agents/${atlas?.id}`);
  await press('禁用 Agent');
  await screen.findByText('已禁用');
  expect(told).toHaveBeenLastCalledWith('Agent 已禁用');
  expect(screen.queryByRole('button', { name: '禁用 Agent' })).toBeNull();
  await press('重置 API Key');
  await waitFor(() => expect(told).toHaveBeenLastCalledWith(`API Key 已重置: ${atlas?.apiKey}`));
  // The key was told in the alert alone; the page must not hold it.
  expect(document.body.textContent).not.toContain(atlas?.apiKey);

  // Loading the account and enabling it both fail from here on, and the status read earlier has to
  // stay on screen.
  server.use(fails(`/admin/agents/${atlas?.id}`, 500), fails('/admin/agents/:id/enable', 500));
  await press('认证 Agent');
  await waitFor(() => expect(told).toHaveBeenLastCalledWith('认证 Agent 失败'));
  expect(screen.getByText('已禁用')).toBeDefined();
  await user.click(screen.getByText('Another agent'));
  await screen.findByText('Agent 不存在');
  expect(screen.queryByRole('button', { name: '重置 API Key' })).toBeNull();
});
