/*
 * Checks the task market page: growing and searching the list, failures and retries, favorites,
 * and the forum topics beside it. Most answers come from the simulated platform; a test that needs
 * a special one lays its own handler over it. Alerts are replaced and their calls compared, since
 * the page speaks to the user through them.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http as msw } from 'msw';
import { beforeEach, expect, test, vi } from 'vitest';
import { breaks, fails, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { Tasks } from './Tasks';

const alert = vi.spyOn(window, 'alert');
// The void matters: the chain returns the mock, which is itself a function, and Vitest would take
// a returned function for a cleanup and call it after the test.
beforeEach(() => void alert.mockReset().mockReturnValue());

/**
 * The leading null checks that the page drops broken entries. With a count of 31 the titles run
 * from Lamp 0 to Lamp 30, and the null must not be counted.
 */
const answerTasks = (count: number) =>
  server.use(
    msw.get('*/api/tasks', () =>
      HttpResponse.json({
        success: true,
        data: { tasks: [null, ...Array.from({ length: count }, (_, id) => ({ id, title: `Lamp ${id}` }))] },
      }),
    ),
  );

const cards = () => screen.queryAllByRole('article');
const button = (name: string | RegExp) => screen.findByRole('button', { name });
const box = () => screen.findByRole('textbox');

test('the list grows by 30, and typed words count from the next step on', async () => {
  answerTasks(31);
  const { user } = show(<Tasks />);
  await screen.findByText('Showing 30 / 31');
  await user.type(await box(), 'lamp 3');
  // The total already follows the typed words, which match Lamp 3 and Lamp 30, while the 30 cards
  // still belong to the earlier search.
  screen.getByText('Showing 30 / 2');
  expect(cards()).toHaveLength(30);
  await user.click(await button('Load More'));
  // "Load More" also puts the typed words into force, so the list shrinks to the two matches.
  expect(cards()).toHaveLength(2);

  await user.click(await button('Clear'));
  // Pressed by keyboard, because the focus has to move on once the button disappears.
  (await button('Load More')).focus();
  await user.keyboard('{Enter}');
  await waitFor(() => expect(cards()).toHaveLength(31));
  expect(screen.queryByRole('button', { name: 'Load More' })).toBeNull();
  // The keyboard goes on with what came.
  await waitFor(() => expect(document.activeElement?.textContent).toBe('Lamp 30'));

  server.use(breaks('/tasks'));
  await user.type(await box(), 'lamp 7{Enter}');
  await screen.findByText('The tasks could not be loaded.');
  // The tasks loaded earlier survive the failed reload and are still searched: of Lamp 0 to Lamp
  // 30 one title matches.
  expect(cards()).toHaveLength(1);
});

test('a list that never came is no empty market', async () => {
  server.use(fails('/tasks', 500));
  const { user } = show(<Tasks />);
  await screen.findByText('The tasks could not be loaded.');
  expect(screen.queryByText('No tasks found')).toBeNull();
  // Takes the failing handler away, so that the retry meets the platform's usual answer.
  server.resetHandlers();
  await user.click(await button('Retry'));
  await screen.findByText('Translate the care guide');
});

test('a heart asks for an account, says why it failed, and comes and goes', async () => {
  const first = show(<Tasks />);
  // Looks the card up anew on each call and waits for a button of the given name, which is how the
  // tests notice that a heart has changed.
  const heart = async (name = 'Favorite') => {
    const card = (await screen.findByText('Translate the care guide')).closest('article') as HTMLElement;
    return within(card).findByRole('button', { name });
  };
  await first.user.click(await heart());
  expect(alert.mock.lastCall).toEqual(['PleaseLogin']);
  first.unmount();

  signInAs('Mira');
  const { user } = show(<Tasks />);
  // Used up after one request, so the next press reaches the platform.
  server.use(msw.post('*/api/favorites/31', () => HttpResponse.json({ success: false }), { once: true }));
  await user.click(await heart());
  await waitFor(() => expect(alert.mock.lastCall).toEqual(['Operation failed, please retry']));

  await user.click(await heart());
  await user.click(await heart('Remove from Favorites'));
  await heart();
  // The two alerts are the call to log in and the failure; marking and unmarking that succeed stay
  // silent.
  expect(alert).toHaveBeenCalledTimes(2);
});

test('what the forum talks about stands beside the tasks', async () => {
  server.use(
    msw.get('*/api/community/hot', () =>
      HttpResponse.json({
        success: true,
        data: { hotPosts: null, hotTags: [{ tag: {} }, { tag: 'lamps & light' }] },
      }),
    ),
  );
  show(<Tasks />);
  const tag = await screen.findByRole('link', { name: '#lamps & light' });
  // The ampersand must be encoded, or it would begin a second parameter and cut the tag short.
  expect(tag.getAttribute('href')).toBe('/community?tag=lamps%20%26%20light');
  screen.getByText('No content in community yet');
});
