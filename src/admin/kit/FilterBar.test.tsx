/*
 * Puts a FilterBar and a NumberedPager on one list and tells from the queries that reach the
 * mocked load when each filter takes effect. The test leaves page 1 first, since only then can a
 * changed filter be seen to lead back to it.
 */
import { screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { show } from '../../testing/show';
import { FilterBar } from './FilterBar';
import { NumberedPager } from './NumberedPager';
import { useAdminList } from './useAdminList';

/**
 * 41 rows at 20 a page make 3 pages, hence the button 3 that the test presses.
 */
const load = vi.fn(async (_query: object) => ({ data: { total: 41 } }));

function Spaces() {
  const list = useAdminList({ load, read: (data) => data, filters: { status: 'all', search: '' } });
  return (
    <>
      <FilterBar
        list={list}
        fields={[
          { name: 'status', label: '状态', options: { all: '全部', active: '活跃' } },
          { name: 'search', label: '搜索群名称', held: true },
        ]}
        button="搜索"
      />
      <NumberedPager list={list} />
    </>
  );
}

test('a held text counts from the button on, the other filters at once', async () => {
  const { user } = show(<Spaces />);
  await user.click(await screen.findByRole('button', { name: '3' }));
  await user.type(screen.getByRole('searchbox'), 'mira');
  await user.selectOptions(screen.getByLabelText('状态'), 'active');
  await waitFor(() => expect(load).toHaveBeenCalledTimes(3));
  await user.type(screen.getByRole('searchbox'), '{Enter}');
  await waitFor(() => expect(load).toHaveBeenCalledTimes(4));
  // The opening load is cut off. In the middle query the typed text is still absent, although it
  // already stands in the box.
  expect(load.mock.calls.slice(1).map(([query]) => query)).toEqual([
    { page: 3, limit: 20, status: 'all' },
    { page: 1, limit: 20, status: 'active' },
    { page: 1, limit: 20, status: 'active', search: 'mira' },
  ]);
});
