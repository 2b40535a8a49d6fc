/*
 * Runs `prefetch` with a spy as loader over a redirect, a guarded screen and an unknown address.
 */
import { expect, test, vi } from 'vitest';
import { signInAs } from '../testing/platform';
import { prefetch, redirect, signedIn } from './screen';

test('the code for an address is fetched ahead, unless its visitor has to sign in', () => {
  const load = vi.fn(async () => ({ Order: () => null }));
  const screens = { '/': redirect('/orders/1?new'), '/orders/:id': signedIn(load, 'Order') };
  prefetch(screens, '/orders/1');
  expect(load).not.toHaveBeenCalled();
  signInAs('Mira');
  // The redirect leads on to the guarded screen, whose load is now allowed.
  prefetch(screens, '/');
  expect(load).toHaveBeenCalledOnce();
  prefetch(screens, '/elsewhere');
});
