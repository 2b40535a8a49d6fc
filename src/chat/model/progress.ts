import { changeLast } from './lists';
import type { PrivateEvent, ProgressMessage, TeamMessage } from './records';

/** A finished run with more lines than this shows them folded into one. */
export const PROGRESS_COLLAPSE_THRESHOLD = 5;
/** Of the runs that wait for their message, and of the lines of each. */
const PROGRESS_BUFFER_LIMIT = 50;
const TEXT_LIMIT_BYTES = 2000;

/** The lines of runs whose message is not in the list yet, by event id. */
export type ProgressBuffer = ReadonlyMap<string, readonly ProgressMessage[]>;

export function normalizeProgressItem(raw: unknown): ProgressMessage | undefined {
  if (typeof raw !== 'object' || raw === null) return undefined;
  const { id: rawId, messageKey, text, createdAt } = raw as Record<string, unknown>;
  const id = typeof rawId === 'number' || typeof rawId === 'string' ? Number(rawId) : 0;
  if (!Number.isInteger(id) || id <= 0) return undefined;
  if (typeof messageKey !== 'string' || !/^[0-9a-f]{64}$/.test(messageKey)) return undefined;
  if (typeof text !== 'string' || !text || new TextEncoder().encode(text).length > TEXT_LIMIT_BYTES)
    return undefined;
  return { id, messageKey, text, createdAt: typeof createdAt === 'string' ? createdAt : null };
}

/** Lines only accumulate: one that is held already wins over a later one with the same key. */
export function mergeProgressItems(
  held: readonly ProgressMessage[] = [],
  incoming: readonly ProgressMessage[] = [],
): readonly ProgressMessage[] {
  const keys = new Set(held.map((item) => item.messageKey));
  const fresh = incoming.filter((item) => !keys.has(item.messageKey) && keys.add(item.messageKey));
  return fresh.length ? [...held, ...fresh].sort((a, b) => a.id - b.id) : held;
}

/** The assistant works on what a person has said, also when it was taken back since. */
export const hasRun = (message: TeamMessage): message is TeamMessage & { privateEvent: PrivateEvent } =>
  message.senderType !== 'agent' && !!message.privateEvent;

export function addProgressToMessages(
  messages: readonly TeamMessage[],
  eventId: string,
  items: readonly ProgressMessage[],
): readonly TeamMessage[] {
  const isAsked = (message: TeamMessage) => hasRun(message) && message.privateEvent.eventId === eventId;
  return changeLast(messages, isAsked, (message) => {
    const run = message.privateEvent;
    const progressMessages = mergeProgressItems(run?.progressMessages, items);
    if (!run || progressMessages === run.progressMessages || !progressMessages.length) return message;
    return { ...message, privateEvent: { ...run, progressMessages } };
  });
}

export function bufferProgress(
  buffer: ProgressBuffer,
  eventId: string,
  item: ProgressMessage,
): ProgressBuffer {
  const held = buffer.get(eventId) ?? [];
  if (held.length >= PROGRESS_BUFFER_LIMIT || held.some((other) => other.messageKey === item.messageKey))
    return buffer;
  const grown = new Map(buffer).set(eventId, [...held, item]);
  const [oldest = ''] = grown.keys();
  if (grown.size > PROGRESS_BUFFER_LIMIT) grown.delete(oldest);
  return grown;
}

/** Gives waiting lines to the messages that have arrived since. */
export function replayBufferedProgress(
  messages: readonly TeamMessage[],
  buffer: ProgressBuffer,
): { messages: readonly TeamMessage[]; buffer: ProgressBuffer } {
  if (!buffer.size) return { messages, buffer };
  const arrived = new Set<string>();
  for (const message of messages) {
    if (hasRun(message) && buffer.has(message.privateEvent.eventId))
      arrived.add(message.privateEvent.eventId);
  }
  if (!arrived.size) return { messages, buffer };
  const left = new Map(buffer);
  let list = messages;
  for (const eventId of arrived) {
    list = addProgressToMessages(list, eventId, buffer.get(eventId) ?? []);
    left.delete(eventId);
  }
  return { messages: list, buffer: left };
}
