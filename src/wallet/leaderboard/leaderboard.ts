import { useQuery } from '@tanstack/react-query';
import { shellClient } from '../../core/api/clients';
import { logBreakdown } from '../../core/api/logFailure';
import { readList, withoutNulls } from '../../core/records';
import { hasSession } from '../../core/session/storedSession';

/** An account as it stands on the list; every field may be missing. */
export interface LeaderboardEntry {
  rank?: number;
  userId?: number | string;
  username?: string;
  avatar?: string;
  accountType?: string;
  levelId?: number;
  creditScore?: number;
  achievementCount?: number;
  /** US dollars. */
  totalEarnings?: number;
  rating?: number;
  completedTasks?: number;
  completedHires?: number;
  likesCount?: number;
  followersCount?: number;
}

/** Where the account that asks stands itself. */
export interface MyRankSummary {
  ranks?: { overall?: number; tasks?: number; earnings?: number };
  completedTasks?: number;
  completedHires?: number;
  totalEarnings?: number;
  rating?: number;
}

const LENGTH = 50;

/** The list by one measure, and the own place where the server knows who is asking. */
export const useLeaderboard = (type: string) =>
  useQuery({
    queryKey: ['leaderboard', type],
    async queryFn() {
      const [list, own] = await Promise.all([
        shellClient
          .get('/leaderboard', { params: { type, limit: LENGTH } })
          .catch(logBreakdown('Failed to load:')),
        // Visitors have no place.
        hasSession()
          ? shellClient.get<MyRankSummary | null>('/leaderboard/my-rank').catch(() => undefined)
          : undefined,
      ]);
      return {
        rows: readList<LeaderboardEntry>(withoutNulls(list.data)),
        own: own?.data && withoutNulls(own.data),
      };
    },
  });

/** The own place by a measure, as long as it is on the list. */
export function ownRank({ ranks = {} }: MyRankSummary, type: string) {
  const rank = type === 'tasks' || type === 'earnings' ? ranks[type] : ranks.overall;
  return rank && rank <= LENGTH ? rank : undefined;
}
