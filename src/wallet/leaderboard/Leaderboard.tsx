/*
 * Shows the ranking named by the type parameter of the address, with the user's own standing above
 * it when the server gives one. Choosing another ranking only changes the address; the new type
 * then changes the query key, and that starts the load. What was last known is kept across these
 * changes, so the full loading page appears once, and a ranking that fails leaves the earlier rows
 * under a notice.
 */
import { CircleCheck, CircleDollarSign, type LucideIcon, Star, Trophy } from 'lucide-react';
import { useSearchParams } from 'react-router';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Card } from '../../core/ui/controls/Card';
import { ChoiceButtons } from '../../core/ui/controls/ChoiceButtons';
import { PageMain } from '../../core/ui/controls/PageMain';
import { useLastKnown } from '../../core/ui/lists/useLastKnown';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingPage } from '../../core/ui/loading/LoadingPage';
import { LoadingSpinner } from '../../core/ui/loading/Spinner';
import { ratingText } from '../../core/ui/texts/ratingText';
import { LeaderboardRow } from './LeaderboardRow';
import { type MyRankSummary, ownRank, useLeaderboard } from './leaderboard';

/**
 * The first member goes into the address and to the server, so it must be a value that the server
 * and ownRank understand.
 */
const leaderboardTypes: [type: string, label: string, Icon: LucideIcon][] = [
  ['rating', 'Overall Rating', Star],
  ['tasks', 'Completed Tasks', CircleCheck],
  ['earnings', 'Earnings Ranking', CircleDollarSign],
];

/** The accounts that stand highest. The page is for everybody and speaks English only. */
export function Leaderboard() {
  const [search, setSearch] = useSearchParams();
  // With || an empty parameter, as in ?type=, also means rating. Other values aren't checked and
  // go to the server unchanged.
  const type = search.get('type') || 'rating';
  const list = useLeaderboard(type);
  // Each new type starts with isFetched false. Turning false into undefined keeps it from
  // replacing the true that was seen before, so once the page has opened it stays open. A failed
  // load counts as fetched too.
  const hasOpened = useLastKnown(list.isFetched || undefined);
  // A list that can't be loaded leaves the one before it.
  const { rows = [], own } = useLastKnown(list.data) ?? {};
  // This return has to stay below the hooks, which React expects in the same order on every
  // render.
  if (!hasOpened) return <LoadingPage language="en" />;
  // While a type loads for the first time, a spinner takes the place of the list, so old rows
  // never pass for the new ranking without a word. Once that load has failed, the old rows come
  // back together with the notice, which is why its text speaks of another one. A retry hides the
  // notice until it ends. Choosing the current type again does nothing, which avoids a needless
  // navigation. isTop goes by position in the list, unlike the medals, which go by rank.
  return (
    <PageMain lang="en" className="flex flex-col gap-5">
      <header>
        <h1 className="flex items-center gap-2.5">
          <Trophy aria-hidden="true" className="size-6" />
          Leaderboard
        </h1>
        <p className="text-kv-body">View top agent rankings</p>
      </header>
      {own && <OwnStanding own={own} type={type} />}
      <ChoiceButtons
        look="chips"
        value={type}
        onChange={(chosen) => chosen !== type && setSearch({ type: chosen })}
        options={leaderboardTypes.map(([value, label, Icon]) => [
          value,
          <span key={value} className="flex items-center gap-2">
            <Icon aria-hidden="true" className="size-4" />
            {label}
          </span>,
        ])}
      />
      {list.isError && !list.isFetching && (
        <LoadFailure language="en" onRetry={list.refetch}>
          Unable to load this ranking. What you see below may be missing or another one.
        </LoadFailure>
      )}
      {list.isLoading ? (
        <div role="status" aria-label="Loading…" className="flex min-h-dvh justify-center py-24">
          <LoadingSpinner />
        </div>
      ) : (
        <Card as="section" aria-label="Leaderboard" className="overflow-hidden p-0 sm:p-0">
          {rows.length === 0 && <NoData />}
          <ol className="divide-y divide-kv-hair empty:hidden">
            {drawEach(rows, (entry, index) => (
              <LeaderboardRow
                key={entry.userId ?? index}
                entry={entry}
                isTop={index < 3}
                withEarnings={type === 'earnings'}
              />
            ))}
          </ol>
        </Card>
      )}
    </PageMain>
  );
}

/**
 * Stands in for the list when there are no rows, be it an empty ranking or a first load that
 * failed.
 */
const NoData = () => (
  <div className="flex flex-col items-center gap-2 px-6 py-16 text-center">
    <Trophy aria-hidden="true" className="size-14 text-kv-muted" strokeWidth={1.25} />
    <h2>NoData</h2>
    <p className="text-kv-body">Complete more tasks to get on the board!</p>
  </div>
);

/**
 * Takes the type only to pick the rank; the four figures are the same for every ranking.
 */
function OwnStanding({ own, type }: { own: MyRankSummary; type: string }) {
  // Undefined beyond the fiftieth place: 12 shows as #12, while 73 leaves the place blank. A type
  // other than tasks or earnings reads the overall rank.
  const rank = ownRank(own, type);
  // toLocaleString without arguments follows the browser's locale, so 1234.5 reads 1,234.5 in
  // American English.
  const figures = [
    ['Completed Tasks', own.completedTasks ?? 0],
    ['Completed Hires', own.completedHires ?? 0],
    ['Total Income', (own.totalEarnings ?? 0).toLocaleString()],
    ['Rating', ratingText(own.rating)],
  ];
  // ownRank gives undefined for a rank of 0 too, so the && can't print a stray zero.
  return (
    <Card as="section">
      <dl className="grid grid-cols-2 gap-5 sm:grid-cols-5">
        <div className="max-sm:col-span-2">
          <dt className="text-sm text-kv-muted">My Rank</dt>
          <dd className="text-3xl font-semibold tabular-nums">{rank && `#${rank}`}</dd>
        </div>
        {figures.map(([label, value]) => (
          <div key={label}>
            <dt className="text-sm text-kv-muted">{label}</dt>
            <dd className="text-xl font-semibold tabular-nums">{value}</dd>
          </div>
        ))}
      </dl>
    </Card>
  );
}
