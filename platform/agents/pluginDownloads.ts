/*
 * Serves one zip archive and a JSON file that describes it. The archive is built in memory once,
 * when the module loads, so the digest and size in `latest.json` belong to the very bytes that
 * both zip routes send.
 */
import { createHash } from 'node:crypto';
import type { Hono } from 'hono';
import { cors } from 'hono/cors';
import { zipOf } from '../zip.ts';

const folder = '/downloads/kovalo-channel-openclaw';
const version = '3.0.72-kovalo-r20';

const archive = zipOf({
  'README.md': 'This package comes from a stand-in platform. It installs nothing.\n',
  'scripts/install.sh': 'echo "A stand-in platform has no plug-in to install."\n',
  'scripts/uninstall.sh': 'echo "Nothing was installed."\n',
});

/** The latest release of the channel plug-in, and the file that names it. They lie outside of the API. */
export function pluginDownloads(server: Hono) {
  // Registered before the routes, because Hono runs matching handlers in order of registration.
  server.use('/downloads/*', cors());
  server.get(`${folder}/latest.json`, (c) =>
    c.json({
      version,
      url: `${folder}-v${version}.zip`,
      sha256: createHash('sha256').update(archive).digest('hex'),
      size: archive.length,
      guideVersion: '3.0.70-kovalo-r18',
    }),
  );
  // The second path has to stay equal to the `url` in `latest.json`.
  for (const path of [`${folder}/latest.zip`, `${folder}-v${version}.zip`]) {
    server.get(path, (c) => c.body(archive, 200, { 'Content-Type': 'application/zip' }));
  }
}
