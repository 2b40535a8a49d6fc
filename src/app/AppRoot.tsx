import { platformOrigin } from '../config';
import { SessionBridge } from '../core/session/SessionBridge';
import { App } from './App';

/** The whole program; or, in the hidden frame of the chat origin, only what lends it the session. */
export function AppRoot() {
  const { origin, pathname } = window.location;
  const isBridge = origin === platformOrigin && pathname === '/chat-session-bridge';
  return isBridge ? <SessionBridge /> : <App />;
}
