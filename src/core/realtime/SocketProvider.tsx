import { type ReactNode, useEffect } from 'react';
import { session, useSession } from '../session/session';
import { userIdOf } from '../session/user';
import { emitApp } from './events';

/** Keeps one live connection for each signed-in user and tells the screens when to catch up. */
export function SocketProvider({ children }: { children: ReactNode }) {
  const user = useSession((state) => state.user);
  const userId = userIdOf(user);

  useEffect(() => {
    if (!userId) return;
    const stop = new AbortController();
    let close: (() => void) | undefined;
    let nextTry: ReturnType<typeof setTimeout> | undefined;
    const open = async () => {
      try {
        const { openAppSocket } = await import('./appSocket');
        const { user: latest } = session.getState();
        if (!stop.signal.aborted && latest) close = openAppSocket(latest);
      } catch (error) {
        console.error('创建 WebSocket 连接失败:', error);
        if (!stop.signal.aborted) nextTry = setTimeout(open, 5000);
      }
    };
    void open();
    const { signal } = stop;
    window.addEventListener('online', () => emitApp('kovalo:resync', { reason: 'network_online' }), {
      signal,
    });
    document.addEventListener(
      'visibilitychange',
      () => {
        if (document.visibilityState === 'visible')
          emitApp('kovalo:resync', { reason: 'visibility_visible' });
      },
      { signal },
    );
    return () => {
      stop.abort();
      clearTimeout(nextTry);
      close?.();
    };
  }, [userId]);

  useEffect(() => {
    if (user) import('./push').then(({ initNativePush }) => initNativePush()).catch(() => {});
  }, [user]);

  return children;
}
