import { useState } from 'react';
import { once } from '../chat/model/lists';
import { useOpenChat } from '../chat/view/openChat';

type Conversation = ReturnType<typeof useOpenChat>['conversation'];

const draftsOf = once<Conversation, Map<string, unknown>>(() => new Map());

/**
 * What somebody writes about the open space, by the name of its place. It stays there for as long as the space is open,
 * whatever hides the place, until it is sent or given up: then it is forgotten.
 */
export function useDraft<T>(name: string, blank: T) {
  const drafts = draftsOf(useOpenChat().conversation);
  const latest = () => (drafts.has(name) ? (drafts.get(name) as T) : blank);
  const [draft, setDraft] = useState(latest);
  const write = (change: (written: T) => T) => {
    drafts.set(name, change(latest()));
    setDraft(latest);
  };
  const forget = () => {
    drafts.delete(name);
    setDraft(blank);
  };
  return [draft, write, forget] as const;
}
