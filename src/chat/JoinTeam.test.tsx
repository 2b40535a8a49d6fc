/*
 * Runs the invite page against a simulated platform, from the link's code to the chat's address or
 * a message that says why not, with answers that get lost on the way.
 */
import { screen, waitFor } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import { breaks, platform, server, signInAs } from '../testing/platform';
import { show } from '../testing/show';
import { JoinTeam } from './JoinTeam';

function open(code: string) {
  const me = signInAs('Mira');
  return { me, ...show(<JoinTeam />, { at: `/team-chat/join/${code}`, route: '/team-chat/join/:code' }) };
}

test('a good link makes the user a member and opens the space', async () => {
  const { me, address } = open('kite-club');
  await screen.findByText('Joined! Opening the chat…');
  const space = platform.store.spaces.find(({ name }) => name === 'Kite club');
  expect(space?.memberIds).toContain(me.id);
  await waitFor(() => expect(address()).toBe(`/team-chat?teamId=${space?.id}`));
});

// The slash stays encoded as `%2F`: a plain one would split the code into two segments, which
// `:code` doesn't match.
test.each([
  ['lamp-fair', 'This invitation has already been used.'],
  ['no%2Fsuch', 'This invitation does not exist.'],
])('the link with the code %s says why not', async (code, text) => {
  const { address } = open(code);
  await screen.findByText(text);
  expect(address()).toBe(`/team-chat/join/${code}`);
});

// Only the first request fails; the second reaches the platform's own handler. The retry waits
// 1000 ms, hence the longer timeout.
test('a lost answer is asked for once more', async () => {
  const join = http.post('*/api/team-invitations/code/:code/join', () => HttpResponse.error(), {
    once: true,
  });
  server.use(join);
  open('kite-club');
  await screen.findByText('Joined! Opening the chat…', {}, { timeout: 3000 });
});

// Here the failure stays, so the one retry fails too and its error becomes the message.
test('a lost connection asks to try later', async () => {
  server.use(breaks('/team-invitations/code/:code/join'));
  open('kite-club');
  await screen.findByText('Could not join. Please try again later.', {}, { timeout: 3000 });
});
