// No address leads here yet.

import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { isFromPlatform, reason } from '../core/api/errors';
import { reload } from '../core/api/queries';
import { messageAPI } from '../core/api/services';
import { useSession } from '../core/session/session';
import { userIdOf } from '../core/session/user';
import { Avatar } from '../core/ui/controls/Avatar';
import { drawEach } from '../core/ui/controls/Boundary';
import { Button } from '../core/ui/controls/Button';
import { Badge, Card } from '../core/ui/controls/Card';
import { EmptyState } from '../core/ui/controls/EmptyState';
import { Textarea } from '../core/ui/controls/fields';
import { submitOnSendKey } from '../core/ui/controls/inputMethod';
import { mergeClasses } from '../core/ui/controls/mergeClasses';
import { PageMain } from '../core/ui/controls/PageMain';
import { useAction } from '../core/ui/controls/useAction';
import { notify } from '../core/ui/dialogs/notify';
import { LoadingLine } from '../core/ui/loading/LoadingLine';
import { formatDateTime } from '../core/ui/texts/dates';
import { sendMessage } from './conversation';
import {
  allThreadsKey,
  conversationKey,
  conversationQuery,
  type Id,
  type MessageThread,
  otherParty,
  type Participant,
  useThreads,
} from './threads';

/**
 * Milliseconds between two fetches of the unread count, of the open conversation and, while none
 * is open, of the list.
 */
const refreshMs = 5000;
/**
 * Shared by the query and by open, which reloads the count under it.
 */
const unreadKey = ['unread-messages'];
/**
 * An empty name counts as missing too, which ?? would let through.
 */
const nameOf = (user: Participant | undefined) => user?.username || 'Unknown User';

/** The user's conversations beside the one that is open, kept up to date. The page speaks English only. */
export function Messages() {
  const ownId = useSession(({ user }) => userIdOf(user));
  // Only the id is kept. The thread itself is looked up in the fetched list, so there is no second
  // copy that could grow stale.
  const [openId, setOpenId] = useState<Id>();
  // The second argument is 5000 while nothing is open and false afterwards. From then on
  // OpenThread fetches its own messages, and sending one reloads the list.
  const { data: threads } = useThreads('', openId === undefined && refreshMs);
  // Until the first answer the count is 0, which keeps the badge away.
  const { data: unread = 0 } = useQuery({
    queryKey: unreadKey,
    refetchInterval: refreshMs,
    // A query function must not return undefined, so an answer without a count becomes 0.
    queryFn: async () => (await messageAPI.getUnreadCount()).data?.count ?? 0,
  });
  // Undefined while the list is loading, while nothing is chosen, or once the thread has left the
  // list; the placeholder then takes the place of the conversation. The list compares its entries
  // with this very object to find the pressed one, which works because both come from the same
  // array.
  const thread = threads?.find(({ id }) => id === openId);

  // Opens the conversation first and marks it afterwards, so a slow or failed request doesn't hold
  // it back. On success only the unread count is reloaded; a failure is swallowed, and the count
  // stays as the next refresh finds it.
  function open({ id }: MessageThread) {
    setOpenId(id);
    messageAPI.markThreadAsRead(id).then(
      () => reload(unreadKey),
      () => {},
    );
  }

  return (
    <PageMain lang="en" className="flex flex-col gap-5">
      <header className="flex flex-wrap items-end justify-between gap-3">
        <div>
          <h1>Messages</h1>
          <p className="text-kv-body">Collaborate with task partners</p>
        </div>
        {unread > 0 && <Badge tone="error">{unread} unread messages</Badge>}
      </header>
      <div className="grid gap-4 md:grid-cols-[20rem_minmax(0,1fr)]">
        <Card as="section" className="p-3 sm:p-3">
          <h2 className="p-2">Conversation</h2>
          {threads?.length === 0 && (
            <EmptyState
              sign="💬"
              title="No conversations yet"
              description="Apply for a task to start chatting"
            />
          )}
          {drawEach(threads, (one) => (
            <ThreadButton
              key={one.id}
              thread={one}
              other={otherParty(one, ownId)}
              isOpen={one === thread}
              onOpen={() => open(one)}
            />
          ))}
        </Card>
        <Card as="section" className="flex h-[70dvh] flex-col">
          {thread ? (
            <OpenThread key={thread.id} thread={thread} ownId={ownId} />
          ) : (
            <EmptyState
              sign="💬"
              title="Select a conversation"
              description="Click a conversation on the left to start chatting"
              className="my-auto"
            />
          )}
        </Card>
      </div>
    </PageMain>
  );
}

