import { idOf, type Raw, textOf } from '../../core/records';
import type { StreamDraft, TeamMessage } from './records';
import { answeredRun } from './runs';

/** Replies that are being written, by the event id of their run and in the order in which they began. */
export type StreamDrafts = ReadonlyMap<string, StreamDraft>;

/** How long a finished draft waits for the message that takes its place. */
export const DONE_DRAFT_MS = 8000;

const without = (drafts: StreamDrafts, gone: (draft: StreamDraft) => boolean): StreamDrafts => {
  const left = [...drafts].filter(([, draft]) => !gone(draft));
  return left.length === drafts.size ? drafts : new Map(left);
};

export const removeDraft = (drafts: StreamDrafts, eventId: string) =>
  without(drafts, (draft) => draft.eventId === eventId);

export const pruneDoneDrafts = (drafts: StreamDrafts, now: number) =>
  without(drafts, ({ done, doneAt = 0 }) => done && doneAt + DONE_DRAFT_MS <= now);

/** Takes one payload of the socket. Each carries the whole text so far; an overtaken one changes nothing. */
export function applyStreamDraft(drafts: StreamDrafts, payload: Raw, now: number): StreamDrafts {
  const eventId = idOf(payload.eventId);
  if (!eventId) return drafts;
  const seq = Number(payload.seq) || 0;
  const held = drafts.get(eventId);
  if (held && held.seq > seq) return drafts;
  if (payload.phase === 'done') {
    return held ? new Map(drafts).set(eventId, { ...held, seq, done: true, doneAt: now }) : drafts;
  }
  const text = typeof payload.text === 'string' ? payload.text : '';
  if (payload.phase === 'reset' || !text.trim()) return removeDraft(drafts, eventId);
  const runId = textOf(payload.runId) || held?.runId;
  return new Map(drafts).set(eventId, { eventId, runId, seq, text, done: false });
}

/** The reply is there: its draft goes. */
export function closeDraftOfReply(drafts: StreamDrafts, reply: TeamMessage): StreamDrafts {
  if (!drafts.size || reply.senderType !== 'agent') return drafts;
  const eventId = reply.privateEvent?.eventId ?? reply.eventId ?? '';
  const answered = drafts.has(eventId) ? eventId : answeredRun(reply, drafts.keys());
  return answered ? removeDraft(drafts, answered) : drafts;
}

/** A reply has just arrived: its draft goes, or every draft if it names no run. */
export function closeDraftForReply(drafts: StreamDrafts, reply: TeamMessage): StreamDrafts {
  const left = closeDraftOfReply(drafts, reply);
  const isAnybodys = left === drafts && drafts.size > 0 && reply.senderType === 'agent' && reply.teamId;
  return isAnybodys ? new Map() : left;
}
