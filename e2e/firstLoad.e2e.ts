import { gzipSync } from 'node:zlib';
import { expect } from 'vitest';
import { browserTest } from './fixture';

browserTest('shipped')('the sign-in appears with the first script, which is small', async ({ app }) => {
  const { page } = app;
  const scripts: Promise<Buffer>[] = [];
  page.on('response', (response) => {
    if (response.request().resourceType() !== 'script') return;
    // What still comes for the page before the reload has no body any more.
    scripts.push(response.body().catch(() => Buffer.alloc(0)));
  });
  async function weigh(what: string) {
    const sizes = (await Promise.all(scripts)).map((script) => gzipSync(script).length / 1024);
    const total = sizes.reduce((sum, size) => sum + size, 0);
    console.info(`${what} of /login: ${total.toFixed(1)} KiB of script (gzip)`);
    return total;
  }
  // Whatever else the program fetches is for later: the form has to do without.
  await page.route('**/*.js', (route) => (scripts.length ? route.abort() : route.continue()));
  await page.goto('/login');
  await page.getByLabel('Email').waitFor();
  expect(await weigh('First load')).toBeLessThanOrEqual(127);

  await page.unroute('**/*.js');
  scripts.length = 0;
  await page.reload({ waitUntil: 'networkidle' });
  // A library that comes too early adds 20.
  expect(await weigh('Whole load')).toBeLessThanOrEqual(150);
});
