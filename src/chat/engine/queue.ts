import type { Outgoing } from '../model/outgoing';
import { findActiveOwnRun } from '../model/runs';
import type { Engine } from './engine';
import { cancelRun } from './runFollower';
import { depart } from './sender';

export const activeRun = ({ store, user }: Engine) =>
  findActiveOwnRun(store.getState().messages, user.userId)?.privateEvent;

/** Sends the queued messages one by one whenever the assistant is free. */
export function drainQueue(engine: Engine): () => void {
  const { store, composer } = engine;
  const drain = () => {
    const { queue, queueRests, sending } = composer.store.getState();
    const [next] = queue;
    if (!next || queueRests || sending.length || activeRun(engine)) return;
    composer.start(next);
    depart(engine, [next], false);
  };
  const stops = [store.subscribe(drain), composer.store.subscribe(drain)];
  return () => {
    for (const stop of stops) stop();
  };
}

/** Sends a queued message before all others; if the assistant is at work, as soon as it has been stopped. */
export function sendQueuedNow(engine: Engine, message: Outgoing) {
  const run = activeRun(engine);
  engine.composer.hurry(message);
  if (run) void cancelRun(engine, run.eventId);
}