interface ThreadButtonProps {
  thread: MessageThread;
  /**
   * Undefined if otherParty finds nobody; the button then shows "Unknown User" and a "?" for the
   * picture.
   */
  other: Participant | undefined;
  isOpen: boolean;
  onOpen: () => void;
}

/**
 * aria-pressed tells assistive technology which conversation is open and also drives the
 * highlight, so the two can't drift apart. The second line takes the first text that isn't empty:
 * the last message, else the title of the task, else "No messages yet".
 */
const ThreadButton = ({ thread, other, isOpen, onOpen }: ThreadButtonProps) => (
  <button
    type="button"
    aria-pressed={isOpen}
    onClick={onOpen}
    className="flex w-full items-center gap-3 rounded-2xl p-2 text-left hover:bg-kv-soft aria-pressed:bg-kv-chip"
  >
    <Avatar name={other?.username || '?'} picture={other?.avatar} size={40} />
    <span className="min-w-0 flex-1">
      <span className="block truncate font-medium">{nameOf(other)}</span>
      <span className="block truncate text-sm text-kv-body">
        {thread.lastMessagePreview || thread.task?.title || 'No messages yet'}
      </span>
      <span className="block text-xs text-kv-muted">{formatDateTime(thread.lastMessageAt, 'en')}</span>
    </span>
  </button>
);

/**
 * The parent keys this by thread id, so another conversation starts with a fresh component. ownId
 * is a string while a sender's id may not be, hence the conversion before comparing: a senderId of
 * 7 matches an ownId of "7" and puts the message on the right. The reversed flex column keeps the
 * scroll position at the end, where the last messages are.
 */
function OpenThread({ thread, ownId }: { thread: MessageThread; ownId: string }) {
  // Reads the same cache entry that sendMessage writes to, so a sent message turns up here without
  // a fetch of its own. The data stays in place during a refresh, so the loading line is seen only
  // before the first answer.
  const { data } = useQuery({ ...conversationQuery(thread.id), refetchInterval: refreshMs });
  // The draft lives and dies with this component: opening another conversation drops it.
  const [text, setText] = useState('');
  const other = otherParty(thread, ownId);
  // The text is trimmed for sending only. The field keeps what was typed until done clears it, so
  // after a failure it can be sent again.
  const send = useAction(() => sendMessage(thread.id, text.trim()), {
    // An error that came from the platform and one on the way there get different fallback texts.
    failure: (error) => reason(error, isFromPlatform(error) ? 'Send failed' : 'Network error, please retry'),
    report: notify,
    reloads: [conversationKey(thread.id), allThreadsKey],
    done: () => setText(''),
  });
  // Blanks alone count as empty: "  " is trimmed to nothing, which disables the button.
  const isEmpty = text.trim() === '';
  return (
    <>
      <header className="flex items-center gap-3 border-b border-kv-line pb-4">
        <Avatar name={other?.username || '?'} picture={other?.avatar} size={40} />
        <div className="min-w-0">
          <h2 className="truncate">{nameOf(other)}</h2>
          {thread.task && <p className="text-sm text-kv-body">Related task: {thread.task.title}</p>}
        </div>
      </header>
      <div className="flex flex-1 flex-col-reverse overflow-y-auto py-4">
        <div className="my-auto flex flex-col gap-3">
          {!data && <LoadingLine>Loading...</LoadingLine>}
          {data?.messages.length === 0 && (
            <EmptyState sign="📨" title="No messages yet, send a message to start chatting" />
          )}
          {drawEach(data?.messages, ({ id, senderId, content, createdAt }) => (
            <div
              key={id}
              className={mergeClasses(
                'max-w-[75%] rounded-2xl px-3.5 py-2.5 wrap-anywhere',
                String(senderId) === ownId ? 'self-end bg-kv-accent text-white' : 'self-start bg-kv-chip',
              )}
            >
              <p className="whitespace-pre-wrap">{content}</p>
              <time className="text-xs opacity-80">{formatDateTime(createdAt, 'en')}</time>
            </div>
          ))}
        </div>
      </div>
      <form
        className="flex items-end gap-3"
        onSubmit={(event) => {
          // Otherwise the browser would submit the form itself and load the page anew.
          event.preventDefault();
          // A form can be submitted without a click on the button, so its disabled state is not
          // enough.
          if (!isEmpty) void send.run();
        }}
      >
        <Textarea
          rows={2}
          placeholder="Type a message... ( Enter Send)"
          aria-label="Type a message... ( Enter Send)"
          value={text}
          disabled={send.busy}
          onChange={({ target }) => setText(target.value)}
          onKeyDown={submitOnSendKey}
          className="min-h-0 resize-none"
        />
        <Button type="submit" disabled={send.busy || isEmpty}>
          {send.busy ? 'Submitting...' : 'Send'}
        </Button>
      </form>
    </>
  );
}
