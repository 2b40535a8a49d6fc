/*
 * Drives the settings of a private channel through the whole chat page, with the simulated
 * platform answering its requests. Each test signs in, opens a space by its address and works the
 * page by the names and texts that a user meets. Failures are put in for one path at a time, so
 * the rest of the page goes on working. Checks that something is gone come after a wait for
 * something that shows the page has moved on, or directly after a click where the change must be
 * immediate.
 */
import { screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { fails, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { TeamChat } from './TeamChat';

function open(teamId: number) {
  signInAs('Mira');
  return show(<TeamChat />, { at: `/team-chat?teamId=${teamId}`, route: '/team-chat' });
}

test('a new channel asks for its key, which shows once and only there', async () => {
  signInAs('Mira');
  const { id } = platform.store.addSpace(1, 'Iris', {
    conversationMode: 'private_agent',
    runtimeKind: 'plugin',
  });
  // The space has to be in the store before the page opens, since the address asks for it by id.
  const { user } = open(id);
  await screen.findByText('setup_pending');
  await user.click(screen.getByRole('button', { name: '🔑 Generate / Activate' }));
  const key = (await screen.findByText(/^kvc_\w{48}$/)).textContent ?? '';
  await screen.findByText(/Active/);

  await user.click(screen.getByRole('button', { name: 'Close settings' }));
  await user.click(screen.getByRole('button', { name: 'Private channel settings' }));
  expect(screen.queryByText(key)).toBeNull();
  await user.click(screen.getByRole('button', { name: 'Connection & plugin' }));
  // Waiting for the heading makes sure that the section is drawn; otherwise the key would be
  // missing merely because nothing is there yet.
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
  // The failure is set up only now, so that opening the settings and choosing the agent still work
  // and the 502 meets the switch alone.
  server.use(fails('/private-agent-channels/13/switch-agent', 502));
  await user.click(screen.getByRole('button', { name: 'Switch Agent' }));
  await screen.findByText('Switch failed: HTTP 502');
  expect(screen.getByPlaceholderText('CONFIRM SWITCH')).toHaveProperty('value', 'CONFIRM SWITCH');
});

test('settings that fail to load can be loaded again and change nothing until then', async () => {
  // This must come before the page opens, for the first load is the one that has to fail.
  server.use(fails('/private-agent-channels/13/settings', 500));
  const { user } = open(13);
  await user.click(await screen.findByRole('button', { name: 'Private channel settings' }));
  await screen.findByText(/Settings are not ready/);
  expect(screen.getByRole('button', { name: 'Language & general' })).toHaveProperty('disabled', true);
  // Takes the failure away again, so that the retry gets the platform's usual answer.
  server.resetHandlers();
  await user.click(screen.getByRole('button', { name: 'Retry settings' }));
  await waitFor(() => expect(screen.queryByText(/Settings are not ready/)).toBeNull());
});

test('a chat is cleared where it stands', async () => {
  const { user } = open(11);
  await screen.findByText('That works beautifully, thank you!');
  await user.click(await screen.findByRole('button', { name: 'Private channel settings' }));
  await user.click(screen.getByRole('button', { name: 'Language & general' }));
  await user.click(await screen.findByRole('button', { name: 'Clear Chat' }));
  // The first click brings up a second button with the same name; the last one in the document is
  // the one that confirms.
  await user.click(screen.getAllByRole('button', { name: 'Clear Chat' }).at(-1) as HTMLElement);
  await screen.findByText('Chat cleared.');
  // The old message was on screen at the start and the notice has arrived, so its absence now
  // shows that the open chat itself was emptied, without a reload.
  expect(screen.queryByText('That works beautifully, thank you!')).toBeNull();
});

test('the overview leads to the occupation, and knows at once when there is none any more', async () => {
  // The first question is answered with no, every later one with yes.
  vi.spyOn(window, 'confirm').mockReturnValueOnce(false).mockReturnValue(true);
  const { user } = open(11);
  await user.click(await screen.findByRole('button', { name: 'Private channel settings' }));
  await user.click(await screen.findByRole('button', { name: 'Occupation: Online Brand Manager' }));
  const clear = await screen.findByRole('button', { name: 'Clear' });
  await user.click(clear);
  // After the refusal the same button element is still in the document, so nothing was cleared or
  // drawn anew.
  expect(clear.isConnected).toBe(true);
  await user.click(clear);
  await screen.findByText('Give your Personal AI a professional role');
  await user.click(screen.getByRole('button', { name: 'Overview' }));
  // There is no wait here: the overview must not show the old occupation even for a moment.
  expect(screen.queryByText(/^Occupation: /)).toBeNull();
});
