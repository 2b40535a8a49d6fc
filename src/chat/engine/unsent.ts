import { unsentTexts } from '../../core/session/unsentTexts';
import type { ComposerAttachment } from '../model/media';
import type { ConversationHost } from './engine';
import type { Conversation } from './openConversation';

/** What a user has written and the server may not have, by space. */
type Unsent = Pick<ConversationHost, 'unconfirmed' | 'outbox'> & {
  userId: string;
  /** What stands in the text boxes. */
  texts: ReturnType<typeof unsentTexts>;
  /** The files of messages that came back to a space that wasn't open. */
  files: Map<string, readonly ComposerAttachment[]>;
  /** Where a text returns to when its space is open, on whichever page. */
  open?: Conversation | undefined;
};

let kept: Unsent | undefined;

/** People leave the chat in the middle of a sentence: this outlives its page, until somebody else signs in. */
export function unsentOf(userId: string): Unsent {
  if (kept?.userId !== userId) {
    kept = {
      userId,
      texts: unsentTexts(userId),
      files: new Map(),
      unconfirmed: new Map(),
      outbox: new Map(),
    };
  }
  return kept;
}
