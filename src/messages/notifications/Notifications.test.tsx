/*
 * Runs the whole notification page against a simulated platform and checks what the user sees when
 * opening, deleting, filtering, marking as read and recovering from a failed load. Each test signs
 * in as Mira before it opens the page, then works through roles and texts. Failing answers are put
 * in with server.use; two tests take them back with resetHandlers so that a second try can
 * succeed.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { breaks, fails, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { Notifications } from './Notifications';

const news = (title: string, actionUrl?: string) =>
  platform.notifications.tell(1, { type: 'system', title: [title, title], message: ['', ''], actionUrl });
const isRead = (title: string) => platform.notifications.of(1).find((one) => one.title === title)?.isRead;
const open = () => show(<Notifications />, { at: '/notifications' });
/**
 * Waits for the title, then narrows the queries to its list item. The whole text must match, so
 * "News 4" does not find "News 41", and a title must stand on the page once.
 */
const row = async (title: string) => within((await screen.findByText(title)).closest('li') as HTMLElement);

test('a notification leads where it says and is read by then, whatever becomes of that mark', async () => {
  signInAs('Mira');
  news('Inside', '/withdraw?from=news');
  news('Unsafe', 'javascript:alert(1)');
  const { user, address, unmount } = open();
  expect((await row('Unsafe')).queryByRole('button', { name: 'Unsafe' })).toBeNull();
  // The click lands on the age, not on the title, because the whole row has to open the
  // notification.
  await user.click((await row('Inside')).getByText(/^Just now/));
  expect(address()).toBe('/withdraw?from=news');
  await waitFor(() => expect(isRead('Inside')).toBe(true));
  unmount();

  news('Again', '/wallet');
  // The mark now fails, yet the address must still change, as opening does not wait for the
  // answer.
  server.use(fails('/notifications/:id/read', 500));
  const second = open();
  await second.user.click(await screen.findByRole('button', { name: 'Again' }));
  expect(second.address()).toBe('/wallet');
});

test('the neighbour of a deleted notification gets the keyboard, and the last page closes with its last one', async () => {
  signInAs('Mira');
  // Starts from an empty list, so the 42 below fill pages of 20, 20 and 2, the newest first.
  platform.notifications.keep(1, []);
  for (let count = 1; count <= 42; count += 1) news(`News ${count}`);
  const { user } = open();
  const remove = async (title: string) =>
    user.click((await row(title)).getByRole('button', { name: 'Delete notification' }));
  await remove('News 41');
  await screen.findByText('41 notifications · 41 unread');
  await user.tab();
  expect(document.activeElement?.closest('li')?.textContent).toContain('News 40');

  const next = async () => user.click(await screen.findByRole('button', { name: 'Next' }));
  await next();
  await next();
  // With 41 left, News 1 stands alone on page 3. Deleting it leaves 40, which is two full pages,
  // so the page must step back to the second.
  await remove('News 1');
  await screen.findByText('Page 2 of 2');
  await screen.findByText('News 2');
  expect(screen.queryByText('No notifications yet')).toBeNull();
});

test('the filter sorts the page that is open, and all can be marked at once', async () => {
  signInAs('Mira');
  const { user } = open();
  await user.click(await screen.findByRole('button', { name: 'Unread (4)' }));
  expect(screen.getAllByRole('listitem')).toHaveLength(4);
  expect(screen.queryByRole('navigation')).toBeNull();
  // The first try fails and must leave the button in place, as the second click needs it.
  server.use(breaks('/notifications/read-all'));
  await user.click(screen.getByRole('button', { name: 'Mark all as read' }));
  await screen.findByText(/^Unable to mark/);
  server.resetHandlers();
  await user.click(screen.getByRole('button', { name: 'Mark all as read' }));
  await screen.findByText('No unread notifications');
  expect(screen.queryByRole('button', { name: 'Mark all as read' })).toBeNull();
});

test('a list that cannot be loaded is no empty one', async () => {
  signInAs('Mira');
  vi.spyOn(console, 'error').mockImplementation(() => {});
  server.use(breaks('/notifications'));
  const { user } = open();
  await screen.findByText(/^Unable to load/);
  // An empty state here would tell the user that nothing has arrived, though the list is merely
  // unknown.
  expect(screen.queryByText('No notifications yet')).toBeNull();
  server.resetHandlers();
  await user.click(screen.getByRole('button', { name: 'Retry' }));
  await screen.findByText('Theo wrote to you');
  expect(screen.queryByText(/^Unable to load/)).toBeNull();
});
