import type { Server as HttpServer, IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import { Server, type Socket } from 'socket.io';

type Handler = (socket: Socket, payload: unknown) => void;

/** A WebSocket without Socket.IO on it. */
export interface PlainSocket {
  on(event: 'message', handler: (data: Buffer) => void): void;
  on(event: 'close', handler: () => void): void;
  send(data: string | Buffer): void;
  close(): void;
}

/** Gets a socket and the address that it was opened on. */
type Receiver = (socket: PlainSocket, address: URL) => void;

/**
 * The live channel. Features send to rooms ("user:1", "team:12") and listen to what clients say, whether a
 * server is attached or not: tests without sockets run the same code.
 */
export function createLive(readUser: (token: string) => number | undefined) {
  let io: Server | undefined;
  let downUntil = 0;
  const handlers: [event: string, handler: Handler][] = [];
  const receivers: [pattern: RegExp, receive: Receiver][] = [];

  return {
    send(room: string, event: string, payload: unknown) {
      io?.to(room).emit(event, payload);
    },

    on<T>(event: string, handler: (socket: Socket, payload: T) => void) {
      handlers.push([event, handler as Handler]);
    },

    /** Takes the plain sockets that are opened on addresses of this kind. */
    receive(pattern: RegExp, receiver: Receiver) {
      receivers.push([pattern, receiver]);
    },

    /** Cuts every connection, as a network failure would. Clients come back by themselves, after `ms` at the earliest. */
    drop(ms = 0) {
      downUntil = Date.now() + ms;
      for (const socket of io?.sockets.sockets.values() ?? []) socket.conn.close();
    },

    attach(server: HttpServer) {
      io = new Server(server, {
        destroyUpgrade: false,
        cors: { origin: true, credentials: true },
        allowRequest: (_, answer) => answer(null, Date.now() >= downUntil),
      });
      io.use((socket, next) => {
        const user = readUser(String(socket.handshake.auth.token ?? ''));
        if (user === undefined) return next(new Error('unauthorized'));
        socket.data.userId = user;
        next();
      });
      io.on('connection', (socket) => {
        socket.join(`user:${socket.data.userId}`);
        for (const [event, handler] of handlers) {
          socket.on(event, (payload: unknown) => handler(socket, payload));
        }
      });

      // Socket.IO brings a server for plain sockets along. What no pattern fits belongs to somebody else.
      const plain = new io.engine.opts.wsEngine({ noServer: true });
      server.on('upgrade', (request: IncomingMessage, connection: Duplex, head: Buffer) => {
        const address = new URL(request.url ?? '', 'http://localhost');
        const receiver = receivers.find(([pattern]) => pattern.test(address.pathname))?.[1];
        if (!receiver) return;
        plain.handleUpgrade(request, connection, head, (socket: PlainSocket) => receiver(socket, address));
      });
    },

    async close() {
      await io?.close();
    },
  };
}

export type Live = ReturnType<typeof createLive>;
