/*
 * Runs the whole chat page in a test DOM: a test signs somebody in, shows `TeamChat` at an address
 * and then reads the screen as a user would find it. Answers come from a simulated platform, whose
 * records live in `platform.store` and whose single replies can be replaced with `server.use`. A
 * record or reply that the first load must meet is changed before the page is shown. The ids in
 * the addresses belong to spaces in that store.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { beforeEach, expect, test } from 'vitest';
import { unsentOf } from '../../chat/engine/unsent';
import { filterSlashCommands } from '../../chat/model/slashCommands';
import { fails, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { TeamChat } from './TeamChat';

// `void` makes the hook return undefined, since Vitest would run a returned function as a clean-up
// after the test.
beforeEach(() => void unsentOf('somebody else'));

/**
 * An empty query leaves the list unfiltered by text, so the tests below follow the real commands
 * and their order instead of repeating labels.
 */
const commands = filterSlashCommands('', 'en', true);

/**
 * An unknown id yields a fresh object: changing it leaves the store alone, and the test then fails
 * at the text it waits for.
 */
const spaceOf = (id: number) => platform.store.spaces.find((space) => space.id === id) ?? { status: '' };

function open(at = '/team-chat', who = 'Mira') {
  signInAs(who);
  return show(<TeamChat />, { at, route: '/team-chat' });
}

test('the first space opens by itself, another one from the list', async () => {
  const { user, address } = open();
  await screen.findByText('That works beautifully, thank you!');
  await user.click(screen.getByRole('button', { name: 'Weni' }));
  const choice = screen.getByRole('option', { name: /Lamp studio/ });
  // Assistive technology treats the content of an option as plain text, so a button in there could
  // not be reached.
  expect(within(choice).queryByRole('button'), 'a choice can hold no button').toBeNull();
  await user.click(choice);
  await screen.findByText('Called. They ship on Thursday.');
  expect(address()).toBe('/team-chat?teamId=12');
  expect(screen.queryByText('That works beautifully, thank you!')).toBeNull();
  expect(screen.queryByRole('listbox')).toBeNull();
});

test('a list of spaces that fails to load is no empty account', async () => {
  // This has to stand before `open()`, or the first request would get the normal list.
  server.use(fails('/team-groups/my', 500));
  open();
  await screen.findByText('Your spaces could not be loaded. Trying again…');
  expect(screen.queryByText('No spaces yet')).toBeNull();
  expect(screen.queryByText(/create a new Weni/)).toBeNull();
});

test('a space that the user does not have opens nothing', async () => {
  open('/team-chat?teamId=14');
  await screen.findByText('Select a space on the left to start chatting');
});

test('a deleted channel leads to the list of spaces', async () => {
  signInAs('Mira');
  // Signing in and showing are separate steps here because `open()` leaves no room between them
  // for this change.
  Object.assign(spaceOf(13), { privateChannelStatus: 'deleted' });
  const { address } = show(<TeamChat />, { at: '/team-chat?teamId=13', route: '/team-chat' });
  await screen.findByText('This channel has been deleted. Redirecting to your teams list.');
  await waitFor(() => expect(address()).toBe('/agent-teams'));
});

test('a group reads English, the own channel the language of its owner', async () => {
  const { user } = open('/team-chat?teamId=15', 'Jun');
  await screen.findByPlaceholderText(/Enter to send/);
  // The button that opens the list of spaces bears the name of the open one.
  await user.click(screen.getByRole('button', { name: '周末徒步' }));
  await user.click(screen.getByRole('option', { name: /Weni/ }));
  await screen.findByPlaceholderText(/Enter 发送/);
});

test('nobody writes in a disbanded group', async () => {
  signInAs('Mira');
  Object.assign(spaceOf(12), { status: 'archived' });
  show(<TeamChat />, { at: '/team-chat?teamId=12', route: '/team-chat' });
  await screen.findByText(/This group has been disbanded/);
  // `closest` also looks at the box itself; `inert` on it or an ancestor takes away focus and
  // typing.
  expect(screen.getByRole('textbox', { hidden: true }).closest('[inert]')).not.toBeNull();
});

test('"/" offers commands and "@" people; the arrow keys choose while the text box keeps the focus', async () => {
  const { user } = open();
  const box = await screen.findByRole('textbox');
  await user.type(box, '/');
  await user.keyboard('{ArrowDown}');
  // The first option is chosen from the start, so one press of the arrow leads to index 1.
  expect(screen.getByRole('option', { selected: true }).textContent).toContain(commands[1]?.labelEn);
  await user.keyboard('{Enter}');
  expect(box).toHaveProperty('value', `${commands[1]?.command} `);
  expect(document.activeElement).toBe(box);

  await user.click(screen.getByRole('button', { name: 'Weni' }));
  await user.click(screen.getByRole('option', { name: /Lamp studio/ }));
  await screen.findByText('Called. They ship on Thursday.');
  const groupBox = screen.getByRole('textbox');
  await user.type(groupBox, 'Thanks @ju');
  await user.click(await screen.findByRole('option', { name: /Jun/ }));
  expect(groupBox).toHaveProperty('value', 'Thanks @Jun ');
});

test('the menu beside the text box offers what this space has, and nothing else', async () => {
  const { user } = open();
  await user.click(await screen.findByRole('button', { name: 'More / Attach' }));
  // Waiting for this entry keeps the next line from reading a menu that is still incomplete.
  await screen.findByRole('menuitem', { name: 'Doctor' });
  const entries = screen.getAllByRole('menuitem').map((entry) => entry.textContent);
  const expected = ['Attach files', 'Skills', ...commands.map(({ labelEn }) => labelEn)];
  // Both sides are sorted, so the order is left open, while a surplus or lacking entry fails.
  expect(entries.toSorted()).toEqual(expected.toSorted());
});

test('a message that the platform refuses comes back into the box, with the reason', async () => {
  const { user } = open('/team-chat?teamId=12');
  const box = await screen.findByRole('textbox');
  server.use(
    fails('/team-chat/12/messages', 403, { code: 'ACCOUNT_SUSPENDED', message: 'No more of this.' }),
  );
  await user.type(box, 'buy now{Enter}');
  await screen.findByText('No more of this.');
  expect(box).toHaveProperty('value', 'buy now\n');
  // Trying again would not help.
  screen.getByText('This could not be sent.');
  await user.click(screen.getByRole('button', { name: 'Acknowledge & Sign out' }));
  // Acknowledging ends the session, which shows in the token that is gone.
  expect(localStorage.getItem('accessToken')).toBeNull();
});
