import { isNotFound } from '../../core/api/errors';
import { emitApp } from '../../core/realtime/events';
import { FIRST_BATCH } from '../model/conversation';
import { isHidden, serverIdOf } from '../model/messages';
import type { TeamMessage } from '../model/records';
import { isRunClosed } from '../model/runs';
import type { Engine } from './engine';
import { rereadMessages } from './history';
import { readBatch, readRun } from './reads';

const TIMEOUT_MS = 8000;

/** Notes what was known when the connection dropped and reads what was missed when it comes back. */
export function followConnection(engine: Engine): () => void {
  return engine.connection.status.subscribe(({ connected }, before) => {
    if (connected === before.connected) return;
    if (!connected) {
      engine.dispatch({ type: 'disconnected' });
      return;
    }
    if (engine.isPrivate) catchUp(engine).catch(() => {});
    refreshQuestions(engine);
  });
}

/** Whoever shows questions of a run that can have some reads them again. */
function refreshQuestions({ spaceId, store }: Engine) {
  for (const { privateEvent: run } of store.getState().messages) {
    if (run && (run.hasQuestions || !isRunClosed(run))) {
      emitApp('private-question-refresh', { teamId: spaceId, eventId: run.eventId });
    }
  }
}

/** What fails is left in the checkpoint, for the next time that the connection comes back. */
async function catchUp(engine: Engine) {
  const { checkpoint } = engine.store.getState();
  const isCurrent = () => !engine.signal.aborted && engine.store.getState().checkpoint === checkpoint;
  const newestId = checkpoint?.newestId ?? 0;
  const fetched = await catchUpBatches({
    checkpoint: newestId,
    readBatch: (before) => readBatch(engine, { limit: FIRST_BATCH, ...(before && { before }) }, TIMEOUT_MS),
    isCurrent,
  });
  if (!fetched) return;
  engine.dispatch({ type: 'caught-up', messages: fetched, newestId });
  if (!checkpoint) return;

  const known = new Set(fetched.flatMap(({ id, privateEvent }) => (privateEvent ? [id] : [])));
  const left: string[] = [];
  for (const messageId of checkpoint.openRuns.filter((id) => !known.has(id))) {
    if (!isCurrent()) return;
    let isGone = false;
    const run = await readRun(engine, messageId, TIMEOUT_MS).catch((error) => {
      isGone = isNotFound(error);
    });
    if (!run && !isGone) left.push(messageId);
    const { messages, stoppingRun } = engine.store.getState();
    const asked = messages.find(({ id }) => id === messageId);
    // What the user has only hidden is still worked on, unless they have stopped that.
    if (!isGone || (isHidden(asked) && asked?.privateEvent?.eventId !== stoppingRun)) continue;
    // The list itself tells more of a message that still stands there, and of a chat that somebody has cleared.
    const isListed = fetched.some(({ id }) => id === messageId);
    const isCleared = fetched.every((one) => serverIdOf(one) > newestId);
    if ((isListed || isCleared) && (await rereadMessages(engine))) return;
    engine.dispatch({ type: 'gone', messageId });
  }
  if (!isCurrent()) return;
  engine.dispatch({
    type: 'checkpoint-left',
    checkpoint: left.length ? { newestId, openRuns: left } : undefined,
  });
}

type Reading = {
  /** The highest id known before; 0 reads one batch. */
  checkpoint: number;
  readBatch: (before: number | undefined) => Promise<TeamMessage[]>;
  isCurrent: () => boolean;
};

/** Reads batches backwards until the checkpoint is reached; nothing once the result is no longer wanted. */
async function catchUpBatches({
  checkpoint,
  readBatch,
  isCurrent,
}: Reading): Promise<TeamMessage[] | undefined> {
  const messages: TeamMessage[] = [];
  let cursor: number | undefined;
  while (isCurrent()) {
    const batch = await readBatch(cursor);
    if (!isCurrent()) return undefined;
    messages.push(...batch);
    if (!checkpoint || batch.length < FIRST_BATCH) return messages;
    const oldest = Math.min(...batch.map(serverIdOf));
    // A server that doesn't move backwards would keep us reading for ever.
    if (!Number.isSafeInteger(oldest) || (cursor && oldest >= cursor)) {
      throw new Error('invalid_progress_catchup_cursor');
    }
    if (oldest <= checkpoint) return messages;
    cursor = oldest;
  }
  return undefined;
}
