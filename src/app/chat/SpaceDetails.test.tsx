/*
 * Opens a task space and a hire space by address and checks that the details panel shows at once,
 * can be closed, and comes back through its button.
 */
import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { platform, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { TeamChat } from './TeamChat';

// Vitest hoists this above the imports, so TeamChat already loads with both flags on. The other
// exports stay real.
vi.mock('../../core/features', async (load) => ({
  ...(await load<object>()),
  featureFlags: { taskMarketplace: true, skillMarketplace: true },
}));

test.each([
  ['Translate the care guide', '📋 Task Details', 'Task details'],
  ['Bee house photos', '🔧 Skill Hire', 'Skill hire details'],
])('the space "%s" opens with what it was made for', async (name, title, label) => {
  signInAs('Mira');
  // The address needs the id, which is looked up by the name in the row.
  const space = platform.store.spaces.find((one) => one.name === name);
  const { user } = show(<TeamChat />, { at: `/team-chat?teamId=${space?.id}`, route: '/team-chat' });
  await screen.findByRole('heading', { name: title });
  await screen.findByText(/Will auto-dissolve in/);
  await user.click(screen.getByRole('button', { name: 'Close' }));
  expect(screen.queryByRole('heading', { name: title })).toBeNull();
  await user.click(screen.getByRole('button', { name: label }));
  await screen.findByText(/Will auto-dissolve in/);
});
