/*
 * Describes conversations and their messages, and loads both through React Query. Answers pass
 * through the same steps, which read the list, strip nulls and drop entries without an id, so that
 * screens can rely on ids. The keys are exported for code that reloads or changes the cached data.
 */
import { useQuery } from '@tanstack/react-query';
import { messageAPI } from '../core/api/services';
import { hasId, isRecord, readList, withoutNulls } from '../core/records';

/**
 * The same id may come as a number or as text, so comparisons and keys turn it into a string
 * first.
 */
export type Id = string | number;

export interface Participant {
  id: Id;
  username?: string;
  avatar?: string;
}

/** A conversation between two people, about a task or personal. */
export interface MessageThread {
  id: Id;
  type?: 'task' | 'social';
  userId1?: Id;
  userId2?: Id;
  user1?: Participant;
  user2?: Participant;
  task?: { id: Id; title?: string };
  lastMessagePreview?: string;
  lastMessageAt?: string;
  updatedAt?: string;
  unreadCount?: number;
}

/** The one of the two who isn't the user. */
export const otherParty = ({ userId1, user1, user2 }: MessageThread, ownId: string) =>
  String(userId1 ?? user1?.id) === ownId ? user2 : user1;

export const allThreadsKey = ['message-threads'];
/**
 * Extends `allThreadsKey`, so reloading that prefix reaches each list: `threadsKey('task')` is
 * `['message-threads', 'task']`, and without a type the second part is empty.
 */
export const threadsKey = (type = '') => [...allThreadsKey, type];

/** The user's conversations: all of them, or those of one type. */
export const useThreads = (type?: string, refetchInterval: number | false = false) =>
  useQuery({
    queryKey: threadsKey(type),
    refetchInterval,
    queryFn: async () => {
      const { data } = await messageAPI.getThreads(type || undefined);
      return withoutNulls(readList<MessageThread>(data)).filter(hasId);
    },
  });

export interface DirectMessage {
  id: Id;
  senderId?: Id;
  /**
   * Carries no id; that stands in `senderId`.
   */
  sender?: Omit<Participant, 'id'>;
  content?: string;
  type?: 'text' | 'image' | 'file';
  images?: string[];
  files?: { url?: string; name?: string }[];
  /** What the message answers, as it was then. */
  replyToSnapshot?: { senderId?: Id; content?: string };
  createdAt?: string;
  thread?: MessageThread;
}

export interface Conversation {
  thread: MessageThread | undefined;
  messages: DirectMessage[];
}

/**
 * Thread 5 and thread '5' share one entry. The first word differs from that of the lists, so
 * reloading them leaves open conversations alone.
 */
export const conversationKey = (threadId: Id) => ['message-thread', String(threadId)];

/**
 * Plain options and no hook, so they can also be used outside a component.
 */
export const conversationQuery = (threadId: Id) => ({
  queryKey: conversationKey(threadId),
  queryFn: async (): Promise<Conversation> => {
    const { data, thread } = await messageAPI.getThreadMessages(threadId);
    // Filtered first, because the first message left lends its thread when the answer has none.
    // With no messages either, the thread is undefined.
    const messages = withoutNulls(readList<DirectMessage>(data)).filter(hasId);
    return {
      messages,
      thread: isRecord(thread) ? withoutNulls(thread as object as MessageThread) : messages[0]?.thread,
    };
  },
});
