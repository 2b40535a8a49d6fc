/*
 * Drives the export dialog through the memory page as a user would, with requests answered by a
 * mock server. follow collects the request bodies sent to the export address, and a spy on link
 * clicks collects the names of saved files. Together they show what was asked for, what was saved
 * and which message appeared.
 */
import { screen, waitFor } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { beforeEach, expect, test, vi } from 'vitest';
import { ChatPageContext } from '../../chat/channel/chatPageContext';
import type { ChatPage } from '../../chat/engine/chatPage';
import { follow } from '../../testing/follow';
import { fails, server } from '../../testing/platform';
import { showInChat } from '../../testing/showInChat';
import { ChannelMemory } from '../ChannelMemory';

const address = '/private-agent-channels/11/memory/export';
const saved: string[] = [];

beforeEach(() => {
  // The array is shared by the tests and emptied in place, as the spy holds on to the same one.
  saved.length = 0;
  // A plain function is needed here, because an arrow function wouldn't receive the clicked link
  // as this.
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
    saved.push(this.download);
  });
});

async function open() {
  // One page object serves everything within this render, so choices kept per page survive closing
  // and reopening the dialog.
  const { user } = showInChat(
    <ChatPageContext value={{} as ChatPage}>
      <ChannelMemory category="memory" />
    </ChatPageContext>,
  );
  const press = async (name: string) => user.click(await screen.findByRole('button', { name }));
  const write = async (label: string, text: string) => {
    // The triple click selects what is already in the field, so the paste replaces it.
    await user.tripleClick(screen.getByLabelText(label));
    await user.paste(text);
  };
  await press('Export Memory');
  return {
    user,
    press,
    async writePasswords(first: string, second: string) {
      await write('Encryption password (min 6 chars)', first);
      await write('Confirm password', second);
    },
  };
}

test('an archive opens with the password that was typed twice; a standard one needs none', async () => {
  const sent = follow(address);
  const { user, press, writePasswords } = await open();
  await press('Encrypted ZIP (AES-256)');
  await writePasswords('12345', '12345');
  await press('Download ZIP');
  await screen.findByText('Password must be between 6 and 128 characters.');
  // The leading space makes six characters, enough for the length rule, so the refusal comes from
  // the comparison. It also shows that passwords aren't trimmed.
  await writePasswords(' 12345', '12345');
  await press('Download ZIP');
  await screen.findByText('Passwords do not match.');
  // Both refusals happened before any request was made.
  expect(sent).toEqual([]);

  await user.click(screen.getByRole('checkbox'));
  await press('Standard ZIP');
  await press('Download ZIP');
  await waitFor(() => expect(saved).toEqual([expect.stringMatching(/^weni-memory-.*\.zip$/)]));
  // The passwords typed earlier aren't sent once the standard format is chosen.
  expect(sent).toEqual([{ includeChatHistory: true, encrypted: false, password: '' }]);

  // What was chosen stays, but no password.
  await press('Export Memory');
  expect(screen.getByRole('checkbox')).toHaveProperty('checked', true);
  await press('Encrypted ZIP (AES-256)');
  expect(screen.getByLabelText('Confirm password')).toHaveProperty('value', '');
  await writePasswords(' 12345', ' 12345');
  await press('Download ZIP');
  await waitFor(() => expect(saved).toHaveLength(2));
  expect(sent[1]).toMatchObject({ encrypted: true, password: ' 12345' });
});

test('only an archive is saved, under a name in any case', async () => {
  const { press } = await open();
  server.use(fails(address, 503, { message: 'The assistant is asleep.' }));
  await press('Download ZIP');
  await screen.findByText('The assistant is asleep.');
  // A successful answer that holds a web page must not be saved as an archive, and the general
  // message appears.
  server.use(http.post(`*/api${address}`, () => HttpResponse.html('<h1>Sign in</h1>')));
  await press('Download ZIP');
  await screen.findByText('Export failed. Please try again.');
  server.use(http.post(`*/api${address}`, () => new HttpResponse(new Blob(['PK']))));
  await press('Download ZIP');
  // This answer carries no file name, so the saved one is built from the team id, 11, and digits.
  await waitFor(() => expect(saved).toEqual([expect.stringMatching(/^kovalo-memory-team-11-\d+\.zip$/)]));
});
