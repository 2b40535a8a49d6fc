/*
 * Checks the catalogue by what it shows and by which requests it sends. The tests go through
 * categories, sorts, pages and searches in one open page, since the point is what each step keeps
 * or drops of the one before. The last test replaces the server's list to see how incomplete
 * records are drawn.
 */
import { screen, waitFor } from '@testing-library/react';
import { HttpResponse, http as msw } from 'msw';
import { expect, test } from 'vitest';
import { fails, server } from '../../../testing/platform';
import { show } from '../../../testing/show';
import { AgentSkillsStore } from './AgentSkillsStore';

const open = (query = '') =>
  show(<AgentSkillsStore />, { at: `/agent-skills-store${query}`, route: '/agent-skills-store' });
const button = (name: string | RegExp) => screen.findByRole('button', { name });
const cards = () => screen.queryAllByRole('article');

/**
 * Records the requests from now on. The handlers return nothing, so msw passes each request on to
 * the next handler and the simulated platform still answers it.
 */
function watch() {
  const asked: string[] = [];
  server.use(
    msw.get('*/api/agent-skills-store*', ({ request }) => {
      const { pathname, search } = new URL(request.url);
      // The common part of the path is cut off, so a request for the catalogue is kept as
      // "?sort=popular&page=1&limit=20".
      asked.push(pathname.replace('/api/agent-skills-store', '') + search);
    }),
    msw.get('*/api/agent-skills-store/search', ({ request }) => void asked.push(new URL(request.url).search)),
  );
  return asked;
}

test('the catalogue has pages, and starts over with every sort and category', async () => {
  const asked = watch();
  const { user, address } = open('?category=professional');
  await screen.findByRole('heading', { name: 'Exact drawings' });
  expect((await button(/ProfessionalService/)).getAttribute('aria-pressed')).toBe('true');
  await user.click(await button(/All/));
  expect(address()).toBe('/agent-skills-store');
  await screen.findByText('1 / 2');
  await user.click(await button('Next'));
  // There are 26 packages and 20 to a page, which leaves 6 for the second.
  await waitFor(() => expect(cards()).toHaveLength(6));
  await user.click(await button('Pricehighest'));
  await screen.findByText('1 / 2');
  await waitFor(() => expect(cards()[0]?.textContent).toContain('4800USD'));
  // The third request is for page 2, and the new sort asks for page 1 again.
  expect(asked).toEqual([
    '?category=professional&sort=popular&page=1&limit=20',
    '?sort=popular&page=1&limit=20',
    '?sort=popular&page=2&limit=20',
    '?sort=price_high&page=1&limit=20',
  ]);
});

test('a search ends with a category, and a sort asks for nothing meanwhile', async () => {
  const { user } = open();
  await screen.findByText(/26\s+Skills Available/);
  await user.type(screen.getByRole('textbox'), ' minutes {Enter}');
  await screen.findByRole('heading', { name: '会议记录' });
  await waitFor(() => expect(cards()).toHaveLength(1));
  // Recording begins after the search was answered, so the list holds only what the sort and the
  // category cause.
  const asked = watch();
  await user.click(await button('Latest'));
  expect(screen.queryByRole('button', { name: 'Next' })).toBeNull();
  // During a search the new sort is merely remembered. It takes effect with the category chosen
  // next, whose request says sort=newest.
  expect(asked).toEqual([]);
  await user.click(await button(/Data Processing/));
  await screen.findByRole('heading', { name: 'Table doctor' });
  expect(asked).toEqual(['?category=data-processing&sort=newest&page=1&limit=20']);
  screen.getByText(/5\s+Skills Available/);

  server.use(fails('/agent-skills-store/search', 500));
  // The field still holds the words typed earlier, so this searches again. The failure must not
  // leave the cards of the category on screen.
  await user.click(await button('Search'));
  await screen.findByText('The skills could not be loaded.');
  expect(cards()).toEqual([]);
});

test('a card reads whatever the server left out', async () => {
  // The null between the two records must be skipped without taking the others along. The first
  // has a price as text and no install count, the second neither category nor rating.
  const list = [
    {
      id: 1,
      name: 'Wicks',
      description: 'Cut them',
      price: '9.9',
      category: 'data-processing',
      ratingAvg: 4.5,
    },
    null,
    { id: 2, name: 'Wax', tags: null, price: 0, isOfficial: 0 },
  ];
  server.use(msw.get('*/api/agent-skills-store', () => HttpResponse.json({ success: true, data: { list } })));
  open();
  await screen.findByText('Wicks');
  expect(cards().map(({ textContent }) => textContent)).toEqual([
    '📊WicksCut them...⭐ 4.5📥 09.9USD',
    '📦Wax⭐ -📥 0 fee',
  ]);
});
