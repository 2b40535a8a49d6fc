/*
 * Runs the whole dashboard against mocked spaces and usage, and checks that changing the section
 * asks for the figures again instead of showing old ones.
 */
import { screen } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import { server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { KovaloDashboard } from './KovaloDashboard';

test('a section that opens shows the figures of today, also those that the last one showed', async () => {
  signInAs('Mira');
  const space = { id: 13, name: 'Notes at home', conversationMode: 'private_agent', status: 'active' };
  // Turned into JSON anew for each request, so changing this object later changes the next answer.
  const usage = { billable_total_tokens: 100, effective_quota: 900, remaining_tokens: 800 };
  server.use(
    http.get('*/api/team-groups/my', () => HttpResponse.json({ success: true, data: [space] })),
    http.get('*/api/team-chat/13/usage', () => HttpResponse.json({ success: true, usage })),
  );
  const { user } = show(<KovaloDashboard />, { at: '/my-weni?mode=plugin', route: '*' });
  // Waits until the button exists. The plugin button is matched by a pattern because its text also
  // holds a count.
  const open = async (name: string | RegExp) => user.click(await screen.findByRole('button', { name }));
  await screen.findByText('100 / 900');
  // The first visit fetches the section's code; from then on it follows the other one at once.
  await open('Plans & usage');
  await screen.findByText('100 / 900');
  await open('My Weni');
  await open(/^Plugin/);
  await screen.findByText('100 / 900');
  // Changed while another section is open: only a fresh request can bring 300.
  usage.billable_total_tokens = 300;
  await open('Plans & usage');
  await screen.findByText('300 / 900');
  expect(screen.queryByText('100 / 900')).toBeNull();
});
