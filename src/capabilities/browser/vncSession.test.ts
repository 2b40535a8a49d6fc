/*
 * Runs a view session against a fake socket and a fake client, without network or canvas. `open`
 * starts a session with both injected and records its callbacks in `log`, in the order they come.
 * The tests then play the server by dispatching messages and events, and check which greetings are
 * accepted, when waiting ends and what reaches the client.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { openTakeoverVncSession, takeoverSocketOrigin } from './vncSession';

/**
 * A real `EventTarget`, so the session's own listeners run. `close` is a mere spy and fires no
 * `close` event; tests dispatch that themselves.
 */
class FakeSocket extends EventTarget {
  binaryType = '';
  close = vi.fn();
  constructor(readonly address: string) {
    super();
  }
  say = (data: unknown) => this.dispatchEvent(new MessageEvent('message', { data }));
}

class FakeClient extends EventTarget {
  sent: unknown[] = [];
  disconnect = vi.fn();
  focus = vi.fn();
  sendKey = (...key: unknown[]) => this.sent.push(key);
  /**
   * Lets the session assign settings such as `viewOnly` as plain properties, which the tests read
   * back.
   */
  [setting: string]: unknown;
  constructor(
    readonly target: unknown,
    readonly socket: unknown,
    readonly options: unknown,
  ) {
    super();
  }
}

function open(options: Partial<Parameters<typeof openTakeoverVncSession>[0]> = {}) {
  const log: string[] = [];
  // A placeholder that satisfies the type; the session's constructor call replaces it before
  // `open` returns.
  let socket = new FakeSocket('');
  const clients: FakeClient[] = [];
  const view = openTakeoverVncSession({
    target: {} as HTMLElement,
    token: 'a b',
    teamId: '11',
    takeoverId: 'x/y',
    apiOrigin: 'https://app.test',
    // biome-ignore lint/complexity/useArrowFunction: it is called with `new`
    WebSocket: function (address: string) {
      // A function called with `new` that returns an object yields that object, so the session and
      // the test hold the same socket.
      socket = new FakeSocket(address);
      return socket;
    } as never,
    // biome-ignore lint/complexity/useArrowFunction: it is called with `new`
    VncClient: function (...given: ConstructorParameters<typeof FakeClient>) {
      const client = new FakeClient(...given);
      clients.push(client);
      return client;
    } as never,
    onConnected: () => log.push('connected'),
    onDisconnected: () => log.push('disconnected'),
    onError: () => log.push('error'),
    ...options,
  });
  return { view, socket, clients, log };
}

const greeting = (password: string, more: object = {}) =>
  JSON.stringify({ type: 'kovalo.vnc', password, ...more });
/** A greeting of exactly this length. */
const greetingOf = (length: number) => {
  // The length with an empty `more`. A dash needs no escaping in JSON, so each one adds exactly
  // one character: `length - filler` dashes fill the rest.
  const filler = greeting('p'.repeat(128), { more: '' }).length;
  return greeting('p'.repeat(128), { more: '-'.repeat(length - filler) });
};

// Fake timers let the test of the time limit jump to its last millisecond without waiting.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test.each([
  ['', 'http:', 'ws://chat.test:8080'],
  [' ', 'https:', 'wss://chat.test:8080'],
  ['https://app.test/', 'http:', 'wss://app.test'],
  ['http://app.test:81', 'https:', 'ws://app.test:81'],
])('with the platform at %j a page on %s opens its sockets on %s', (apiOrigin, protocol, origin) =>
  expect(takeoverSocketOrigin({ apiOrigin, location: { protocol, host: 'chat.test:8080' } })).toBe(origin),
);

test.each([
  ['of 512 characters with a password of 128', greetingOf(512), true],
  ['of 513 characters', greetingOf(513), false],
  ['with a password of 129', greeting('p'.repeat(129)), false],
  ['without a password', greeting(''), false],
  ['of another kind', greeting('secret', { type: 'vnc' }), false],
  ['that is no JSON', 'kovalo.vnc', false],
  ['that holds nothing', 'null', false],
  ['of bytes', new ArrayBuffer(8), false],
])('a greeting %s', (_, message, passes) => {
  const { socket, clients, log } = open();
  socket.say(message);
  // A refused greeting creates no client and reports one error; an accepted one reports nothing
  // yet, since `connected` waits for the client's own event.
  expect([clients.length === 1, log]).toEqual([passes, passes ? [] : ['error']]);
  expect(socket.close).toHaveBeenCalledTimes(passes ? 0 : 1);
});

test('a greeting may take as long as it was given since the socket was made', () => {
  const { socket, log } = open({ metadataTimeoutMs: 65_000 });
  vi.advanceTimersByTime(64_999);
  expect(log).toEqual([]);
  // The 65,000th millisecond ends the session with an error. The socket's later `close` adds no
  // `disconnected`, because a session tells its end just once.
  vi.advanceTimersByTime(1);
  socket.dispatchEvent(new Event('close'));
  expect(log).toEqual(['error']);
});

test('the client takes the socket over; keys reach it while it is connected and in control', () => {
  const { view, socket, clients, log } = open({ viewOnly: true, touch: true });
  // The slash in the id and the space in the token have to arrive escaped, or they would change
  // the address.
  expect(socket.address).toBe('wss://app.test/api/personal-ai/11/takeovers/x%2Fy/view?token=a%20b');
  socket.say(greeting('secret'));
  const client = clients[0] as FakeClient;
  expect(client.options).toEqual({ credentials: { password: 'secret' } });
  // What follows is the client's own.
  socket.say(new ArrayBuffer(8));
  // Control alone is not enough: until the client's `connect` event, `sendText` refuses and
  // answers false.
  view.setViewOnly(false);
  expect(view.sendText('a')).toBe(false);
  client.dispatchEvent(new Event('connect'));
  expect([view.sendText('a'), view.sendKey(0xff1b, 'Escape'), view.sendText('')]).toEqual([
    true,
    true,
    false,
  ]);
  // Taking control away blocks `b` at once, so it is absent from the keys that the client got.
  view.setViewOnly(true);
  expect([view.sendText('b'), client.viewOnly]).toEqual([false, true]);
  expect(client.sent).toEqual([
    [0x61, null],
    [0xff1b, 'Escape'],
  ]);

  expect(client).toMatchObject({ scaleViewport: true, clipViewport: false, focusOnClick: false });
  // Clipping and dragging need both `mobile` and `zoomed`; scaling is their opposite.
  // `focusOnClick` follows from `touch` being off.
  view.setViewport({ mobile: true, zoomed: true, touch: false });
  expect(client).toMatchObject({
    scaleViewport: false,
    clipViewport: true,
    dragViewport: true,
    focusOnClick: true,
  });

  // Both events report a loss, but the first has already closed the session, so `disconnected` is
  // logged once.
  client.dispatchEvent(new Event('disconnect'));
  socket.dispatchEvent(new Event('close'));
  expect(log).toEqual(['connected', 'disconnected']);
});
