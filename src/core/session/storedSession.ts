import { isNativeApp } from '../../config';
import { secureStorage } from '../native/secureStorage';
import { emitApp } from '../realtime/events';
import { readStored, removeStored } from './storage';

/** The person signed out; or the session ended by itself, and they go on where they were after the next sign-in. */
export type SessionEnd = 'signed-out' | 'expired';

export const hasSession = () => Boolean(readStored('accessToken') && readStored('user'));

/**
 * Ends the session on this origin; its tabs hear of it. Only a sign-out takes the `userId` away, and does that first:
 * so all of them can tell how it ended, also after a reload.
 */
export function endSession(end: SessionEnd = 'expired') {
  if (end === 'signed-out') removeStored('userId');
  removeStored('accessToken', 'refreshToken', 'user', 'agentId');
  if (isNativeApp) secureStorage.remove('refreshToken').catch(() => {});
  emitApp('kovalo-session-cleared');
}

/** How the last session ended; a browser that nobody has used yet counts as signed out. */
export const lastEnd = (): SessionEnd => (readStored('userId') === null ? 'signed-out' : 'expired');
