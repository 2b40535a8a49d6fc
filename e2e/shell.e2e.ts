/*
 * Checks what stands around the pages of a build: the service worker and its offline page, parts
 * that are loaded late, closed features, plain files and the content policy. A test breaks
 * something in the browser, by cutting the network or a route, or changes the platform's records
 * directly, and then looks at what a person gets to see. Changes to records come before the
 * sign-in or the visit that reads them.
 */
import { readFile } from 'node:fs/promises';
import { expect } from 'vitest';
import { browserTest, desktop } from './fixture';

const test = browserTest('shipped');

test('without a network a page says so, and comes back by itself with a press', async ({ app }) => {
  const { page, context } = app;
  await page.goto('/login');
  await page.evaluate(async () => {
    await navigator.serviceWorker.ready;
  });
  // `ready` resolves once a worker is active, which may be before it controls this page.
  await expect.poll(() => page.evaluate(() => navigator.serviceWorker.controller !== null)).toBe(true);
  expect(await page.evaluate(() => caches.keys())).toEqual(['kovalo-pwa-v1']);

  await context.setOffline(true);
  const answer = await page.goto('/team-chat');
  // With the network off, this status can only come from the worker; without it, `goto` would
  // fail.
  expect(answer?.status()).toBe(503);
  await page.getByRole('heading', { name: 'Offline / 网络已断开' }).waitFor();

  await context.setOffline(false);
  await page.getByRole('button', { name: 'Retry / 重试' }).click();
  await page.getByLabel('Email').waitFor();
});

test('a section that could not be fetched loads on the next visit', async ({ app }) => {
  const { page, context } = app;
  await app.signIn('Mira');
  await page.goto('/dashboard');
  const open = (section: string) => page.getByRole('button', { name: section }).click();
  await page.getByRole('heading', { name: 'My account' }).waitFor();

  await context.setOffline(true);
  await open('Plans & usage');
  await page.getByText('This part could not be loaded').waitFor();

  await context.setOffline(false);
  await open('My account');
  // The failed attempt must not be remembered: opening the section again has to fetch it anew.
  await open('Plans & usage');
  await page.getByRole('heading', { name: 'Plans & Token usage' }).waitFor();
});

test('the console gets neither the worker nor the look of the user pages', async ({ app }) => {
  await app.page.goto('/admin/login');
  await app.page.getByRole('heading').waitFor();
  const shell = await app.page.evaluate(async () => ({
    workers: (await navigator.serviceWorker.getRegistrations()).length,
    userDocument: document.documentElement.classList.contains('kovalo-user-document'),
    language: document.documentElement.lang,
  }));
  expect(shell).toEqual({ workers: 0, userDocument: false, language: 'zh-CN' });
});

/**
 * Says "this feature is not open yet"; the shipped build has to show it and the full build must
 * not.
 */
const notice = '此功能暂未开放';

test('a closed feature shows its notice, also to a visitor', async ({ app }) => {
  await app.page.goto('/tasks/7');
  await app.page.getByRole('heading', { name: notice }).waitFor();
  expect(await app.page.getByRole('link').getAttribute('href')).toBe('/dashboard');
  await app.page.goto('/admin/skills');
  expect(await app.page.getByRole('link').getAttribute('href')).toBe('/admin/dashboard');
});

test('the guide for agent accounts is a file that needs no program, and leads back into it', async ({
  app,
}) => {
  await app.page.goto('/docs/agent-api.html');
  await app.page.getByRole('link', { name: 'Agent Binding' }).click();
  await app.page.getByRole('heading', { name: 'How to Bind an Agent?' }).waitFor();

  const visitor = await app.visitor(desktop, { javaScriptEnabled: false });
  const page = await visitor.newPage();
  const asked: string[] = [];
  page.on('request', (request) => asked.push(new URL(request.url()).pathname));
  await page.goto('/agent-binding.html', { waitUntil: 'networkidle' });
  // The document alone: no style sheet, script or picture is fetched beside it.
  expect(asked).toEqual(['/agent-binding.html']);
  const links = await page.getByRole('link').all();
  expect(links.length).toBeGreaterThan(10);
  // One slash and no second: /docs passes, while //host or a full address would lead away from
  // this origin.
  for (const link of links) expect(await link.getAttribute('href')).toMatch(/^\/(?!\/)/);
  await visitor.close();
});

