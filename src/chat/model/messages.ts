import { changeLast, mapIfChanged } from './lists';
import type { ChatUser, MediaAttachment, MessagePatch, TeamMessage } from './records';
import { mergePrivateEvent } from './runs';

const FINAL_VOICE_REPLY_STATES: readonly unknown[] = ['ready', 'failed'];

/** The server's number of a message; 0 for the sender's own copy and for one without a number. */
export function serverIdOf(message: TeamMessage | undefined): number {
  const id = message?.optimistic ? 0 : Number(message?.id);
  return id > 0 && Number.isFinite(id) ? id : 0;
}

/** What tells a message from the others in its list. */
export const identityOf = ({ id, createdAt }: TeamMessage) => id || createdAt;

const placeOf = (message: TeamMessage) =>
  message.optimistic ? Number.POSITIVE_INFINITY : serverIdOf(message) || Number.MAX_VALUE;

/** By the server's numbers, then messages without one, then the sender's own copies. */
export function orderMessages(messages: readonly TeamMessage[]): readonly TeamMessage[] {
  const places = messages.map(placeOf);
  if (places.every((place, index) => index === 0 || (places[index - 1] ?? 0) <= place)) return messages;
  const indexes = places.map((_, index) => index);
  indexes.sort((a, b) => Math.sign((places[a] ?? 0) - (places[b] ?? 0)) || a - b);
  return indexes.flatMap((index) => messages[index] ?? []);
}

/**
 * Adds messages that arrived. One that is listed stays as it is, or is `updated`: the answer to a send knows
 * more than the copy that came by another way. The sender's own copy goes as soon as the server's is here.
 *
 * So a field that changes later doesn't reach a listed message from here. It comes by an event of its own, as voice
 * replies do: `message-patched` in `conversation.ts`. Where the connection was lost meanwhile, the message keeps its old
 * value, unless somebody reads it again as `engine/voiceReplies.ts` does.
 */
export function mergeMessages(
  messages: readonly TeamMessage[],
  incoming: readonly TeamMessage[],
  { update = false } = {},
): readonly TeamMessage[] {
  const arrived = new Map(incoming.map((message) => [identityOf(message), message]));
  const confirmed = new Set(incoming.flatMap((message) => message.clientMessageId ?? []));
  const ownCopies = new Map<string, string>();
  const listed = new Set<string>();
  const kept: TeamMessage[] = [];
  let changed = false;
  for (const message of messages) {
    const { clientMessageId } = message;
    if (message.optimistic && clientMessageId && confirmed.has(clientMessageId)) {
      ownCopies.set(clientMessageId, message.id);
      changed = true;
      continue;
    }
    const copy = arrived.get(identityOf(message));
    if (copy) listed.add(identityOf(message));
    if (copy && update) changed = true;
    kept.push(copy && update ? updated(message, copy) : message);
  }
  for (const message of incoming) {
    if (listed.has(identityOf(message))) continue;
    listed.add(identityOf(message));
    const localId = ownCopies.get(message.clientMessageId ?? '');
    kept.push(localId ? { ...message, localId } : message);
    changed = true;
  }
  return changed ? orderMessages(kept) : messages;
}

function updated(message: TeamMessage, copy: TeamMessage): TeamMessage {
  const mediaAttachments = copy.mediaAttachments?.length ? copy.mediaAttachments : message.mediaAttachments;
  const run = copy.privateEvent;
  // The run may have moved on while the answer was on its way.
  const privateEvent = run ? mergePrivateEvent(message.privateEvent, run) : message.privateEvent;
  return { ...message, ...copy, mediaAttachments, privateEvent };
}

/** Each attachment once, in the place of its first mention and with the fields of the later ones. */
function mergeAttachmentLists(
  first: readonly MediaAttachment[] = [],
  second: readonly MediaAttachment[] = [],
): MediaAttachment[] {
  const merged = new Map<string, MediaAttachment>();
  for (const item of [...first, ...second]) {
    merged.set(item.attachmentId, { ...merged.get(item.attachmentId), ...item });
  }
  return [...merged.values()];
}

/** A voice reply that is ready or has failed stays so, and its text is never emptied. */
export function mergeMessagePatch(message: TeamMessage, patch: MessagePatch): TeamMessage {
  const before = message.voiceReply?.state;
  const after = patch.voiceReply?.state;
  const merged = { ...message, ...patch };
  if (!before && !after) return merged;
  const isFinal = FINAL_VOICE_REPLY_STATES.includes(before);
  if (isFinal && after && after !== before) return message;
  if (isFinal) merged.voiceReply = { ...patch.voiceReply, ...message.voiceReply };
  if (message.mediaAttachments || patch.mediaAttachments) {
    merged.mediaAttachments = mergeAttachmentLists(message.mediaAttachments, patch.mediaAttachments);
  }
  merged.content ||= message.content;
  return merged;
}

export const changeMessage = (
  messages: readonly TeamMessage[],
  messageId: string,
  change: (message: TeamMessage) => TeamMessage,
) => changeLast(messages, (message) => message.id === messageId, change);

/** Voice replies whose audio is still being made. */
export const pendingVoiceReplyIds = (messages: readonly TeamMessage[]) =>
  messages
    .filter(({ voiceReply }) => voiceReply?.mode && voiceReply.state === 'pending')
    .map((message) => message.id);

/** Takes over the voice replies that the server has finished since. */
export function applyVoiceReplyStates(messages: readonly TeamMessage[], fetched: readonly TeamMessage[]) {
  const finished = new Map(
    fetched.flatMap((copy) =>
      FINAL_VOICE_REPLY_STATES.includes(copy.voiceReply?.state) ? [[copy.id, copy]] : [],
    ),
  );
  const pending = new Set(pendingVoiceReplyIds(messages));
  return mapIfChanged(messages, (message) => {
    const copy = pending.has(message.id) && finished.get(message.id);
    return copy ? mergeMessagePatch(message, copy) : message;
  });
}

/** A recalled message stays in its place as a notice. Its sender can still stop what the assistant does about it. */
export const recalled = (message: TeamMessage): TeamMessage => ({
  ...message,
  senderType: 'system',
  content: 'This message was recalled',
  senderAgentsId: undefined,
});

/** Nobody but the user has lost it, and only its words: the assistant still works on it. */
export const isHidden = (message?: TeamMessage) => message?.senderType === 'system' && !message.content;

export function isOwnMessage({ senderType, senderId, senderAgentsId }: TeamMessage, user: ChatUser): boolean {
  if (senderType === 'human') return !!senderId && senderId === user.userId;
  return senderType === 'agent' && !!senderAgentsId && senderAgentsId === user.agentId;
}

const RECALL_LIMIT_MS = 5 * 60_000;

export const canRecall = (message: TeamMessage, user: ChatUser, now: number) =>
  isOwnMessage(message, user) && now - Date.parse(message.createdAt) < RECALL_LIMIT_MS;

/** A message's files without the sound of its voice reply. */
export const attachmentsWithoutVoiceAudio = ({ mediaAttachments = [], voiceReply }: TeamMessage) =>
  mediaAttachments.filter(({ attachmentId }) => attachmentId !== voiceReply?.audioAttachmentId);

/** A voice reply of which nobody knows how far it is has nothing to show but its other files. */
export const hasNothingToShow = (message: TeamMessage) =>
  !!message.voiceReply?.mode &&
  !message.voiceReply.state &&
  attachmentsWithoutVoiceAudio(message).length === 0;
