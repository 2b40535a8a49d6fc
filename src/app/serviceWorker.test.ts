/*
 * Runs the script public/sw.js in a context of its own, with a hand-made `self` and `caches`, and
 * calls the handlers that it registered. One test follows the activation through to its end, the
 * other checks which requests get no answer from the worker.
 */
import { readFileSync } from 'node:fs';
import { runInNewContext } from 'node:vm';
import { expect, test, vi } from 'vitest';

const site = 'https://app.test';

function startWorker(stored: string[] = []) {
  const caches = new Set(stored);
  const handlers: Record<string, (event: object) => void> = {};
  const self = {
    location: { origin: site },
    addEventListener: (type: string, handler: (event: object) => void) => {
      handlers[type] = handler;
    },
    skipWaiting: vi.fn(),
    clients: { claim: vi.fn() },
  };
  // The script sees only these names besides the language's own, so a further browser global used
  // while it loads would throw here.
  runInNewContext(readFileSync('public/sw.js', 'utf8'), {
    self,
    URL,
    caches: {
      open: async (name: string) => caches.add(name),
      keys: async () => [...caches],
      delete: async (name: string) => caches.delete(name),
    },
  });
  return { handlers, caches, self };
}

test('activation keeps one cache and takes over the open pages', async () => {
  const { handlers, caches, self } = startWorker(['old', 'kovalo-pwa-v1']);
  const waitUntil = vi.fn();
  handlers.activate?.({ waitUntil });
  // The handler itself returns nothing to wait for; the promise it gave to `waitUntil` settles
  // when the work is done.
  await waitUntil.mock.calls[0]?.[0];
  expect([...caches]).toEqual(['kovalo-pwa-v1']);
  expect(self.clients.claim).toHaveBeenCalled();
});

test.each([
  ['a form that is sent', '/team-chat', 'POST', 'navigate'],
  ['a script', '/assets/index.js', 'GET', 'cors'],
  ['the API', '/api/auth/profile', 'GET', 'navigate'],
  ['the socket', '/socket.io/', 'GET', 'navigate'],
  ['an uploaded file', '/uploads/notes.pdf', 'GET', 'navigate'],
  ['a download', '/downloads/plugin.zip', 'GET', 'navigate'],
  ['the console', '/admin/users', 'GET', 'navigate'],
  ['the session bridge', '/chat-session-bridge', 'GET', 'navigate'],
  ['another origin', 'https://elsewhere.test/', 'GET', 'navigate'],
])('%s is left alone', (_name, url, method, mode) => {
  const respondWith = vi.fn();
  // Paths are resolved against `site`, while an absolute address keeps its own origin.
  const request = { url: new URL(url, site).href, method, mode };
  startWorker().handlers.fetch?.({ request, respondWith });
  expect(respondWith).not.toHaveBeenCalled();
});
