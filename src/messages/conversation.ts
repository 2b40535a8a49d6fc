import { unlessAdded } from '../core/api/lostAnswers';
import { apply, changeRecord, queryClient, reload, unlessDone } from '../core/api/queries';
import { messageAPI } from '../core/api/services';
import { isRecord, withoutNulls } from '../core/records';
import {
  allThreadsKey,
  type Conversation,
  conversationKey,
  conversationQuery,
  type DirectMessage,
  type Id,
} from './threads';

const writtenToKey = ['conversation that was written to'];

/** Nobody waits for it, and a failure keeps nobody out. Whoever is back at the list by then sees it there. */
export const markAsRead = (threadId: Id) =>
  messageAPI.markThreadAsRead(threadId).then(
    () => reload(allThreadsKey),
    () => {},
  );

/** Sends a text. Where the answer got lost, the conversation tells whether the message has arrived. */
export async function sendMessage(threadId: Id, content: string, ownId: string, replyToId?: Id) {
  const key = conversationKey(threadId);
  const before = queryClient.getQueryData<Conversation>(key);
  const known = new Set(before?.messages.map(({ id }) => id));
  await changeRecord<DirectMessage, Conversation>(
    key,
    messageAPI.sendMessage(threadId, content, [], [], replyToId),
    (sent, conversation) =>
      conversation && isRecord(sent)
        ? { ...conversation, messages: [...conversation.messages, withoutNulls(sent)] }
        : undefined,
    (conversation) =>
      before !== undefined &&
      !!conversation?.messages.some(
        (message) =>
          !known.has(message.id) && message.content === content && String(message.senderId) === ownId,
      ),
  );
}

/** Writes to somebody whose conversation isn't on screen: it is asked whether a text without an answer has arrived. */
export const writeMessage = (threadId: Id, content: string, ownId: string) =>
  unlessAdded<unknown, DirectMessage>(() => messageAPI.sendMessage(threadId, content), {
    list: {
      queryKey: writtenToKey,
      queryFn: async () => (await conversationQuery(threadId).queryFn()).messages,
    },
    body: { threadId, content },
    isIt: (message) => message.content?.trim() === content.trim() && String(message.senderId) === ownId,
  });

export async function deleteMessage(threadId: Id, id: Id) {
  const key = conversationKey(threadId);
  const stays = (message: DirectMessage) => message.id !== id;
  await unlessDone(
    messageAPI.deleteMessage(id),
    key,
    (conversation: Conversation | undefined) => conversation?.messages.every(stays) ?? false,
  );
  await apply<Conversation>(
    key,
    (conversation) => conversation && { ...conversation, messages: conversation.messages.filter(stays) },
  );
}
