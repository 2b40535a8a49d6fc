/*
 * Clicks through a pager while it is busy and again at rest, counting how often its callback runs.
 */
import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { show } from '../../../testing/show';
import { Pager } from './Pager';

test('a pager turns no page while one is on its way or where the list ends, and keeps the keyboard', async () => {
  const turn = vi.fn();
  const pager = (busy: boolean) => <Pager position="2 / 2" onPrevious={turn} onNext={false} busy={busy} />;
  const { user, unmount } = show(pager(true));
  const previous = screen.getByRole('button', { name: 'Previous' });
  await user.click(previous);
  await user.click(screen.getByRole('button', { name: 'Next' }));
  expect(turn).not.toHaveBeenCalled();
  // Works because the busy button carries only `aria-disabled`, so it can still hold the focus.
  previous.focus();
  expect(document.activeElement).toBe(previous);

  // With two pagers on screen, `getByRole` would find two matches and throw.
  unmount();
  show(pager(false));
  await user.click(screen.getByRole('button', { name: 'Previous' }));
  expect(turn).toHaveBeenCalledOnce();
});
