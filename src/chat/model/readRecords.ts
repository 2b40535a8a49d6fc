/*
 * Turns unknown data from the server into the chat's records, field by field. A reader gives
 * undefined for what it can't use, and `readAll` leaves such items out of a list. Within a record,
 * a missing value becomes either a default or undefined, and `present` then removes the undefined
 * fields so that the record can be laid over an older copy. `readMessage` builds on
 * `readMessagePatch` and on the readers of senders and runs; nothing here keeps state between
 * calls.
 */
import { idOf, isRecord, listOf, type Raw, textOf } from '../../core/records';
import { mergeProgressItems, normalizeProgressItem } from './progress';
import type {
  LastMessage,
  MediaAttachment,
  MessagePatch,
  MessageSender,
  PrivateEvent,
  ProgressMessage,
  TeamGroup,
  TeamMember,
  TeamMembers,
  TeamMessage,
  VoiceReply,
} from './records';

const flagOf = (value: unknown) => (typeof value === 'boolean' ? value : undefined);
/**
 * Takes numbers and numeric texts: "12" gives 12. A blank text is left unconverted, because
 * `Number('')` would make it 0; it then fails the type check and gives undefined, as NaN and
 * Infinity do.
 */
const numberOf = (value: unknown) => {
  const number = typeof value === 'string' && value.trim() ? Number(value) : value;
  return typeof number === 'number' && Number.isFinite(number) ? number : undefined;
};
/**
 * Null is a value of its own here: it survives `present` and so replaces an older text, while
 * undefined leaves the older text standing.
 */
const textOrNull = (value: unknown) => (value === null ? null : textOf(value));

/** The record without its undefined fields: laid over another one, it hides nothing there. */
function present<T extends object>(record: T): T {
  // An undefined field still counts in a spread and would overwrite the older value, so the key
  // itself has to go. This changes the object that was passed in; callers hand over a fresh one.
  for (const key of Object.keys(record) as (keyof T)[]) if (record[key] === undefined) delete record[key];
  return record;
}

function readAll<T>(value: unknown, read: (item: unknown) => T | undefined): T[] {
  // `flatMap` drops the empty list that stands in for undefined. An empty text or a 0 from `read`
  // stays, since `??` replaces only null and undefined.
  return listOf(value).flatMap((item) => read(item) ?? []);
}

function readLastMessage(raw: unknown): LastMessage | null {
  if (!isRecord(raw)) return null;
  return { content: textOf(raw.content) ?? '', createdAt: textOf(raw.created_at ?? raw.createdAt) ?? '' };
}

/** What an answer says of a space's plan, to be laid over what is known of the space. */
export const readPlan = (raw: Raw) =>
  present<Partial<TeamGroup>>({
    tier: textOf(raw.tier),
    tierStartDate: textOf(raw.tierStartDate),
    subscriptionExpiresAt: textOf(raw.subscriptionExpiresAt),
  });

export function readSpace(raw: unknown): TeamGroup | undefined {
  const id = isRecord(raw) && idOf(raw.id);
  if (!isRecord(raw) || !id) return undefined;
  // The empty `tier` must stand before `readPlan`, which has that field only if the server gave
  // one. Where two names are joined by `||`, an empty text under the first also leads to the
  // second; with `??` only null or a missing value does.
  return present({
    id,
    name: textOf(raw.name) ?? '',
    description: textOf(raw.description) ?? '',
    role: textOf(raw.role) ?? '',
    ownerId: idOf(raw.ownerId ?? raw.owner_id) ?? '',
    tier: '',
    ...readPlan(raw),
    conversationMode: textOf(raw.conversationMode) || textOf(raw.conversation_mode) || '',
    runtimeKind: textOf(raw.runtimeKind) ?? '',
    agentDisplayName: textOf(raw.agentDisplayName) ?? '',
    agentAvatar: textOf(raw.agentAvatar) ?? '',
    agentOnline: flagOf(raw.agentOnline),
    lastMessage: readLastMessage(raw.lastMessage),
    isPinned: raw.isPinned === true,
    notifyLevel: textOf(raw.notifyLevel) ?? 'all',
    privateChannelStatus: textOf(raw.privateChannelStatus) || textOf(raw.private_channel_status) || '',
    status: textOf(raw.status) ?? '',
    teamSource: textOf(raw.teamSource) ?? '',
    taskId: idOf(raw.taskId) ?? '',
    hireSource: textOf(raw.hireSource) ?? '',
    hireId: idOf(raw.hireId) ?? '',
    teamType: textOf(raw.teamType) ?? '',
    memberCount: numberOf(raw.memberCount),
    maxMembers: numberOf(raw.maxMembers),
    createdAt: textOf(raw.created_at ?? raw.createdAt),
    scheduledDismissAt: textOf(raw.scheduledDismissAt),
  });
}

