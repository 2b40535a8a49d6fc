import { useEffect } from 'react';
import { chatOrigin, platformOrigin } from '../../config';
import { apiClient } from '../api/clients';
import { ApiError } from '../api/errors';
import { performRefresh } from '../api/renewal';
import { emitApp, onAppEvent } from '../realtime/events';
import type { BridgeAction, BridgeReply } from './platformSession';
import { readStored, removeSession, store } from './storage';
import type { SessionUser } from './user';

const actions: string[] = ['session', 'refresh', 'logout', 'watch'] satisfies BridgeAction[];

interface BridgeRequest {
  id: string;
  action: BridgeAction;
}

const hasSession = () => Boolean(readStored('accessToken') && readStored('user'));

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
  if (!hasSession()) return { ok: false };
  try {
    if (action === 'logout') {
      await apiClient.post('/auth/logout');
      removeSession();
      emitApp('kovalo-session-cleared');
      return { ok: true };
    }
    if (action === 'refresh') await performRefresh();
    const { data } = await apiClient.get<{ user?: SessionUser }>('/auth/profile');
    const accessToken = readStored('accessToken');
    if (!data?.user || !accessToken) return { ok: false };
    store('user', JSON.stringify(data.user));
    return { ok: true, user: data.user, accessToken };
  } catch (error) {
    const undecided = error instanceof ApiError && (error.lost !== undefined || error.status >= 500);
    return undecided ? { ok: false, retry: true } : { ok: false };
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
        send({ type: 'kovalo:session-ended', id: request.id });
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
