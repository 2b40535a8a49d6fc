import { expect } from 'vitest';
import { browserTest, chatOrigin, platformOrigin } from './fixture';

const test = browserTest('shipped');
const web = browserTest('web');

const count = (requests: string[], wanted: string) => requests.filter((one) => one === wanted).length;

test('an expired session is renewed once for all requests of two tabs', async ({ app }) => {
  await app.signIn('Mira');
  const other = await app.context.newPage();
  await other.goto('/login');
  app.expireTokens();
  app.next('POST /auth/refresh-token', { delay: 300 });
  app.requests.length = 0;

  // Coming back to a tab reads the language again, each with the expired token.
  await Promise.all(
    [app.page, other].map((page) =>
      page.evaluate(() => {
        for (let count = 0; count < 3; count += 1) window.dispatchEvent(new Event('focus'));
      }),
    ),
  );
  await expect.poll(() => count(app.requests, 'GET /kovalo/preferences')).toBeGreaterThanOrEqual(12);
  expect(count(app.requests, 'POST /auth/refresh-token')).toBe(1);
});

test('a session that the server refuses to renew leads back to the sign-in page', async ({ app }) => {
  await app.signIn('Mira');
  app.expireTokens();
  app.platform.tokens.withdraw('refresh');
  await app.page.evaluate(() => window.dispatchEvent(new Event('focus')));
  await app.page.waitForURL('**/login');
  expect(await app.page.evaluate(() => localStorage.getItem('user'))).toBeNull();
});

web('the chat origin borrows the session of the platform and ends with it', async ({ app }) => {
  const chat = await app.context.newPage();
  await chat.goto(`${chatOrigin}/login?teamId=12`);
  const prompt = chat.getByRole('link', { name: 'Go to sign in' });
  expect(await prompt.getAttribute('href')).toBe(`${platformOrigin}/login?return=%2Fteam-chat%3FteamId%3D12`);

  await app.signIn('Mira');
  await chat.bringToFront();
  await chat.evaluate(() => window.dispatchEvent(new Event('focus')));
  await prompt.waitFor({ state: 'detached' });
  expect(await chat.evaluate(() => [localStorage.userId, localStorage.refreshToken])).toEqual([
    '1',
    undefined,
  ]);

  await app.page.evaluate(() => localStorage.removeItem('accessToken'));
  await expect.poll(() => chat.evaluate(() => localStorage.getItem('user'))).toBeNull();
});
