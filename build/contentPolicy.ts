import { createHash } from 'node:crypto';
import { readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { Plugin } from 'vite';
import type { Settings } from './settings.ts';

const FILE = 'policy.conf';
const PAGES = ['index.html', 'agent-binding.html'];

/** nginx puts the host of the page in its place. */
const HOST = '$http_host';

const originOf = (address = '') => /^https?:\/\/[^/]+/.exec(address)?.[0] ?? '';

const hostsIn = (list = '') => list.split(/[\s,;]+/);

const hashOf = (text: string) => `'sha256-${createHash('sha256').update(text).digest('base64')}'`;

/**
 * What pages may load and who may frame them. Scripts and styles that stand in the pages themselves count as they are.
 * Other scripts come from the build alone: people upload scripts, too.
 */
export function policyOf(settings: Settings, pages: string) {
  const inline = (tag: string) =>
    Array.from(pages.matchAll(new RegExp(`<${tag}>(.*?)</${tag}>`, 'gs')), ([, text = '']) => hashOf(text));
  const chat = originOf(settings.VITE_CHAT_ORIGIN);
  const origins = [originOf(settings.VITE_PLATFORM_ORIGIN), originOf(settings.VITE_NATIVE_API_BASE), chat];
  const own = ["'self'", ...origins];
  const payment = [originOf(settings.VITE_PAYMENT_ELEMENTS), ...hostsIn(settings.VITE_PAYMENT_HOSTS)];
  const server = originOf(settings.VITE_NATIVE_API_BASE ?? settings.VITE_PLATFORM_ORIGIN) || HOST;
  const standIn = !settings.VITE_PAYMENT_ELEMENTS && `${server}/api/payments/elements.js`;
  const pictures = [originOf(settings.VITE_AVATAR_GENERATOR), ...hostsIn(settings.VITE_PICTURE_HOSTS)];
  const sources = {
    'default-src': ["'none'"],
    'script-src': [`${HOST}/assets/`, ...inline('script'), standIn, ...payment],
    'worker-src': ["'self'"],
    'style-src': [...own, ...inline('style'), 'https://fonts.googleapis.com'],
    'font-src': ['https://fonts.gstatic.com'],
    'img-src': [...own, 'data:', 'blob:', ...pictures],
    'media-src': [...own, 'blob:'],
    'connect-src': [...own, ...origins.map((origin) => origin.replace('http', 'ws')), ...payment],
    'frame-src': [...own, ...payment],
    'manifest-src': ["'self'"],
    'form-action': ["'self'", ...payment],
    'frame-ancestors': ["'self'", chat],
  };
  return Object.entries(sources)
    .map(([directive, allowed]) => [directive, ...new Set(allowed.filter(Boolean))].join(' '))
    .join('; ');
}

/** The policy that a build was made for, as the pages of a host get it. */
export async function policyIn(folder: string) {
  const [, policy = ''] = /"(.*)"/.exec(await readFile(join(folder, FILE), 'utf8')) ?? [];
  return (host = '') => policy.replaceAll(HOST, host);
}

/** Writes the content security policy of a build into a file that nginx includes. The preview runs under it, too. */
export function contentPolicy(settings: Settings): Plugin {
  return {
    name: 'content-policy',
    async writeBundle({ dir = '' }) {
      const pages = await Promise.all(PAGES.map((page) => readFile(join(dir, page), 'utf8')));
      const policy = policyOf(settings, pages.join());
      await writeFile(join(dir, FILE), `add_header Content-Security-Policy "${policy}" always;\n`);
    },
    async configurePreviewServer({ config, middlewares }) {
      const policy = await policyIn(config.build.outDir);
      middlewares.use((request, response, next) => {
        response.setHeader('Content-Security-Policy', policy(request.headers.host));
        next();
      });
    },
  };
}
