import type { ConversationEvent, ConversationState } from './conversationState';
import {
  applyStreamDraft,
  closeDraftForReply,
  closeDraftOfReply,
  pruneDoneDrafts,
  removeDraft,
} from './drafts';
import { filterIfChanged, mapIfChanged } from './lists';
import {
  applyVoiceReplyStates,
  attachmentsWithoutVoiceAudio,
  changeMessage,
  mergeMessagePatch,
  mergeMessages,
  recalled,
  serverIdOf,
} from './messages';
import { addProgressToMessages, bufferProgress, hasRun, replayBufferedProgress } from './progress';
import type { MediaAttachment, PrivateEvent, TeamMessage } from './records';
import {
  applyPrivateEventSnapshot,
  hasFailed,
  isRunActive,
  isRunClosed,
  isRunSettled,
  markRepliedByConnector,
  mergePrivateEventStatus,
  refreshRuns,
} from './runs';

/** As many messages as a first and an older batch hold when there are more. */
export const FIRST_BATCH = 30;
export const OLDER_BATCH = 100;

export const newConversation = (spaceId: string): ConversationState => ({
  spaceId,
  phase: 'loading',
  messages: [],
  oldestId: 0,
  newestId: 0,
  hasOlder: false,
  loadingOlder: false,
  drafts: new Map(),
  progressBuffer: new Map(),
});

/** The state after an event. An event that changes nothing gives the same state, so nothing is drawn again. */
export function conversationReducer(state: ConversationState, event: ConversationEvent): ConversationState {
  if (event.spaceId !== state.spaceId) return state;
  const change = changeFor(state, event);
  if (change.messages && change.messages !== state.messages && state.progressBuffer.size) {
    const { messages, buffer } = replayBufferedProgress(change.messages, state.progressBuffer);
    change.messages = messages;
    change.progressBuffer = buffer;
  }
  const keys = Object.keys(change) as (keyof ConversationState)[];
  return keys.some((key) => change[key] !== state[key]) ? { ...state, ...change } : state;
}

type Change = Partial<ConversationState>;

function changeFor(state: ConversationState, event: ConversationEvent): Change {
  const { messages, drafts } = state;
  switch (event.type) {
    case 'latest-loaded': {
      const start = state.oldestId ? {} : batchStart(event.messages, FIRST_BATCH);
      return { ...newerLoaded(state, event.messages, closeDraftOfReply), ...start, phase: 'ready' };
    }
    case 'latest-failed':
      return state.phase === 'loading' ? { phase: 'failed' } : {};
    case 'older-requested':
      return { loadingOlder: true };
    case 'older-loaded':
      return state.loadingOlder ? olderLoaded(state, event.messages) : {};
    case 'older-failed':
      return { loadingOlder: false };
    case 'newer-loaded':
      return newerLoaded(state, event.messages);
    case 'message-arrived':
      return withArrived(state, [event.message], []);
    case 'message-patched':
      return { messages: changeMessage(messages, event.messageId, (m) => mergeMessagePatch(m, event.patch)) };
    case 'attachments-arrived':
      return { messages: attachmentsArrived(messages, event) };
    case 'voice-replies-read':
      return { messages: applyVoiceReplyStates(messages, event.messages) };

    case 'run-progress':
      return runProgress(state, event);
    case 'run-status':
      return runChanged(state, event.run, mergePrivateEventStatus(messages, event.run));
    case 'run-read':
      return runChanged(state, event.run, applyPrivateEventSnapshot(messages, event.messageId, event.run));
    case 'draft':
      return draftChanged(state, event);
    case 'drafts-aged':
      return { drafts: pruneDoneDrafts(drafts, event.now) };
    case 'stop-requested':
      return { stoppingRun: event.eventId };
    case 'stop-failed':
      return { stoppingRun: stoppingWithout(state, event.eventId) };

    case 'disconnected':
      return { checkpoint: checkpointOf(state) };
    case 'caught-up':
      return withArrived(state, missedSince(event.newestId, event.messages), event.messages);
    case 'checkpoint-left':
      return { checkpoint: event.checkpoint };

    case 'send-started':
      return {
        writtenId: event.isWritten ? event.message.id : state.writtenId,
        messages: [...messages, event.message],
      };
    case 'send-answered':
      return sendAnswered(messages, event);
    case 'send-failed':
      return { messages: filterIfChanged(messages, (message) => !event.messageIds.includes(message.id)) };
    case 'recalled':
      return { messages: changeMessage(messages, event.messageId, recalled) };
    case 'hidden': {
      // While the assistant works on it, it stays without its words: the user can still stop that.
      const isOpen = (one: TeamMessage) => hasRun(one) && !isRunClosed(one.privateEvent);
      const left = filterIfChanged(messages, (one) => one.id !== event.messageId || isOpen(one));
      return { messages: changeMessage(left, event.messageId, (one) => ({ ...recalled(one), content: '' })) };
    }
    case 'gone': {
      const gone = messages.find(({ id }) => id === event.messageId);
      return {
        messages: filterIfChanged(messages, (one) => one !== gone),
        drafts: removeDraft(drafts, gone?.privateEvent?.eventId ?? ''),
      };
    }
    case 'cleared':
      return {
        messages: [],
        drafts: new Map(),
        oldestId: 0,
        hasOlder: false,
        loadingOlder: false,
        checkpoint: undefined,
      };
  }
}

/** Where the list begins with this batch, and whether there is more above it: a full batch promises that. */
function batchStart(batch: readonly TeamMessage[], fullLength: number): Change {
  const oldestId = serverIdOf(batch.find(serverIdOf));
  return { oldestId, hasOlder: oldestId > 0 && batch.length >= fullLength };
}

