/*
 * Exercises the member list inside the full chat page, as the side panel of group 12 and in the
 * settings of channel 13. Most tests start with `openGroup`, which changes the mock store before
 * the page is drawn, and then find a member by name through `rowOf`. Failures are installed for a
 * single endpoint and lifted with `resetHandlers`, so one test can go from a refused request to a
 * successful one. Results are checked both on the screen and in the store.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { delay, HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import { TeamChat } from '../../app/chat/TeamChat';
import { fails, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';

/**
 * Looks the group up again on each call, so it reports the members as they stand after a request
 * and not as they were at the start.
 */
const members = () => platform.store.spaces.find(({ id }) => id === 12)?.memberIds;

/** Opens the lamp studio, whose agent Atlas watches orders and a topic that nobody offers any more. */
function openGroup(who = 'Mira') {
  // Must come before `show`, as the page loads the list when it is drawn. It brings the group to
  // three humans and one agent, the 4 people counted below.
  members()?.push(4);
  signInAs(who);
  return show(<TeamChat />, { at: '/team-chat?teamId=12', route: '/team-chat' });
}

/**
 * The selector keeps to names inside a list row, since the same name can stand elsewhere on the
 * page. It waits for the row, so it also serves as a check that the member is listed.
 */
const rowOf = async (name: string) =>
  (await screen.findByText(name, { selector: 'li p' })).closest('li') as HTMLElement;

test('the owner removes a member after a question, and a refused removal changes nothing', async () => {
  const { user } = openGroup();
  // Finds the row afresh each time, because the list may have been redrawn since the last attempt.
  const remove = async () => user.click(within(await rowOf('Theo')).getByRole('button', { name: 'Remove' }));
  await remove();
  await user.click(await screen.findByRole('button', { name: 'Cancel' }));
  // Cancelling the question must leave the store alone; member 3 is Theo.
  expect(members()).toContain(3);

  server.use(fails('/team-members/12/members/:id', 500));
  await remove();
  await user.click(await screen.findByRole('button', { name: 'OK' }));
  await screen.findByText('Remove failed');
  // The row has to be there still after the refusal.
  await rowOf('Theo');

  server.resetHandlers();
  // The list can't be read again, but who was removed is gone.
  server.use(fails('/team-members/12/members', 500));
  await remove();
  await user.click(await screen.findByRole('button', { name: 'OK' }));
  // The server's list fails by now, so these numbers come from the list already at hand: three
  // humans become 2 and four members become 3.
  await screen.findByText('Human (2)');
  await screen.findByText('Total 3 people');
  expect(members()).not.toContain(3);
});

test('the keyboard goes on when a member is gone', async () => {
  const { user } = openGroup();
  // The handler only waits and returns no response, so MSW passes the request on to the platform's
  // own handler. The removal succeeds as usual, but 50 ms later, which gives the busy state time
  // to show.
  server.use(http.delete('*/api/team-members/12/members/:id', () => delay(50)));
  await user.click(within(await rowOf('Theo')).getByRole('button', { name: 'Remove' }));
  await user.click(await screen.findByRole('button', { name: 'OK' }));
  await screen.findByText('Total 3 people');
  // The button that was pressed has vanished with its row. Tab must go on from that place to the
  // next control, Atlas's Role button, and not start again at the top of the page.
  await user.tab();
  expect(document.activeElement).toBe(within(await rowOf('Atlas')).getByRole('button', { name: 'Role' }));
});

test('only the owner has controls', async () => {
  openGroup('Jun');
  // Waits until the members are drawn; before that the buttons would be absent for anybody and the
  // checks would prove nothing.
  await screen.findByText('Agents (1)');
  expect(screen.queryByRole('button', { name: 'Remove' })).toBeNull();
  expect(screen.queryByRole('button', { name: 'Role' })).toBeNull();
});

test('an agent watches the chosen topics, in the order of choosing', async () => {
  const { user } = openGroup();
  await user.click(await screen.findByRole('button', { name: 'Role' }));
  // Each press toggles. Money goes on and off again, Design is added, and Orders & deliveries,
  // watched from the start, is dropped. What remains is lamp-fair and then Design.
  for (const topic of ['Money', 'Design', 'Orders & deliveries', 'Money'])
    await user.click(await screen.findByRole('button', { name: topic }));

  server.use(fails('/team-members/12/members/agent/agent_atlas/focus-topics', 502));
  await user.click(screen.getByRole('button', { name: 'Save' }));
  await screen.findByText('Save failed');
  // The refused save keeps the choice, so the second Save below needs no new picking.
  expect(screen.getByRole('button', { name: 'Design' }).ariaPressed).toBe('true');

  server.resetHandlers();
  await user.click(screen.getByRole('button', { name: 'Save' }));
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  // The badges have no text between them, so the joined string checks their order too. The topic
  // that nobody offers shows its raw value.
  expect((await rowOf('Atlas')).textContent).toContain('lamp-fairDesign');
});

test('members that could not be loaded are not "0 people"', async () => {
  server.use(fails('/team-members/12/members', 500));
  const { user } = openGroup();
  await screen.findByText('The members could not be loaded.');
  expect(screen.queryByText(/^Total/)).toBeNull();
  server.resetHandlers();
  await user.click(screen.getByRole('button', { name: 'Retry' }));
  await screen.findByText('Total 4 people');
});

// Neither missing data nor lists of the wrong shape may break the panel: the null entry is dropped
// and the object in place of a list counts as empty.
test.each([null, { humanMembers: [null], agentMembers: {} }])('%j has no members', async (data) => {
  server.use(http.get('*/api/team-members/12/members', () => HttpResponse.json({ success: true, data })));
  openGroup();
  await screen.findByText('Total 0 people');
  // An empty group loses its heading altogether and does not read 'Human (0)'.
  expect(screen.queryByText(/^(Human|Agents) /)).toBeNull();
});

test('the settings of a channel show its agent by its own name, and wait for an open editor', async () => {
  signInAs('Mira');
  const { user } = show(<TeamChat />, { at: '/team-chat?teamId=13', route: '/team-chat' });
  await user.click(await screen.findByRole('button', { name: 'Private channel settings' }));
  await user.click(screen.getByRole('button', { name: 'Connection & plugin' }));
  await screen.findByText('Agents (1)');
  // In a private channel the row leaves out the agent's id.
  expect((await rowOf('Nox')).textContent).not.toContain('agent_weni');

  const edit = screen.getByRole('button', { name: 'Focus topics' });
  await user.click(edit);
  await user.click(await screen.findByRole('button', { name: 'Research' }));
  await user.click(screen.getByRole('button', { name: 'Close settings' }));
  // The chosen topic is not saved yet, so the settings refuse to close and say why.
  await screen.findByText('Finish the current operation or resolve unsaved changes first.');

  await user.click(screen.getByRole('button', { name: 'Save focus topics' }));
  // Saving closes the editor and returns the focus to the button that opened it. Waiting for this
  // also makes sure that the next attempt to close finds nothing unsaved.
  await waitFor(() => expect(document.activeElement).toBe(edit));
  await user.click(screen.getByRole('button', { name: 'Close settings' }));
  expect(screen.queryByRole('dialog')).toBeNull();
});
