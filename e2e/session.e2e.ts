/*
 * Plays one session in several tabs and on two origins, and checks that it is renewed, ended and
 * handed on as one. The tests arrange a failure on the platform's side (expired tokens, a dropped
 * live connection, a changed answer), trigger it from a page and read the result from the pages or
 * from `app.requests`. An intervention serves the next matching request only, so it has to be set
 * after the steps that would use it up, such as a sign-in.
 */
import type { Frame, Page } from 'playwright-core';
import { expect } from 'vitest';
import { browserTest, chatOrigin, platformOrigin } from './fixture';

const test = browserTest('shipped');
const web = browserTest('web');

const count = (requests: string[], wanted: string) => requests.filter((one) => one === wanted).length;

test('an expired session is renewed once for all requests of two tabs', async ({ app }) => {
  let connections = 0;
  app.platform.live.on('user:join', (_, user: { email?: string }) => {
    // The chat has a connection of its own, which names no address.
    if (user.email) connections += 1;
  });
  await app.signIn('Mira');
  const other = await app.context.newPage();
  await other.goto('/login');
  await expect.poll(() => connections).toBe(2);
  app.expireTokens();
  app.platform.live.drop();
  // The slow renewal keeps the session expired long enough for the requests of both tabs to meet
  // it; a tab that renewed for itself would show up as a second request.
  app.next('POST /auth/refresh-token', { delay: 1500 });
  // Emptied in place, because the server goes on writing to this same array.
  app.requests.length = 0;

  // Coming back to a tab reads the language again, each with the expired token.
  await Promise.all(
    [app.page, other].map((page) =>
      page.evaluate(() => {
        for (let count = 0; count < 3; count += 1) window.dispatchEvent(new Event('focus'));
      }),
    ),
  );
  // 2 tabs with 3 events each make 6 requests; each is refused once and sent again after the
  // renewal, which makes 12.
  await expect.poll(() => count(app.requests, 'GET /kovalo/preferences')).toBeGreaterThanOrEqual(12);
  // The live connections come back with the new token and ask for no other.
  await expect.poll(() => connections, { timeout: 10_000 }).toBe(4);
  // Checked last: 2 joins before the drop and 2 after it make 4, so a renewal by a live connection
  // would be in the log by now.
  expect(count(app.requests, 'POST /auth/refresh-token')).toBe(1);
});

test('the live connection comes back although the renewal of its token gets lost', async ({ app }) => {
  let connections = 0;
  await app.signIn('Mira');
  app.platform.live.on('user:join', () => {
    connections += 1;
  });
  await app.page.goto('/profile');
  await app.page.getByRole('heading', { name: 'Mira' }).waitFor();
  await expect.poll(() => connections).toBeGreaterThan(0);
  // The page of the sign-in may have joined late.
  await app.page.waitForTimeout(1000);
  const before = connections;
  app.expireTokens();
  // The platform renews the token but the page gets a broken answer, so one attempt is not enough
  // to come back.
  app.next('POST /auth/refresh-token', { lost: true });
  app.platform.live.drop();
  await expect.poll(() => connections, { timeout: 15_000 }).toBeGreaterThan(before);
});

test('a session that ends by itself costs a password, in one of all tabs', async ({ app }) => {
  const { page } = app;
  await app.signIn('Mira');
  await page.goto('/team-chat?teamId=12');
  const box = page.getByRole('textbox');
  await box.fill('Half a sentence');
  const reset = await app.context.newPage();
  await reset.goto('/reset-password?token=1');
  await reset.getByLabel('New password', { exact: true }).fill('typed');
  const other = await app.context.newPage();
  await other.goto('/profile');

  app.expireTokens();
  app.platform.tokens.withdraw('refresh');
  // Only this tab is woken; the chat tab has to follow to the login without an event of its own.
  await comeBackTo(other);
  await other.waitForURL('**/login?return=%2Fprofile');
  await page.waitForURL('**/login?return=%2Fteam-chat%3FteamId%3D12');
  await page.getByText('Your session has ended.').waitFor();
  await app.signIn('Mira');
  await other.waitForURL('**/profile');
  await expect.poll(() => box.inputValue()).toBe('Half a sentence');
  expect(await reset.getByLabel('New password', { exact: true }).inputValue()).toBe('typed');

  // A sign-out, in contrast, leaves nothing.
  await other.getByRole('button', { name: 'Sign out' }).first().click();
  await page.waitForURL('**/login');
  expect(await page.evaluate(() => sessionStorage.length)).toBe(0);
});

