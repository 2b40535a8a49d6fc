import type { Person, Space, Store } from '../store.ts';
import { seedHistory } from './chatHistory.ts';
import type { ChatMessage, NewMessage } from './chatMessages.ts';

/** The messages of all spaces and who has read them. A space's history is written when somebody first asks for it. */
export function createChatStore(store: Store, now: () => number) {
  const histories = new Map<number, ChatMessage[]>();
  const hidden = new Map<number, Set<number>>();
  const lastRead = new Map<string, number>();
  const readKey = (person: Person, space: Space) => `${person.id}:${space.id}`;
  // Ids go on after a restart of the stand-in: pages that are open ask for what is newer.
  let lastId = Math.floor(now() / 1000);

  const messagesOf = (space: Space) => {
    const known = histories.get(space.id);
    if (known) return known;
    const firstId = space.id * 10_000;
    const messages = seedHistory(space, store.people, now()).map((message, index) => ({
      ...message,
      id: firstId + index,
      teamId: space.id,
    }));
    histories.set(space.id, messages);
    return messages;
  };

  const visibleTo = (person: Person, space: Space) => {
    const gone = hidden.get(person.id);
    const messages = messagesOf(space);
    return gone ? messages.filter((message) => !gone.has(message.id)) : messages;
  };

  const isBy = (person: Person, message: ChatMessage) =>
    message.senderId === person.id || (!!person.agentId && message.senderAgentsId === person.agentId);

  return {
    messagesOf,
    visibleTo,
    isBy,

    add(space: Space, message: NewMessage): ChatMessage {
      lastId += 1;
      const stored = { ...message, id: lastId, teamId: space.id };
      messagesOf(space).push(stored);
      return stored;
    },

    hide(person: Person, message: ChatMessage) {
      const gone = hidden.get(person.id) ?? new Set();
      hidden.set(person.id, gone.add(message.id));
    },

    clear: (space: Space) => void messagesOf(space).splice(0),

    markRead(person: Person, space: Space) {
      lastRead.set(readKey(person, space), messagesOf(space).at(-1)?.id ?? 0);
    },

    /** Of a space that was never opened, the newest messages of today count. */
    unreadCount(person: Person, space: Space) {
      const messages = visibleTo(person, space);
      const until = lastRead.get(readKey(person, space));
      const today = new Date(now() - 12 * 3_600_000).toISOString();
      const isUnread = (message: ChatMessage) =>
        until === undefined ? message.created_at > today : message.id > until;
      let count = 0;
      for (let index = messages.length - 1; index >= 0; index -= 1) {
        const message = messages[index];
        if (!message || !isUnread(message)) break;
        if (!isBy(person, message)) count += 1;
      }
      return count;
    },
  };
}
