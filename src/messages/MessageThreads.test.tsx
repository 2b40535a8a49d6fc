/*
 * Exercises the conversation list against a mocked platform whose answers hang, fail or come late.
 * Handlers given to server.use take precedence over the standing ones until resetHandlers drops
 * them, so a test can break a request, look at the page and then let the same request succeed.
 * What is expected are texts, the address and the dialog, as a user would meet them.
 */
import { cleanup, screen, waitFor, within } from '@testing-library/react';
import { delay, http } from 'msw';
import { expect, test } from 'vitest';
import { breaks, fails, platform, server, signInAs } from '../testing/platform';
import { show } from '../testing/show';
import { MessageThreads } from './MessageThreads';

function open() {
  signInAs('Mira');
  return show(<MessageThreads />, { at: '/messages' });
}

/**
 * Narrows the queries to the list item around a name, so that a "2" or a "Report" in another row
 * can't match.
 */
const row = async (name: string) => within((await screen.findByText(name)).closest('li') as HTMLElement);

test('the list waits for no check, and a conversation opens although it can’t be marked', async () => {
  server.use(
    http.get('*/api/social/blocks/*', () => delay('infinite')),
    fails('/messages/thread/:id/read-all', 500),
  );
  const { user, address } = open();
  const theo = await row('Theo');
  theo.getByText('📋 Somebody to carry a lamp to Astoria');
  theo.getByText('2');
  // PersonActions draws the block button only once its check has been fetched, and here it never
  // is.
  expect(screen.queryByText('🚫')).toBeNull();
  await user.click(theo.getByText('📋 Somebody to carry a lamp to Astoria'));
  expect(address()).toBe('/messages/21');
});

test('a conversation that was opened is read, and whoever is back at the list before sees it there', async () => {
  server.use(
    http.put('*/api/messages/thread/:id/read-all', async ({ request }) => {
      // Holds the marking back for 200 ms, so that the list opened again still shows the 2 before
      // the reload takes it away.
      await delay(200);
      return platform.fetch(request);
    }),
  );
  const { user } = open();
  const theo = await row('Theo');
  await user.click(theo.getByText('2'));
  // Unmounts the page while the marking is under way; the request belongs to no component and goes
  // on.
  cleanup();
  open();
  const same = await row('Theo');
  same.getByText('2');
  await waitFor(() => expect(same.queryByText('2')).toBeNull());
});

test('only what the server has done closes a dialog', async () => {
  // A refusal waits for nobody's check.
  server.use(http.get('*/api/social/blocks/4/block', () => delay('infinite')));
  const { user, address } = open();
  const jun = await row('Jun');
  await user.click(await jun.findByRole('button', { name: 'Block User' }));
  await user.type(screen.getByRole('textbox'), 'Too many hikes');
  // The block is refused in a body with status 200, and the list fails as well. The dialog has to
  // keep its text through both, which it can because it is drawn outside the list.
  server.use(
    fails('/social/blocks/2/block', 200, { message: 'Not today.' }),
    fails('/messages/threads', 500),
  );
  await user.click(screen.getByRole('button', { name: 'Confirm Block' }));
  await screen.findByText('Not today.');
  await screen.findByText('Failed to fetch conversation list');
  expect(screen.getByRole<HTMLTextAreaElement>('textbox').value).toBe('Too many hikes');
  server.resetHandlers();
  await user.click(screen.getByRole('button', { name: 'Confirm Block' }));
  await screen.findByText('Block successful');
  expect(screen.queryByRole('dialog')).toBeNull();
  // The failure replaced the list, so the row found earlier is gone from the page and has to be
  // looked up again.
  const same = await row('Jun');
  await user.click(await same.findByRole('button', { name: 'Unblock' }));
  await screen.findByText('UnblockSuccess');
  same.getByText('🚫');

  await user.click(same.getByRole('button', { name: 'Report' }));
  await user.click(screen.getByRole('button', { name: 'Submit Report' }));
  // The select has an option with the same words, hence the selector.
  await screen.findByText('Please select a reason', { selector: 'p' });
  await user.selectOptions(screen.getByRole('combobox'), 'Scam');
  server.use(breaks('/social/reports'));
  await user.click(screen.getByRole('button', { name: 'Submit Report' }));
  await screen.findByText('Report failed');
  server.resetHandlers();
  await user.click(screen.getByRole('button', { name: 'Submit Report' }));
  await screen.findByText('Report submitted successfully');
  expect(address()).toBe('/messages');
});

test('a list that could not be loaded is no empty one', async () => {
  // The message sent along with a 500 must give way to the page's own text.
  server.use(fails('/messages/threads', 500, { message: 'Never shown' }));
  const { user } = open();
  await screen.findByText('Failed to fetch conversation list');
  server.resetHandlers();
  await user.click(screen.getByRole('button', { name: 'Reload' }));
  await row('Theo');
  await user.click(screen.getByRole('button', { name: 'Direct Messages' }));
  await row('Atlas');
  // Theo's conversation is about a task, so it has no place under this tab.
  expect(screen.queryByText('Theo')).toBeNull();
  await user.click(screen.getByRole('button', { name: 'Mark all as read' }));
  await screen.findByText('All marked as read');
  await waitFor(() => expect(screen.queryByText('1')).toBeNull());
});
