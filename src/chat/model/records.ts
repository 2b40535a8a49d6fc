/**
 * The records of the chat as the program keeps them. Ids are texts everywhere; a field that the server left
 * out is absent, so that one copy of a record can be laid over another. `readRecords.ts` makes them.
 */

export type LastMessage = { content: string; createdAt: string };

/** A space: the private channel with the assistant, or a group. */
export type TeamGroup = {
  id: string;
  name: string;
  description: string;
  /** The signed-in user's role; "owner" unlocks the owner's panels. */
  role: string;
  ownerId: string;
  tier: string;
  tierStartDate?: string;
  subscriptionExpiresAt?: string;
  /** "private_agent" marks the user's channel with the assistant. */
  conversationMode: string;
  /** "managed_vm": the space runs on an AI computer. */
  runtimeKind: string;
  agentDisplayName: string;
  agentAvatar: string;
  agentOnline?: boolean;
  lastMessage: LastMessage | null;
  isPinned: boolean;
  notifyLevel: string;
  privateChannelStatus: string;
  /** "archived": the space was disbanded. */
  status: string;
  teamSource: string;
  taskId: string;
  hireSource: string;
  hireId: string;
  teamType: string;
  memberCount?: number;
  maxMembers?: number;
  createdAt?: string;
  /** When the platform disbands the space. */
  scheduledDismissAt?: string;
};

export type TeamMember = {
  id: string;
  memberType: 'human' | 'agent';
  role: string;
  nickname: string;
  userId: string;
  username: string;
  avatar: string;
  agentId: string;
  agentName: string;
  focusTopics: readonly string[];
};

/** Who belongs to a space: people first, then agents. */
export type TeamMembers = { list: readonly TeamMember[]; total: number };

export type MessageSender = {
  id: string;
  username: string;
  avatar: string;
  accountType: string;
  agentId: string;
  agentName: string;
};

export type MediaKind = 'image' | 'document' | 'audio' | 'video' | 'archive' | 'web';

export type MediaAttachment = {
  attachmentId: string;
  /** One of `MediaKind`; a kind that this program doesn't know is shown as a document. */
  kind: string;
  status?: string;
  fileName?: string;
  safeName?: string;
  mimeType?: string;
  sizeBytes?: number;
  transcript?: string;
  textContent?: string;
};

export type VoiceReply = {
  mode?: boolean;
  state?: 'pending' | 'ready' | 'failed';
  audioAttachmentId?: string;
  canShowText?: boolean;
};

/** One line of what the assistant is doing. */
export type ProgressMessage = {
  id: number;
  /** 64 lower-case hexadecimal digits; the same within a run means the same line. */
  messageKey: string;
  text: string;
  createdAt: string | null;
};

/** The assistant's run of one human message. */
export type PrivateEvent = {
  eventId: string;
  /** See `runs.ts`; absent means that the run has not started. */
  agentRunStatus?: string;
  statusText?: string | null;
  /** When the status last changed: the heartbeat of the run. */
  statusUpdatedAt?: string | null;
  startedAt?: string | null;
  finishedAt?: string | null;
  ackedAt?: string | null;
  error?: string | null;
  lastError?: string | null;
  hasAgentReply?: boolean;
  hasQuestions?: boolean;
  /** Each line once, by ascending id. */
  progressMessages?: readonly ProgressMessage[];
};

export type TeamMessage = {
  /** Empty when the server gave none; the `clientMessageId` on the sender's own copy. */
  id: string;
  /** The id of the sender's own copy that this message took the place of: the bubble keeps its identity. */
  localId?: string;
  /** The sender's own copy, shown until the server's arrives. */
  optimistic?: boolean;
  clientMessageId?: string;
  teamId: string;
  content: string;
  senderType: 'human' | 'agent' | 'system';
  senderId?: string;
  senderAgentsId?: string;
  senderName?: string;
  sender?: MessageSender;
  agentPersonaName?: string;
  createdAt: string;
  /** The single attachment of older messages. */
  attachmentUrl?: string;
  attachmentName?: string;
  attachmentType?: string;
  mediaAttachments?: readonly MediaAttachment[];
  privateEvent?: PrivateEvent;
  /** On an agent's reply: the run that it answers. */
  eventId?: string;
  connectorMessageId?: string;
  /** False on an agent's message that is not the last one of its run. */
  eventFinalized?: boolean;
  ttsState?: string;
  voiceReply?: VoiceReply;
  mentions?: readonly string[];
};

/** What may change in a message that is already shown. */
export type MessagePatch = Partial<TeamMessage>;

/** The reply of a run while it is being written. */
export type StreamDraft = {
  eventId: string;
  runId?: string;
  seq: number;
  text: string;
  done: boolean;
  doneAt?: number;
};

/** The signed-in user, as far as the chat's rules ask. */
export type ChatUser = {
  userId: string;
  /** Set for agent accounts only. */
  agentId: string;
  username: string;
  avatar: string;
};
