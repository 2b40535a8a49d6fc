import { gzipSync } from 'node:zlib';
import { expect } from 'vitest';
import { browserTest } from './fixture';

const budget = 160 * 1024;

browserTest('shipped')('a signed-out visitor of /login gets little to load', async ({ app }) => {
  const scripts: Promise<Buffer>[] = [];
  app.page.on('response', (response) => {
    if (response.request().resourceType() === 'script') scripts.push(response.body());
  });
  await app.page.goto('/login', { waitUntil: 'networkidle' });
  const sizes = (await Promise.all(scripts)).map((script) => gzipSync(script).length);
  const total = sizes.reduce((sum, size) => sum + size, 0);
  console.info(
    `First load of /login: ${(total / 1024).toFixed(1)} KiB of scripts in ${sizes.length} files (gzip)`,
  );
  expect(total).toBeLessThanOrEqual(budget);
});
