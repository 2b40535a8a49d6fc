import { io, type Socket } from 'socket.io-client';
import { nativeApiBase } from '../../config';
import { readStored } from '../session/storage';

/** A live connection of its own to the platform. It comes back by itself, each time with the newest token. */
export function openSocket(): Socket {
  return io(nativeApiBase || window.location.origin, {
    forceNew: true,
    transports: ['websocket', 'polling'],
    tryAllTransports: true,
    auth: (send) => send({ token: readStored('accessToken') }),
    reconnectionAttempts: Number.POSITIVE_INFINITY,
    reconnectionDelay: 1000,
    reconnectionDelayMax: 10_000,
  });
}
