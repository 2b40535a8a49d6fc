/*
 * Tests `useAdminList` together with the table, filter bar, pager and selection that pages put
 * around it. `Posts` loads through the mocked server and covers ticks, figures and batch actions;
 * `Lamps` loads from an array in memory and covers paging. Short delays in the handlers keep a
 * load open long enough to look at the screen before its answer.
 */
import { act, screen, waitFor } from '@testing-library/react';
import { delay, HttpResponse, http } from 'msw';
import { expect, test, vi } from 'vitest';
import { reload } from '../../core/api/queries';
import { breaks, server } from '../../testing/platform';
import { show } from '../../testing/show';
import { showInConsole } from '../../testing/showInConsole';
import { AdminTable } from './AdminTable';
import { adminClient } from './adminClient';
import { ConsolePager } from './ConsolePager';
import { FilterBar } from './FilterBar';
import { type BatchAction, SelectionBar } from './SelectionBar';
import { StatLine } from './StatLine';
import { useAdminList } from './useAdminList';
import { useSelection } from './useSelection';

const posts = [
  { id: 1, status: 'published' },
  { id: 2, status: 'rejected' },
];

/** A list as the console's pages make them, whose rows stay in sight while it loads. */
function Posts({ actions = [], report }: { actions?: BatchAction[]; report?: (text: string) => void }) {
  // The three functions of the list work in a row: `load` fetches with the current filters, `read`
  // turns the data into rows, total and figures, and the components below take those from `list`.
  const list = useAdminList({
    load: (params) => adminClient.get<typeof posts>('/posts', { params }),
    read: (rows) => ({ rows, total: rows.length, stats: { shown: rows.length } }),
    filters: { status: 'published' },
  });
  const selection = useSelection(list);
  return (
    <>
      <StatLine of={list.stats} stats={[['Shown', 'shown']]} />
      <FilterBar
        list={list}
        fields={[{ name: 'status', label: 'Status', options: { published: 'On', rejected: 'Off' } }]}
      />
      <AdminTable
        of={list}
        keeps="rows"
        selection={selection}
        columns={[{ head: 'Status', cell: ({ status }) => status }]}
      />
      <SelectionBar selection={selection} unit="posts" actions={actions} done={() => {}} report={report} />
    </>
  );
}

test('no row and no figure stands under a filter that is not its own, and nothing is ticked in a list that is not there', async () => {
  // Only the "rejected" answer is delayed, so the checks right after choosing that filter see the
  // list while it is still loading.
  const answers = http.get('*/api/admin/posts', async ({ request }) => {
    const status = new URL(request.url).searchParams.get('status');
    if (status === 'rejected') await delay(50);
    return HttpResponse.json({ success: true, data: posts.filter((post) => post.status === status) });
  });
  server.use(answers);
  const { user } = showInConsole(<Posts />, '/admin/posts');
  const shown = () => screen.getByText('Shown:').textContent;
  await user.click(await screen.findByLabelText('选择 1'));
  screen.getByText('已选 1 posts');

  // A handler added later is asked first, so this one overrides `answers` until those are added
  // again below.
  server.use(breaks('/admin/posts'));
  await user.selectOptions(screen.getByLabelText('Status'), 'rejected');
  await screen.findByText('加载失败');
  expect(screen.queryByRole('checkbox')).toBeNull();
  expect(screen.queryByText(/已选/)).toBeNull();

  server.use(answers);
  await user.click(screen.getByRole('button', { name: '重试' }));
  expect(screen.queryByRole('checkbox')).toBeNull();
  await screen.findByLabelText('选择 2');
  // The tick on row 1 was only hidden, not lost: it counts again once a list is there, although
  // this filter shows row 2 alone.
  screen.getByText('已选 1 posts');

  await user.selectOptions(screen.getByLabelText('Status'), 'published');
  await screen.findByLabelText('选择 1');
  expect(shown()).toBe('Shown: 1');
  await user.selectOptions(screen.getByLabelText('Status'), 'rejected');
  expect(screen.queryByRole('checkbox')).toBeNull();
  expect(screen.queryByText(/已选/)).toBeNull();
  // The figure falls back to a dash at once, instead of keeping the 1 that belongs to the other
  // filter.
  expect(shown()).toBe('Shown: -');
});

