/*
 * Plays both sides of one hire against the test platform: the buyer extends the chat space and
 * pays for it, and the seller sees the same panel without buttons. The panel is checked through
 * what it displays, the payment through the platform's wallets.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { platform, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { SkillHirePanel } from './SkillHirePanel';

/**
 * A function, so that the space is looked up while a test runs and not when the module loads.
 */
const spaceId = () => String(platform.store.spaces.find(({ hireId }) => hireId === 41)?.id);

test('the buyer keeps the space for a week more; only its buttons close the dialog', async () => {
  signInAs('Jun');
  // Read before the purchase, since the last check compares against it.
  const balance = platform.wallets.of(2).available;
  const { user } = show(<SkillHirePanel teamId={spaceId()} onClose={vi.fn()} />);
  expect((await screen.findByText('Jun')).closest('li')?.textContent).toContain('我');
  await user.click(screen.getByRole('button', { name: 'Extend Dissolution Time' }));
  await user.keyboard('{Escape}');
  // Finding the dialog here proves that Escape left it open.
  const dialog = within(screen.getByRole('dialog'));
  await user.click(dialog.getByRole('button', { name: '7 days' }));
  dialog.getByText('7 USD');
  // The second click must not buy again: the wallet may lose 7, not 14.
  await user.dblClick(dialog.getByRole('button', { name: 'Confirm Extension' }));
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  // 7 days of 24 hours.
  screen.getByText(/^168h/);
  expect(balance - platform.wallets.of(2).available).toBe(7);
});

test('the seller may not pay, and an order that is not there says so', async () => {
  signInAs('Mira');
  const { unmount } = show(<SkillHirePanel teamId={spaceId()} onClose={vi.fn()} />);
  await screen.findByText(/Will auto-dissolve in/);
  // Means something only after the wait above, because a panel that is still loading might have no
  // buttons either.
  expect(screen.queryByRole('button')).toBeNull();
  unmount();
  show(<SkillHirePanel teamId="12" onClose={vi.fn()} />);
  await screen.findByText('无法LoadSkill HireInfo');
});
