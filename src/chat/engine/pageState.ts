import type { Language } from '../../core/session/language';
import type { Raw } from '../model/readRecords';
import type { TeamGroup } from '../model/records';
import type { SpaceLiveFields } from '../model/spaces';
import type { Conversation } from './openConversation';

/** The dialogs of the page; there is never more than one. */
export type ChatDialog = {
  kind:
    | 'memory-plan'
    | 'top-up'
    | 'computer-plan'
    | 'regenerate-key'
    | 'switch-agent'
    | 'channel-language'
    | 'accounting-guide'
    | 'ledger-entry'
    | 'export-memory'
    | 'clear-chat'
    | 'delete-channel'
    | 'plugin-guide';
  /** What the dialog is about, where its kind doesn't say it all. */
  subject?: unknown;
};

export type SidePanel = 'members' | 'invite' | 'memory' | 'task';

/** What is open around the conversation. */
export type PageView = {
  switcherOpen: boolean;
  /** On narrow screens the sidebar is a drawer and the side panel a sheet. */
  sidebarOpen: boolean;
  panelOpen: boolean;
  sidePanel: SidePanel | undefined;
  /** The settings dialog: its category, and the part of it that is asked for. */
  settings: { category: string; focus?: string } | undefined;
  dialog: ChatDialog | undefined;
};

export type ChatPageState = PageView & {
  /** Of the list of spaces: it is on its way, it is here, or it could not be read. */
  phase: 'loading' | 'ready' | 'failed';
  spaces: readonly TeamGroup[];
  live: ReadonlyMap<string, SpaceLiveFields>;
  /** Unread messages of the spaces that are not open. */
  unread: ReadonlyMap<string, number>;
  conversation: Conversation | undefined;
  /** Of the open space, as the page has worked it out. */
  language: Language;
  /** The platform objects to what the user sent. */
  moderation: { notice: Raw; suspended: boolean } | undefined;
};

export const newPage: ChatPageState = {
  phase: 'loading',
  spaces: [],
  live: new Map(),
  unread: new Map(),
  conversation: undefined,
  language: 'en',
  moderation: undefined,
  switcherOpen: false,
  sidebarOpen: false,
  panelOpen: false,
  sidePanel: 'members',
  settings: undefined,
  dialog: undefined,
};