browserTest('full')('the full build has every feature open', async ({ app }) => {
  await app.page.goto('/tasks/7');
  // `count` does not wait, so without a heading on the page its 0 would prove nothing.
  await app.page.getByRole('heading').first().waitFor();
  expect(await app.page.getByRole('heading', { name: notice }).count()).toBe(0);
});

test('a text that people upload opens; pages, whatever they call themselves, are saved', async ({ app }) => {
  const { page, platform } = app;
  const upload = (type: string) => platform.files.set('/uploads/report', new File(['Report'], '', { type }));
  upload('text/plain');
  await page.goto('/uploads/report');
  await page.getByText('Report').waitFor();
  // The third one begins like a picture but names HTML as well.
  for (const type of ['text/html', 'image/svg+xml', 'image/png, text/html']) {
    upload(type);
    const saved = page.waitForEvent('download');
    // A navigation that turns into a download makes `goto` fail; the event awaited since before it
    // is what counts.
    await page.goto('/uploads/report').catch(() => {});
    await saved;
  }
});

test('a program that gets lost on its way leaves nobody with the logo alone', async ({ app }) => {
  const { page } = app;
  // Only the first request fails, so the reload gets the program.
  await page.route('**/assets/start-*.js', (route) => route.abort(), { times: 1 });
  await page.goto('/login');
  await page.getByText('This page could not be loaded.').waitFor();
  await page.getByRole('button', { name: 'Reload' }).click();
  await page.getByLabel('Email').waitFor();
});

test('a drawing from somebody else runs nothing in a tab of its own, and is saved as it came', async ({
  app,
}) => {
  const { page, platform } = app;
  const [message] = platform.store.spaces.filter(({ id }) => id === 12).flatMap(platform.history.messagesOf);
  Object.assign(message ?? {}, { attachmentUrl: '/uploads/lamp.svg', attachmentType: 'image/svg+xml' });
  await app.signIn('Mira');
  // The script would remove the whole drawing if it ran, and 90 by 60 gives the ratio of 1.5
  // checked below.
  const body =
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 90 60"><script>document.documentElement.remove()</script></svg>';
  await app.context.route('**/attachments/legacy*', (route) =>
    route.fulfill({ contentType: 'image/svg+xml', body }),
  );
  await page.goto('/team-chat?teamId=12');
  await page.getByRole('link', { name: 'image' }).locator('+ button').click();
  const picture = page.getByRole('dialog').getByRole('img');
  const shape = await picture.evaluate(async (image: HTMLImageElement) => {
    await image.decode();
    return image.naturalWidth / image.naturalHeight;
  });
  expect(shape).toBe(1.5);
  const tab = await app.context.newPage();
  await tab.goto((await picture.getAttribute('src')) ?? '');
  // Opened as a document, an SVG could run its script; the drawing is still there, so it did not.
  expect(await tab.locator('svg').count()).toBe(1);
  await tab.close();

  const saved = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Download image' }).click();
  // The saved file still holds the script, since the download must not alter the drawing.
  expect(await readFile(await (await saved).path(), 'utf8')).toBe(body);
});

test('an answer with a picture tells no other host what the assistant has read', async ({ app }) => {
  const { store, history } = app.platform;
  const answers = store.spaces.flatMap(history.messagesOf).filter(({ senderType }) => senderType === 'agent');
  // Loading this picture would hand its query to the other host, without a click.
  for (const answer of answers) answer.content = 'Look: ![here](https://elsewhere.test/?read=secret)';
  await app.signIn('Mira');
  await app.page.getByText('Look:').last().waitFor();
  // The browser reports the blocked picture under the policy's `img-src`; `splice(0)` empties the
  // list at each poll, so the fault is not left in it.
  await expect.poll(() => app.faults.splice(0).join()).toContain('img-src');
});

test('the start of an app opens the space that the address names', async ({ app }) => {
  await app.signIn('Mira');
  await app.page.goto('/?teamId=12');
  await app.page.waitForURL('**/team-chat?teamId=12');
});
