/*
 * Creates a platform for each development or preview server, sends the platform's paths to it and
 * leaves the others to Vite. It also has each page tell its time zone in a cookie.
 */
import type { IncomingMessage, ServerResponse } from 'node:http';
import { getRequestListener } from '@hono/node-server';
import type { Plugin, PreviewServer, ViteDevServer } from 'vite';
import { ZONE_COOKIE } from './clocks.ts';
import { createPlatform } from './platform.ts';

/** Serves the stand-in platform from the development and preview servers, on the page's own origin. */
export function standInPlatform(): Plugin {
  const serve = (server: ViteDevServer | PreviewServer) => {
    const platform = createPlatform({
      keyRotationPhrase: server.config.env.VITE_KEY_ROTATION_PHRASE || undefined,
    });
    const listener = getRequestListener(platform.fetch);
    server.middlewares.use((request: IncomingMessage, response: ServerResponse, next: () => void) => {
      // The slash after the name is required: `/api/x` goes to the platform, `/apiary` on to Vite.
      if (/^\/(api|uploads|downloads)\//.test(request.url ?? '')) listener(request, response);
      else next();
    });
    // Vite has no HTTP server of its own in middleware mode, and then there is nothing to attach
    // to.
    if (server.httpServer) platform.live.attach(server.httpServer as never);
    server.config.logger.info(`\n  ${platform.welcome}\n`);
  };
  const zone = 'Intl.DateTimeFormat().resolvedOptions().timeZone';
  const tellZone = `document.cookie = '${ZONE_COOKIE}=' + ${zone} + '; path=/'`;
  return {
    name: 'kovalo-platform',
    apply: 'serve',
    configureServer: serve,
    configurePreviewServer: serve,
    // Vite puts a tag without a position at the start of the head, so the cookie is set before the
    // page's own scripts run.
    transformIndexHtml: () => [{ tag: 'script', children: tellZone }],
  };
}
