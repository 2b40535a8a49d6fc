/*
 * Checks what the page of assistants shows when its lists fail to load, and which requests it
 * makes. Each test overrides some endpoints of the mock server and leaves the rest to its default
 * handlers.
 */
import { screen } from '@testing-library/react';
import { delay, HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import { server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { MyEzu } from './MyEzu';

// Each row holds an address, the card expected after the retry, and the welcome for an empty
// account that a failure must not bring up.
test.each([
  ['/my-weni', "Mira's Weni", /^Create your first/],
  ['/my-weni?mode=plugin', 'Notes at home', /^Your first space/],
])('%s shows no empty account when it could not load', async (at, owned, welcome) => {
  signInAs('Mira');
  let asked = 0;
  server.use(
    http.get(/\/api\/(personal-ai|team-groups\/my)$/, async () => {
      // Counts both lists together: two means that each was asked for once and that the failure
      // set off no further request.
      asked += 1;
      await delay(50);
      return HttpResponse.json({ success: false }, { status: 500 });
    }),
  );
  const { user } = show(<MyEzu personalAiAvailable pluginCreationAllowed />, { at });
  await screen.findByText(/^Unable to load/);
  expect(screen.queryByText(welcome)).toBeNull();
  // Longer than the 50 ms that an answer takes, so a repeated request would have been counted by
  // now.
  await delay(100);
  expect(asked).toBe(2);

  server.resetHandlers();
  await user.click(screen.getByRole('button', { name: 'Retry' }));
  await screen.findByRole('article', { name: owned });
});

test('the spaces wait for no invitation, survive an odd entry and are asked for once', async () => {
  signInAs('Mira');
  const asked: string[] = [];
  server.use(
    http.get(/team-/, async ({ request }) => {
      // The pattern above catches every address with 'team-' in it. Returning undefined, as below,
      // passes a request on to the next matching handler.
      const address = new URL(request.url).pathname;
      asked.push(address);
      if (address.endsWith('/pending-invitations')) return HttpResponse.json({}, { status: 500 });
      if (!address.endsWith('/team-groups/my')) return undefined;
      // The null entry must be skipped without losing the space after it.
      const spaces = [null, { id: 13, name: 'Notes at home', conversationMode: 'private_agent' }];
      return HttpResponse.json({ success: true, data: spaces });
    }),
  );
  show(<MyEzu personalAiAvailable pluginCreationAllowed />, { at: '/my-weni?mode=plugin' });
  await screen.findByRole('article', { name: 'Notes at home' });
  await delay(100);
  // Sorted because the requests may arrive in any order; the exact list also rules out duplicates.
  expect(asked.sort()).toEqual([
    '/api/team-groups/my',
    '/api/team-members/agent/pending-invitations',
    '/api/team-members/owner/pending-invitations',
  ]);
});
