/*
 * Checks how the list of spaces, its filters and the address keep in step. `open` records the
 * query string of each list request before the platform answers it, and the tests compare that
 * record with strings built by `query`. Both the order and the number of requests therefore
 * matter, so a needless reload fails a test.
 */
import { screen, waitFor } from '@testing-library/react';
import { http } from 'msw';
import { Link } from 'react-router';
import { beforeEach, expect, test } from 'vitest';
import { platform, server, signInAsOperator } from '../../testing/platform';
import { show } from '../../testing/show';
import { TeamManagement } from './TeamManagement';

/** What the list has asked for. */
let queries: string[] = [];
beforeEach(() => {
  queries = [];
});

async function open(at = '/admin/teams') {
  signInAsOperator('admin');
  // The recorder has to be in place before the screen is rendered, or the first request would be
  // missed.
  server.use(
    http.get('*/api/admin/teams', ({ request }) => {
      queries.push(new URL(request.url).search);
      return platform.fetch(request);
    }),
  );
  const view = show(
    <>
      <TeamManagement />
      <Link to="/admin/teams">Sidebar</Link>
    </>,
    { at },
  );
  await screen.findAllByText('查看详情');
  return view;
}

/**
 * The strings are compared whole, so the parameters stand in the order in which they are sent.
 * `query('all', 'hire', '&search=care')` ends in '&sortOrder=desc&search=care'.
 */
const query = (status: string, source: string, more = '', page = 1) =>
  `?page=${page}&limit=20&status=${status}&teamSource=${source}&sortBy=createdAt&sortOrder=desc${more}`;

test('the filters begin as the address says, change it, and end with it', async () => {
  const { user, address } = await open('/admin/teams?status=active&teamSource=task&search=care');
  await user.click(screen.getByText('全部'));
  expect(address()).toBe('/admin/teams?teamSource=task&search=care');
  await user.click(screen.getByRole('button', { name: /^技能雇佣群/ }));
  expect(address()).toBe('/admin/teams?teamSource=hire&search=care');
  await screen.findByText('暂无数据');
  // The box still holds 'care' from the address, so the added letter makes 'carer'. That differs
  // from the address, which then drops its search.
  await user.type(screen.getByRole('searchbox'), 'r{Enter}');
  expect(address()).toBe('/admin/teams?teamSource=hire');
  await screen.findByText('暂无数据');
  // A link to the same screen starts a new visit: the filters return to their defaults and the box
  // is empty.
  await user.click(screen.getByText('Sidebar'));
  await screen.findAllByText('查看详情');
  expect(screen.getByRole<HTMLInputElement>('searchbox').value).toBe('');
  expect(queries).toEqual([
    query('active', 'task', '&search=care'),
    query('all', 'task', '&search=care'),
    query('all', 'hire', '&search=care'),
    query('all', 'hire', '&search=carer'),
    query('all', 'all'),
  ]);
});

test('what is typed counts when it is sent, and then for every other filter, from page 1 on', async () => {
  const { user, address } = await open();
  await user.click(screen.getByText('下一页'));
  await screen.findByText(/^第 2 \/ 2 页，共 \d+ 条$/);
  await user.type(screen.getByRole('searchbox'), 'lamp');
  // A card bears the same word, so the match is narrowed to the fieldset. The 'lamp' typed before
  // isn't sent with this request, as it was not submitted.
  await user.click(screen.getByText('活跃', { selector: 'fieldset *' }));
  await user.type(screen.getByRole('searchbox'), '{Enter}');
  await waitFor(() => expect(screen.getAllByText('查看详情')).toHaveLength(1));
  // This addition is never submitted, so the next request still searches for 'lamp'.
  await user.type(screen.getByRole('searchbox'), ' shop');
  await user.selectOptions(screen.getByLabelText('来源'), 'normal');
  await screen.findByText('Lamp studio');
  expect(address()).toBe('/admin/teams?status=active&teamSource=normal');
  // The first request, made on opening, is left out.
  expect(queries.slice(1)).toEqual([
    query('all', 'all', '', 2),
    query('active', 'all'),
    query('active', 'all', '&search=lamp'),
    query('active', 'normal', '&search=lamp'),
  ]);
});
