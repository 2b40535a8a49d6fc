/*
 * Runs the console's client against a mocked server and checks how it renews an expired session:
 * once for parallel requests, and with the right stored keys left after each outcome.
 */
import { http } from 'msw';
import { expect, test } from 'vitest';
import { readStored } from '../../core/session/storage';
import { breaks, fails, platform, server, signInAsOperator } from '../../testing/platform';
import { adminClient, clearAdminSession } from './adminClient';
import { dashboardApi } from './adminServices';

const me = () => adminClient.get<{ admin: { username: string } }>('/auth/me');
const keys = () =>
  ['admin_access_token', 'admin_refresh_token', 'adminUser'].filter((key) => readStored(key));

/**
 * The stored tokens stay in place, so the client learns of the expiry only when the server refuses
 * one.
 */
function expire() {
  signInAsOperator('vera');
  platform.tokens.withdraw('operator');
}

test('requests that meet an expired token share one renewal', async () => {
  expire();
  let renewals = 0;
  server.events.on('request:start', ({ request }) => {
    if (request.url.endsWith('/admin/auth/refresh')) renewals += 1;
  });
  // Requests refused while a renewal runs wait for its `pending` promise; one refused later finds
  // the token already replaced.
  const answers = await Promise.all([me(), me(), dashboardApi.getStats()]);
  server.events.removeAllListeners();
  expect(answers[0].data.admin.username).toBe('vera');
  expect(renewals).toBe(1);
});

test('a renewal that gets lost ends no session', async () => {
  expire();
  server.use(breaks('/admin/auth/refresh'));
  await expect(dashboardApi.getStats()).rejects.toMatchObject({ lost: 'network' });
  expect(keys()).toHaveLength(3);
});

test('a renewal that ends after the sign-out leaves no trace', async () => {
  expire();
  // Signs out in the middle of the renewal. The stored refresh token then differs from the one
  // sent, so the outcome is dropped, and `ownToken` throws 'cancelled' for want of a token.
  server.use(http.post('*/api/admin/auth/refresh', clearAdminSession));
  await expect(dashboardApi.getStats()).rejects.toMatchObject({ lost: 'cancelled' });
  expect(keys()).toEqual([]);
});

test('when the session is over, requests are called off, and it is remembered whose it was', async () => {
  expire();
  server.use(fails('/admin/auth/refresh', 400));
  // One after the other: the first request ends the session, the second starts without any token.
  for (const request of [me, me]) await expect(request()).rejects.toMatchObject({ lost: 'cancelled' });
  expect(keys()).toEqual(['adminUser']);
});
