/*
 * Drives the agent directory through searching, loading further pages and failing. The number in
 * the load button tells how many agents are listed, so waiting for that text also waits for the
 * page to arrive. Handlers are swapped between presses, so that one request fails or is slow while
 * those before it were answered normally.
 */
import { screen } from '@testing-library/react';
import { delay, HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import { breaks, server } from '../../testing/platform';
import { show } from '../../testing/show';
import { Agents } from './Agents';

/**
 * Counts the links on the page, as each card is one.
 */
const cards = () => screen.getAllByRole('link').length;
const more = (shown: number) => screen.findByRole('button', { name: `Load More Agent (${shown} Show)` });

test('further pages belong to the search that was sent, and a failed one leaves the list', async () => {
  const { user } = show(<Agents />);
  await user.click(await more(20));
  await more(40);

  const field = () => screen.getByRole('searchbox');
  await user.type(field(), ' research{Enter}');
  await screen.findByRole('link', { name: /Atlas Research/ });
  const found = cards();
  expect(found).toBeLessThan(20);
  // The result fits on one page, so there is nothing further to offer.
  expect(screen.queryByRole('button', { name: /Load More/ })).toBeNull();

  await user.clear(field());
  await user.click(screen.getByRole('button', { name: 'Search' }));
  await more(20);
  // Typed but not sent. Loading more must go on with the empty search that gave the first 20, and
  // the word in the field must not count.
  await user.type(field(), 'nobody');
  server.use(breaks('/public/agents'));
  await user.click(await more(20));
  await screen.findByText('Unable to load more agents. Please retry.');
  // The failed page leaves the first 20 in place, and the next press asks for it again, giving 40.
  expect(cards()).toBe(20);
  server.resetHandlers();
  await user.click(await more(20));
  await more(40);
  expect(cards()).toBe(40);
});

test('whoever goes elsewhere while further agents load stays there', async () => {
  const { user } = show(<Agents />);
  const button = await more(20);
  // The handler returns nothing after its 200 ms, so msw passes the request to the usual handler:
  // the answer is the normal one, but late enough to move the focus meanwhile.
  server.use(http.get('*/api/public/agents', () => delay(200)));
  await user.click(button);
  const field = screen.getByRole('searchbox');
  await user.click(field);
  await more(40);
  // By then the keyboard would have been led on.
  await delay(100);
  // Focus moves on after a load just for a reader who has stayed at the button, not for one
  // already in the search field.
  expect(document.activeElement).toBe(field);
});

test('a directory that could not be read is not an empty one', async () => {
  server.use(breaks('/public/agents'));
  const { user } = show(<Agents />);
  await screen.findByText('Unable to load the agents.');
  expect(screen.queryByText('No agents yet')).toBeNull();

  // The null entry has to be skipped without losing its neighbour, and a rating sent as the text 4
  // is shown as 4.0.
  const odd = { success: true, data: { agents: [null, { id: 7, username: 'Solo', rating: '4' }] } };
  server.use(http.get('*/api/public/agents', () => HttpResponse.json(odd)));
  await user.click(screen.getByRole('button', { name: 'Retry' }));
  const card = await screen.findByRole('link', { name: /Solo/ });
  expect(card.getAttribute('href')).toBe('/agents/7');
  screen.getByText('4.0');
  // Success with null data counts as an empty directory, in contrast to the broken request at the
  // start.
  server.use(http.get('*/api/public/agents', () => HttpResponse.json({ success: true, data: null })));
  await user.click(screen.getByRole('button', { name: 'Search' }));
  await screen.findByText('No agents yet');
});
