import type { Connection } from './connection';

const TICK_MS = 5000;

/**
 * Asks the server for what is new. While the socket is down, and once after it has come back, each tick asks; with it,
 * they only make sure now and then: `period` says how often. Nothing is asked while nobody looks.
 */
export function startTicker(
  { isConnected, status }: Connection,
  period: () => number,
  ask: () => void,
): () => void {
  let last = Date.now();
  const timer = setInterval(() => {
    if (document.visibilityState === 'hidden') return;
    if (isConnected() && Date.now() - last < period()) return;
    last = Date.now();
    ask();
  }, TICK_MS);
  const stop = status.subscribe(() => {
    last = 0;
  });
  return () => {
    clearInterval(timer);
    stop();
  };
}
