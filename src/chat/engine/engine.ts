import type { StoreApi } from 'zustand/vanilla';
import type { Raw } from '../../core/records';
import type { Text } from '../../core/session/texts';
import type { ConversationChange, ConversationState } from '../model/conversationState';
import type { ChatUser } from '../model/records';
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

/** What outlives the conversation: a message on its way, for one, needs it after the user has gone elsewhere. */
export type ConversationHost = {
  /** Of the conversation that this space has by then, if it is open. */
  engineOf: (spaceId: string) => Engine | undefined;
  texts: () => Text;
  tell: (text: string) => void;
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
