/*
 * Walks the sign-in that runs through the system browser from both ends against the test platform:
 * the start, the approval page and the callback page. What ties the ends together is the set of
 * values under `pkceKeys` in sessionStorage, which the start writes and the callback reads.
 * `confirmedSignIn` plays the start and the approval, so that a test can open the callback with a
 * real one-time code. The listener set up before each test records the exchanges, which shows
 * whether a code was sent at all and whether it was sent twice.
 */
import { configure, screen, waitFor } from '@testing-library/react';
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { RequireAuth } from '../core/session/auth';
import { generatePkce, pkceKeys } from '../core/session/pkce';
import { readStored } from '../core/session/storage';
import { fails, platform, server, signInAs } from '../testing/platform';
import { show } from '../testing/show';
import { AppAuthAuthorize } from './AppAuthAuthorize';
import { AppAuthCallback } from './AppAuthCallback';
import { startBrowserSignIn } from './browserSignIn';

const redirect = `${window.location.origin}/auth/callback`;
/**
 * Holds the address of each exchange request in the running test, so its length is the number of
 * times a code was sent.
 */
const exchanges: string[] = [];

// A code works once, so the callback has to stand effects that run twice.
beforeAll(() => configure({ reactStrictMode: true }));
// The setting belongs to the library and not to one test, so it is put back at the end.
afterAll(() => configure({ reactStrictMode: false }));

beforeEach(() => {
  exchanges.length = 0;
  // A listener left from an earlier test would record the same request again, and one exchange
  // would count as two.
  server.events.removeAllListeners();
  server.events.on('request:start', ({ request }) => {
    // Counted when the request starts, so an exchange that is refused counts too.
    if (request.url.endsWith('/exchange')) exchanges.push(request.url);
  });
});

/** Starts a sign-in in this tab and lets Mira's browser confirm it; gives the address that it comes back to. */
async function confirmedSignIn() {
  const { codeVerifier, codeChallenge, state } = await generatePkce();
  // The verifier stays in this tab and only its challenge goes out with the request below. The
  // exchange later needs both halves, and the same redirect.
  sessionStorage.setItem(pkceKeys.verifier, codeVerifier);
  sessionStorage.setItem(pkceKeys.state, state);
  sessionStorage.setItem(pkceKeys.redirect, redirect);
  const answer = await platform.fetch(
    new Request(`${window.location.origin}/api/auth/pkce/authorize`, {
      method: 'POST',
      headers: { Authorization: `Bearer ${platform.tokens.issue('access', 1)}` },
      body: JSON.stringify({
        redirect_uri: redirect,
        code_challenge: codeChallenge,
        code_challenge_method: 'S256',
        state,
      }),
    }),
  );
  const { data } = await answer.json();
  // Cuts off the origin, which leaves the path and query that `show` takes as its `at`.
  return data.redirectUrl.replace(window.location.origin, '') as string;
}

test.each([
  ['KovaloNative', 'kovalo://auth/callback'],
  ['kovaloDesktop', redirect],
])('%s opens the system browser, which comes back to %s', async (shell, wayBack) => {
  const openExternal = vi.fn();
  vi.stubGlobal(shell, { openExternal });
  await startBrowserSignIn();
  // Put back before the expectations, so that a failing one can't leave the shell behind for the
  // next row.
  vi.unstubAllGlobals();
  const { pathname, searchParams } = new URL(openExternal.mock.lastCall?.[0]);
  expect([pathname, searchParams.get('redirect_uri')]).toEqual(['/app-auth', wayBack]);
  expect(sessionStorage.getItem(pkceKeys.redirect)).toBe(wayBack);
  expect(sessionStorage.getItem(pkceKeys.state)).toBe(searchParams.get('state'));
});

test('the code becomes a session, and is sent once', async () => {
  const { address } = show(<AppAuthCallback />, { at: await confirmedSignIn() });
  await waitFor(() => expect(address()).toBe('/team-chat'));
  expect(readStored('userId')).toBe('1');
  expect(exchanges).toHaveLength(1);
  expect(sessionStorage.length).toBe(0);
});

// Each row breaks one condition. The first has no code, the second no kept verifier, the third no
// kept state, the fourth a state that differs, and the fifth no state in the address.
test.each([
  ['/auth/callback?state=s', ['verifier', 'state'], /^Sign-in session expired/],
  ['/auth/callback?code=c&state=s', ['state'], /^Sign-in session expired/],
  ['/auth/callback?code=c&state=s', ['verifier'], /^State mismatch/],
  ['/auth/callback?code=c&state=other', ['verifier', 'state'], /^State mismatch/],
  ['/auth/callback?code=c', ['verifier', 'state'], /^State mismatch/],
] as const)('%s with a stored %j sends nothing', async (at, kept, text) => {
  for (const name of kept) sessionStorage.setItem(pkceKeys[name], 's');
  show(<AppAuthCallback />, { at });
  await screen.findByText(text);
  expect(exchanges).toEqual([]);
});

// The last column counts the keys left in the tab. `exchangeCode` clears them after an answer or a
// refusal that `wasDeclined` recognises; after the 401 all three stay, so the values are still
// there.
test.each([
  [200, 'Sign-in exchange failed.', 0],
  [401, 'Sign-in failed. Please try again.', 3],
])('after a refusal with %i', async (status, text, keysLeft) => {
  server.use(fails('/auth/pkce/exchange', status));
  show(<AppAuthCallback />, { at: await confirmedSignIn() });
  await screen.findByText(text);
  // The 401 matters here: a renewal of the session would repeat the request, and `renew: false`
  // prevents that.
  expect(exchanges).toHaveLength(1);
  expect(sessionStorage.length).toBe(keysLeft);
});

/**
 * Has a redirect and a state but no `code_challenge`.
 */
const incomplete = '/app-auth?redirect_uri=kovalo%3A%2F%2Fauth%2Fcallback&state=s';

test('a visitor signs in before letting the app in', async () => {
  const guarded = (
    <RequireAuth comeBack>
      <AppAuthAuthorize />
    </RequireAuth>
  );
  const { address } = show(guarded, { at: incomplete });
  // The whole address is encoded, so its own `&state=s` stays part of `return` instead of becoming
  // a parameter of the login page.
  await waitFor(() => expect(address()).toBe(`/login?return=${encodeURIComponent(incomplete)}`));
});

test('no app is let in without its challenge', async () => {
  signInAs('Mira');
  show(<AppAuthAuthorize />, { at: incomplete });
  await screen.findByText('Continue as mira@kovalo.test');
  expect(screen.getByRole<HTMLButtonElement>('button').disabled).toBe(true);
});

test('a refused authorization says why', async () => {
  signInAs('Mira');
  // The challenge is present this time, so the button can be pressed and the refusal comes as an
  // answer to the request.
  const { user } = show(<AppAuthAuthorize />, { at: '/app-auth?redirect_uri=ftp://x&code_challenge=c' });
  await user.click(await screen.findByRole('button'));
  expect((await screen.findByRole('alert')).textContent).toBe('This app is unknown.');
});