test('a page that the browser revives after the sign-out asks to sign in', async ({ app }) => {
  const { page } = app;
  await app.signIn('Mira');
  await page.goto('/profile');
  await page.getByRole('heading', { name: 'Mira' }).waitFor();
  await page.goto('/robots.txt');
  // Storage belongs to the origin, so this ends the session while /profile rests in the history
  // and cannot react.
  await page.evaluate(() => localStorage.clear());
  await page.goBack({ waitUntil: 'commit' });
  await page.waitForURL('**/login');
});

test('"Back" from the space of an invitation does not join again', async ({ app }) => {
  await app.signIn('Mira');
  await app.page.goto('/profile');
  await app.page.goto('/team-chat/join/kite-club');
  await app.page.waitForURL('**/team-chat?teamId=*');
  await app.page.goBack({ waitUntil: 'commit' });
  // The address of the invitation must have been replaced in the history: one step back from the
  // space skips it and gives /profile.
  await expect.poll(() => new URL(app.page.url()).pathname).toBe('/profile');
});

test('a sign-in through the browser ends in the chat, with a code that is used once', async ({ app }) => {
  const { page } = app;
  await page.goto('/login');
  await page.getByRole('button', { name: 'Sign in via Browser (PKCE)' }).click();
  // The browser knows nobody yet, so it asks first and comes back.
  await page.waitForURL('**/login?return=*');
  await page.getByLabel('Email').fill('mira@kovalo.test');
  await page.getByLabel('Password', { exact: true }).fill('kovalo2027');
  await page.getByRole('button', { name: 'Sign in', exact: true }).click();
  await page.getByText('Continue as mira@kovalo.test').waitFor();
  const tokenOfBrowser = await page.evaluate(() => localStorage.accessToken);

  await page.getByRole('button', { name: 'Authorize & Return to App' }).click();
  await page.waitForURL('**/team-chat');
  // The platform takes a code out at its first use, so a second exchange would be refused.
  expect(count(app.requests, 'POST /auth/pkce/exchange')).toBe(1);
  expect(await page.evaluate(() => localStorage.accessToken)).not.toBe(tokenOfBrowser);
  expect(await page.evaluate(() => sessionStorage.length)).toBe(0);
});

web('the chat origin borrows the session of the platform and ends with it', async ({ app }) => {
  const chat = await app.context.newPage();
  await chat.goto(`${chatOrigin}/login?teamId=12`);
  const prompt = chat.getByRole('link', { name: 'Go to sign in' });
  // The address on the chat origin, /login?teamId=12, becomes /team-chat?teamId=12 on the
  // platform, encoded as the place to return to.
  expect(await prompt.getAttribute('href')).toBe(`${platformOrigin}/login?return=%2Fteam-chat%3FteamId%3D12`);

  await app.signIn('Mira');
  await chat.bringToFront();
  await chat.evaluate(() => window.dispatchEvent(new Event('focus')));
  await prompt.waitFor({ state: 'detached' });
  // The chat knows the user but holds no refresh token: renewal stays with the platform's origin.
  expect(await chat.evaluate(() => [localStorage.userId, localStorage.refreshToken])).toEqual([
    '1',
    undefined,
  ]);

  // Changes the platform's storage alone; the chat must forget its user without a focus or a
  // reload.
  await app.page.evaluate(() => localStorage.removeItem('accessToken'));
  await expect.poll(() => chat.evaluate(() => localStorage.getItem('user'))).toBeNull();
});

web('the chat origin waits for a platform that is busy when it opens', async ({ app }) => {
  await app.signIn('Mira');
  const chat = await app.context.newPage();
  // Set after the sign-in and good for one request, so the chat's next attempt succeeds.
  app.next('GET /auth/profile', { status: 429 });
  await chat.goto(`${chatOrigin}/?teamId=12`);
  await chat.getByText('Checking your session…').waitFor();
  await chat.getByRole('textbox').waitFor();
  expect(new URL(chat.url()).pathname).toBe('/');
});

