import { nextQueued } from '../model/conversation';
import type { QueuedMessage } from '../model/conversationState';
import { findActiveOwnRun } from '../model/runs';
import type { Engine } from './engine';
import { cancelRun } from './runFollower';
import { send } from './sender';

const activeRun = ({ store, user }: Engine) =>
  findActiveOwnRun(store.getState().messages, user.userId)?.privateEvent;

const sendEntry = (engine: Engine, { id, text }: QueuedMessage) =>
  send(engine, { content: text, files: [], entryId: id });

/** Sends the queued texts one by one whenever the assistant is free. */
export function drainQueue(engine: Engine): () => void {
  return engine.store.subscribe(() => {
    // What is passed may be older than what another listener has made of it.
    const state = engine.store.getState();
    const next = nextQueued(state);
    if (next && !state.sendingId && !activeRun(engine)) sendEntry(engine, next);
  });
}

export function editQueued({ composer, dispatch }: Engine, entry: QueuedMessage) {
  dispatch({ type: 'unqueued', id: entry.id });
  composer.insert(entry.text, 'before');
  composer.focus();
}

/** Sends a queued text at once; if the assistant is at work, as soon as it has been stopped. */
export function sendQueuedNow(engine: Engine, entry: QueuedMessage) {
  const run = activeRun(engine);
  if (run || engine.store.getState().sendingId) engine.dispatch({ type: 'send-after-stop', entry });
  else sendEntry(engine, entry);
  if (run) void cancelRun(engine, run.eventId);
}
