/*
 * Swaps the example origin for the site's own, on the development server as in a build. Both ways
 * go through fill, which reads from the public folder that configResolved has noted before.
 */
import { readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { Plugin } from 'vite';

const EXAMPLE = 'https://kovalo.example';
const FILES = ['robots.txt', 'sitemap.xml'];

/** Crawlers need whole addresses: puts the site's own origin in place of the example in their two files. */
export function siteOrigin(origin: string | undefined): Plugin {
  // An empty origin falls back to the example, too, and the texts then stay as they are.
  const site = origin?.replace(/\/+$/, '') || EXAMPLE;
  let publicDir = '';
  const fill = async (file: string) =>
    (await readFile(join(publicDir, file), 'utf8')).replaceAll(EXAMPLE, site);

  return {
    name: 'site-origin',
    configResolved(config) {
      publicDir = config.publicDir;
    },
    configureServer(server) {
      for (const file of FILES) {
        server.middlewares.use(`/${file}`, (_request, response, next) => {
          fill(file).then((text) => {
            response.setHeader('Content-Type', file.endsWith('.xml') ? 'application/xml' : 'text/plain');
            response.end(text);
          }, next);
        });
      }
    },
    // Reads the sources in the public folder again and overwrites the files of these names in the
    // build.
    async writeBundle({ dir }) {
      if (dir) await Promise.all(FILES.map(async (file) => writeFile(join(dir, file), await fill(file))));
    },
  };
}