export const readSpaces = (raw: unknown) => readAll(raw, readSpace);

/**
 * The type comes from the list that a member stands in, not from the record itself.
 */
const readMember =
  (memberType: TeamMember['memberType']) =>
  (raw: unknown): TeamMember | undefined => {
    if (!isRecord(raw)) return undefined;
    // The empty record lets the reads below fall back to their defaults when there is no user.
    const user: Raw = isRecord(raw.user) ? raw.user : {};
    // Unlike a space, a member without an id is kept, with an empty one.
    return {
      id: idOf(raw.id) ?? '',
      memberType,
      role: textOf(raw.role) ?? '',
      nickname: textOf(raw.nickname) ?? '',
      userId: idOf(raw.user_id ?? raw.userId ?? user.id) ?? '',
      username: textOf(user.username) ?? '',
      avatar: textOf(user.avatar) ?? '',
      agentId: idOf(raw.agentId ?? raw.agent_id) ?? '',
      agentName: textOf(raw.agentName) ?? '',
      focusTopics: readAll(raw.focusTopics, textOf),
    };
  };

export function readMembers(data: unknown): TeamMembers {
  const { humanMembers, agentMembers, total }: Raw = isRecord(data) ? data : {};
  // People come before agents, whatever the order in the data. `total` is the number the server
  // states, not the length of the list, and 0 if it states none.
  return {
    list: [...readAll(humanMembers, readMember('human')), ...readAll(agentMembers, readMember('agent'))],
    total: numberOf(total) ?? 0,
  };
}

export function readAttachment(raw: unknown): MediaAttachment | undefined {
  const attachmentId = isRecord(raw) && idOf(raw.attachmentId ?? raw.attachment_id);
  if (!isRecord(raw) || !attachmentId) return undefined;
  return present({
    attachmentId,
    kind: textOf(raw.kind ?? raw.mediaKind ?? raw.media_kind) ?? '',
    status: textOf(raw.status),
    fileName: textOf(raw.fileName) || textOf(raw.name),
    safeName: textOf(raw.safeName) || textOf(raw.safe_name),
    mimeType: textOf(raw.mimeType ?? raw.mime_type),
    sizeBytes: numberOf(raw.sizeBytes ?? raw.size_bytes),
    transcript: textOf(raw.transcript),
    textContent: textOf(raw.textContent ?? raw.text_content),
  });
}

export const readAttachments = (raw: unknown) => readAll(raw, readAttachment);

function readVoiceReply(raw: unknown): VoiceReply | undefined {
  if (!isRecord(raw)) return undefined;
  const { state } = raw;
  // A state other than these three is left out, while the rest of the reply is kept.
  return present({
    mode: flagOf(raw.mode),
    state: state === 'pending' || state === 'ready' || state === 'failed' ? state : undefined,
    audioAttachmentId: idOf(raw.audioAttachmentId),
    canShowText: flagOf(raw.canShowText),
  });
}

function readProgress(raw: unknown): readonly ProgressMessage[] | undefined {
  // Merging into an empty list removes repeated keys and sorts by id: ids 7, 3 and 9, where 9 has
  // the key of 7, become 3 and 7.
  const items = mergeProgressItems([], readAll(raw, normalizeProgressItem));
  // Without usable lines the field is absent, so this run, laid over a known one, doesn't empty
  // its lines.
  return items.length ? items : undefined;
}

