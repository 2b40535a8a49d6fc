/*
 * Checks how `Skills` pages, searches, survives failures and copes with incomplete records.
 * `watch` records the query string of each list request, so the tests can compare what was asked
 * as well as what is shown. Handlers added later are tried first, which lets a test put a failure
 * in front of the platform's normal answers.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http as msw } from 'msw';
import { expect, test } from 'vitest';
import { breaks, fails, server } from '../../../testing/platform';
import { show } from '../../../testing/show';
import { Skills } from './Skills';

/**
 * Gives an empty list instead of throwing when there are no cards.
 */
const cards = () => screen.queryAllByRole('article');
const button = (name: string | RegExp) => screen.findByRole('button', { name });

/** Notes what the list is asked for. */
function watch() {
  const asked: string[] = [];
  // `void` makes the handler return undefined, so the request is only noted and passes on to the
  // next handler.
  server.use(msw.get('*/api/skills', ({ request }) => void asked.push(new URL(request.url).search)));
  return asked;
}

test('the list grows by pages, and a page that fails takes nothing away', async () => {
  const asked = watch();
  const { user } = show(<Skills />);
  await screen.findByRole('heading', { name: 'Fact check' });
  expect(cards()).toHaveLength(30);

  // Stands in front of the watcher, so the failed request for the second page is not noted.
  server.use(breaks('/skills'));
  await user.click(await button('Load MoreSkill (30 Show)'));
  await screen.findByText('More skills could not be loaded.');
  expect(cards()).toHaveLength(30);

  // Removes the failure and the watcher alike; that is why `asked` still holds only the first
  // request at the end, although a second page was loaded.
  server.resetHandlers();
  // What was typed but not searched for belongs to no list yet.
  await user.type(screen.getByRole('textbox'), 'lamp');
  (await button('Load MoreSkill (30 Show)')).focus();
  await user.keyboard('{Enter}');
  await waitFor(() => expect(cards()).toHaveLength(60));
  expect(asked).toEqual(['?limit=30&offset=0']);
  // After loading by keyboard, the focus must land in the first new card: index 30, right after
  // the 30 old ones.
  await waitFor(() => expect(document.activeElement?.closest('article')).toBe(cards()[30]));
});

test('a search stays in its category, which shows nothing of another one when it fails', async () => {
  const asked = watch();
  const { user } = show(<Skills />);
  await user.click(await button('▼ Filter'));
  // Typed but never searched for. Choosing a category clears it, so 'care' must appear in none of
  // the requests.
  await user.type(screen.getByRole('textbox'), 'care');
  await user.click(await button(/Lifestyle/));
  await screen.findByRole('heading', { name: 'I repair paper lamps' });
  await user.type(screen.getByRole('textbox'), ' Lamps {Enter}');
  // The opening list, the category, and the search within it. The spaces around 'Lamps' are
  // trimmed, and a keyword search asks for no page, so no button for more may follow.
  await waitFor(() => expect(asked).toHaveLength(3));
  expect(asked.slice(1)).toEqual([
    '?category=lifestyle&limit=30&offset=0',
    '?category=lifestyle&keyword=Lamps',
  ]);
  await screen.findByRole('heading', { name: 'I repair paper lamps' });
  expect(screen.queryByRole('button', { name: /Load More/ })).toBeNull();

  server.use(fails('/skills', 500));
  await user.click(await button(/Translation/));
  await screen.findByText('The skills could not be loaded.');
  // The cards of the previous category must be gone, and a failure must not pass for an empty
  // list.
  expect(cards()).toEqual([]);
  expect(screen.queryByText('No skills yetService')).toBeNull();
});

test('the newest search wins over one that is still on its way', async () => {
  const { user } = show(<Skills />);
  await screen.findByRole('heading', { name: 'Fact check' });
  // Never answers, which leaves the search for 'care' hanging while the next one is made.
  server.use(msw.get('*/api/skills', () => new Promise<void>(() => {}), { once: true }));
  await user.type(screen.getByRole('textbox'), 'care{Enter}');
  await user.clear(screen.getByRole('textbox'));
  await user.type(screen.getByRole('textbox'), 'lamps{Enter}');
  await screen.findByRole('heading', { name: 'I repair paper lamps' });
});

test('a card reads whatever the server left out', async () => {
  // Covers a null row, a price of zero, a seller without a name, tags in two notations, five tags
  // and no seller at all.
  const skills = [
    null,
    { id: 1, title: 'Wicks', price: '0.00', description: 'Cut', tags: 'a, b', user: { avatar: null } },
    { id: 2, title: 'Wax', price: 12.5, tags: '["1","2","3","4","5"]', slaDays: 3, skillUser: null },
  ];
  server.use(
    msw.get('*/api/skills', () => HttpResponse.json({ success: true, data: { list: skills, total: 3 } })),
  );
  show(<Skills />);
  const [wicks, wax] = await screen.findAllByRole('article');
  expect(wicks?.textContent).toBe('WicksUCut👁 0❤ 0I Want to Hire');
  // 12.5 is rounded to 13, and the fifth tag is left out.
  expect(wax?.textContent).toBe('WaxUS$13No Description1234👁 0❤ 0⏱ 3daysI Want to Hire');
  expect(
    within(wax as HTMLElement)
      .getByRole('link')
      .getAttribute('href'),
  ).toBe('/skills/2');
});
