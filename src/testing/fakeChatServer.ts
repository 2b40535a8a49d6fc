/*
 * Plays the chat server in memory. A call on `api` goes through `ask`, which records it and takes
 * the answer from `server.answer` or else from `standard`, which reads and fills the lists of
 * messages by space. The socket runs beside this: `server.emit` plays an event to the listeners,
 * while what the client emits is only recorded. Storing a message doesn't announce it, so a test
 * has to emit that itself.
 */
import type { Api } from '../chat/engine/api';
import type { LiveSocket } from '../chat/engine/connection';
import { ApiError } from '../core/api/errors';
import type { Raw } from '../core/records';

type Request = { method: string; path: string; params: Raw; body: unknown };
type Answer = Raw | Promise<Raw>;

/**
 * A server for the engine's tests, with two spaces and real messages. A test can take the place of any answer with
 * `answer`, and says what the socket hears with `emit`.
 */
export function createFakeServer(spaces: Raw[]) {
  // Keys are text because space ids are cut out of paths.
  const messages = new Map<string, Raw[]>(spaces.map((space) => [String(space.id), []]));
  const requests: Request[] = [];
  const listeners = new Map<string, Set<(payload?: unknown) => void>>();
  // Counted up before use, so the first stored message gets 101. Paging relies on ids that rise.
  let lastId = 100;

  const server = {
    requests,
    /** What it holds, by space. */
    messages,
    /** Does what a request asks for, and gives the answer. */
    standard,
    /** The requests so far whose method and path contain this text. */
    count: (text: string) => requests.filter(({ method, path }) => `${method} ${path}`.includes(text)).length,
    /** Answers a request in a way of its own; undefined leaves it to the server. */
    answer: (_: Request): Answer | undefined => undefined,

    store(spaceId: string, fields: Raw): Raw {
      lastId += 1;
      const createdAt = new Date().toISOString();
      const message = {
        id: lastId,
        teamId: Number(spaceId),
        senderType: 'agent',
        created_at: createdAt,
        ...fields,
      };
      // For an unknown space the message is returned but kept nowhere.
      messages.get(spaceId)?.push(message);
      return message;
    },
    emit(event: string, payload?: unknown) {
      // Set before the listeners run, so they already see the new state.
      if (event === 'connect' || event === 'disconnect') socket.connected = event === 'connect';
      for (const listener of listeners.get(event) ?? []) listener(payload);
    },
  };

  function standard({ method, path, params, body }: Request): Raw {
    // The leading slash makes the first part empty. `/team-chat/1/messages/101/private-event`
    // gives space '1', message '101' and `private-event`.
    const [, family, spaceId = '', , messageId, what] = path.split('/');
    const list = messages.get(spaceId);
    // Has to come before the next check, which answers whatever is outside a known space's chat
    // with empty data.
    if (path === '/team-groups/my') return { data: spaces };
    if (family !== 'team-chat' || !list) return { data: {} };
    if (what === 'private-event')
      return { privateEvent: list.find(({ id }) => String(id) === messageId)?.privateEvent };
    if (method === 'POST' && path.endsWith('/messages')) {
      return { data: server.store(spaceId, { senderType: 'human', senderId: 7, ...(body as Raw) }) };
    }
    const { after = 0, before = Number.POSITIVE_INFINITY, limit = 1000 } = params;
    // Both bounds are exclusive: after 101 and before 104 leaves 102 and 103. A limit of 1 then
    // keeps 103, the newest.
    const page = list.filter(({ id }) => Number(id) > Number(after) && Number(id) < Number(before));
    return { data: page.slice(-Number(limit)) };
  }

  async function ask(
    method: string,
    path: string,
    body: unknown,
    options: { params?: object; signal?: AbortSignal },
  ) {
    const request = { method, path, body, params: { ...options.params } };
    // Recorded before it is answered, so a request that hangs or fails is counted too.
    requests.push(request);
    // Looked up at each request, so a test can swap `answer` midway. Only undefined or null falls
    // through to `standard`.
    const answer = await (server.answer(request) ?? standard(request));
    // Checked after the answer: a request cancelled on its way has still had its effect on the
    // server, but the caller sees it as cancelled.
    if (options.signal?.aborted) throw new ApiError({ lost: 'cancelled' });
    return answer;
  }
  const api = {
    get: (path, options = {}) => ask('GET', path, undefined, options),
    act: (path, body, options = {}) => ask('POST', path, body, options),
    put: (path, body, options = {}) => ask('PUT', path, body, options),
    delete: (path, options = {}) => ask('DELETE', path, undefined, options),
  } as Api;

  // Starts disconnected until a test emits `connect`.
  const socket = {
    connected: false,
    on: (event: string, listener: () => void) =>
      listeners.set(event, (listeners.get(event) ?? new Set()).add(listener)),
    off: (event: string, listener: () => void) => listeners.get(event)?.delete(listener),
    // Goes into `requests` under the method SOCKET, so `count` finds it; no listener hears it.
    emit: (event: string, payload: Raw) =>
      requests.push({ method: 'SOCKET', path: event, params: {}, body: payload }),
    disconnect: () => server.emit('disconnect'),
  };

  // The spread copies the members, but `ask` reads `answer` from `server` itself, so a replacement
  // has to be set on `server`.
  return { ...server, server, api, socket: socket as unknown as LiveSocket };
}

/**
 * A function, so that the rejection arises only when somebody is there to handle it.
 */
export const lost = () => Promise.reject(new ApiError({ lost: 'network' }));
export const refused = (status: number, body: Raw) => Promise.reject(new ApiError({ status, body }));