/** Three fields have an older second name, which counts where the first one has no value. */
export function readPrivateEvent(raw: unknown): PrivateEvent | undefined {
  // The id must already be a text: a numeric one isn't converted, and the whole run is dropped.
  if (!isRecord(raw) || typeof raw.eventId !== 'string' || !raw.eventId) return undefined;
  // If the first name holds null and the second is missing, the result has to stay null. A plain
  // `??` between the two would give undefined, `present` would drop the field, and an old status
  // text would remain.
  const either = (first: string, second: string) =>
    textOrNull(raw[first] ?? (second in raw ? raw[second] : raw[first]));
  return present({
    eventId: raw.eventId,
    agentRunStatus: textOf(raw.agentRunStatus) || undefined,
    statusText: either('statusText', 'agentStatusText'),
    statusUpdatedAt: either('statusUpdatedAt', 'agentStatusUpdatedAt'),
    startedAt: either('startedAt', 'agentStartedAt'),
    finishedAt: textOrNull(raw.finishedAt),
    ackedAt: textOrNull(raw.ackedAt),
    error: textOrNull(raw.error),
    lastError: textOrNull(raw.lastError),
    hasAgentReply: flagOf(raw.hasAgentReply),
    hasQuestions: flagOf(raw.hasQuestions),
    progressMessages: readProgress(raw.progressMessages),
  });
}

function readSender(raw: unknown): MessageSender | undefined {
  // A record with no known field still gives a sender with empty texts, so `readMessage` turns to
  // `user` only where `sender` is no record.
  if (!isRecord(raw)) return undefined;
  return {
    id: idOf(raw.id) ?? '',
    username: textOf(raw.username) ?? '',
    avatar: textOf(raw.avatar) ?? '',
    accountType: textOf(raw.accountType) ?? '',
    agentId: idOf(raw.agentId) ?? '',
    agentName: textOf(raw.agentName) ?? '',
  };
}

/** The fields of a message that the server may change later, by themselves. */
export function readMessagePatch(raw: Raw): MessagePatch {
  // An empty list is kept and replaces the attachments known so far; anything that is no list
  // leaves them alone.
  const attachments = raw.mediaAttachments;
  return present<MessagePatch>({
    content: textOf(raw.content),
    ttsState: textOf(raw.ttsState),
    voiceReply: readVoiceReply(raw.voiceReply),
    mediaAttachments: Array.isArray(attachments) ? readAttachments(attachments) : undefined,
  });
}

export function readMessage(raw: unknown): TeamMessage | undefined {
  if (!isRecord(raw)) return undefined;
  const { senderType } = raw;
  // The patch goes first, so that the fields below win: a new message without content gets an
  // empty text, whereas a patch leaves content out. An unknown sender type counts as human, which
  // matters to `hasRun`.
  return present<TeamMessage>({
    ...readMessagePatch(raw),
    id: idOf(raw.id) ?? '',
    clientMessageId: idOf(raw.clientMessageId),
    teamId: idOf(raw.teamId ?? raw.team_id) ?? '',
    content: textOf(raw.content) ?? '',
    senderType: senderType === 'agent' || senderType === 'system' ? senderType : 'human',
    senderId: idOf(raw.senderId ?? raw.sender_id),
    senderAgentsId: idOf(raw.senderAgentsId ?? raw.senderAgentId),
    senderName: textOf(raw.senderName),
    sender: readSender(raw.sender) ?? readSender(raw.user),
    agentPersonaName: textOf(raw.agentPersonaName),
    createdAt: textOf(raw.created_at ?? raw.createdAt) ?? '',
    attachmentUrl: textOf(raw.attachmentUrl) || undefined,
    attachmentName: textOf(raw.attachmentName) || undefined,
    attachmentType: textOf(raw.attachmentType) || undefined,
    privateEvent: readPrivateEvent(raw.privateEvent),
    eventId: idOf(raw.eventId),
    connectorMessageId: textOf(raw.connectorMessageId),
    eventFinalized: flagOf(raw.eventFinalized),
    mentions: Array.isArray(raw.mentions) ? readAll(raw.mentions, idOf) : undefined,
  });
}

export const readMessages = (raw: unknown) => readAll(raw, readMessage);
