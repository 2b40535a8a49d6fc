import { gzipSync } from 'node:zlib';
import { expect } from 'vitest';
import { browserTest } from './fixture';

const budget = 130 * 1024;

browserTest('shipped')('the sign-in appears with the first script, which is small', async ({ app }) => {
  const scripts: Promise<Buffer>[] = [];
  app.page.on('response', (response) => {
    if (response.request().resourceType() === 'script') scripts.push(response.body());
  });
  // Whatever else the program fetches is for later: the form has to do without.
  await app.page.route('**/*.js', (route) => (scripts.length ? route.abort() : route.continue()));
  await app.page.goto('/login');
  await app.page.getByLabel('Email').waitFor();
  const sizes = (await Promise.all(scripts)).map((script) => gzipSync(script).length);
  const total = sizes.reduce((sum, size) => sum + size, 0);
  console.info(`First load of /login: ${(total / 1024).toFixed(1)} KiB of script (gzip)`);
  expect(total).toBeLessThanOrEqual(budget);
});
