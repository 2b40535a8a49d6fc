/*
 * Tests the shared behaviour of the ledger pages through the recharge list: how filters and page
 * numbers end up in requests, how the tab bar navigates, and how a failed page recovers. `open`
 * renders the list and records the query strings it sends, which the first test compares as one
 * sequence.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { fails, server } from '../../../testing/platform';
import { showInConsole } from '../../../testing/showInConsole';
import { RechargeList } from './RechargeList';

/**
 * Finds a pager button by its number, waiting until the pager has been rendered.
 */
const page = (name: string) => screen.findByRole('button', { name });

function open() {
  const requests: string[] = [];
  // Listens to the requests themselves rather than replacing a handler, so the usual mock answers
  // still apply.
  server.events.on('request:start', ({ request }) => {
    const { pathname, search } = new URL(request.url);
    if (pathname.includes('/credits/')) requests.push(search);
  });
  return { ...showInConsole(<RechargeList />, '/admin/credits/recharges'), requests };
}

test('search and status keep the page number, the period starts anew, and the button only leads back', async () => {
  const { user, requests } = open();
  await user.click(await page('3'));
  // 20 records and the heading row.
  await waitFor(() => expect(screen.getAllByRole('row')).toHaveLength(21));
  await user.selectOptions(screen.getByLabelText('状态'), 'failed');
  await screen.findByText('暂无recharge记录');
  // A page without records offers no page numbers, so the search button is the way back to page 1.
  expect(screen.queryByRole('button', { name: '2' })).toBeNull();
  await user.type(screen.getByRole('searchbox'), 'ex');
  await user.click(screen.getByRole('button', { name: '搜索' }));
  await screen.findAllByText('失败', { selector: 'td *' });
  // By now the page is 1, so this second click must not add a request to the sequence below.
  await user.click(screen.getByRole('button', { name: '搜索' }));
  await user.click(screen.getByRole('button', { name: '本月' }));
  await waitFor(() =>
    expect(requests).toEqual([
      '?page=1&limit=20&period=all',
      '?page=3&limit=20&period=all',
      '?page=3&limit=20&period=all&status=failed',
      '?page=3&limit=20&period=all&status=failed&search=e',
      '?page=3&limit=20&period=all&status=failed&search=ex',
      '?page=1&limit=20&period=all&status=failed&search=ex',
      '?page=1&limit=20&period=month&status=failed&search=ex',
    ]),
  );
});

test('an entry of the tab bar loads a new document', async () => {
  open();
  const link = await screen.findByRole('link', { name: '净流动' });
  let stays = true;
  function follow(event: Event) {
    // This listener sits on the document and runs after React's handlers. A client-side router
    // would have prevented the default by then; here it must still be open, so the browser would
    // follow the link. Preventing it afterwards keeps the test itself from navigating.
    stays = event.defaultPrevented;
    event.preventDefault();
  }
  document.addEventListener('click', follow, { once: true });
  fireEvent.click(link);
  expect(stays).toBe(false);
});

test('a page that cannot be loaded is told, and can be tried again', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const { user } = open();
  const second = await page('2');
  // Set only after page 1 has loaded, so it is the request for page 2 that fails.
  server.use(fails('/admin/credits/recharges', 500));
  await user.click(second);
  await screen.findByText('加载失败');
  expect(screen.getByText('成功笔数').nextSibling?.textContent).toBe('-');
  // Drops the failing handler, so the retry can succeed and must land on page 2, not on page 1.
  server.resetHandlers();
  await user.click(screen.getByRole('button', { name: '重试' }));
  await waitFor(() => expect(screen.getAllByRole('row')).toHaveLength(21));
  expect((await page('2')).ariaCurrent).toBe('page');
});
