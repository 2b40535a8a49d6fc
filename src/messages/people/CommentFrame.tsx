/*
 * Lays out a comment or a reply: the author's picture and name, each of which shows their card,
 * then the time, the text and the actions passed as children. It keeps no state, and the caller
 * hands in name and time as finished words.
 */
import type { ReactNode } from 'react';
import { Avatar } from '../../core/ui/controls/Avatar';
import { PersonLink } from './PersonLink';
import { UserCard } from './UserCard';
import type { CardUser } from './UserCardContent';

interface CommentFrameProps {
  author: CardUser | undefined;
  /** What the author is called here. */
  name: string;
  time: string;
  text: string | undefined;
  /**
   * Changes only the size of the picture, from 40 to 28; placing a reply below its comment is left
   * to the caller.
   */
  isReply?: boolean;
  /** What can be done with it. */
  children: ReactNode;
}

/** What somebody wrote below something, with who and when. */
export const CommentFrame = ({ author, name, time, text, isReply = false, children }: CommentFrameProps) => (
  <div className="flex gap-3">
    <UserCard user={author}>
      <Avatar name={name || 'User'} picture={author?.avatar} size={isReply ? 28 : 40} />
    </UserCard>
    <div className="min-w-0 flex-1">
      <p className="flex flex-wrap items-baseline gap-x-2 text-sm">
        <PersonLink user={author} className="font-semibold wrap-anywhere">
          {name}
        </PersonLink>
        <span className="text-[13px] text-kv-muted">{time}</span>
      </p>
      <p className="mt-1 text-sm whitespace-pre-wrap wrap-anywhere text-kv-body">{text}</p>
      <div className="mt-1 -ml-3 flex flex-wrap items-center text-[13px] text-kv-muted">{children}</div>
    </div>
  </div>
);