function newerLoaded(
  state: ConversationState,
  batch: readonly TeamMessage[],
  closeDraft = closeDraftForReply,
): Change {
  return {
    ...withArrived(state, batch, batch, closeDraft),
    newestId: Math.max(state.newestId, ...batch.map(serverIdOf)),
  };
}

function olderLoaded({ messages }: ConversationState, batch: readonly TeamMessage[]): Change {
  if (!batch.length) return { loadingOlder: false, hasOlder: false };
  return {
    ...batchStart(batch, OLDER_BATCH),
    loadingOlder: false,
    messages: mergeMessages(refreshRuns(messages, batch), batch),
  };
}

/**
 * Adds messages, whichever way they came. Those that the list lacked end the run and the draft they answer. `read`
 * are the messages that the server was asked for: they know how their runs went on.
 */
function withArrived(
  state: ConversationState,
  incoming: readonly TeamMessage[],
  read: readonly TeamMessage[],
  closeDraft = closeDraftForReply,
): Change {
  const listed = new Set(state.messages.map((message) => message.id));
  const replies = incoming.filter((message) => message.senderType === 'agent' && !listed.has(message.id));
  const known = withMissedFiles(refreshRuns(state.messages, read), read);
  const messages = replies.reduce(markRepliedByConnector, known);
  const failed = read.flatMap(({ privateEvent: run }) => (run && hasFailed(run) ? run.eventId : []));
  return {
    messages: mergeMessages(messages, incoming),
    drafts: failed.reduce(removeDraft, replies.reduce(closeDraft, state.drafts)),
  };
}

/** Without a known newest message nothing counts as missed: the first batch brings it. */
const missedSince = (newestId: number, fetched: readonly TeamMessage[]) =>
  newestId ? fetched.filter((message) => serverIdOf(message) > newestId) : [];

function runChanged(state: ConversationState, run: PrivateEvent, messages: readonly TeamMessage[]): Change {
  return {
    messages,
    drafts: hasFailed(run) ? removeDraft(state.drafts, run.eventId) : state.drafts,
    stoppingRun: isRunActive(run) ? state.stoppingRun : stoppingWithout(state, run.eventId),
  };
}

type EventOf<Type extends ConversationEvent['type']> = Extract<ConversationEvent, { type: Type }>;

/** The answer may come so late that the user has taken the message back, or away, since it turned up in the list. */
function sendAnswered(messages: readonly TeamMessage[], { message }: EventOf<'send-answered'>): Change {
  const isShown = (one: TeamMessage) =>
    one.clientMessageId === message?.clientMessageId && one.senderType !== 'system';
  return message && messages.some(isShown)
    ? { messages: mergeMessages(messages, [message], { update: true }) }
    : {};
}

/** The files that a message lacks. Those that it has stay as they are. */
const lackedBy = ({ mediaAttachments: held = [] }: TeamMessage, files: readonly MediaAttachment[] = []) =>
  files.filter((file) => !held.some((other) => other.attachmentId === file.attachmentId));

function attachmentsArrived(messages: readonly TeamMessage[], event: EventOf<'attachments-arrived'>) {
  return changeMessage(messages, event.messageId, (message) => {
    const mediaAttachments = [...(message.mediaAttachments ?? []), ...lackedBy(message, event.attachments)];
    return mergeMessagePatch(message, { ...event.patch, mediaAttachments });
  });
}

/** Files may have come while the connection was lost: messages that were read again have them. Voice replies follow. */
function withMissedFiles(messages: readonly TeamMessage[], copies: readonly TeamMessage[]) {
  const files = new Map(copies.map((copy) => [copy.id, attachmentsWithoutVoiceAudio(copy)]));
  return mapIfChanged(messages, (message) => {
    const missed = lackedBy(message, files.get(message.id));
    if (missed.length === 0) return message;
    return { ...message, mediaAttachments: [...(message.mediaAttachments ?? []), ...missed] };
  });
}

/** A line goes to its message; while that isn't in the list, it waits. */
function runProgress(state: ConversationState, { eventId, item }: EventOf<'run-progress'>): Change {
  return runOf(state, eventId)
    ? { messages: addProgressToMessages(state.messages, eventId, [item]) }
    : { progressBuffer: bufferProgress(state.progressBuffer, eventId, item) };
}

/** The run of a listed message. */
const runOf = ({ messages }: ConversationState, eventId: unknown) =>
  messages.findLast(({ privateEvent }) => privateEvent?.eventId === eventId)?.privateEvent;

/** What still comes after the end of a run begins no new draft: nothing would ever take its place. */
function draftChanged(state: ConversationState, { payload, now }: EventOf<'draft'>): Change {
  const run = runOf(state, payload.eventId);
  const isLate = run && isRunSettled(run) && !state.drafts.has(run.eventId);
  return isLate ? {} : { drafts: applyStreamDraft(state.drafts, payload, now) };
}

const stoppingWithout = ({ stoppingRun }: ConversationState, eventId: string) =>
  stoppingRun === eventId ? undefined : stoppingRun;

/** A second loss keeps the place of the first one and adds the runs that are open now. */
function checkpointOf({ messages, checkpoint }: ConversationState) {
  const open = messages.filter(({ id, privateEvent }) => id && privateEvent && !isRunClosed(privateEvent));
  return {
    newestId: checkpoint?.newestId ?? serverIdOf(messages.findLast(serverIdOf)),
    openRuns: [...new Set([...(checkpoint?.openRuns ?? []), ...open.map((message) => message.id)])],
  };
}
