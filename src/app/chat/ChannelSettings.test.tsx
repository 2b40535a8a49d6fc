/*
 * Drives the whole chat page through the channel settings against a simulated platform: a test
 * signs in, opens a channel by its address, clicks as its owner would, and reads the result from
 * the screen. Most tests begin with the page helper and then open a category. Replies are bent for
 * one test at a time by adding handlers to the mock server, either to fail, to come late, or to
 * get lost after the platform has already done the work. Handlers are added just before the step
 * they concern, because those added earlier would also catch the first loading of the page.
 */
import { act, screen, waitFor } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { Link } from 'react-router';
import { expect, test, vi } from 'vitest';
import { emitApp } from '../../core/realtime/events';
import { fails, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { TeamChat } from './TeamChat';

/**
 * Shows the page at the given space with two links beside it. They stand outside the chat, so a
 * test can leave for space 12 and come back while a request is still unanswered, and without a
 * reload.
 */
function open(teamId: number) {
  signInAs('Mira');
  const page = (
    <>
      <Link to="?teamId=12">To the group</Link>
      <Link to={`?teamId=${teamId}`}>Back</Link>
      <TeamChat />
    </>
  );
  return show(page, { at: `/team-chat?teamId=${teamId}`, route: '/team-chat' });
}

/** Does what a request asks for, and answers only when told to; `lost`: the answer never arrives. */
function answersLater(method: 'post' | 'delete', address: string) {
  // The promise below runs its executor at once, so this empty function is already replaced by the
  // resolver when the helper returns.
  let answer = (_lost?: 'lost') => {};
  const released = new Promise<'lost' | undefined>((resolve) => (answer = resolve));
  server.use(
    http[method](`*/api/private-agent-channels/${address}`, async ({ request }) => {
      // The platform handles the request before the wait begins. A lost answer therefore means
      // that the change has been made and only the client does not know it, which is why tests
      // expect the same end state for both outcomes.
      const response = await platform.fetch(request);
      return (await released) ? HttpResponse.error() : response;
    }),
  );
  // Called without an argument it resolves to undefined and the real response goes out; with
  // 'lost' the value is truthy and the client sees a network error. The act wrapper lets React
  // take in the updates that follow.
  return (lost?: 'lost') => act(async () => answer(lost));
}

/**
 * Goes through the overview, since that is where the settings button leads. Both steps wait,
 * because the category buttons are disabled until the settings have loaded.
 */
async function openCategory(user: ReturnType<typeof open>['user'], name: string) {
  await user.click(await screen.findByRole('button', { name: 'Private channel settings' }));
  await user.click(await screen.findByRole('button', { name }));
}

/**
 * The first button asks and the second confirms. A string name has to match in full, so
 * 'Regenerate' does not find the '🔑 Regenerate Key' button again.
 */
async function regenerate(user: ReturnType<typeof open>['user']) {
  await user.click(await screen.findByRole('button', { name: '🔑 Regenerate Key' }));
  await user.click(screen.getByRole('button', { name: 'Regenerate' }));
}

test('a new channel asks for its key, which shows once and only there', async () => {
  signInAs('Mira');
  const { id } = platform.store.addSpace(1, 'Iris', {
    conversationMode: 'private_agent',
    runtimeKind: 'plugin',
  });
  const { user } = open(id);
  // Nothing was clicked yet: a plugin channel that still needs its key opens its settings on its
  // own, at the connection category.
  await screen.findByText('setup_pending');
  await user.click(screen.getByRole('button', { name: '🔑 Generate / Activate' }));
  // The key is read from the screen, as it is made anew in each run; the pattern asks for the
  // prefix and exactly 48 word characters.
  const key = (await screen.findByText(/^kvc_\w{48}$/)).textContent ?? '';
  await screen.findByText(/Active/);

  await user.click(screen.getByRole('button', { name: 'Close settings' }));
  await user.click(screen.getByRole('button', { name: 'Private channel settings' }));
  expect(screen.queryByText(key)).toBeNull();
  await user.click(screen.getByRole('button', { name: 'Connection & plugin' }));
  // Waiting for the category to be drawn gives the next check its meaning, since the key would
  // also be absent from a panel that has not appeared yet.
  await screen.findByText('Private Channel Settings');
  expect(screen.queryByText(key)).toBeNull();
});

test('a switch that fails says why and keeps what was typed', async () => {
  const { user } = open(13);
  await user.click(await screen.findByRole('button', { name: 'Private channel settings' }));
  await user.click(screen.getByRole('button', { name: 'Connection & plugin' }));
  await user.click(await screen.findByRole('button', { name: '🤖 Switch Agent' }));
  await user.click(await screen.findByRole('radio', { name: /atlas/ }));
  await user.type(screen.getByPlaceholderText('CONFIRM SWITCH'), 'CONFIRM SWITCH');
  // Added only now, so that the agents could still be listed and chosen. The 502 then meets the
  // switch alone and has to appear in the message.
  server.use(fails('/private-agent-channels/13/switch-agent', 502));
  await user.click(screen.getByRole('button', { name: 'Switch Agent' }));
  await screen.findByText('Switch failed: HTTP 502');
  expect(screen.getByPlaceholderText('CONFIRM SWITCH')).toHaveProperty('value', 'CONFIRM SWITCH');
});

test('settings that fail to load can be loaded again and change nothing until then', async () => {
  server.use(fails('/private-agent-channels/13/settings', 500));
  const { user } = open(13);
  await user.click(await screen.findByRole('button', { name: 'Private channel settings' }));
  await screen.findByText(/Settings are not ready/);
  // While the settings are missing, the dialog is locked and the categories can be seen but not
  // picked.
  expect(screen.getByRole('button', { name: 'Language & general' })).toHaveProperty('disabled', true);
  // Drops the failing handler, so that the retry reaches the normal answer.
  server.resetHandlers();
  await user.click(screen.getByRole('button', { name: 'Retry settings' }));
  await waitFor(() => expect(screen.queryByText(/Settings are not ready/)).toBeNull());
});

test('the channel speaks the language that was chosen', async () => {
  const { user } = open(13);
  await openCategory(user, 'Language & general');
  await user.click(await screen.findByRole('button', { name: '🌐 Language / 语言' }));
  await user.click(screen.getByRole('radio', { name: '中文' }));
  await user.click(screen.getByRole('button', { name: 'Save' }));
  // The close button belongs to the frame of the dialog and not to the language panel, so its
  // Chinese name shows that the choice reached the channel as a whole.
  await screen.findByRole('button', { name: '关闭设置' });
});

test.each(['arrives', 'lost'] as const)(
  'a chat is cleared where it stands: the answer %s',
  async (outcome) => {
    const { user } = open(11);
    await screen.findByText('That works beautifully, thank you!');
    const answer = answersLater('post', '11/clear-chat');
    await user.click(await screen.findByRole('button', { name: 'Private channel settings' }));
    await user.click(screen.getByRole('button', { name: 'Language & general' }));
    await user.click(await screen.findByRole('button', { name: 'Clear Chat' }));
    // The confirmation has a button with the same name as the one that opened it. The later one in
    // the document is the one that confirms.
    await user.click(screen.getAllByRole('button', { name: 'Clear Chat' }).at(-1) as HTMLElement);
    await answer(outcome === 'lost' ? 'lost' : undefined);
    await screen.findByText(outcome === 'lost' ? 'Clear chat failed: network error' : 'Chat cleared.');
    // Holds for both outcomes: even when the answer is lost and a failure is reported, the
    // platform has cleared the chat, and the list must come to agree with it.
    await waitFor(() => expect(screen.queryByText('That works beautifully, thank you!')).toBeNull());
  },
);

test('the overview leads to the occupation, and knows at once when there is none any more', async () => {
  // The first question is answered with no and each later one with yes, so the same button can be
  // tried both ways.
  vi.spyOn(window, 'confirm').mockReturnValueOnce(false).mockReturnValue(true);
  const { user } = open(11);
  await user.click(await screen.findByRole('button', { name: 'Private channel settings' }));
  await user.click(await screen.findByRole('button', { name: 'Occupation: Online Brand Manager' }));
  const clear = await screen.findByRole('button', { name: 'Clear' });
  await user.click(clear);
  // After the refusal the very same element is still in the page, so nothing was cleared or drawn
  // anew.
  expect(clear.isConnected).toBe(true);
  await user.click(clear);
  await screen.findByText('Give your Personal AI a professional role');
  await user.click(screen.getByRole('button', { name: 'Overview' }));
  // Checked without waiting: the overview must not show the old occupation even for a moment.
  expect(screen.queryByText(/^Occupation: /)).toBeNull();
});

test('a new key survives settings that come without their record, and says only of itself that it was copied', async () => {
  const { user } = open(13);
  await openCategory(user, 'Connection & plugin');
  // The category has loaded by now, so this empty record only meets later readings of the
  // settings. The new key has to stay on screen although the record behind it is gone.
  server.use(
    http.get('*/api/private-agent-channels/13/settings', () =>
      HttpResponse.json({ success: true, data: null }),
    ),
  );
  await regenerate(user);
  await user.click(await screen.findByRole('button', { name: 'Copy token' }));
  await screen.findByText('Copied. Store it securely.');
  const first = screen.getByText(/^kvc_\w{48}$/).textContent;
  await regenerate(user);
  // The old key may stay until the second answer is in, so the test waits for the text to differ
  // from the first before it looks at the copy notice.
  await waitFor(() => expect(screen.getByText(/^kvc_\w{48}$/).textContent).not.toBe(first));
  // The notice spoke of the first key; left standing, it would claim that the second had been
  // copied too.
  expect(screen.queryByText('Copied. Store it securely.')).toBeNull();
  await user.click(screen.getByRole('button', { name: 'Hide token' }));
  // Hiding the key must not throw the keyboard back to the top of the page: the next Tab has to
  // land on the button that follows.
  await user.tab();
  expect(document.activeElement?.textContent).toBe('🤖 Switch Agent');
});

test('an answer without a key is a failure', async () => {
  const { user } = open(13);
  await openCategory(user, 'Connection & plugin');
  // The reply says success but carries no data. The page has to go by the key itself and not by
  // the flag.
  server.use(http.post('*/binding/rotate', () => HttpResponse.json({ success: true, data: null })));
  await regenerate(user);
  await screen.findByText('Rotate failed: the server sent no key');
});

test('a key that comes late shows to whoever is back, and else says that it went unseen', async () => {
  const { user } = open(13);
  await openCategory(user, 'Connection & plugin');
  let answer = answersLater('post', '13/binding/rotate');
  await regenerate(user);
  await user.click(screen.getByText('To the group'));
  // This message is in the other space, so finding it proves that the channel has been left before
  // the test goes on.
  await screen.findByText('Called. They ship on Thursday.');
  await user.click(screen.getByText('Back'));
  await screen.findByRole('button', { name: 'Private channel settings' });
  // The answer is released only after the return, so the key was asked for in one visit and is
  // shown in the next.
  await answer();
  await screen.findByText(/^kvc_\w{48}$/);

  // The second round goes straight to the regenerate button, so the connection category must still
  // be open here. This time nobody comes back, and a message has to say that a key exists which
  // was not shown.
  answer = answersLater('post', '13/binding/rotate');
  await regenerate(user);
  await user.click(screen.getByText('To the group'));
  await screen.findByText('Called. They ship on Thursday.');
  await answer();
  await screen.findByText(/has a new key, which was not shown/);
});

test('a key that was made in another tab is not replaced by a first one', async () => {
  signInAs('Mira');
  const { id } = platform.store.addSpace(1, 'Iris', {
    conversationMode: 'private_agent',
    runtimeKind: 'plugin',
  });
  open(id);
  await screen.findByRole('button', { name: '🔑 Generate / Activate' });
  const headers = { Authorization: `Bearer ${platform.tokens.issue('access', 1)}` };
  const address = `http://localhost/api/private-agent-channels/${id}/binding`;
  // Goes to the platform directly, past the page, just as another tab would. The page still offers
  // to generate a first key at this point.
  await platform.fetch(new Request(address, { method: 'POST', headers }));
  // Tells the page to catch up, which makes it read the settings again and offer only a
  // replacement.
  emitApp('kovalo:resync', { reason: 'visibility_visible' });
  await screen.findByRole('button', { name: '🔑 Regenerate Key' });
  expect(screen.queryByRole('button', { name: '🔑 Generate / Activate' })).toBeNull();
});

test('settings that are still loading can be left', async () => {
  // This promise never settles, so the settings stay in their loading state for the whole test.
  server.use(http.get('*/api/private-agent-channels/13/settings', () => new Promise(() => {})));
  const { user } = open(13);
  await user.click(await screen.findByRole('button', { name: 'Private channel settings' }));
  await user.click(screen.getByRole('button', { name: 'Close settings' }));
  expect(screen.queryByRole('dialog')).toBeNull();
});

test.each(['arrives', 'lost'] as const)(
  'what was written since a chat was cleared stays, and nothing else: the answer %s',
  async (outcome) => {
    const { user } = open(11);
    await screen.findByText('That works beautifully, thank you!');
    await openCategory(user, 'Language & general');
    const answer = answersLater('post', '11/clear-chat');
    await user.click(await screen.findByRole('button', { name: 'Clear Chat' }));
    await user.click(screen.getAllByRole('button', { name: 'Clear Chat' }).at(-1) as HTMLElement);
    await user.click(screen.getByText('To the group'));
    await screen.findByText('Called. They ship on Thursday.');
    await user.click(screen.getByText('Back'));
    // Sent after the platform has cleared the chat but before the page hears of it. A page that
    // emptied its whole list on the answer would lose this message.
    await user.type(await screen.findByPlaceholderText(/Enter to send/), 'Good morning{Enter}');
    await screen.findByText('Good morning');
    await answer(outcome === 'lost' ? 'lost' : undefined);
    await waitFor(() => expect(screen.queryByText('That works beautifully, thank you!')).toBeNull());
    // Looked for a second time, because the first find came before the clearing took effect on
    // screen.
    await screen.findByText('Good morning');
    // Whoever has gone on to another space hears of it there.
    await screen.findByText(outcome === 'lost' ? /^Clear chat failed/ : 'Chat cleared.');
  },
);

test.each(['arrives', 'lost'] as const)(
  'a deleted channel is gone from the list, wherever its owner is by then: the answer %s',
  async (outcome) => {
    const { user } = open(13);
    await openCategory(user, 'Language & general');
    const answer = answersLater('delete', '13');
    await user.click(await screen.findByRole('button', { name: 'Delete Channel' }));
    // The word has to be typed in full, and Enter then confirms without a click on a button.
    await user.type(screen.getByPlaceholderText('DELETE'), 'DELETE{Enter}');
    await user.click(screen.getByText('To the group'));
    await screen.findByText('Called. They ship on Thursday.');
    await user.click(screen.getByRole('button', { name: 'Lamp studio' }));
    // Throws if the channel is not listed, so it also checks that the entry stays until the answer
    // is known. Without it the last check could pass on a list that never held the channel.
    screen.getByRole('option', { name: /Nox/ });
    await answer(outcome === 'lost' ? 'lost' : undefined);
    await waitFor(() => expect(screen.queryByRole('option', { name: /Nox/ })).toBeNull());
  },
);
