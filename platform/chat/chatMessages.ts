export interface ChatAttachment {
  attachmentId: string;
  kind: string;
  [field: string]: unknown;
}

interface ProgressLine {
  id: number;
  messageKey: string;
  text: string;
  createdAt: string;
}

/** What the assistant does for one message. */
export interface Run {
  eventId: string;
  agentRunStatus: string;
  statusText: string | null;
  statusUpdatedAt: string;
  startedAt: string | null;
  finishedAt: string | null;
  error: string | null;
  hasAgentReply: boolean;
  hasQuestions: boolean;
  progressMessages: ProgressLine[];
}

export interface ChatMessage {
  id: number;
  teamId: number;
  content: string;
  senderType: 'human' | 'agent' | 'system';
  senderId: number | null;
  senderAgentsId: string | null;
  senderName: string;
  created_at: string;
  clientMessageId?: string;
  mediaAttachments?: ChatAttachment[] | null;
  /** The assistant speaks; its audio is one of the attachments. */
  voiceReply?: {
    mode: true;
    state: 'pending' | 'ready';
    audioAttachmentId: string | null;
    canShowText: boolean;
  };
  ttsState?: string;
  privateEvent?: Run;
  eventId?: string;
  connectorMessageId?: string;
  mentions?: (number | string)[];
  sender?: Record<string, unknown>;
  agentPersonaName?: string;
  /** False on a message of the assistant that is not the last one of its run. */
  eventFinalized?: boolean;
}

export type NewMessage = Omit<ChatMessage, 'id' | 'teamId'>;
