import type { Raw } from '../../core/records';
import type { Language } from '../../core/session/texts';
import type { ChatDialog, SidePanel } from '../model/pageNames';
import type { TeamGroup } from '../model/records';
import type { SpaceLiveFields } from '../model/spaces';
import type { Conversation } from './openConversation';

/** The settings dialog: its category, and the part of it that is asked for. */
type SettingsPlace = { category: string; focus?: string };

/** A new key of the channel, which the server tells only once. */
export type ChannelKeyIssue = { channelToken: string; tokenGeneration?: number; tokenPrefix?: string };

/** What is open around the conversation. */
export type PageView = {
  switcherOpen: boolean;
  /** On narrow screens the sidebar is a drawer. */
  sidebarOpen: boolean;
  /** Where the side panel has no room beside the conversation, it lies over it. */
  panelOpen: boolean;
  sidePanel: SidePanel | undefined;
  settings: SettingsPlace | undefined;
  dialog: ChatDialog | undefined;
  /** Shown until the reader turns to something else. */
  issuedKey: ChannelKeyIssue | undefined;
};

/** What closes with the open space. */
export const nothingOpen = {
  switcherOpen: false,
  sidebarOpen: false,
  panelOpen: false,
  settings: undefined,
  dialog: undefined,
  issuedKey: undefined,
} satisfies Partial<PageView>;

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
  sidePanel: 'members',
  ...nothingOpen,
};