web('the chat origin gets the user whose token it gets', async ({ app }) => {
  await app.signIn('Mira');
  const chat = await app.context.newPage();
  await app.page.goto('/profile');
  const signOut = app.page.getByRole('button', { name: 'Sign out' }).first();
  // The profile page must be done with its own request, or it would take the delay meant for the
  // chat.
  await signOut.waitFor();
  app.requests.length = 0;
  app.next('GET /auth/profile', { delay: 4000 });
  await chat.goto(`${chatOrigin}/?teamId=12`);
  // A request is logged before its delay starts, so from here the change of user falls inside the
  // 4 seconds.
  await expect.poll(() => count(app.requests, 'GET /auth/profile')).toBe(1);
  await signOut.click();
  await app.signIn('Jun');
  await expect.poll(() => chat.evaluate(() => localStorage.userId)).toBe('2');
  expect(await app.page.evaluate(() => JSON.parse(localStorage.user).username)).toBe('Jun');
});

web('each page of the chat origin begins at its top and can be read to its end', async ({ app }) => {
  await app.signIn('Mira');
  const { page } = app;
  await page.goto(`${chatOrigin}/wallet`);
  const heading = page.getByRole('heading', { level: 1 });
  const top = async () => (await heading.boundingBox())?.y;
  await page.getByRole('heading', { name: 'Frozen balance' }).hover();
  await page.mouse.wheel(0, 200);
  // A negative y means that the heading has left the window at the top.
  await expect.poll(top).toBeLessThan(0);
  await page.getByRole('link', { name: 'Transactions' }).click();
  await heading.getByText('Transactions').waitFor();
  expect(await top()).toBeGreaterThan(0);
});

/** Comes back to a tab, which reads the language again. */
const comeBackTo = (page: Page) => page.evaluate(() => window.dispatchEvent(new Event('focus')));

/** Opens a page of an origin that frames the bridge, with an empty frame beside it. */
async function frameBridge(page: Page, origin: string) {
  await page.goto(`${origin}/robots.txt`);
  await page.evaluate((bridge) => {
    const heard: string[] = [];
    Object.assign(window, { heard });
    // Listens before the frames exist, or the ready message could be missed; that one has no id
    // and is noted by its type.
    window.addEventListener('message', ({ data }) => heard.push(data.id ?? data.type));
    document.body.innerHTML = `<iframe src="${bridge}"></iframe><iframe></iframe>`;
  }, `${platformOrigin}/chat-session-bridge`);
  await page.waitForLoadState('networkidle');
  // The page itself comes first, then the bridge, then the empty frame.
  const [own, , beside] = page.frames() as [Frame, Frame, Frame];
  return {
    heard: () => page.evaluate(() => (window as unknown as { heard: string[] }).heard),
    ask: (id: string, from = own) =>
      from.evaluate((id) => {
        const request = { type: 'kovalo:session-request', id, action: 'session' };
        // Sent from the frame that runs this, which makes that frame the sender the bridge sees.
        window.top?.frames[0]?.postMessage(request, '*');
      }, id),
    beside,
  };
}

web('the bridge answers one request of the chat that frames it, and nobody else', async ({ app }) => {
  await app.signIn('Mira');
  const page = await app.context.newPage();
  const chat = await frameBridge(page, chatOrigin);
  await expect.poll(chat.heard).toEqual(['kovalo:session-ready']);
  await chat.ask('from a stranger', chat.beside);
  // An id of 81 characters is refused and does not use up the one answer, which goes to "first".
  await chat.ask('x'.repeat(81));
  await chat.ask('first');
  await chat.ask('second');
  await expect.poll(chat.heard).toContain('first');
  // Silence cannot be polled for, so wrong answers get time to arrive.
  await page.waitForTimeout(500);
  expect(await chat.heard()).toEqual(['kovalo:session-ready', 'first']);

  const elsewhere = await frameBridge(page, platformOrigin);
  app.requests.length = 0;
  await elsewhere.ask('from another origin');
  await page.waitForTimeout(500);
  // Framed by an origin other than the chat's, the bridge does not even ask the platform.
  expect(app.requests).toEqual([]);
});
