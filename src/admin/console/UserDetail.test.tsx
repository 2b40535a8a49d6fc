/*
 * Opens one user's page as an operator and checks that what it shows belongs to the address, the
 * filter and the permissions of the moment. Handlers that fail on purpose stand in for the
 * platform where an error is wanted.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { Link } from 'react-router';
import { expect, onTestFinished, test } from 'vitest';
import { reload } from '../../core/api/queries';
import { fails, server, signInAsOperator } from '../../testing/platform';
import { show } from '../../testing/show';
import { UserDetail } from './UserDetail';

/**
 * The link leads to another id on the same route, so following it changes the parameter without
 * leaving the page.
 */
function open() {
  signInAsOperator('vera');
  return show(
    <>
      <UserDetail />
      <Link to="/admin/users/9999">Next</Link>
    </>,
    { at: '/admin/users/1', route: '/admin/users/:id' },
  );
}

/**
 * Looks the list up anew at each call, so that `waitFor` sees the rows that have come since.
 */
const movements = () => within(screen.getByRole('list')).getAllByRole('listitem');

test('the filter loads the movements alone, and none of another kind stand below it', async () => {
  const { user } = open();
  await screen.findByText('US$447.10');
  const kind = screen.getByLabelText('交易类型');
  await user.selectOptions(kind, 'withdraw');
  await waitFor(() => expect(movements()).toHaveLength(1));
  expect(movements()[0]?.textContent).toMatch(/^Withdrawal to PayPal.*提现-100\.00余额: /);
  // The record fails from here on as well. If the filter asked for it again it would meet that
  // failure, while the balance is expected to stay.
  server.use(fails('/admin/users/1/transactions', 500), fails('/admin/users/1', 500));
  await user.selectOptions(kind, 'income');
  await screen.findByText('加载失败');
  expect(screen.queryByText(/Withdrawal to PayPal/)).toBeNull();
  expect(screen.getByText('US$447.10')).toBeDefined();
});

test("nobody's record stands below the address of another", async () => {
  const { user } = open();
  await screen.findByText('mira@kovalo.test');
  await user.click(screen.getByText('Next'));
  await screen.findByText('用户不存在');
  expect(screen.queryByText('mira@kovalo.test')).toBeNull();
});

test('who may not see a record sees nothing of what was loaded before', async () => {
  // Sets the window's own address besides the one given to `show`, and puts it back for the tests
  // that follow.
  window.history.replaceState(null, '', '/admin/users/1');
  onTestFinished(() => window.history.replaceState(null, '', '/'));
  open();
  await screen.findByText('mira@kovalo.test');
  // The operator changes while the page stays open, so the record loaded for the first one is
  // still at hand when the refusal comes.
  signInAsOperator('otto');
  void reload([]);
  await screen.findAllByText('权限不足');
  expect(screen.queryByText('mira@kovalo.test')).toBeNull();
});

test.each([
  [404, '用户不存在'],
  [403, '权限不足'],
  [500, '加载失败'],
])('a record that is answered with %i reads "%s"', async (status, text) => {
  server.use(fails('/admin/users/1', status));
  open();
  await screen.findByText(text);
});
