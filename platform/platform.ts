import { Hono } from 'hono';
import { cors } from 'hono/cors';
import { pluginDownloads } from './agents/pluginDownloads.ts';
import { createContext, type PlatformOptions } from './context.ts';
import { features } from './features.ts';

/** These open. Whatever else people have uploaded may ask for a password: browsers save it. */
const opens = /^(text\/plain|(image|audio|video)\/[\w.-]+)(;[^,]*)?$/;

const harmless = ({ type }: File) => ({
  'Content-Security-Policy':
    "sandbox allow-same-origin; default-src 'none'; img-src data:; media-src 'self'; style-src 'unsafe-inline'; form-action 'none'",
  'X-Content-Type-Options': 'nosniff',
  'Content-Type': type,
  ...(!opens.test(type) && { 'Content-Disposition': 'attachment' }),
});

/** A platform with records of its own. */
export function createPlatform(options: PlatformOptions = {}) {
  const context = createContext(options);
  const unknown: string[] = [];

  const server = new Hono();
  server.get('/uploads/*', (c) => {
    // As the address was written, but for brackets, which are the same either way.
    const address = new URL(c.req.url).pathname.replace(/%2[89]/g, decodeURIComponent);
    const file = context.files.get(address);
    return file ? new Response(file, { headers: harmless(file) }) : c.notFound();
  });
  pluginDownloads(server);
  const api = server.basePath('/api');
  const exposeHeaders = ['Content-Disposition', 'Date'];
  api.use(cors({ origin: (origin) => origin, credentials: true, exposeHeaders }));
  api.use(async (c, next) => {
    await next();
    c.header('Date', new Date(context.now()).toUTCString());
    // Whoever uses the browser next could read what it keeps.
    c.header('Cache-Control', 'no-store');
  });
  for (const feature of features) feature(api, context);
  server.notFound((c) => {
    const address = `${c.req.method} ${c.req.path}`;
    unknown.push(address);
    console.error(`[platform] nothing answers ${address}`);
    return c.json({ success: false, message: 'Not found' }, 404);
  });

  const [user] = context.store.people;
  const [operator] = context.store.operators;
  return {
    ...context,
    /** For the terminal of whoever has started it. */
    welcome: `Sign in as ${user?.email}, or at /admin as ${operator?.username}, with the password ${user?.password}`,
    /** The requests that no feature knows; a test that caused one fails. */
    unknown,
    fetch: (request: Request): Response | Promise<Response> => server.fetch(request),
  };
}

export type Platform = ReturnType<typeof createPlatform>;
