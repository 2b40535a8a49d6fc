import { unsentTexts } from '../../core/session/unsentTexts';
import type { Left } from './composer';
import type { ConversationHost, Kept } from './engine';
import type { Conversation } from './openConversation';

/** What a user has written and the server may not have, by space. */
type Unsent = Pick<ConversationHost, 'outbox' | 'onTheirWay' | 'unconfirmed'> & {
  userId: string;
  /** What stands in the text boxes. */
  texts: Texts;
  /** The files that wait beside these texts. */
  files: Map<string, Omit<Left, 'text'>>;
  /** Where a text returns to when its space is open, on whichever page. */
  open?: Conversation | undefined;
};

type Texts = ReturnType<typeof unsentTexts>;

let kept: Unsent | undefined;

/** People leave the chat in the middle of a sentence: this outlives its page, until somebody else signs in. */
export function unsentOf(userId: string): Unsent {
  if (kept?.userId !== userId) kept = createUnsent(userId);
  return kept;
}

export function createUnsent(userId: string): Unsent {
  const texts = unsentTexts(userId);
  return {
    userId,
    texts,
    files: new Map(),
    outbox: new Map(),
    onTheirWay: keptAmong(texts, 'on their way'),
    unconfirmed: keptAmong(texts, 'unconfirmed'),
  };
}

function keptAmong<T>(texts: Texts, kind: string): Kept<T> {
  const placeOf = (spaceId: string) => `${spaceId} ${kind}`;
  return {
    get: (spaceId) => JSON.parse(texts.get(placeOf(spaceId)) || 'null') ?? undefined,
    set: (spaceId, record) => texts.set(placeOf(spaceId), record ? JSON.stringify(record) : ''),
  };
}
