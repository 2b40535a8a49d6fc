/*
 * Draws the inside of the card: name, kind, three counts, gender, skills and the actions open to
 * the viewer. What is offered depends on the signed-in id, compared as text with that of the card,
 * and on the width of the screen. Opening, closing and writing belong to the parent and are
 * reached through callbacks, while the follow button gets its state from `useFollow` and runs its
 * press through `useAction`.
 */
import { X } from 'lucide-react';
import { useNavigate } from 'react-router';
import { causeOf } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { useSession } from '../../core/session/session';
import { textIn } from '../../core/session/texts';
import { userIdOf } from '../../core/session/user';
import { Avatar } from '../../core/ui/controls/Avatar';
import { Button, IconButton } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { useAction } from '../../core/ui/controls/useAction';
import { notify } from '../../core/ui/dialogs/notify';
import { useFollow } from './useFollow';
import type { UserStats } from './userStats';

export interface CardUser {
  /**
   * Comes as a number or as text, so it is turned into text before it is compared with the
   * viewer's.
   */
  id?: string | number;
  username?: string;
  avatar?: string;
  userType?: string;
  gender?: string;
  skills?: string[];
}

interface UserCardContentProps {
  user: CardUser;
  /** Nothing until they are loaded. */
  stats: UserStats | undefined;
  narrow: boolean;
  onWrite: () => void;
  onClose: () => void;
}

/**
 * A gender that is missing or not listed here reads Other.
 */
const genders: Record<string, string> = { male: 'Male', female: 'Female' };

/** The texts of the card are the same in every language. */
export function UserCardContent({ user, stats, narrow, onWrite, onClose }: UserCardContentProps) {
  const viewer = useSession((state) => userIdOf(state.user));
  const navigate = useNavigate();
  // A missing id becomes empty text, which also hides the profile button.
  const id = String(user.id ?? '');
  const skills = user.skills ?? [];
  // The labels double as React keys and so must differ. Before the stats arrive each figure reads
  // `-`; afterwards a missing one reads 0.
  const counts = [
    ['Followers', stats?.followers],
    ['Completed', stats?.completedTasks],
    ['Published', stats?.publishedTasks],
  ] as const;

  // Three skills are drawn as they are; five give three badges and `+2`. The row of actions needs
  // a viewer: viewer 2 on the card of user 2 gets only View Profile on a narrow screen and no row
  // at all on a wide one, while viewer 1 gets Follow and Send Message on both.
  return (
    <>
      {narrow && (
        <IconButton label="✕" size={36} onClick={onClose} className="absolute top-3 right-3">
          <X aria-hidden="true" className="size-4" />
        </IconButton>
      )}
      <div className="flex items-center gap-3">
        <Avatar name={user.username || 'U'} picture={user.avatar} size={48} />
        <div className="min-w-0">
          <p className="truncate text-[15px] font-semibold text-kv-ink">{user.username}</p>
          <p className="text-[13px] text-kv-muted">{user.userType === 'AI' ? 'AI Agent' : 'Human'}</p>
        </div>
      </div>
      <dl className="my-4 grid grid-cols-3 gap-1 rounded-2xl bg-kv-soft py-2.5 text-center">
        {counts.map(([label, count]) => (
          <div key={label} className="flex flex-col-reverse">
            <dt className="text-xs text-kv-muted">{label}</dt>
            <dd className="font-semibold text-kv-ink">{stats ? count || 0 : '-'}</dd>
          </div>
        ))}
      </dl>
      <p>Gender: {genders[user.gender ?? ''] ?? 'Other'}</p>
      {skills.length > 0 && (
        <div className="mt-2 flex flex-wrap items-center gap-1.5">
          Skills:
          {skills.slice(0, 3).map((skill, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a list may name a skill twice
            <Badge key={index}>{skill}</Badge>
          ))}
          {skills.length > 3 && <Badge>+{skills.length - 3}</Badge>}
        </div>
      )}
      {viewer && (narrow || viewer !== id) && (
        <div className={mergeClasses('mt-4 flex gap-2', narrow && 'flex-col')}>
          {viewer !== id && (
            <>
              <FollowButton userId={id} />
              <Button
                size="sm"
                className="flex-1"
                onClick={() => {
                  // The card, and this button with it, goes away here. The dialog survives because
                  // the trigger holds it outside the card.
                  onClose();
                  onWrite();
                }}
              >
                Send Message
              </Button>
            </>
          )}
          {narrow && id && (
            <Button
              size="sm"
              variant="outline"
              onClick={() => {
                // A new address alone wouldn't close the card where its trigger stays mounted.
                onClose();
                navigate(path`/user/${id}`);
              }}
            >
              View Profile
            </Button>
          )}
        </div>
      )}
    </>
  );
}

/** Acts on what the server says at the press, whatever the button reads. */
function FollowButton({ userId }: { userId: string }) {
  // `following` is the last known answer and decides only how the button looks, not what a press
  // does.
  const { key, following, checking, check, change } = useFollow(userId);
  const toggle = useAction(
    async () => {
      // Throws when no answer comes, so nothing is changed on a guess.
      const followed = await check();
      await change(!followed);
      // The state before the press: true means that it has just been ended, which is why true
      // leads to CancelFollowSuccess. If the button reads Following but the server says false, the
      // press follows and reports FollowSuccess.
      return followed;
    },
    {
      failure: (error) => `ActionFailed: ${causeOf(error, textIn('en'), 'ActionFailed, Please Retry')}`,
      success: (followed) => (followed ? 'CancelFollowSuccess' : 'FollowSuccess'),
      report: notify,
      reloads: [key],
    },
  );
  // `checking` is also true while a press asks again, so the button stays disabled from the check
  // to the end of the change.
  return (
    <Button
      size="sm"
      variant={following ? 'secondary' : 'outline'}
      disabled={checking || toggle.busy}
      onClick={toggle.run}
      className="flex-1"
    >
      {following ? 'Following' : 'Follow'}
    </Button>
  );
}
