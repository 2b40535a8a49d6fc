import { act, screen } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { afterEach, expect, test, vi } from 'vitest';
import { TeamChat } from '../../chat/page/TeamChat';
import { fails, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';

afterEach(() => void vi.useRealTimers());

async function open() {
  signInAs('Mira');
  const view = show(<TeamChat />, { at: '/team-chat?teamId=13', route: '/team-chat' });
  await view.user.click(await screen.findByRole('button', { name: 'Private channel settings' }));
  await view.user.click(await screen.findByRole('button', { name: 'Persona' }));
  await screen.findByText('✦ Personality: warm_companion');
  return view;
}

test.each(['arrives', 'gets lost'])(
  'a chosen persona is followed until the assistant has it, beside the chat as well: the answer %s',
  async (answer) => {
    vi.useFakeTimers({ shouldAdvanceTime: true });
    const { user } = await open();
    server.use(
      http.post('*/api/private-agent-channels/13/onboarding/persona-v2', async ({ request }) => {
        const response = await platform.fetch(request);
        return answer === 'arrives' ? response : HttpResponse.error();
      }),
    );
    await user.click(screen.getByRole('button', { name: /^Cool/ }));
    await screen.findByText(/Processing…/);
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
  expect(screen.queryByText(/Processing…/)).toBeNull();
});
