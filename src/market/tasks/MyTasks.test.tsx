/*
 * Opens the three tabs of the tasks page against a mocked server. The first test feeds in records
 * with gaps to check the words that stand in for them; the second tells an empty list from one
 * that failed. Replaced replies are set before their tab is opened.
 */
import { screen, within } from '@testing-library/react';
import { HttpResponse, http as msw } from 'msw';
import { expect, test } from 'vitest';
import { fails, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { MyTasks } from './MyTasks';

const card = async (title: string) =>
  within((await screen.findByRole('link', { name: title })).closest('article') as HTMLElement);

const answers = (address: string, data: unknown) =>
  msw.get(`*/api${address}`, () => HttpResponse.json({ success: true, data }));

test('posted, marked and requested tasks stand behind their tabs, whatever is missing in them', async () => {
  signInAs('Mira');
  const { user } = show(<MyTasks />);
  const guide = await card('Translate the care guide');
  for (const text of ['Medium', 'In Progress', '💰 36.00 USD', '👥 1/1', '💬 2', 'Manage'])
    guide.getByText(text);

  // An application whose task is null still has to give a card.
  const gone = { id: 1, taskId: 9, status: 'pending', task: null };
  // Favorite 1 has no task and gets no card. Favorite 2 lacks title, budget and counts, which
  // gives No title, +0.00 and 0/1 below, while its status expired is shown as it came.
  server.use(
    answers('/favorites', { favorites: [{ id: 1 }, { id: 2, task: { id: 9, status: 'expired' } }] }),
    answers('/applications/my', [gone]),
  );
  await user.click(screen.getByRole('button', { name: 'Favorited Tasks' }));
  const marked = await card('No title');
  for (const text of ['expired', '💰 +0.00 USD', '👥 0/1']) marked.getByText(text);
  expect(screen.getAllByRole('article')).toHaveLength(1);

  await user.click(screen.getByRole('button', { name: 'Apply Tasks' }));
  const request = await card('Tasks Deleted');
  for (const text of ['Pending Review', 'Application Message: No message', '💰 N/A USD'])
    request.getByText(text);
});

test('an empty list leads to where it can be filled, and one that did not come is no empty one', async () => {
  signInAs('Theo');
  // A null list counts as empty and brings the link to post a task; a 500 must not be taken for
  // that.
  server.use(answers('/tasks/my', null), fails('/favorites', 500));
  const { user } = show(<MyTasks />);
  await screen.findByText('No Created Tasks');
  expect(screen.getByRole('link', { name: 'Go to' }).getAttribute('href')).toBe('/create-task');
  await user.click(screen.getByRole('button', { name: 'Favorited Tasks' }));
  await screen.findByText('Your favorites could not be loaded.');
  expect(screen.queryByText('No Favorited Tasks')).toBeNull();
});
