import { onAppResume } from '../../core/realtime/events';
import { FIRST_BATCH, OLDER_BATCH } from '../model/conversation';
import { hasRun } from '../model/progress';
import type { TeamMessage } from '../model/records';
import { answeredRun } from '../model/runs';
import type { Engine } from './engine';
import { readBatch, readRun } from './reads';
import { startTicker } from './ticker';

const PERIOD_MS = 25_000;

/** Loads the newest messages and keeps them current, with or without the socket. */
export function followHistory(engine: Engine): () => void {
  const read = () => void loadNewer(engine);
  // Without a first batch there is nothing to read yet: each tick tries again.
  const period = () => (engine.store.getState().phase === 'failed' ? 0 : PERIOD_MS);
  const stops = [startTicker(engine.connection, period, read), onAppResume(read)];
  void loadLatest(engine);
  return () => {
    for (const stop of stops) stop();
  };
}

async function loadLatest(engine: Engine) {
  try {
    engine.dispatch({ type: 'latest-loaded', messages: await readBatch(engine, { limit: FIRST_BATCH }) });
  } catch {
    engine.dispatch({ type: 'latest-failed' });
  }
}

/** What the server holds takes the place of the list, if it can be read. */
export async function rereadMessages(engine: Engine) {
  const messages = await readBatch(engine, { limit: FIRST_BATCH }).catch(() => undefined);
  if (!messages) return undefined;
  engine.dispatch({ type: 'cleared' });
  engine.dispatch({ type: 'latest-loaded', messages });
  return messages;
}

async function loadNewer(engine: Engine) {
  const { newestId } = engine.store.getState();
  if (!newestId) return loadLatest(engine);
  try {
    const messages = await readBatch(engine, { after: newestId });
    engine.dispatch({ type: 'newer-loaded', messages });
    if (engine.isPrivate) await readAnsweredRuns(engine, messages);
  } catch {
    // The next tick tries again.
  }
}

/** A reply that came without the socket: what its run has reported meanwhile is read too. */
async function readAnsweredRuns(engine: Engine, fetched: readonly TeamMessage[]) {
  const runs = new Map<string, string>();
  for (const message of engine.store.getState().messages) {
    if (hasRun(message)) runs.set(message.privateEvent.eventId, message.id);
  }
  for (const reply of fetched) {
    const eventId = reply.senderType === 'agent' && answeredRun(reply, runs.keys());
    const messageId = eventId && runs.get(eventId);
    if (messageId) await readRun(engine, messageId).catch(() => {});
  }
}

/** Loads the messages before the oldest one, one batch at a time. */
export async function loadOlder(engine: Engine) {
  const { loadingOlder, oldestId } = engine.store.getState();
  if (loadingOlder || !oldestId) return;
  engine.dispatch({ type: 'older-requested' });
  try {
    const messages = await readBatch(engine, { before: oldestId, limit: OLDER_BATCH });
    engine.dispatch({ type: 'older-loaded', messages });
  } catch {
    engine.dispatch({ type: 'older-failed' });
  }
}
