import type RFB from '@novnc/novnc';
import { platformOrigin } from '../../config';
import { type Key, keysOf } from './keys';
import { takeoverPath } from './takeovers';

interface SocketPlace {
  apiOrigin?: string;
  location?: Pick<Location, 'protocol' | 'host'>;
}

/** Where the sockets of the views are: on the platform, also when the page is on the chat's own origin. */
export function takeoverSocketOrigin({ apiOrigin = platformOrigin, location }: SocketPlace) {
  const origin = apiOrigin.trim();
  const { protocol, host } = origin ? new URL(origin) : (location ?? window.location);
  return `${protocol === 'https:' ? 'wss:' : 'ws:'}//${host}`;
}

/** The password in the first message of a view, or nothing if that is no greeting. */
function readHandshake(message: unknown): string | undefined {
  if (typeof message !== 'string' || message.length > 512) return undefined;
  try {
    const { type, password } = JSON.parse(message);
    const isPassword = typeof password === 'string' && password !== '' && password.length <= 128;
    return type === 'kovalo.vnc' && isPassword ? password : undefined;
  } catch {
    return undefined;
  }
}

export interface ViewSettings {
  viewOnly: boolean;
  mobile: boolean;
  zoomed: boolean;
  touch: boolean;
}

interface SessionOptions extends Partial<ViewSettings>, SocketPlace {
  /** The element that the remote screen is drawn in. */
  target: HTMLElement;
  token: string;
  teamId: string;
  takeoverId: string;
  VncClient: new (...options: ConstructorParameters<typeof RFB>) => RFB;
  WebSocket?: new (address: string) => WebSocket;
  /** How long the first message may take, from now on. */
  metadataTimeoutMs?: number;
  onConnected?: () => void;
  onDisconnected?: () => void;
  onError?: () => void;
}

export type TakeoverView = ReturnType<typeof openTakeoverVncSession>;

const nothing = () => {};

/** Opens the socket of a view and draws the remote screen as soon as the server has said its greeting. */
export function openTakeoverVncSession({
  target,
  token,
  teamId,
  takeoverId,
  VncClient,
  WebSocket = window.WebSocket,
  apiOrigin,
  location,
  metadataTimeoutMs = 15_000,
  onConnected = nothing,
  onDisconnected = nothing,
  onError = nothing,
  ...given
}: SessionOptions) {
  const settings: ViewSettings = { viewOnly: false, mobile: false, zoomed: false, touch: false, ...given };
  let client: RFB | undefined;
  let isConnected = false;
  let isClosed = false;

  const end = (tell: () => void) => {
    if (isClosed) return;
    close();
    tell();
  };
  const fail = () => end(onError);
  const lose = () => end(onDisconnected);

  const place = `${takeoverSocketOrigin({ apiOrigin, location })}/api${takeoverPath(teamId, takeoverId)}/view`;
  const socket = new WebSocket(`${place}?token=${encodeURIComponent(token)}`);
  socket.binaryType = 'arraybuffer';
  const timer = setTimeout(fail, metadataTimeoutMs);

  function greet({ data }: MessageEvent) {
    const password = readHandshake(data);
    if (password === undefined) return fail();
    socket.removeEventListener('message', greet);
    clearTimeout(timer);
    try {
      // The next message is the client's: it has to listen by then.
      client = new VncClient(target, socket, { credentials: { password } });
    } catch {
      return fail();
    }
    client.resizeSession = false;
    client.background = 'transparent';
    applySettings();
    client.addEventListener('connect', () => {
      isConnected = true;
      onConnected();
    });
    client.addEventListener('securityfailure', fail);
    client.addEventListener('disconnect', lose);
  }

  function applySettings() {
    if (!client) return;
    const isClipped = settings.mobile && settings.zoomed;
    client.viewOnly = settings.viewOnly;
    client.scaleViewport = !isClipped;
    client.clipViewport = isClipped;
    client.dragViewport = isClipped;
    client.focusOnClick = !settings.touch;
  }

  function close() {
    isClosed = true;
    isConnected = false;
    clearTimeout(timer);
    socket.removeEventListener('message', greet);
    client?.disconnect();
    client = undefined;
    socket.close();
  }

  socket.addEventListener('message', greet);
  socket.addEventListener('error', fail);
  socket.addEventListener('close', lose);

  function send(keys: Key[]) {
    if (!client || !isConnected || settings.viewOnly) return false;
    for (const key of keys) client.sendKey(...key);
    return true;
  }

  return {
    close,
    setViewOnly(viewOnly: boolean) {
      settings.viewOnly = viewOnly;
      applySettings();
    },
    setViewport(viewport: Omit<ViewSettings, 'viewOnly'>) {
      Object.assign(settings, viewport);
      applySettings();
    },
    /** Tells whether the key was sent; so does `sendText`. */
    sendKey: (...key: Key) => send([key]),
    sendText: (text: string) => text !== '' && send(keysOf(text)),
    /** Gives the keyboard to the remote screen. */
    focus: () => client?.focus(),
  };
}
