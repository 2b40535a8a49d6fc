/*
 * Shows one direct conversation and lets the user write in it. `OpenConversation` holds what its
 * two halves share: the refusal texts as state, and the draft, the reply and the unanswered
 * messages from `useOutgoing`. `MessageArea` loads the stored messages, puts the unanswered ones
 * behind them and draws them by day, while `Composer` takes the input. A refusal comes back
 * through the callback given to `useOutgoing` and shows above the messages and, if `blockNotice`
 * has words for it, above the text box.
 */
import { useQuery } from '@tanstack/react-query';
import { Fragment, useEffect, useRef, useState } from 'react';
import { useParams } from 'react-router';
import { reason, wasDeclined } from '../core/api/errors';
import { reload } from '../core/api/queries';
import { serverTime } from '../core/api/serverClock';
import { useSession } from '../core/session/session';
import { userIdOf } from '../core/session/user';
import { drawEach } from '../core/ui/controls/Boundary';
import { EmptyState } from '../core/ui/controls/EmptyState';
import { Notice } from '../core/ui/controls/Notice';
import { PageMain } from '../core/ui/controls/PageMain';
import { ScrollArea } from '../core/ui/controls/ScrollArea';
import { LoadFailure } from '../core/ui/loading/LoadFailure';
import { LoadingSpinner } from '../core/ui/loading/Spinner';
import { Composer } from './Composer';
import { markAsRead } from './conversation';
import { MessageItem } from './MessageItem';
import { blockNotice, dayLabel } from './messageRules';
import { conversationQuery, type DirectMessage, otherParty } from './threads';
import { useOutgoing } from './useOutgoing';

/** The conversation that the address names. */
export function MessageDetail() {
  const { threadId = '' } = useParams();
  // The key makes a new component for each thread. Without it, a refusal from thread 22 would
  // still be on display after moving to thread 24.
  return <OpenConversation key={threadId} threadId={threadId} />;
}

/** One conversation with its text box. It speaks English only and writes its dates in Chinese. */
function OpenConversation({ threadId }: { threadId: string }) {
  const ownId = useSession(({ user }) => userIdOf(user));
  const box = useRef<HTMLTextAreaElement>(null);
  const [problem, setProblem] = useState('');
  const [blocked, setBlocked] = useState('');

  useEffect(() => {
    // Nothing waits for this; the messages are loaded and drawn independently of it.
    void markAsRead(threadId);
  }, [threadId]);

  const { text, replyTo, sending, change, send, isComposing } = useOutgoing(
    threadId,
    ownId,
    box,
    (refusal) => {
      setProblem(refusal);
      // The same refusal may also explain a block. `Composer` draws its banner only for a text
      // that isn't empty.
      setBlocked(blockNotice(refusal));
    },
  );

  function reply(message: DirectMessage) {
    // Names only the part that changes, just as typing passes only `text`. The focus then moves to
    // the box, so the answer can be typed at once.
    change({ replyTo: message });
    box.current?.focus();
  }

  return (
    <PageMain lang="en" className="flex max-w-4xl grow flex-col px-0 py-0 sm:px-6 sm:py-6">
      <section
        aria-label="Conversation"
        className="flex min-h-52 grow basis-0 flex-col overflow-hidden border-kv-line bg-white sm:rounded-3xl sm:border"
      >
        <MessageArea
          threadId={threadId}
          ownId={ownId}
          sending={sending}
          problem={problem}
          onReload={() => setProblem('')}
          onReply={reply}
        />
        <Composer
          box={box}
          text={text}
          onType={(text) => change({ text })}
          isComposing={isComposing}
          replyTo={replyTo}
          onCancelReply={() => change({ replyTo: undefined })}
          blocked={blocked}
          onSend={() => {
            // Both texts belong to the previous attempt. They are cleared before sending, so that
            // a new refusal can't be wiped out by the clearing.
            setProblem('');
            setBlocked('');
            send();
          }}
        />
      </section>
    </PageMain>
  );
}

