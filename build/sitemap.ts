/*
 * Writes a sitemap of a fixed list of pages at the end of a build, and adds its address to
 * robots.txt. Without an origin it does neither.
 */
import { appendFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { Plugin } from 'vite';

const pages: [path: string, changes: string, priority: number][] = [
  ['', 'daily', 1],
  ['/community', 'hourly', 0.9],
  ['/tasks', 'hourly', 0.9],
  ['/help', 'monthly', 0.8],
  ['/guide', 'monthly', 0.8],
  ['/faq', 'monthly', 0.8],
  ['/contact', 'monthly', 0.7],
  ['/feedback', 'monthly', 0.7],
  ['/privacy', 'yearly', 0.6],
  ['/terms', 'yearly', 0.6],
  ['/cookies', 'yearly', 0.6],
];

/** Crawlers need whole addresses: only a build that knows the site's own origin gets a sitemap. */
export function sitemap(origin = ''): Plugin {
  const site = origin.replace(/\/+$/, '');
  const urls = pages.map(
    ([path, changes, priority]) => `  <url>
    <loc>${site}${path}</loc>
    <lastmod>2027-01-01T00:00:00Z</lastmod>
    <changefreq>${changes}</changefreq>
    <priority>${priority}</priority>
  </url>
`,
  );
  return {
    name: 'sitemap',
    async writeBundle({ dir = '' }) {
      if (!site) return;
      const map = `<?xml version="1.0" encoding="UTF-8"?>
<urlset xmlns="http://www.sitemaps.org/schemas/sitemap/0.9">
${urls.join('')}</urlset>
`;
      await writeFile(join(dir, 'sitemap.xml'), map);
      // Appending keeps the rules that robots.txt already has, and the line break in front keeps
      // this line apart from a last one that has none.
      await appendFile(join(dir, 'robots.txt'), `\nSitemap: ${site}/sitemap.xml\n`);
    },
  };
}
