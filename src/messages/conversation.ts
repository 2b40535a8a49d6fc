/*
 * Marks conversations as read and sends or deletes messages, then brings the cached conversation
 * in line with what the server has done. Callers see the failures of sending and deleting, but not
 * those of marking.
 */
import { newest } from '../core/api/newest';
import { apply, readNow, reload } from '../core/api/queries';
import { messageAPI } from '../core/api/services';
import { isRecord, withoutNulls, withoutRepeats } from '../core/records';
import { pageText } from '../core/session/texts';
import {
  allThreadsKey,
  type Conversation,
  conversationKey,
  conversationQuery,
  type DirectMessage,
  type Id,
} from './threads';

/** Nobody waits for it, and a failure keeps nobody out. Whoever is back at the list by then sees it there. */
export const markAsRead = (threadId: Id) =>
  messageAPI.markThreadAsRead(threadId).then(
    () => reload(allThreadsKey),
    () => {},
  );

export async function sendMessage(threadId: Id, content: string, replyToId?: Id) {
  const key = conversationKey(threadId);
  const wish = {
    name: pageText('your message', '你的消息'),
    newest: newest(
      async () => (await readNow(conversationQuery(threadId))).messages,
      (message) => [message.content],
    ),
    of: threadId,
  };
  const { data: sent } = await messageAPI.sendMessage<DirectMessage>(
    threadId,
    content,
    [],
    [],
    replyToId ?? null,
    wish,
  );
  // Without a message in the answer there is nothing to append, so the conversation is fetched
  // again, which the sender doesn't wait for.
  if (!isRecord(sent)) return void reload(key);
  // An entry that isn't cached stays that way, as one message alone would pass for the whole
  // conversation.
  await apply<Conversation>(
    key,
    (conversation) =>
      // Whoever left and came back meanwhile may have read it already.
      conversation && {
        ...conversation,
        messages: withoutRepeats([...conversation.messages, withoutNulls(sent)]),
      },
  );
}

export async function deleteMessage(threadId: Id, id: Id) {
  await messageAPI.deleteMessage(id);
  // Runs only after the server has deleted the message; if that throws, it stays in view.
  await apply<Conversation>(
    conversationKey(threadId),
    (conversation) =>
      conversation && {
        ...conversation,
        messages: conversation.messages.filter((message) => message.id !== id),
      },
  );
}
