import { useEffect, useEffectEvent } from 'react';

/** What parts of the program tell each other through the window, with the detail of each. */
interface AppEvents {
  'user-updated': undefined;
  'kovalo-session-cleared': undefined;
  'kovalo-language-changed': 'en' | 'zh';
  'kovalo:resync': { reason: 'socket_reconnect' | 'visibility_visible' | 'network_online' };
  'kovalo:device-activity': unknown;
  'kovalo:device-node-updated': undefined;
  /** Somebody has tapped on a notification about this space. */
  'kovalo:open-space': string;
  'private-question-refresh': { teamId: string | number; eventId: string };
  'kovalo:pac-guardian-mode-changed': { teamId: string; enabled: boolean };
  'kovalo:agent-avatar-refresh': { teamId?: string | number } | null;
}

export function emitApp<Name extends keyof AppEvents>(
  name: Name,
  ...[detail]: AppEvents[Name] extends undefined ? [] : [AppEvents[Name]]
) {
  window.dispatchEvent(new CustomEvent(name, { detail }));
}

export function onAppEvent<Name extends keyof AppEvents>(
  name: Name,
  handler: (detail: AppEvents[Name]) => void,
) {
  const listener = (event: Event) => handler((event as CustomEvent<AppEvents[Name]>).detail);
  window.addEventListener(name, listener);
  return () => window.removeEventListener(name, listener);
}

/** Listens while the component lives; the handler always sees the latest values. */
export function useAppEvent<Name extends keyof AppEvents>(
  name: Name,
  handler: (detail: AppEvents[Name]) => void,
) {
  const latest = useEffectEvent(handler);
  useEffect(() => onAppEvent(name, (detail) => latest(detail)), [name]);
}

/**
 * Calls back when the application returns: visible again, or the network or the live channel back. What comes
 * together, as after a phone wakes up, counts as one return.
 */
export function onAppResume(handler: () => void) {
  let waiting: ReturnType<typeof setTimeout> | undefined;
  const stop = onAppEvent('kovalo:resync', () => {
    waiting ??= setTimeout(() => {
      waiting = undefined;
      handler();
    }, 50);
  });
  return () => {
    clearTimeout(waiting);
    stop();
  };
}
