/*
 * Drives the whole chat page against the mocked platform to check the strips that ask the owner to
 * take over the browser. The first test answers a request, once over a broken connection and once
 * with success. The second reloads the list under a server error and then under a refusal.
 * `strip()` finds the region around the requests, so null means that none is drawn.
 */
import { screen, waitFor } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import { TeamChat } from '../../app/chat/TeamChat';
import { emitApp } from '../../core/realtime/events';
import { fails, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';

function openChat() {
  signInAs('Mira');
  return show(<TeamChat />, { at: '/team-chat?teamId=11', route: '/team-chat' });
}
const strip = () => screen.queryByRole('region', { name: 'Browser handover requests' });
const comeBack = () => emitApp('kovalo:resync', { reason: 'visibility_visible' });

test('a request that is put off goes, and leaves the keyboard to the text box', async () => {
  // This reason has no label of its own, so the strip must fall back to "A step that needs you".
  const request = platform.browsers.askForOwner(11, 'a_new_reason', 'Only you can do this.');
  const { user } = openChat();
  await screen.findByText('Only you can do this.');
  expect(strip()?.textContent).toMatch(
    /Your AI needs you: A step that needs you.*Remaining (900|89\d) seconds/,
  );

  // Fails a single time, so the second click reaches the platform's own handler and succeeds.
  server.use(http.post('*/later', () => HttpResponse.error(), { once: true }));
  await user.click(screen.getByRole('button', { name: 'Do it later' }));
  await screen.findByText('Could not save your decision. Please retry.');
  expect(request.status).toBe('pending');
  await user.click(screen.getByRole('button', { name: 'Do it later' }));
  await waitFor(() => expect(strip()).toBeNull());
  expect(request.status).toBe('later');
  await waitFor(() => expect(document.activeElement).toBe(screen.getByRole('textbox')));
});

test('a request stays while the server is out of reach, and goes when it may no longer be answered', async () => {
  platform.browsers.openForOwner(11);
  openChat();
  await screen.findByText('That works beautifully, thank you!');
  expect(strip()).toBeNull();
  platform.browsers.askForOwner(11, 'login');
  comeBack();
  await screen.findByText(/Your AI needs you/);

  // The strip stands both before and after the failed reload, so seeing it proves nothing by
  // itself. Waiting for the recorded 500 makes sure that the reload has been answered first.
  const answers: number[] = [];
  server.events.on('response:mocked', ({ request, response }) => {
    if (request.url.endsWith('/takeovers')) answers.push(response.status);
  });
  server.use(fails('/personal-ai/11/takeovers', 500));
  comeBack();
  await waitFor(() => expect(answers).toEqual([500]));
  expect(strip()).not.toBeNull();
  server.use(fails('/personal-ai/11/takeovers', 403));
  comeBack();
  await waitFor(() => expect(strip()).toBeNull());
});
