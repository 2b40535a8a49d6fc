/*
 * Drives the persona settings through the whole team chat page, against a simulated platform whose
 * answers a test can override. The tests cover a change that is applied, one that is refused, one
 * begun outside the page and a repair that fails. Where a change has to be followed over time, the
 * clock is faked and pushed forward instead of waiting.
 */
import { act, screen } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { afterEach, expect, test, vi } from 'vitest';
import { TeamChat } from '../../app/chat/TeamChat';
import { fails, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';

// Runs after a failed test too, so a faked clock can't leak into the next one.
afterEach(() => void vi.useRealTimers());

/**
 * Waits for the warm persona to be shown, so a test starts from a state that has been read and has
 * no change under way.
 */
async function open() {
  signInAs('Mira');
  const view = show(<TeamChat />, { at: '/team-chat?teamId=13', route: '/team-chat' });
  await view.user.click(await screen.findByRole('button', { name: 'Private channel settings' }));
  await view.user.click(await screen.findByRole('button', { name: 'Persona' }));
  await screen.findByText('✦ Personality: warm');
  return view;
}

test.each(['arrives', 'gets lost'])(
  'a chosen persona is followed until the assistant has it, beside the chat as well: the answer %s',
  async (answer) => {
    // The faked clock also moves along with real time; otherwise the waiting queries could stall
    // between the jumps.
    vi.useFakeTimers({ shouldAdvanceTime: true });
    const { user } = await open();
    server.use(
      http.post('*/api/private-agent-channels/13/onboarding/persona-v2', async ({ request }) => {
        // The platform carries out the request before the answer is dropped. In the lost case the
        // change therefore exists although the page sees a network error, and only reading the
        // state again can reveal it.
        const response = await platform.fetch(request);
        return answer === 'arrives' ? response : HttpResponse.error();
      }),
    );
    await user.click(screen.getByRole('button', { name: /^Cool/ }));
    await screen.findByText(/Processing…/);
    // Wrapped in act so that React has applied what the elapsed timers caused before the next
    // query.
    await act(() => vi.advanceTimersByTimeAsync(8000));
    await screen.findByText('✦ Personality: cool（Active）');
    screen.getByText('Cool · Basic');
  },
);

test('a refused persona says why and changes nothing', async () => {
  const { user } = await open();
  server.use(fails('/private-agent-channels/13/onboarding/persona-v2', 409, { code: 'BUSY' }));
  await user.click(screen.getByRole('button', { name: /^Cool/ }));
  await screen.findByText('Error: BUSY');
  // A refusal throws before the local state is touched, so the processing line must not appear.
  expect(screen.queryByText(/Processing…/)).toBeNull();
});

test('a change that was begun elsewhere is followed as well', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  signInAs('Mira');
  const headers = { Authorization: `Bearer ${platform.tokens.issue('access', 1)}` };
  const address = 'http://localhost/api/private-agent-channels/13/onboarding/persona-v2';
  const body = JSON.stringify({ personaKey: 'cool' });
  // Sent straight to the platform before the page exists, so the page can learn of the change only
  // by reading it.
  await platform.fetch(new Request(address, { method: 'POST', headers, body }));
  show(<TeamChat />, { at: '/team-chat?teamId=13', route: '/team-chat' });
  // The earlier persona holds until the change is applied.
  await screen.findByText('Warm · Basic');
  await act(() => vi.advanceTimersByTimeAsync(8000));
  await screen.findByText('Cool · Basic');
});

// The second answer shows that ok: false outweighs success: true, and that its reason reaches the
// reader. A null answer carries no sign of acceptance, so it counts as failed too.
test.each([
  ['null', null, 'unknown'],
  ['a refusal', { success: true, ok: false, reason: 'agent_offline' }, 'agent_offline'],
])('a repair that is answered with %s has failed', async (_, answer, reason) => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const { user } = await open();
  // In the simulated platform this choice ends in a change that needs a repair, which brings up
  // the repair button.
  await user.click(screen.getByRole('button', { name: /^Reserved/ }));
  await screen.findByText(/Processing…/);
  await act(() => vi.advanceTimersByTimeAsync(8000));
  server.use(http.post('*/persona-v2/retry-confirm', () => HttpResponse.json(answer)));
  await user.click(await screen.findByRole('button', { name: 'Repair platform confirm' }));
  await screen.findByText(`Repair failed: ${reason}`);
});
