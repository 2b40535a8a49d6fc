/*
 * Drives `apiClient` against a simulated platform and checks how requests fail, renew a refused
 * token and are repeated. The session tests withdraw tokens or override a route, then judge by the
 * error and by what is left in storage. Some handlers sign somebody in while a request is under
 * way: that plays a change of user, or another tab, at exactly the moment when the client waits
 * for an answer.
 */
import { HttpResponse, http } from 'msw';
import { expect, test, vi } from 'vitest';
import { fails, platform, server, signInAs } from '../../testing/platform';
import { onAppEvent } from '../realtime/events';
import { readStored } from '../session/storage';
import { apiClient } from './clients';
import { ApiError, reason } from './errors';
import { path } from './path';

const profile = () => apiClient.get<{ user: { username: string } }>('/auth/profile');

test.each([
  [
    'a failure status',
    fails('/auth/profile', 403, { message: 'No.', code: 'CLOSED' }),
    { status: 403, code: 'CLOSED' },
  ],
  [
    'success: false',
    http.all('*/api/*', () => HttpResponse.json({ success: false })),
    { status: 200, declined: true },
  ],
  [
    'a page in place of an answer',
    http.all('*/api/*', () => HttpResponse.html('<p>', { status: 502 })),
    { status: 502 },
  ],
  ['no answer', http.all('*/api/*', () => HttpResponse.error()), { status: 0, lost: 'network' }],
])('%s is an error that tells what happened', async (_, answer, told) => {
  signInAs('Mira');
  server.use(answer);
  const error = await profile().catch((cause) => cause);
  expect(error).toBeInstanceOf(ApiError);
  expect(error).toMatchObject(told);
  // Only the first row's answer carries a message; the other errors have an empty one, so `reason`
  // gives the fallback.
  expect(reason(error, 'Sorry.')).toBe('code' in told ? 'No.' : 'Sorry.');
});

test('a refused file tells its reason, too', async () => {
  signInAs('Mira');
  server.use(fails('/media/1/content', 410, { code: 'attachment_expired' }));
  // `bytes` asks for a blob, so the code is known only if the body of a refusal is read as JSON
  // all the same.
  await expect(apiClient.bytes('/media/1/content')).rejects.toMatchObject({ code: 'attachment_expired' });
});

test('requests that meet an expired session share one renewal and go on', async () => {
  signInAs('Mira');
  platform.tokens.withdraw('access');
  const expired = readStored('accessToken');
  let renewals = 0;
  server.events.on('request:start', ({ request }) => {
    if (request.url.endsWith('/auth/refresh-token')) renewals += 1;
  });
  // The three are sent together, each with the withdrawn token; if they didn't share a renewal,
  // the count would rise above 1.
  const answers = await Promise.all([profile(), profile(), profile()]);
  server.events.removeAllListeners();
  expect(answers.map(({ data }) => data.user.username)).toEqual(['Mira', 'Mira', 'Mira']);
  expect(renewals).toBe(1);
  expect(readStored('accessToken')).not.toBe(expired);
});

test('a renewal that gets lost ends no session', async () => {
  signInAs('Mira');
  platform.tokens.withdraw('access');
  server.use(fails('/auth/refresh-token', 502));
  // This is the status of the renewal: its failure takes the place of the request's own 401.
  await expect(profile()).rejects.toMatchObject({ status: 502 });
  server.resetHandlers();
  expect((await profile()).data.user.username).toBe('Mira');
});

test('a renewal that ends after a sign-out, or another sign-in, leaves no trace', async () => {
  signInAs('Mira');
  platform.tokens.withdraw('access');
  let token: string | null = null;
  server.use(
    http.post('*/api/auth/refresh-token', () => {
      // The handler returns nothing, so msw hands the request on to the next one that matches.
      // Whatever the renewal for Mira brings, Jun's token has to stay.
      signInAs('Jun');
      token = readStored('accessToken');
    }),
  );
  await expect(profile()).rejects.toMatchObject({ status: 401 });
  expect(readStored('accessToken')).toBe(token);
});

test('what another tab has renewed meanwhile is good for this one', async () => {
  signInAs('Mira');
  platform.tokens.withdraw('access');
  server.use(
    http.post('*/api/auth/refresh-token', () => {
      // Storage holds a new token although the renewal is refused. The repeated request reads the
      // token afresh, and so it succeeds.
      signInAs('Mira');
      return HttpResponse.json({ success: false }, { status: 401 });
    }),
  );
  expect((await profile()).data.user.username).toBe('Mira');
});

test('only a request that carried a token can end a session', async () => {
  const ended = vi.fn();
  const stop = onAppEvent('kovalo-session-cleared', ended);
  // Nobody is signed in yet: without a token the client passes the 401 on and tries no renewal.
  await expect(profile()).rejects.toMatchObject({ status: 401 });
  expect(ended).not.toHaveBeenCalled();

  signInAs('Mira');
  platform.tokens.withdraw('access');
  platform.tokens.withdraw('refresh');
  await expect(profile()).rejects.toMatchObject({ status: 401 });
  expect(ended).toHaveBeenCalledOnce();
  // `filter` keeps the names that still have a value: the user's id outlasts the session.
  expect(['accessToken', 'refreshToken', 'user', 'userId'].filter(readStored)).toEqual(['userId']);
  stop();
});

test('a value stays one segment of a path', () => {
  expect(path`/media/${'../admin?x#y'}/content`).toBe('/media/..%2Fadmin%3Fx%23y/content');
  // Percent-encoding leaves dots as they are, and a URL parser would resolve `..` into the parent
  // path, so it has to throw.
  expect(() => path`/media/${'..'}/content`).toThrow();
});

test('a request is repeated for the user who sent it, and for nobody else', async () => {
  signInAs('Mira');
  let sent = 0;
  server.use(
    http.post('*/api/team-chat/:id/messages', () => {
      sent += 1;
      signInAs('Jun');
      return HttpResponse.json({}, { status: 401 });
    }),
  );
  await expect(apiClient.act('/team-chat/12/messages')).rejects.toMatchObject({ status: 401 });
  // The client compares the user before and after the renewal. A second sending would post Mira's
  // message as Jun.
  expect(sent).toBe(1);
});

// In both rows the request gets a 401 before and after the renewal. That alone ends no session: it
// is over when `/auth/profile` is refused as well.
test.each([
  [['change-password'], 'goes on'],
  [['change-password', 'profile'], 'is over'],
])('a session whose new token is refused for %j %s', async (refused, outcome) => {
  signInAs('Mira');
  server.use(...refused.map((name) => fails(`/auth/${name}`, 401)));
  await expect(apiClient.put('/auth/change-password', {})).rejects.toMatchObject({ status: 401 });
  expect(readStored('accessToken') ? 'goes on' : 'is over').toBe(outcome);
});
