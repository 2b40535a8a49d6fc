import type { Raw } from '../../core/records';
import type { StreamDrafts } from './drafts';
import type { ProgressBuffer } from './progress';
import type { MediaAttachment, MessagePatch, PrivateEvent, ProgressMessage, TeamMessage } from './records';

/** What was known when the connection dropped. */
export type DisconnectCheckpoint = {
  /** The highest server id in the list, 0 for an empty one. */
  newestId: number;
  /** The ids of messages whose run was open. */
  openRuns: readonly string[];
};

/** Everything that belongs to one open space. It is made for that space and thrown away with it. */
export type ConversationState = {
  readonly spaceId: string;
  /** Of the first batch: it is on its way, it is here, or it could not be read. */
  phase: 'loading' | 'ready' | 'failed';
  messages: readonly TeamMessage[];
  /** The ends of what was fetched, 0 for none. Only fetched batches move them. */
  oldestId: number;
  newestId: number;
  hasOlder: boolean;
  loadingOlder: boolean;
  drafts: StreamDrafts;
  /** Progress of runs whose message isn't in the list yet. */
  progressBuffer: ProgressBuffer;
  checkpoint?: DisconnectCheckpoint;
  /** The last message that went out from the text box: the reader goes to it. */
  writtenId?: string;
  /** The run that was asked to stop. */
  stoppingRun?: string;
};

/** Whatever happens names its space: an event for another space changes nothing. */
export type ConversationEvent = { spaceId: string } & ConversationChange;

export type ConversationChange =
  | { type: 'latest-loaded'; messages: readonly TeamMessage[] }
  | { type: 'latest-failed' }
  | { type: 'older-requested' }
  | { type: 'older-loaded'; messages: readonly TeamMessage[] }
  | { type: 'older-failed' }
  | { type: 'newer-loaded'; messages: readonly TeamMessage[] }
  | { type: 'message-arrived'; message: TeamMessage }
  | { type: 'message-patched'; messageId: string; patch: MessagePatch }
  | {
      type: 'attachments-arrived';
      messageId: string;
      attachments: readonly MediaAttachment[];
      patch: MessagePatch;
    }
  | { type: 'voice-replies-read'; messages: readonly TeamMessage[] }
  | { type: 'run-progress'; eventId: string; item: ProgressMessage }
  | { type: 'run-status'; run: PrivateEvent }
  | { type: 'run-read'; messageId: string; run: PrivateEvent }
  | { type: 'draft'; payload: Raw; now: number }
  | { type: 'drafts-aged'; now: number }
  | { type: 'stop-requested'; eventId: string }
  | { type: 'stop-failed'; eventId: string }
  | { type: 'disconnected' }
  | { type: 'caught-up'; messages: readonly TeamMessage[]; newestId: number }
  | { type: 'checkpoint-left'; checkpoint: DisconnectCheckpoint | undefined }
  | { type: 'send-started'; message: TeamMessage; isWritten: boolean }
  | { type: 'send-answered'; message: TeamMessage | undefined }
  | { type: 'send-failed'; messageIds: readonly string[] }
  | { type: 'recalled'; messageId: string }
  | { type: 'hidden'; messageId: string }
  | { type: 'gone'; messageId: string }
  | { type: 'cleared' };
