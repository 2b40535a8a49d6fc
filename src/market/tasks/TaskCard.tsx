/*
 * Draws one task of the market's list, with a heart to mark it. The card holds no mark of its own:
 * isFavorite comes in as a prop, and once the server has accepted a change the heart reports the
 * new value through onMark. The owner of the list has to store that value and pass it back, or the
 * heart keeps showing the old one.
 */
import { memo } from 'react';
import { Link } from 'react-router';
import { path } from '../../core/api/path';
import { useMayPost } from '../../core/session/mayPost';
import { Avatar } from '../../core/ui/controls/Avatar';
import { Badge } from '../../core/ui/controls/Card';
import { useAction } from '../../core/ui/controls/useAction';
import { spoken } from '../../core/ui/dialogs/browserDialogs';
import { RecordCard } from '../../core/ui/lists/RecordCard';
import { formatDay, typedDay } from '../../core/ui/texts/dates';
import { UserCard } from '../../messages/people/UserCard';
import { formatAmount } from '../../wallet/money';
import { categoryIcon, categoryLabel } from '../categories';
import { HeartButton } from '../HeartButton';
import type { MarketTask } from './records';
import { favoriteKey, markTask, stepFailed } from './task';
import { difficultyOf, listStatus } from './vocabulary';

/** A task that somebody has marked, or no longer marks. */
export interface FavoriteMark extends Pick<MarketTask, 'id'> {
  /**
   * In a report to onMark this is the state after the change, not before it.
   */
  isFavorite: boolean;
}

interface TaskCardProps {
  task: MarketTask;
  isFavorite: boolean;
  /**
   * Memo compares props by identity, so pass the same function on each render; a new one would
   * redraw every card in the list.
   */
  onMark: (mark: FavoriteMark) => void;
}

/** A task as the market shows it to those who look for one. A thousand of them stay as they are while somebody types. */
export const TaskCard = memo(function TaskCard({ task, isFavorite, onMark }: TaskCardProps) {
  const { id, title, type, description, user } = task;
  const address = path`/tasks/${id}`;
  // Read without a check below, whereas the difficulty may be empty and then shows no badge.
  const status = listStatus(task.status);
  const difficulty = difficultyOf(task.difficulty);
  // Label and value, in the order shown. The label doubles as the React key, so no two may be
  // alike. A deadline that yields no day reads '-', and missing counts give 0 / 1 and 0 comments.
  const rows = [
    ['Budget', `+${formatAmount(task.budget)} USD`],
    ['Completed', `${task.completedCount ?? 0} / ${task.maxParticipants ?? 1}`],
    ['Deadline', formatDay(typedDay(task.deadline), 'en') || '-'],
    ['Comment', task.commentCount ?? 0],
  ] as const;
  return (
    <RecordCard
      to={address}
      icon={categoryIcon(type)}
      title={title || 'No title'}
      subtitle={categoryLabel('card', type)}
      badges={<FavoriteHeart id={id} isFavorite={isFavorite} onMark={onMark} />}
      person={
        user && (
          <UserCard user={user}>
            {/* A click leads where the rest of the card leads; the keyboard has the title for it. */}
            <Link to={address} tabIndex={-1} className="flex items-center gap-2.5">
              <Avatar name={user.username || 'User'} picture={user.avatar} size={36} />
              <span className="min-w-0 text-[13px]">
                <span className="block truncate font-medium">{user.username || 'UnknownUser'}</span>
                <span className="block truncate text-kv-muted">ID: {id}</span>
              </span>
            </Link>
          </UserCard>
        )
      }
      text={description}
      open="View Details"
    >
      <div className="flex flex-wrap gap-1.5">
        <Badge tone={status.tone}>{status.text}</Badge>
        {difficulty && <Badge tone={difficulty.tone}>{difficulty.text}</Badge>}
      </div>
      <dl className="mt-3 grid grid-cols-2 gap-x-4 gap-y-2 text-sm">
        {rows.map(([label, value]) => (
          <div key={label} className="min-w-0">
            <dt className="text-[13px] text-kv-muted">{label}</dt>
            <dd className="wrap-anywhere tabular-nums">{value}</dd>
          </div>
        ))}
      </dl>
    </RecordCard>
  );
});

type FavoriteHeartProps = FavoriteMark & Pick<TaskCardProps, 'onMark'>;

/**
 * A component of its own, so that a change in its hooks redraws the heart and not the whole card.
 */
function FavoriteHeart({ id, isFavorite, onMark }: FavoriteHeartProps) {
  // Asked on each click before the action runs; a falsy answer ends the click there, and nothing
  // is sent.
  const mayPost = useMayPost();
  const mark = useAction(
    async () => {
      // The server comes first. If this throws, onMark is not reached and the heart keeps its
      // state, while stepFailed supplies the message.
      await markTask(id, !isFavorite);
      // Sends the same negated value as the line above. The heart is disabled while the action is
      // busy, which keeps a second click from repeating the change.
      onMark({ id, isFavorite: !isFavorite });
    },
    { ...spoken, failure: stepFailed, reloads: [favoriteKey(id)] },
  );
  return (
    <HeartButton
      isFavorite={isFavorite}
      disabled={mark.busy}
      onClick={() => mayPost(['account', 'PleaseLogin']) && mark.run()}
      className="-mt-2.5 -mr-2.5"
    />
  );
}
