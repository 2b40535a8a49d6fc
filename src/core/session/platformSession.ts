import { chatOrigin, isOnChatOrigin, platformOrigin } from '../../config';
import { teamIdIn } from './chatAddress';
import type { SessionEnd } from './storedSession';
import type { SessionUser } from './user';

/** The session of the platform, as a page on the chat origin borrows it. */
export interface PlatformSession {
  accessToken: string;
  user: SessionUser;
}

export type BridgeAction = 'session' | 'refresh' | 'logout' | 'watch';

/** What the bridge page answers; `retry` says that the platform could not be asked, so nothing is decided. */
export interface BridgeReply {
  type: 'kovalo:session-response';
  id: string;
  ok: boolean;
  retry?: boolean;
  /** How the platform's session ended, where there is none. */
  end?: SessionEnd;
  accessToken?: string;
  user?: SessionUser;
}

const LOGIN_REQUIRED = 'PLATFORM_LOGIN_REQUIRED';
const waitForReply = 10_000;

class BridgeError extends Error {
  override name = 'BridgeError';
  constructor(
    message: string,
    readonly code?: string,
    readonly end?: SessionEnd,
  ) {
    super(message);
  }
}

export const platformLoginRequired = (error: unknown) =>
  error instanceof BridgeError && error.code === LOGIN_REQUIRED;

/** How the platform's session ended, as far as an error of the bridge tells. */
export const platformEnd = (error: unknown) => (error instanceof BridgeError ? error.end : undefined);

/** Frames the platform's bridge page; `hear` gets its messages, and nobody else's. */
function openBridge(
  title: string,
  hear: (message: { type?: string; id?: string; end?: SessionEnd }) => void,
) {
  const frame = document.createElement('iframe');
  frame.src = `${platformOrigin}/chat-session-bridge`;
  frame.title = title;
  frame.referrerPolicy = 'no-referrer';
  frame.hidden = true;

  const onMessage = (event: MessageEvent) => {
    if (event.origin === platformOrigin && event.source === frame.contentWindow) hear(event.data ?? {});
  };
  window.addEventListener('message', onMessage);
  document.body.append(frame);

  return {
    frame,
    ask: (id: string, action: BridgeAction) =>
      frame.contentWindow?.postMessage({ type: 'kovalo:session-request', id, action }, platformOrigin),
    close() {
      window.removeEventListener('message', onMessage);
      frame.remove();
    },
  };
}

/** Asks the platform for its session, for a new token or to sign out. Works on the chat origin only. */
export function requestPlatformSession(action: 'logout'): Promise<{ success: true }>;
export function requestPlatformSession(action?: 'session' | 'refresh'): Promise<PlatformSession>;
export function requestPlatformSession(
  action: BridgeAction = 'session',
): Promise<PlatformSession | { success: true }> {
  if (!isOnChatOrigin || !['session', 'refresh', 'logout'].includes(action)) {
    return Promise.reject(new BridgeError('Invalid session bridge request'));
  }
  const id = crypto.randomUUID();
  return new Promise((resolve, reject) => {
    const end = (settle: () => void) => {
      clearTimeout(timer);
      bridge.close();
      settle();
    };
    const bridge = openBridge('Kovalo session', (message) => {
      if (message.type === 'kovalo:session-ready') bridge.ask(id, action);
      if (message.type === 'kovalo:session-response' && message.id === id) {
        end(() => {
          try {
            resolve(readReply(action, message as BridgeReply));
          } catch (error) {
            reject(error);
          }
        });
      }
    });
    // The page may have said that it is ready before anybody listened: ask again once it has loaded.
    bridge.frame.addEventListener('load', () => bridge.ask(id, action));
    const timer = setTimeout(
      () => end(() => reject(new BridgeError('Kovalo session bridge timed out'))),
      waitForReply,
    );
  });
}

function readReply(action: BridgeAction, { ok, retry, end, accessToken, user }: BridgeReply) {
  if (!ok && retry) throw new BridgeError('The platform could not be reached');
  if (!ok) throw new BridgeError('Kovalo platform login is required', LOGIN_REQUIRED, end);
  if (action === 'logout') return { success: true as const };
  if (typeof accessToken !== 'string' || !accessToken || typeof user !== 'object' || !user) {
    throw new BridgeError('Invalid Kovalo session response');
  }
  return { accessToken, user };
}

/** Tells each time the platform's session ends; gives the function that stops watching. */
export function watchPlatformSession(onEnded: (end?: SessionEnd) => void): () => void {
  if (!isOnChatOrigin) return () => {};
  const id = crypto.randomUUID();
  const bridge = openBridge('Kovalo session status', (message) => {
    if (message.type === 'kovalo:session-ready') bridge.ask(id, 'watch');
    if (message.type === 'kovalo:session-ended' && message.id === id) onEnded(message.end);
  });
  return bridge.close;
}

/** The link that invites into a space; it always leads to the platform. */
export function buildInviteUrl(code: string) {
  if (typeof code !== 'string' || code.trim() === '') throw new Error('Invalid invite code');
  return `${platformOrigin}/team-chat/join/${encodeURIComponent(code)}`;
}

/** The chat origin's address of the space that a query names. */
export function buildChatUrl(query: string) {
  const teamId = teamIdIn(query);
  if (!teamId) throw new Error('Invalid chat teamId');
  return `${chatOrigin}/?teamId=${teamId}`;
}
