import { type Context, Hono } from 'hono';
import { cors } from 'hono/cors';
import { refuse } from './answers.ts';
import { createLive } from './live.ts';
import { session } from './session.ts';
import { createStore, type Person } from './store.ts';
import { createTokens } from './tokens.ts';

export interface PlatformOptions {
  /** The clock, for tests that move it. */
  now?: () => number;
}

/** What every feature gets: the shared records, the tokens, the live channel and who is asking. */
export function createContext({ now = Date.now }: PlatformOptions) {
  const store = createStore();
  const tokens = createTokens(now);
  const live = createLive((token) => tokens.read('access', token));

  const bearer = (c: Context) => c.req.header('Authorization')?.replace(/^Bearer /, '');

  return {
    store,
    tokens,
    live,
    now,
    /** The signed-in person of a request; anybody else is refused. */
    me(c: Context): Person {
      const id = tokens.read('access', bearer(c));
      return (
        store.people.find((person) => person.id === id) ??
        refuse(401, 'Your session has expired. Please sign in again.', 'TOKEN_EXPIRED')
      );
    },
    /** The operator of a console request; anybody else is refused. */
    operator(c: Context) {
      const id = tokens.read('operator', bearer(c));
      return (
        store.operators.find((operator) => operator.id === id) ?? refuse(401, '登录已过期', 'TOKEN_EXPIRED')
      );
    },
  };
}

export type PlatformContext = ReturnType<typeof createContext>;

/** A feature adds its addresses below /api and keeps its own records. */
export type Feature = (api: Hono, platform: PlatformContext) => void;

const features: Feature[] = [session];

/** A platform with records of its own. */
export function createPlatform(options: PlatformOptions = {}) {
  const context = createContext(options);
  const unknown: string[] = [];

  const api = new Hono().basePath('/api');
  api.use(cors({ origin: (origin) => origin, credentials: true }));
  for (const feature of features) feature(api, context);
  api.notFound((c) => {
    const address = `${c.req.method} ${c.req.path}`;
    unknown.push(address);
    console.error(`[platform] nothing answers ${address}`);
    return c.json({ success: false, message: 'Not found' }, 404);
  });

  return {
    ...context,
    /** The requests that no feature knows; a test that caused one fails. */
    unknown,
    fetch: (request: Request): Response | Promise<Response> => api.fetch(request),
  };
}

export type Platform = ReturnType<typeof createPlatform>;
