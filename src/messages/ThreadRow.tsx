/*
 * Draws one conversation as a link, with the actions on the other person and a link to the task
 * beside it. A click on the link opens the conversation and marks it as read without waiting. With
 * a fine pointer the actions appear on hover or focus; with a coarse one they are hidden until the
 * More button asks for them. The dialogs they lead to are passed up through onDialog, so a row
 * holds no state but whether its actions are shown.
 */
import { Ellipsis } from 'lucide-react';
import { useRef, useState } from 'react';
import { Link } from 'react-router';
import { path } from '../core/api/path';
import { Avatar } from '../core/ui/controls/Avatar';
import { buttonClasses, IconButton } from '../core/ui/controls/Button';
import { CountBadge } from '../core/ui/controls/CountBadge';
import { mergeClasses } from '../core/ui/controls/mergeClasses';
import { ScreenLink } from '../core/ui/controls/ScreenLink';
import { useMediaQuery } from '../core/ui/controls/useMediaQuery';
import { usePressOutside } from '../core/ui/controls/usePressOutside';
import { markAsRead } from './conversation';
import { timeLabel } from './messageRules';
import { PersonActions, type PersonDialog } from './PersonActions';
import { UserCard } from './people/UserCard';
import { type MessageThread, otherParty } from './threads';

interface ThreadRowProps {
  thread: MessageThread;
  ownId: string;
  /**
   * Comes from the list rather than from a clock in each row, and goes into timeLabel.
   */
  now: number;
  /**
   * The dialog belongs to the page, since a reload of the list may take the row away while
   * somebody is typing.
   */
  onDialog: (dialog: PersonDialog) => void;
}

/** A conversation in the list. The row opens it; what can be done about the other one stands beside it. */
export function ThreadRow({ thread, ownId, now, onDialog }: ThreadRowProps) {
  // A click leaves unreadCount as it is. The badge changes when markAsRead has succeeded and the
  // list has been loaded again.
  const { id, task, unreadCount } = thread;
  // May be undefined. The row still opens the conversation then, under "Unknown user" and with a
  // "U" for the picture, but PersonActions and the More button are left out, as there is nobody to
  // act on.
  const other = otherParty(thread, ownId);
  // On a phone a tap on the picture opens the card, and everything else the conversation.
  const isNarrow = useMediaQuery('(max-width: 767.98px)');
  // A conversation without a message has no time of a last one, so its last update stands in.
  const time = thread.lastMessageAt ?? thread.updatedAt;
  // Spans the whole row, including the More button. Were that button outside, a press on it would
  // close the actions and the click that follows would open them again.
  const row = useRef<HTMLLIElement>(null);
  // Matters above all for touch: it lifts the class that hides the actions there. It also keeps
  // the row's background, which hover would otherwise give, and feeds aria-expanded.
  const [showsActions, showActions] = useState(false);
  // A press elsewhere, for instance on another row, puts the actions away.
  usePressOutside(row, showsActions, () => showActions(false));

  return (
    <li
      ref={row}
      className={mergeClasses(
        'group flex items-center gap-1 rounded-2xl pr-3 hover:bg-kv-soft sm:pr-4 pointer-coarse:pr-1',
        showsActions && 'bg-kv-soft',
      )}
    >
      <Link
        to={path`/messages/${id}`}
        // The conversation opens at once, also where its messages can't be marked.
        onClick={() => void markAsRead(id)}
        className="flex min-w-0 flex-1 items-center gap-3 rounded-2xl py-3.5 pl-3 sm:pl-4"
      >
        <span className="relative shrink-0 self-start">
          <UserCard user={other}>
            <Avatar name={other?.username || 'U'} picture={other?.avatar} size={44} />
          </UserCard>
          {thread.type === 'task' && (
            <span className="absolute -bottom-3 left-1/2 -translate-x-1/2 rounded-full border-2 border-white bg-kv-info-bg px-1.5 text-[11px] leading-4 font-medium text-kv-info">
              Task
            </span>
          )}
        </span>
        <span className="min-w-0 flex-1">
          <span className="flex items-baseline justify-between gap-3">
            <span className="-ml-0.5 min-w-0 truncate pl-0.5 font-semibold">
              <UserCard user={isNarrow ? undefined : other}>
                <span>{other?.username || 'Unknown user'}</span>
              </UserCard>
            </span>
            <time dateTime={time} className="shrink-0 text-[13px] text-kv-muted">
              {timeLabel(time, now)}
            </time>
          </span>
          {task && <span className="block truncate text-[13px] text-kv-body">📋 {task.title}</span>}
          <span className="flex items-center justify-between gap-3 text-sm text-kv-muted">
            <span className="truncate">{thread.lastMessagePreview || 'No messages yet'}</span>
            <CountBadge count={unreadCount} />
          </span>
        </span>
      </Link>
      {/* They lie over the end of the line while the pointer is there; a finger asks for them. */}
      {other && (
        <div className="relative self-stretch">
          <PersonActions
            user={other}
            onDialog={onDialog}
            className={mergeClasses(
              'absolute inset-y-1 right-0 items-center bg-kv-soft pl-4 group-hover:opacity-100 focus-within:opacity-100',
              !showsActions && 'opacity-0 pointer-coarse:hidden',
            )}
          />
        </div>
      )}
      {task && (
        <ScreenLink to={path`/tasks/${task.id}`} className={buttonClasses('outline', 'sm')}>
          View task
        </ScreenLink>
      )}
      {other && (
        <IconButton
          label="More"
          size={36}
          aria-expanded={showsActions}
          onClick={() => showActions(!showsActions)}
          className="pointer-fine:hidden"
        >
          <Ellipsis aria-hidden="true" className="size-4" />
        </IconButton>
      )}
    </li>
  );
}
