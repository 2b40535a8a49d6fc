/*
 * Follows `onDemand` from a failed load over the Retry button to the component itself.
 */
import { screen } from '@testing-library/react';
import { test, vi } from 'vitest';
import { show } from '../../../testing/show';
import { onDemand } from './onDemand';

test('a part that could not be fetched can be fetched again in its place', async () => {
  // Only the first call rejects, so "Here" can appear only if the button makes `load` run again.
  const load = vi
    .fn()
    .mockRejectedValueOnce(new TypeError())
    .mockResolvedValue({ Part: () => 'Here' });
  const Part = onDemand(load, 'Part', { loading: () => 'Loading' });
  const { user } = show(<Part />);
  await user.click(await screen.findByRole('button', { name: 'Retry' }));
  await screen.findByText('Here');
});
