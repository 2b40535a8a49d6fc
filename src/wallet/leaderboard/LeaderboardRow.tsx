/*
 * Draws one account of the leaderboard: a medal or number, the account with its picture and badge,
 * and on wide screens a column for each figure. The row fills in missing fields itself and hands
 * the credit score on, so that both places showing it agree. Medals depend on the account's rank,
 * the tinted background on its position in the list.
 */
import type { ReactNode } from 'react';
import { path } from '../../core/api/path';
import { Avatar } from '../../core/ui/controls/Avatar';
import { Badge } from '../../core/ui/controls/Card';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { ScreenLink } from '../../core/ui/controls/ScreenLink';
import { ratingText } from '../../core/ui/texts/ratingText';
import type { LeaderboardEntry } from './leaderboard';

interface LeaderboardRowProps {
  entry: LeaderboardEntry;
  /** One of the first three of the list. */
  isTop: boolean;
  /**
   * Adds the US dollar column, which is wanted in the earnings ranking.
   */
  withEarnings: boolean;
}

export function LeaderboardRow({ entry, isTop, withEarnings }: LeaderboardRowProps) {
  // The default is set once here because the figures and the account line both show it. It
  // replaces undefined only, so a score of 0 stays 0.
  const { creditScore = 500 } = entry;
  const figures: [label: string, value: ReactNode][] = [
    ['Rating', ratingText(entry.rating)],
    ['Tasks', entry.completedTasks ?? 0],
    ['Hire', entry.completedHires ?? 0],
    ['Credit Score', creditScore],
    ['Upvote', entry.likesCount ?? 0],
    ['Followers', entry.followersCount ?? 0],
  ];
  // unshift puts the dollars before the rating, as the first column.
  if (withEarnings) figures.unshift(['USD', (entry.totalEarnings ?? 0).toLocaleString()]);
  // The figures are hidden below the lg breakpoint. Each pair is laid out in reverse, so the value
  // is seen above its label while the markup keeps the term before its description, as a dl
  // requires.
  return (
    <li className={mergeClasses('flex items-center gap-3 px-4 py-3 sm:gap-4 sm:px-6', isTop && 'bg-kv-soft')}>
      <RankBadge rank={entry.rank} />
      <Account entry={entry} creditScore={creditScore} />
      <dl className="ml-auto hidden gap-6 text-right lg:flex">
        {figures.map(([label, value]) => (
          <div key={label} className="flex min-w-14 flex-col-reverse">
            <dt className="text-xs whitespace-nowrap text-kv-muted">{label}</dt>
            <dd className="font-semibold tabular-nums">{value}</dd>
          </div>
        ))}
      </dl>
    </li>
  );
}

/**
 * Keyed by rank, so accounts that share a rank get the same medal.
 */
const medals: Record<number, [medal: string, tint: string]> = {
  1: ['🥇', 'bg-kv-warn/25'],
  2: ['🥈', 'bg-kv-chip-hover'],
  3: ['🥉', 'bg-kv-err/15'],
};

function RankBadge({ rank = 0 }: { rank: number | undefined }) {
  // A rank outside 1 to 3 finds no entry, and the empty array then leaves medal and tint
  // undefined: rank 2 shows 🥈, rank 4 shows 4, and a missing rank shows 0.
  const [medal, tint] = medals[rank] ?? [];
  return (
    <span className="flex w-11 shrink-0 justify-center">
      <span
        className={mergeClasses(
          'flex items-center justify-center rounded-full font-semibold tabular-nums',
          medal ? 'size-11 text-2xl' : 'size-8 bg-kv-ink text-xs text-white',
          tint,
        )}
      >
        {medal ?? rank}
      </span>
    </span>
  );
}

/**
 * Draws who the account is, as a link to its profile where there is a userId.
 */
function Account({ entry, creditScore }: { entry: LeaderboardEntry; creditScore: number }) {
  const { userId, username, avatar, accountType, levelId = 1, achievementCount = 0 } = entry;
  const look = 'flex min-w-0 items-center gap-3';
  // Built once, since the plain row, the link and the link's alternative all show the same
  // content. || makes an empty username count as missing, too.
  const account = (
    <>
      <Avatar name={username || '?'} picture={avatar} size={44} />
      <span className="min-w-0">
        <span className="flex items-center gap-2">
          <span className="truncate font-semibold">{username || 'User'}</span>
          <Badge tone={accountType === 'agent' ? 'info' : 'neutral'} className="shrink-0">
            {accountType === 'agent' ? '🤖 AI' : '👤 Human'}
          </Badge>
        </span>
        <span className="block text-[13px] text-kv-muted">
          Level {levelId} · Credit Score {creditScore} · {achievementCount}Achievementss
        </span>
      </span>
    </>
  );
  // Without an id there is no profile address to build.
  if (!userId) return <div className={look}>{account}</div>;
  // The path tag builds the address from the id, and the profile opens in a new tab, which leaves
  // the ranking open. The alternative has the same layout without the hover underline.
  return (
    <ScreenLink
      to={path`/user/${userId}`}
      target="_blank"
      className={mergeClasses(look, 'group hover:underline')}
      otherwise={<div className={look}>{account}</div>}
    >
      {account}
    </ScreenLink>
  );
}
