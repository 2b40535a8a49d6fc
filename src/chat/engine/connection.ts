import type { Socket } from 'socket.io-client';
import { createStore } from 'zustand/vanilla';
import { idOf, isRecord, type Raw } from '../../core/records';

export type LiveSocket = Pick<Socket, 'on' | 'off' | 'emit' | 'disconnect' | 'connected'>;

export type Connection = ReturnType<typeof createConnection>;

/** The chat's live connection: the one place that knows the socket. */
export function createConnection(socket: LiveSocket, userId: string) {
  const status = createStore(() => ({ connected: socket.connected }));
  const rooms = new Set<string>();

  const enter = (spaceId: string) => {
    const teamId = Number(spaceId);
    if (Number.isInteger(teamId) && teamId > 0) socket.emit('team:join', { teamId });
  };
  const onConnect = () => {
    socket.emit('user:join', { userId: Number(userId) || 0 });
    for (const room of rooms) enter(room);
    status.setState({ connected: true });
  };
  const onDisconnect = () => status.setState({ connected: false });
  socket.on('connect', onConnect);
  socket.on('disconnect', onDisconnect);

  return {
    status,
    isConnected: () => status.getState().connected,

    /** Hears of these spaces, now and after every reconnection. */
    join(spaceIds: readonly string[]) {
      for (const id of spaceIds) {
        rooms.add(id);
        if (status.getState().connected) enter(id);
      }
    },

    /** Hears an event of one space, or of all of them; the returned function ends it. */
    on(event: string, spaceId: string | undefined, handler: (payload: Raw) => void): () => void {
      const listener = (payload: unknown) => {
        if (!isRecord(payload)) return;
        // What changes a message may name only that.
        const teamId = idOf(payload.teamId ?? payload.team_id) ?? (payload.messageId ? spaceId : undefined);
        if (spaceId === undefined || teamId === spaceId) handler(payload);
      };
      socket.on(event, listener);
      return () => void socket.off(event, listener);
    },

    close() {
      socket.off('connect', onConnect);
      socket.off('disconnect', onDisconnect);
      socket.disconnect();
      status.setState({ connected: false });
    },
  };
}
