/*
 * Tests the conversation page as a user meets it: signed in, opened at a thread's address, and
 * driven by clicks and keys against the simulated platform. Most tests look at the text box and
 * the drawn messages; one also looks at what the platform has stored. Where a test needs a special
 * answer, it lays its own handler over the usual ones with `server.use`.
 */
import { cleanup, screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import { messageAPI } from '../core/api/services';
import { losesAnswer, platform, server, signInAs } from '../testing/platform';
import { show } from '../testing/show';
import { MessageDetail } from './MessageDetail';

/**
 * The route pattern is what gives the page its `threadId`. Tests that open the page a second time
 * call `cleanup` first.
 */
function open(threadId: number) {
  signInAs('Mira');
  return show(<MessageDetail />, { at: `/messages/${threadId}`, route: '/messages/:threadId' });
}

const box = () => screen.getByRole<HTMLTextAreaElement>('textbox');
/**
 * Limits queries to the article around a text, since several messages have buttons of the same
 * name.
 */
const message = async (text: string) =>
  within((await screen.findByText(text)).closest('article') as HTMLElement);

test('an answer is sent with what it answers, and an own message can be deleted', async () => {
  const { user } = open(22);
  await screen.findByRole('heading', { name: 'Conversation with Jun' });
  // The page marks the thread as read without waiting for the answer, so the count is asked for
  // until it fits.
  await waitFor(async () => expect((await messageAPI.getUnreadCount()).data?.count).toBe(2));
  // Cancelling must leave this message in place, which the last line of the test checks.
  await user.click((await message('Yes! I bring honey.')).getByRole('button', { name: 'Delete' }));
  await user.click(screen.getByRole('button', { name: 'Cancel' }));
  // Needs no button name: a text message from the other one has a single button, Reply.
  await user.click(
    (await message('Then I bring tea. The bus leaves at 7:40 from the north gate.')).getByRole('button'),
  );
  expect(document.activeElement).toBe(box());
  // Shift+Enter breaks the line and Enter sends. The lookup below finds 'I will be there' because
  // text queries collapse white space.
  await user.keyboard('  I will be{Shift>}{Enter}{/Shift}there  {Enter}');
  const sent = await message('I will be there');
  sent.getByText('Reply to');
  // The quote is cut to 50 characters: these 49 and a space, which the query ignores.
  sent.getByText('Then I bring tea. The bus leaves at 7:40 from the');
  expect(box().value).toBe('');
  await waitFor(() => expect(document.activeElement).toBe(box()));

  await user.click(sent.getByRole('button', { name: 'Delete' }));
  await user.click(screen.getByRole('button', { name: 'OK' }));
  await waitFor(() => expect(screen.queryByText('I will be there')).toBeNull());
  await user.tab();
  expect(document.activeElement).toBe(box());
  await message('Yes! I bring honey.');
});

// Each row holds whether the server refuses, what it has stored in the end, joined by '/', and
// what the box holds then. Refused texts return in front of the 'go' that was typed meanwhile.
test.each([
  [false, 'Hello/shall we', 'go'],
  [true, '', 'Hello\nshall we\ngo'],
])(
  'messages go out in their order while somebody types on, and come back in it (refused: %s)',
  async (isRefused, sent, left) => {
    const { user } = open(22);
    await message('Yes! I bring honey.');
    const before = platform.conversations.threads.find(({ id }) => id === 22)?.messages.length;
    let answer = () => {};
    // Its resolver is taken out, so the test decides when the server answers.
    const answered = new Promise<void>((resolve) => {
      answer = resolve;
    });
    server.use(
      http.post('*/api/messages/send', async () => {
        await answered;
        // Returning nothing lets the request fall through to the platform's usual handler, which
        // stores the message.
        return isRefused ? HttpResponse.json({ success: false, message: 'Not now.' }) : undefined;
      }),
    );
    await user.type(box(), 'Hello{Enter}shall we{Enter}go');
    expect(box().value).toBe('go');
    expect(screen.getAllByText('Sending...')).toHaveLength(2);
    answer();
    await waitFor(() => expect(screen.queryByText('Sending...')).toBeNull());
    expect(box().value).toBe(left);
    // Skips the messages that were there before, which leaves those of this test.
    const stored = platform.conversations.threads.find(({ id }) => id === 22)?.messages.slice(before);
    expect(stored?.map(({ content }) => content).join('/')).toBe(sent);
  },
);

test('a half-written answer comes back with what it answers', async () => {
  const { user } = open(22);
  await user.click(
    (await message('Then I bring tea. The bus leaves at 7:40 from the north gate.')).getByRole('button'),
  );
  await user.keyboard('I will');
  // Takes the page down, so the text and its reply must have been kept outside the component.
  cleanup();
  open(22);
  await screen.findByText(/^Reply: Then I bring tea/);
  expect(box().value).toBe('I will');
});

test('a message to somebody who is blocked stays in the text box, and the banner says why', async () => {
  const { user } = open(24);
  await message('Grow your lamp business TEN TIMES with one simple trick!');
  await user.type(box(), 'No{Enter}');
  await screen.findByText('You have blocked this user (to chat, please unblock first)');
  screen.getByText('You have blocked this user.');
  // The refused text returns with a line break after it, and nothing was typed behind that.
  expect(box().value).toBe('No\n');
  cleanup();
  open(24);
  // Checked without waiting: the kept text is there before the messages have loaded.
  expect(box().value).toBe('No\n');
});

test('a message whose answer got lost is sent again only by who has seen the conversation', async () => {
  const { user } = open(23);
  await message('Which lamp fairs are there in autumn?');
  server.use(losesAnswer('/messages/send'));
  await user.type(box(), 'Thanks{Enter}');
  await screen.findByText(/^No answer came/);
  // The second Enter doesn't simply send again; it brings up a question that lists the message.
  // Cancelling that leaves the text in the box.
  await user.type(box(), '{Enter}');
  await screen.findByText(/• Thanks · .* • /);
  await user.click(screen.getByRole('button', { name: 'Cancel' }));
  expect(box().value).toBe('Thanks\n');
});

test('odd records are shown as far as they go, and no link leads to a script', async () => {
  // A list with a null entry, a script address, a file without a name, and null where text or
  // pictures belong.
  const messages = [
    null,
    {
      id: 1,
      senderId: 3,
      type: 'file',
      files: [{ url: 'javascript:alert(1)' }, { url: '/uploads/a.pdf', name: 'a' }],
    },
    { id: 2, senderId: 1, content: null, images: null, type: 'image' },
  ];
  server.use(http.get('*/api/messages/thread/9', () => HttpResponse.json({ success: true, data: messages })));
  open(9);
  await screen.findByText('📎 File');
  // The nameless file with the script address appears as plain text; only the uploaded one is a
  // link.
  expect(screen.getAllByRole('link').map((link) => link.getAttribute('href'))).toEqual(['/uploads/a.pdf']);
});
