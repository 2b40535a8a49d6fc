import { useEffect } from 'react';
import { chatOrigin, platformOrigin } from '../../config';
import { plainClient } from '../api/authClient';
import { ApiError } from '../api/errors';
import { renewSession, sessionIsOver } from '../api/renewal';
import { onAppEvent } from '../realtime/events';
import type { BridgeAction, BridgeReply } from './platformSession';
import { signOut } from './session';
import { readStored, store } from './storage';
import { hasSession, lastEnd } from './storedSession';
import type { SessionUser } from './user';

const actions: string[] = ['session', 'refresh', 'logout', 'watch'] satisfies BridgeAction[];

interface BridgeRequest {
  id: string;
  action: BridgeAction;
}

function readRequest(data: unknown): BridgeRequest | undefined {
  const { type, id, action } = (data ?? {}) as Record<string, unknown>;
  const valid =
    type === 'kovalo:session-request' &&
    typeof id === 'string' &&
    id.length <= 80 &&
    typeof action === 'string' &&
    actions.includes(action);
  return valid ? { id, action: action as BridgeAction } : undefined;
}

async function answer(action: BridgeAction): Promise<Omit<BridgeReply, 'type' | 'id'>> {
  if (!hasSession()) return { ok: false, end: lastEnd() };
  const userId = readStored('userId');
  // An answer says nothing about somebody who has signed in since its request left.
  const isLate = () => readStored('userId') !== userId;
  try {
    if (action === 'logout') {
      await signOut();
      return { ok: true };
    }
    if (action === 'refresh') await renewSession();
    const { data } = await plainClient.get<{ user?: SessionUser }>('/auth/profile');
    if (isLate()) return answer(action);
    const accessToken = readStored('accessToken');
    if (!data?.user || !accessToken) return { ok: false };
    store('user', JSON.stringify(data.user));
    return { ok: true, user: data.user, accessToken };
  } catch (error) {
    const undecided = isLate() || (error instanceof ApiError && !sessionIsOver(error));
    return undecided ? { ok: false, retry: true } : { ok: false, end: lastEnd() };
  }
}

/**
 * The hidden page of the platform origin that lends its session to the chat origin. It serves one request of the
 * window that frames it, and nobody else's.
 */
export function SessionBridge() {
  useEffect(() => {
    const { parent } = window;
    if (!chatOrigin || window.location.origin !== platformOrigin || parent === window) return;
    const send = (message: object) => parent.postMessage(message, chatOrigin as string);
    let request: BridgeRequest | undefined;

    const tellEnd = () => {
      if (request?.action === 'watch' && !hasSession())
        send({ type: 'kovalo:session-ended', id: request.id, end: lastEnd() });
    };
    const onMessage = async ({ origin, source, data }: MessageEvent) => {
      if (origin !== chatOrigin || source !== parent || request) return;
      request = readRequest(data);
      if (!request) return;
      if (request.action === 'watch') return tellEnd();
      const { id } = request;
      const reply = await answer(request.action);
      if (mounted) send({ type: 'kovalo:session-response', id, ...reply });
    };
    const onStorage = ({ key }: StorageEvent) => {
      if (key === null || key === 'accessToken' || key === 'user') tellEnd();
    };

    let mounted = true;
    window.addEventListener('message', onMessage);
    window.addEventListener('storage', onStorage);
    const stopListening = onAppEvent('kovalo-session-cleared', tellEnd);
    send({ type: 'kovalo:session-ready' });
    return () => {
      mounted = false;
      window.removeEventListener('message', onMessage);
      window.removeEventListener('storage', onStorage);
      stopListening();
    };
  }, []);
  return null;
}
