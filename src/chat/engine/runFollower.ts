import { path } from '../../core/api/path';
import { createPoller } from '../../core/realtime/poller';
import { isHidden } from '../model/messages';
import { isRunClosed, latestRunningEvent, shouldPollLatestRun } from '../model/runs';
import { type Engine, sleep } from './engine';
import { readRun } from './reads';

const TIMEOUT_MS = 8000;
const FOLLOW_UP_MS = [800, 2000, 4000, 8000, 15_000];

/** Reads the user's running run again and again while the socket is down, or while it is being stopped. */
export function followRuns(engine: Engine): () => void {
  if (!engine.isPrivate) return () => {};
  const latest = () => latestRunningEvent(engine.store.getState().messages, engine.user.userId);
  const poller = createPoller(() => {
    const message = latest();
    return message && readRun(engine, message.id, TIMEOUT_MS);
  });
  const update = () => {
    const run = latest()?.privateEvent;
    const isStopping = !!run && engine.store.getState().stoppingRun === run.eventId;
    if (shouldPollLatestRun(run, engine.connection.isConnected(), isStopping)) poller.start();
    else poller.stop();
  };
  const stops = [
    engine.store.subscribe((state, before) => {
      if (state.messages !== before.messages || state.stoppingRun !== before.stoppingRun) update();
    }),
    engine.connection.status.subscribe(({ connected }) => {
      update();
      if (connected) void poller.catchUp();
    }),
    poller.dispose,
  ];
  return () => {
    for (const stop of stops) stop();
  };
}

/** Sees a new run through its first seconds, in which the socket may not know of it yet. */
export function followNewRun(engine: Engine, messageId: string) {
  let settled = false;
  const read = async (delay: number) => {
    await sleep(delay, engine.signal);
    if (settled) return;
    const run = await readRun(engine, messageId);
    settled ||= !!run && (isRunClosed(run) || !!run.hasAgentReply);
  };
  for (const delay of FOLLOW_UP_MS) read(delay).catch(() => {});
}

/** Asks a run to stop, once. When the request fails, it can be asked again. */
export async function cancelRun({ api, spaceId, store, dispatch }: Engine, eventId: string) {
  if (store.getState().stoppingRun === eventId) return;
  dispatch({ type: 'stop-requested', eventId });
  try {
    const address = path`/team-chat/${spaceId}/private-events/${eventId}/cancel`;
    await api.act(address, undefined, { timeout: TIMEOUT_MS });
    const asked = store.getState().messages.find(({ privateEvent }) => privateEvent?.eventId === eventId);
    // Of a message that the user has hidden, the server tells no end.
    if (isHidden(asked)) dispatch({ type: 'run-status', run: { eventId, agentRunStatus: 'cancelled' } });
  } catch {
    dispatch({ type: 'stop-failed', eventId });
  }
}
