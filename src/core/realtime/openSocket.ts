import { io, type Socket } from 'socket.io-client';
import { nativeApiBase } from '../../config';
import { renewSession } from '../api/renewal';
import { readStored } from '../session/storage';

const firstDelay = 1000;
const longestDelay = 10_000;

/**
 * A live connection of its own to the platform. It comes back by itself, each time with the newest token, until
 * `disconnect` is called.
 */
export function openSocket(): Socket {
  let token: string | null = null;
  const socket = io(nativeApiBase || window.location.origin, {
    forceNew: true,
    transports: ['websocket', 'polling'],
    tryAllTransports: true,
    auth(send) {
      token = readStored('accessToken');
      send({ token });
    },
    reconnectionAttempts: Number.POSITIVE_INFINITY,
    reconnectionDelay: firstDelay,
    reconnectionDelayMax: longestDelay,
  });
  return keepTrying(socket, () => renewSession(token));
}

/** The library gives up when the server itself refuses or ends a connection, as it does with an expired token. */
function keepTrying(socket: Socket, renewToken: () => Promise<void>): Socket {
  const disconnect = socket.disconnect.bind(socket);
  let closed = false;
  let renewed = false;
  let delay = firstDelay;
  let timer: ReturnType<typeof setTimeout> | undefined;

  const comeBack = () => {
    if (closed || socket.active) return;
    clearTimeout(timer);
    timer = setTimeout(async () => {
      // One new token is worth a try; a server that refuses that as well has another reason.
      if (!renewed) await renewToken().catch(() => {});
      renewed = true;
      if (!closed) socket.connect();
    }, delay);
    delay = Math.min(delay * 2, longestDelay);
  };

  socket.on('connect', () => {
    renewed = false;
    delay = firstDelay;
  });
  socket.on('connect_error', comeBack);
  socket.on('disconnect', comeBack);
  return Object.assign(socket, {
    disconnect() {
      closed = true;
      clearTimeout(timer);
      return disconnect();
    },
  });
}
