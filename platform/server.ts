import { createServer } from 'node:http';
import { getRequestListener } from '@hono/node-server';
import { createPlatform } from './platform.ts';

// The stand-in as a server of its own, behind one that serves the program.

const port = Number(process.env.PORT || 8080);
const { VITE_KEY_ROTATION_PHRASE: keyRotationPhrase, VITE_PLATFORM_ORIGIN: origin } = process.env;
const platform = createPlatform({
  keyRotationPhrase: keyRotationPhrase || undefined,
  origin: origin?.replace(/\/+$/, '') || undefined,
});

/** A request as the browser sent it: the server in front has taken the encryption off. */
function asSent(request: Request) {
  const protocol = request.headers.get('X-Forwarded-Proto');
  return protocol ? new Request(request.url.replace(/^\w+/, protocol), request) : request;
}

const server = createServer(getRequestListener((request) => platform.fetch(asSent(request))));
platform.live.attach(server);
// Its passwords are known: nobody but the server in front reaches it.
server.listen(port, '127.0.0.1', () => {
  console.info(`The stand-in platform listens on port ${port}. ${platform.welcome}.`);
});
