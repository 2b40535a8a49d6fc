/*
 * Tests the chat history against a mocked platform: paging, search by word and day, failed or late
 * answers, and the names of senders. Handlers added within a test take precedence over the
 * platform's own, so a test can delay, break or replace the answers for the messages.
 */
import { screen } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import { fails, platform, server } from '../testing/platform';
import { showInChat } from '../testing/showInChat';
import { ChatHistory } from './ChatHistory';

const address = '/team-memories/11/chat-messages';
const open = () => showInChat(<ChatHistory isOpen />);

test('an old conversation is found by word and by day, and can be paged through', async () => {
  const { user } = open();
  // The mocked history has between 3000 and 3999 messages, 20 to a page.
  await screen.findByText(/^Showing 1-20 of 3\d{3}$/);
  await user.click(screen.getByRole('button', { name: 'Next' }));
  await screen.findByText(/^Showing 21-40 /);

  await user.type(screen.getByRole('searchbox'), 'flickers');
  await screen.findByText('The dimmer flickers below 10 %. Can you look at this and tell me what is wrong?');
  expect(screen.queryByText(/^Showing/)).toBeNull();

  // The word stays in the field while the last day is chosen, so finding nothing shows that both
  // filters apply together.
  await user.selectOptions(screen.getByRole('combobox'), screen.getAllByRole('option').at(-1) ?? '');
  await screen.findByText('No matching chat found');
  await user.click(screen.getByRole('button', { name: 'Clear search' }));
  expect((await screen.findAllByRole('listitem')).length).toBeGreaterThan(0);
});

test('what was found belongs to what is searched, also when that fails or an older answer comes late', async () => {
  // Holds the resolver of each delayed request, so that the test decides when an old answer
  // arrives.
  const answers: (() => void)[] = [];
  const { user } = open();
  await screen.findByText('That works beautifully, thank you!');
  server.use(
    http.get(`*/api${address}`, async ({ request }) => {
      await new Promise<void>((resolve) => answers.push(resolve));
      return platform.fetch(request);
    }),
  );
  const field = screen.getByRole('searchbox');
  await user.type(field, 'brass');
  // The earlier messages have to go as soon as the text differs, before any answer is there.
  expect(screen.queryByRole('listitem')).toBeNull();
  await expect.poll(() => answers.length).toBe(1);

  // The request for 'brass' is still held by the handler before; the one for 'brass fittings'
  // meets this one and fails.
  server.use(fails(address, 500));
  await user.type(field, ' fittings');
  await screen.findByText('Loading failed. Please retry.');
  // Releases the answer for 'brass' and gives it 20 ms to arrive: it must not fill the list under
  // the newer search.
  answers[0]?.();
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(screen.queryByRole('listitem')).toBeNull();

  // With the platform's handlers back, Retry repeats the current search and gets a full page of
  // 20.
  server.resetHandlers();
  await user.click(screen.getByRole('button', { name: 'Retry' }));
  expect(await screen.findAllByText(/brass fittings/)).toHaveLength(20);
});

test('who wrote something has a name in any case', async () => {
  // Without a sender_name the type has to serve: 'user' reads User, while 'webhook' is shown as it
  // stands. The null entry must not keep the others from appearing.
  const items = [
    { id: 1, content: 'a', sender_type: 'user', created_at: '' },
    null,
    { id: 2, content: 'b', sender_type: 'webhook', created_at: '' },
    { id: 3, content: 'c', sender_type: 'agent', sender_name: 'Weni', created_at: '' },
  ];
  server.use(http.get(`*/api${address}`, () => HttpResponse.json({ success: true, items })));
  open();
  for (const name of ['👤 User', '💬 webhook', '🤖 Weni']) await screen.findByText(name);
});