test('a decision waits for the look at its rows, also when another filter is chosen meanwhile', async () => {
  let status = 'published';
  server.use(
    http.get('*/api/admin/posts', async () => {
      // Leaves time to choose another filter while the rows are being looked at again. The status
      // is read after the wait, so the answer carries the newest one.
      await delay(50);
      return HttpResponse.json({ success: true, data: [{ id: 1, status }] });
    }),
  );
  const send = vi.fn(async () => ({}));
  const report = vi.fn<(text: string) => void>();
  const { user } = showInConsole(
    <Posts actions={[{ label: 'Approve', send, failure: 'Failed' }]} report={report} />,
    '/admin/posts',
  );
  await user.click(await screen.findByLabelText('选择 1'));

  // Changed after the row was loaded and ticked, so the page still shows "published" when the
  // button is pressed.
  status = 'removed by a colleague';
  await user.click(screen.getByRole('button', { name: 'Approve' }));
  await user.selectOptions(screen.getByLabelText('Status'), 'rejected');
  await waitFor(() => expect(report.mock.lastCall?.[0]).toMatch(/^This has changed meanwhile/));
  // Checked only after the report has come, since before that the action might merely not have got
  // so far.
  expect(send).not.toHaveBeenCalled();
});

/**
 * Shared by the tests below, each of which sets it anew. `load` reads it at every call, so a
 * change shows after the next reload.
 */
let lamps: { id: number; colour: string }[] = [];

/** Two lamps a page, of any colour or of one, as a server with or without a count of its own gives them. */
function Lamps({ counts }: { counts: (length: number) => { total?: number; totalPages?: number } }) {
  const list = useAdminList({
    // With three lamps and a limit of 2, page 2 takes `slice(2, 4)`, which is Lamp 3 alone.
    // `counts` adds a total, a number of pages or nothing.
    async load({ page, limit, colour }) {
      const found = lamps.filter((lamp) => !colour || lamp.colour === colour);
      return { data: { rows: found.slice((page - 1) * limit, page * limit), ...counts(found.length) } };
    },
    read: (data) => data,
    filters: { colour: '' },
    limit: 2,
    keepPage: ['colour'],
  });
  return (
    <>
      <FilterBar
        list={list}
        fields={[{ name: 'colour', label: 'Colour', options: { '': 'All', red: 'Red' } }]}
      />
      <AdminTable
        of={list}
        keeps="rows"
        columns={[{ head: 'Lamp', cell: ({ id }) => `Lamp ${id}` }]}
        empty="No lamps"
      >
        <ConsolePager list={list} position={`Page ${list.page}`} />
      </AdminTable>
    </>
  );
}

test.each([
  ['the rows', (total: number) => ({ total })],
  ['the pages', (total: number) => ({ totalPages: Math.ceil(total / 2) })],
  ['nothing', () => ({})],
])('pages turn where the server counts %s, and end with the last row', async (_, counts) => {
  // Three lamps at two a page make two pages, `Math.ceil(3 / 2)`.
  lamps = [1, 2, 3].map((id) => ({ id, colour: id === 1 ? 'red' : 'blue' }));
  const { user } = show(<Lamps counts={counts} />);
  await screen.findByText('Lamp 1');
  const table = () => screen.getByRole('group');
  // Set by hand, so that the 0 expected after the turn proves a reset and not merely an untouched
  // start.
  table().scrollTop = 50;
  await user.click(screen.getByRole('button', { name: '下一页' }));
  await screen.findByText('Lamp 3');
  expect(table().scrollTop).toBe(0);
  // Page 2 is the last, so another press must leave Lamp 3 in sight.
  await user.click(screen.getByRole('button', { name: '下一页' }));
  screen.getByText('Lamp 3');
});

test('with its last row a page goes, but one that a filter leaves without rows stays', async () => {
  lamps = [1, 2, 3].map((id) => ({ id, colour: id === 1 ? 'red' : 'blue' }));
  const { user } = show(<Lamps counts={(total) => ({ total })} />);
  await screen.findByText('Lamp 1');
  await user.click(screen.getByRole('button', { name: '下一页' }));
  await screen.findByText('Lamp 3');
  // One red lamp is left, and `slice(2, 4)` of it is empty. Because `keepPage` names the colour,
  // the list stays on page 2 and reads as empty.
  await user.selectOptions(screen.getByLabelText('Colour'), 'red');
  await screen.findByText('No lamps');
  screen.getByText('Page 2');

  await user.selectOptions(screen.getByLabelText('Colour'), '');
  await screen.findByText('Lamp 3');
  // Now two lamps remain without any filter, so page 2 has lost its only row, and the reload has
  // to end on page 1 with Lamp 2.
  lamps.pop();
  await act(() => reload(['console list']));
  await screen.findByText('Lamp 2');
  screen.getByText('Page 1');
});