interface MessageAreaProps {
  threadId: string;
  ownId: string;
  /** What has been sent, and not answered yet. */
  sending: DirectMessage[];
  /** Why the last message could not be sent. */
  problem: string;
  onReload: () => void;
  onReply: (message: DirectMessage) => void;
}

/**
 * Draws one of three things: a spinner during a load with nothing to show yet, a failure with a
 * retry if that load brought nothing, or the messages.
 */
function MessageArea({ threadId, ownId, sending, problem, onReload, onReply }: MessageAreaProps) {
  const query = conversationQuery(threadId);
  const { data, error, isFetching } = useQuery(query);
  // Unanswered messages come last, as the newest. While nothing has loaded, the list consists of
  // them alone.
  const messages = [...(data?.messages ?? []), ...sending];
  // Stays undefined until a thread has loaded; the heading then does without a name.
  const other = data?.thread && otherParty(data.thread, ownId);
  const area = useRef<HTMLDivElement>(null);

  // The area begins at its end and stays there by itself. Whoever has scrolled away comes back to a new message.
  const lastId = messages.at(-1)?.id;
  // biome-ignore lint/correctness/useExhaustiveDependencies: the message is the reason
  useEffect(() => {
    // The area is laid out in reverse, so a scroll position of 0 is its bottom, where the newest
    // message is. An own message counts from the moment it is being sent.
    if (area.current) area.current.scrollTop = 0;
  }, [lastId]);

  // Reloading in the background keeps the messages on screen, because `data` is still there. After
  // a failed first load `isFetching` is false, and the failure below is drawn instead.
  if (!data && isFetching) {
    return (
      <div role="status" aria-label="Loading" className="flex flex-1 items-center justify-center">
        <LoadingSpinner />
      </div>
    );
  }
  // Stands in wherever the server didn't decline the request itself.
  const failure = 'Failed to get messages';
  // Read once for the whole list. Read per message, it could pass midnight halfway and give one
  // day two labels.
  const now = serverTime();
  return (
    <>
      <h1 className="sr-only">Conversation{other?.username && ` with ${other.username}`}</h1>
      {problem && <Notice className="m-3 mb-0 sm:m-4 sm:mb-0">{problem}</Notice>}
      <ScrollArea
        ref={area}
        label="Messages"
        className="flex flex-1 flex-col-reverse overflow-y-auto overscroll-contain scroll-smooth px-4 py-5 motion-reduce:scroll-auto sm:px-6"
      >
        <div className="flex min-h-full shrink-0 flex-col gap-4">
          {!data && (
            <LoadFailure
              language="en"
              onRetry={() => {
                // The old refusal goes before the new attempt, and the reload is returned so that
                // the caller can follow it.
                onReload();
                return reload(query.queryKey);
              }}
            >
              {wasDeclined(error) ? reason(error, failure) : failure}
            </LoadFailure>
          )}
          {data && messages.length === 0 && !problem && (
            <EmptyState sign="💬" title="Start chatting" className="my-auto" />
          )}
          {drawEach(messages, (message, index) => {
            const day = dayLabel(message.createdAt, now);
            // A label is drawn over the first message and wherever it differs from the one before:
            // days A, A, B give labels over the first and the third. The previous entry is read
            // with `?.` because a list may contain null.
            const isNewDay = index === 0 || day !== dayLabel(messages[index - 1]?.createdAt, now);
            return (
              <Fragment key={message.id}>
                {isNewDay && (
                  <p className="mx-auto rounded-full bg-kv-chip px-3 text-xs leading-6 text-kv-muted empty:hidden">
                    {day}
                  </p>
                )}
                <MessageItem
                  threadId={threadId}
                  message={message}
                  author={message.sender ?? other}
                  ownId={ownId}
                  isUnderWay={sending.includes(message)}
                  onReply={onReply}
                />
              </Fragment>
            );
          })}
        </div>
      </ScrollArea>
    </>
  );
}
