/*
 * Runs the whole team chat against a mocked server to check that the approval mode reads the same
 * beside the text box and in the settings, whichever place changes it. The find queries wait for
 * their element, so awaiting one is an assertion in itself.
 */
import { screen } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import { TeamChat } from '../../app/chat/TeamChat';
import { emitApp } from '../../core/realtime/events';
import { fails, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';

/**
 * Opens space 11, the id that the events and mocked paths below have to match.
 */
function open() {
  signInAs('Mira');
  return show(<TeamChat />, { at: '/team-chat?teamId=11', route: '/team-chat' });
}

const mode = (name: string) => screen.findByRole('button', { name: `Approval mode: ${name}` });

async function openSettings({ user }: ReturnType<typeof open>) {
  await user.click(await screen.findByRole('button', { name: 'Private channel settings' }));
  await user.click(await screen.findByRole('button', { name: 'Approval mode' }));
}

test('the text box and the settings show one mode, which either of them and the page change', async () => {
  const view = open();
  await view.user.click(await mode('Manual approval'));
  await view.user.click(screen.getByRole('menuitemradio', { name: /^Auto approval/ }));
  expect(document.activeElement).toBe(await mode('Auto approval'));

  await openSettings(view);
  await view.user.click(await screen.findByRole('button', { name: 'Switch to manual' }));
  await mode('Manual approval');
  // useModeNews compares team ids, so the event for space 14 is passed over and the one for 11
  // switches the mode.
  emitApp('kovalo:pac-guardian-mode-changed', { teamId: '14', enabled: true });
  emitApp('kovalo:pac-guardian-mode-changed', { teamId: '11', enabled: true });
  await mode('Auto approval');
  await screen.findByRole('button', { name: 'Switch to manual' });
});

test('a refused change says so and changes nothing', async () => {
  const view = open();
  await mode('Manual approval');
  server.use(fails('/personal-ai/11/guardian-auto-approval', 200));
  await openSettings(view);
  const change = await screen.findByRole('button', { name: 'Switch to auto' });
  await view.user.click(change);
  await screen.findByText('Could not save. Please retry.');
  await mode('Manual approval');
});

test('settings without a mode show no menu and count as manual', async () => {
  // Empty data leaves the mode undefined: the menu returns null, while the settings offer the way
  // to switch on.
  server.use(http.get('*/api/personal-ai/11/settings', () => HttpResponse.json({ success: true, data: {} })));
  await openSettings(open());
  // Waiting for this button first matters, because the menu is also absent before the settings
  // have arrived.
  await screen.findByRole('button', { name: 'Switch to auto' });
  expect(screen.queryByRole('button', { name: /^Approval mode:/ })).toBeNull();
});
