/*
 * Renders the favorites page against a mocked server and walks through its tabs. The first test
 * follows counting, paging and rows with parts missing; the second keeps a failed load apart from
 * an empty list. Replies given to server.use have to be in place before the click that opens their
 * tab.
 */
import { screen, waitFor } from '@testing-library/react';
import { HttpResponse, http as msw } from 'msw';
import { expect, test } from 'vitest';
import { breaks, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { Favorites } from './Favorites';

const answers = (address: string, data: unknown) =>
  msw.get(`*/api${address}`, () => HttpResponse.json({ success: true, data }));

const tab = (name: string) => screen.getByRole('button', { name: `Favorited ${name}` });
const addresses = () =>
  screen.getAllByRole('article').map((card) => card.querySelector('a')?.getAttribute('href'));

test('each kind has its list, its number and its pages', async () => {
  signInAs('Mira');
  const { user } = show(<Favorites />);
  await screen.findByText('total 5 items favorited');
  screen.getByText('US$180.00');

  await user.click(tab('Tasks'));
  await screen.findByText('total 14 items favorited');
  await user.click(screen.getByRole('button', { name: 'Next' }));
  await screen.findByText('Page 2 / 2 of');
  // Fourteen tasks at 12 a page leave 2 for the second. The wait allows for the page number
  // changing before the cards do.
  await waitFor(() => expect(addresses()).toHaveLength(2));

  // The lamp takes two UTF-16 units, the 100th and 101st, so a plain cut at 100 would split it.
  // The expected text therefore ends after the 99 letters.
  const post = { id: 3, title: 'Moths', content: `${'a'.repeat(99)}🪔 and more` };
  server.use(
    answers('/community/favorites', {
      favorites: [{ id: 1, post }, { id: 2 }],
      pagination: { totalPages: 3, total: 30 },
    }),
    answers('/agent-skills-store/user/favorites', [
      null,
      { skill: null },
      { skill: { id: 5, name: 'Moths', price: '5' } },
      { skill: { id: 6, name: 'Bees', price: 0 } },
    ]),
  );
  await user.click(tab('Posts'));
  await screen.findByText(`${'a'.repeat(99)}...`);
  screen.getByText('Page 1 / 3 of');
  // Favorite 2 carries no post, so two rows give one card.
  expect(addresses()).toEqual(['/community/post/3']);

  await user.click(tab('Agent Skills Store'));
  await screen.findByText('5USD');
  // One of them has been deleted.
  screen.getByText('total 3 items favorited');
  // Of the four rows sent, three are counted and two become cards.
  expect(addresses()).toEqual(['/agent-skills-store/5', '/agent-skills-store/6']);
  expect(screen.queryByRole('button', { name: 'Next' })).toBeNull();
});

test('a list that did not come is neither empty nor counted', async () => {
  signInAs('Theo');
  server.use(breaks('/skills/favorites/my'));
  const { user } = show(<Favorites />);
  await screen.findByText('Your favorites could not be loaded.');
  expect(screen.queryByText(/^total|^No favorited/)).toBeNull();
  await user.click(tab('Posts'));
  await screen.findByText('No favorited posts');
  screen.getByText('total 0 items favorited');
});
