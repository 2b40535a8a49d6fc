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
  /** How often the server has said no since it last said yes. */
  let refusals = 0;
  let renewed = false;

  const socket = io(nativeApiBase || window.location.origin, {
    forceNew: true,
    transports: ['websocket', 'polling'],
    tryAllTransports: true,
    async auth(send) {
      const { engine } = socket.io;
      if (refusals) {
        const delay = Math.min(firstDelay * 2 ** (refusals - 1), longestDelay);
        await new Promise((resolve) => setTimeout(resolve, delay));
        // One new token is worth a try; a server that refuses that as well has another reason.
        if (!renewed) renewed = await renewSession(token).then(Boolean, () => false);
      }
      // The way to the server may have broken off meanwhile; the next one asks by itself.
      if (engine !== socket.io.engine) return;
      token = readStored('accessToken');
      send({ token });
    },
    reconnectionAttempts: Number.POSITIVE_INFINITY,
    reconnectionDelay: firstDelay,
    reconnectionDelayMax: longestDelay,
  });

  /** The library gives up when the server itself refuses or ends a connection, as it does with an expired token. */
  const askAgain = () => {
    refusals += 1;
    socket.connect();
  };
  socket.on('connect', () => {
    refusals = 0;
    renewed = false;
  });
  socket.on('connect_error', () => socket.active || askAgain());
  socket.on('disconnect', (reason) => reason === 'io server disconnect' && askAgain());
  return socket;
}
