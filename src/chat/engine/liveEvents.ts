/*
 * Translates socket events of one space into changes of its conversation. Payloads pass through
 * the model's readers first, except drafts, which go on raw with the current time, and question
 * events, which leave as an app-wide event instead. Speech that is ready goes to the sounds as
 * well. Beside the handlers, a timer follows the drafts in the store and dispatches once a
 * finished one is due to go. The returned function ends the listeners and the timer together.
 */
import { emitApp } from '../../core/realtime/events';
import { idOf, type Raw } from '../../core/records';
import { DONE_DRAFT_MS } from '../model/drafts';
import { normalizeProgressItem } from '../model/progress';
import { readAttachments, readMessage, readMessagePatch } from '../model/readRecords';
import { readRunStatus } from '../model/runs';
import { liveAudioOf } from '../model/voice';
import type { Engine } from './engine';

/** Takes what the socket says about the space into its conversation. */
export function followLiveEvents(engine: Engine): () => void {
  const { spaceId, connection, dispatch, sounds } = engine;

  const playOnArrival = (attachmentId: string | undefined) => {
    if (attachmentId) sounds.playOnArrival(attachmentId);
  };

  const handlers: Record<string, (payload: Raw) => void> = {
    'team:message': (payload) => {
      const message = readMessage(payload);
      if (!message) return;
      if (message.ttsState === 'ready')
        playOnArrival(liveAudioOf(message.senderType, message.mediaAttachments));
      dispatch({ type: 'message-arrived', message });
    },
    'team:message:attachments': (payload) => {
      const messageId = idOf(payload.messageId);
      if (!messageId) return;
      const attachments = readAttachments(payload.attachments);
      // Without a ttsState of its own, the event counts as ready speech. The default stands after
      // the spread, so it replaces an empty state too.
      const patch = filledPatch({ ...payload, ttsState: payload.ttsState || 'ready' });
      dispatch({ type: 'attachments-arrived', messageId, attachments, patch });
      playOnArrival(liveAudioOf('agent', attachments));
    },
    'team:message:tts': (payload) => {
      const messageId = idOf(payload.messageId);
      if (messageId && payload.ttsState)
        dispatch({ type: 'message-patched', messageId, patch: filledPatch(payload) });
    },
    'team:private-event:progress': ({ eventId, progress }) => {
      const item = normalizeProgressItem(progress);
      if (item && typeof eventId === 'string' && eventId) dispatch({ type: 'run-progress', eventId, item });
    },
    'team:private-event:status': (payload) => {
      const run = readRunStatus(payload);
      if (run) dispatch({ type: 'run-status', run });
    },
    'team:private-event:stream-draft': (payload) => dispatch({ type: 'draft', payload, now: Date.now() }),
    'team:private-event:questions': ({ eventId }) => {
      emitApp('private-question-refresh', { teamId: spaceId, eventId: idOf(eventId) ?? '' });
    },
  };
  // The connection lets through what names this space, or what names none but carries a messageId.
  // A progress or status payload with neither doesn't get here.
  const stops = Object.entries(handlers).map(([event, handler]) => connection.on(event, spaceId, handler));
  stops.push(dropAgedDrafts(engine));
  return () => {
    for (const stop of stops) stop();
  };
}

/** An empty text or list says nothing about the message. */
function filledPatch(payload: Raw) {
  const patch = readMessagePatch(payload);
  if (!patch.content) delete patch.content;
  if (!patch.mediaAttachments?.length) delete patch.mediaAttachments;
  return patch;
}

/** A finished draft whose message doesn't come goes after a while. */
function dropAgedDrafts({ store, dispatch }: Engine): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const stop = store.subscribe((state, before) => {
    // Other changes of the state leave the running timer alone.
    if (state.drafts === before.drafts) return;
    clearTimeout(timer);
    const { drafts } = store.getState();
    const ends = [...drafts.values()].flatMap(({ doneAt }) =>
      doneAt === undefined ? [] : [doneAt + DONE_DRAFT_MS],
    );
    if (!ends.length) return;
    // One timer serves all drafts and waits for the earliest end; when its dispatch changes the
    // drafts, this subscriber runs again and sets the next. An end that passed 200 ms ago gives
    // -200, which is raised to 50.
    const wait = Math.max(50, Math.min(...ends) - Date.now());
    timer = setTimeout(() => dispatch({ type: 'drafts-aged', now: Date.now() }), wait);
  });
  return () => {
    stop();
    clearTimeout(timer);
  };
}
