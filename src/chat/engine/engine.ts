import type { StoreApi } from 'zustand/vanilla';
import type { Raw } from '../../core/records';
import type { Text } from '../../core/session/texts';
import type { ConversationChange, ConversationState } from '../model/conversationState';
import type { ComposerAttachment } from '../model/media';
import type { ChatUser, TeamMessage } from '../model/records';
import type { Api } from './api';
import type { Composer } from './composer';
import type { Connection } from './connection';
import type { Media } from './media';
import type { Sounds } from './sounds';

/** What the functions of the engine know of the conversation that they serve. */
export type Engine = {
  spaceId: string;
  isPrivate: boolean;
  user: ChatUser;
  api: Api;
  media: Media;
  sounds: Sounds;
  connection: Connection;
  store: StoreApi<ConversationState>;
  composer: Composer;
  dispatch: (change: ConversationChange) => void;
  host: ConversationHost;
  /** Ends reads and timers when the conversation closes. What is being written goes on. */
  signal: AbortSignal;
};

/** A message on its way to the server. */
export type Outgoing = {
  /** The copy that is shown until the server's arrives. */
  message: TeamMessage;
  /** Come back into the composer when the message doesn't get through. */
  files: readonly ComposerAttachment[];
  /** It was sent before, and nobody knows what became of it. */
  isRepeated: boolean;
};

/** A record for each space. The tab keeps them as it keeps what was typed, also over a reload. */
export type Kept<T> = {
  get: (spaceId: string) => T | undefined;
  set: (spaceId: string, record: T | undefined) => void;
};

/** What outlives the conversation: a message on its way, for one, needs it after the user has gone elsewhere. */
export type ConversationHost = {
  /** Of the conversation that this space has by then, if it is open. */
  engineOf: (spaceId: string) => Engine | undefined;
  /** Messages on their way, by space and in the order in which they go. */
  outbox: Map<string, readonly Outgoing[]>;
  /** Kept in the tab, so that no message is lost with a reload, which ends its request. */
  onTheirWay: Kept<readonly TeamMessage[]>;
  /** Puts what could not be sent back into the composer of its space, which tells the user. */
  giveBack: (
    spaceId: string,
    text: string,
    files: readonly ComposerAttachment[],
    isRefused?: boolean,
  ) => void;
  /** Puts a text into the box of a space; one that isn't open finds it there later. */
  returnText: (spaceId: string, text: string, where: 'before' | 'after') => void;
  /** Messages whose fate is unknown, by space: sent again unchanged, they keep their id. */
  unconfirmed: Kept<{ clientMessageId: string; content: string }>;
  /** The user may be no member of a space any more. */
  reloadSpaces: () => void;
  texts: () => Text;
  tell: (text: string) => void;
  ask: (question: string) => Promise<boolean>;
  moderate: (notice: Raw, suspended: boolean) => void;
};

/** Waits; the promise fails when the signal ends it. */
export function sleep(ms: number, signal: AbortSignal): Promise<void> {
  return new Promise((resolve, reject) => {
    signal.throwIfAborted();
    const end = () => {
      clearTimeout(timer);
      reject(signal.reason);
    };
    const timer = setTimeout(() => {
      signal.removeEventListener('abort', end);
      resolve();
    }, ms);
    signal.addEventListener('abort', end, { once: true });
  });
}
