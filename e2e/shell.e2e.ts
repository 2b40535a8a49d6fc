import { expect } from 'vitest';
import { browserTest } from './fixture';

const test = browserTest('shipped');

test('without a network a page says so, and comes back by itself with a press', async ({ app }) => {
  const { page, context } = app;
  await page.goto('/login');
  await page.evaluate(async () => {
    await navigator.serviceWorker.ready;
  });
  await expect.poll(() => page.evaluate(() => navigator.serviceWorker.controller !== null)).toBe(true);
  expect(await page.evaluate(() => caches.keys())).toEqual(['kovalo-pwa-v1']);

  await context.setOffline(true);
  const answer = await page.goto('/team-chat');
  expect(answer?.status()).toBe(503);
  await page.getByRole('heading', { name: 'Offline / 网络已断开' }).waitFor();

  await context.setOffline(false);
  await page.getByRole('button', { name: 'Retry / 重试' }).click();
  await page.getByLabel('Email').waitFor();
});

test('the console gets neither the worker nor the look of the user pages', async ({ app }) => {
  await app.page.goto('/admin/login', { waitUntil: 'load' });
  const shell = await app.page.evaluate(async () => ({
    workers: (await navigator.serviceWorker.getRegistrations()).length,
    userDocument: document.documentElement.classList.contains('kovalo-user-document'),
  }));
  expect(shell).toEqual({ workers: 0, userDocument: false });
});
