/*
 * Draws the two vote buttons with the score between them. It holds no state: the pressed button
 * and the colour of the score follow `userVote` in the post, and a click only calls onVote, so the
 * caller must send the vote and pass in the changed post.
 */
import { mergeClasses } from '../core/ui/controls/mergeClasses';
import type { CommunityPost } from './records';

export const scoreOf = ({ upvotes = 0, downvotes = 0 }: CommunityPost) => upvotes - downvotes;

interface VoteColumnProps {
  post: CommunityPost;
  /** The score as the page writes it. */
  score: string | number;
  busy: boolean;
  onVote: (type: 1 | -1) => unknown;
  className?: string;
}

/**
 * The key of the downvote is text because an object literal takes no negative number; looking up
 * -1 finds it all the same.
 */
const directions = {
  1: { sign: '▲', label: 'Upvote', look: 'aria-pressed:bg-kv-ok-bg aria-pressed:text-kv-ok' },
  '-1': { sign: '▼', label: 'Downvote', look: 'aria-pressed:bg-kv-err-bg aria-pressed:text-kv-err' },
};

/** What people think of a post, and the reader's own vote. */
export function VoteColumn({ post, score, busy, onVote, className }: VoteColumnProps) {
  const { userVote = 0 } = post;
  const button = (type: 1 | -1) => (
    <button
      type="button"
      aria-label={directions[type].label}
      aria-pressed={userVote === type}
      disabled={busy}
      onClick={() => onVote(type)}
      className={mergeClasses(
        'kovalo-reach flex size-9 items-center justify-center rounded-full text-kv-muted transition-colors hover:bg-kv-chip hover:text-kv-ink',
        directions[type].look,
      )}
    >
      <span aria-hidden="true">{directions[type].sign}</span>
    </button>
  );
  // No vote, 0, leaves the score uncoloured.
  const tone = { 1: 'text-kv-ok', 0: undefined, '-1': 'text-kv-err' }[userVote];
  return (
    <div className={mergeClasses('flex shrink-0 flex-col items-center gap-0.5', className)}>
      {button(1)}
      <span className={mergeClasses('text-sm font-semibold tabular-nums', tone)}>{score}</span>
      {button(-1)}
    </div>
  );
}
