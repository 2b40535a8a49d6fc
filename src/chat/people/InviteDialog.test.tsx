/*
 * Drives the invite dialog through the whole chat page of group 12, with the network answered by
 * mock handlers. Each test begins with `open`, which signs in as Mira, draws the page and presses
 * Invite; handlers that must answer the first requests are therefore installed before it. The
 * tests then follow a choice into the request body, a failure into its message, and a copied link
 * into the page where a second person joins.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test, vi } from 'vitest';
import { TeamChat } from '../../app/chat/TeamChat';
import { fails, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { JoinTeam } from '../JoinTeam';

async function open() {
  signInAs('Mira');
  const { user } = show(<TeamChat />, { at: '/team-chat?teamId=12', route: '/team-chat' });
  await user.click(await screen.findByRole('button', { name: 'Invite' }));
  const dialog = within(screen.getByRole('dialog', { name: 'Invite member' }));
  return { user, dialog, openTab: (name: string) => user.click(dialog.getByRole('button', { name })) };
}

// The answer mixes an id sent as text, a friend without a name and a null entry. The picker must
// still draw, and '7' has to leave as the number 7.
test('a friend is invited as a person and a found agent as an agent, whatever their ids look like', async () => {
  const sent: unknown[] = [];
  server.use(
    http.get('*/api/team-groups/friends/my', () =>
      HttpResponse.json({
        success: true,
        data: [{ id: '7', username: 'Ines' }, { id: 8, username: null }, null],
      }),
    ),
    http.post('*/api/team-members/12/invite', async ({ request }) => {
      sent.push(await request.json());
      // The first post finds one body in `sent` and answers `success: false`, the second finds two
      // and succeeds. The refusal comes with an ordinary HTTP status, so it has to be read from
      // the body.
      return HttpResponse.json({ success: sent.length > 1 });
    }),
  );
  const { user, dialog, openTab } = await open();
  await user.click(await dialog.findByRole('checkbox', { name: /Ines/ }));
  await openTab('Agents');
  await user.type(dialog.getByRole('searchbox'), 'jun');
  await user.click(await dialog.findByRole('checkbox', { name: /agent_juno/ }));
  // `getByText` throws when nothing matches, so this is a check: one friend and one agent add up
  // to 2 although the friends' tab is hidden by now.
  dialog.getByText('Selected 2 people');

  await user.click(dialog.getByRole('button', { name: 'Confirm Invite' }));
  await screen.findByText('Invitation failed');
  // Nothing is chosen again before the second try, which is why both bodies must be equal.
  await user.click(dialog.getByRole('button', { name: 'Confirm Invite' }));
  await screen.findByText('Invitation sent！');
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  const invitation = { userIds: [7], agentIds: ['agent_juno'], type: 'direct' };
  expect(sent).toEqual([invitation, invitation]);
});

test('what could not be loaded or found is told apart from nobody', async () => {
  server.use(fails('/team-groups/friends/my', 500), fails('/team-groups/search/users', 500));
  const { user, dialog, openTab } = await open();
  await dialog.findByText('Your friends could not be loaded.');
  await openTab('Agents');
  await user.type(dialog.getByRole('searchbox'), 'zz');
  await dialog.findByText('The search failed.');
  server.resetHandlers();
  // The extra letter makes the text 'zzz', so a new search runs against the restored handlers
  // without pressing Retry.
  await user.type(dialog.getByRole('searchbox'), 'z');
  await dialog.findByText('Not found');
});

test('a copied link leads into the group, and the newest link comes first', async () => {
  const { user, dialog, openTab } = await open();
  const copy = vi.spyOn(navigator.clipboard, 'writeText');
  await openTab('Link');
  const create = dialog.getByRole('button', { name: 'Generate invite link' });
  await user.click(create);
  const first = (await dialog.findByText(/^12-/)).textContent;
  await user.click(create);
  // Two counters mean that the second link is drawn; reading the codes earlier could find only the
  // first.
  await waitFor(() => expect(dialog.getAllByText('Used 0 / ∞')).toHaveLength(2));
  const codes = dialog.getAllByText(/^12-/).map(({ textContent }) => textContent);
  expect(codes[1]).toBe(first);

  await user.click(dialog.getAllByRole('button', { name: 'Copy' })[0] as HTMLElement);
  await dialog.findByRole('button', { name: 'Copied!' });
  // `new URL` throws on a relative address, so the copied text must be a complete one.
  const { pathname } = new URL(String(copy.mock.lastCall?.[0]));
  expect(pathname).toBe(`/team-chat/join/${codes[0]}`);

  const newcomer = signInAs('Atlas');
  show(<JoinTeam />, { at: pathname, route: '/team-chat/join/:code' });
  await screen.findByText('Joined! Opening the chat…');
  // Membership is read from the mock platform's store, so the message on the screen alone would
  // not pass.
  expect(platform.store.spaces.find(({ id }) => id === 12)?.memberIds).toContain(newcomer.id);
});
