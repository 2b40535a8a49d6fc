import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { setTimeout as wait } from 'node:timers/promises';
import { getRequestListener } from '@hono/node-server';
import { serveStatic } from '@hono/node-server/serve-static';
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response';
import { Hono } from 'hono';
import { policyIn } from '../build/contentPolicy';
import { createPlatform } from '../platform/platform';

/** What happens to one answer of the platform instead of the answer. */
interface Intervention {
  /** Milliseconds that the answer waits. */
  delay?: number;
  /** Another answer. */
  status?: number;
  body?: object;
  /** The platform does its work, but the answer gets lost on the way. */
  lost?: boolean;
}

/** Serves a build as a deployment does, with a stand-in platform of its own, on a free port. */
export async function serveBuild(folder: string) {
  let ahead = 0;
  const platform = createPlatform({ now: () => Date.now() + ahead });
  const interventions: [address: string, what: Intervention][] = [];
  const requests: string[] = [];

  const app = new Hono();
  app.all('/api/*', async (c) => {
    const address = `${c.req.method} ${c.req.path.replace(/^\/api/, '')}`;
    requests.push(address);
    const index = interventions.findIndex(([wanted]) => wanted === address);
    const what = index < 0 ? undefined : interventions.splice(index, 1)[0]?.[1];
    if (what?.delay) await wait(what.delay);
    if (what?.status) return Response.json(what.body ?? { success: false }, { status: what.status });
    const answer = await platform.fetch(c.req.raw);
    if (!what?.lost) return answer;
    // biome-ignore lint/suspicious/noExplicitAny: the server's own socket stands in the environment without a type
    const { socket } = (c.env as any).incoming;
    // A browser sends a request again by itself unless an answer has begun.
    socket.end('HTTP/1.1 200 OK\r\nContent-Length: 1\r\n\r\n');
    return RESPONSE_ALREADY_SENT;
  });
  for (const files of ['/uploads/*', '/downloads/*']) app.get(files, (c) => platform.fetch(c.req.raw));
  const policy = await policyIn(folder);
  app.use(async (c, next) => {
    c.header('Content-Security-Policy', policy(c.req.header('Host')));
    await next();
  });
  app.use(serveStatic({ root: folder }));
  app.get('/assets/*', (c) => c.notFound());
  app.use(serveStatic({ root: folder, path: 'index.html' }));

  const server = createServer(getRequestListener(app.fetch));
  platform.live.attach(server);
  await new Promise<void>((ready) => server.listen(0, '127.0.0.1', ready));

  return {
    platform,
    port: (server.address() as AddressInfo).port,
    /** Lets milliseconds pass for the platform: a setup ends. */
    pass: (time: number) => {
      ahead += time;
    },
    /** The requests that reached the platform, as "GET /auth/profile". */
    requests,
    /** Changes the next answer to a request, named as in `requests`. */
    next: (address: string, what: Intervention) => void interventions.push([address, what]),
    async close() {
      await platform.live.close();
      server.closeAllConnections();
      server.close();
    },
  };
}
