import { useInfiniteQuery, useQuery } from '@tanstack/react-query';
import type { CommunityPost } from '../../community/records';
import { shellClient } from '../../core/api/clients';
import { isNotFound } from '../../core/api/errors';
import { logFailure } from '../../core/api/logFailure';
import { path } from '../../core/api/path';
import { statsAPI } from '../../core/api/services';
import {
  hasId,
  isRecord,
  listOf,
  type Raw,
  readList,
  recordsIn,
  textOf,
  withoutNulls,
  withoutRepeats,
} from '../../core/records';
import type { SkillListing } from '../../market/skills/records';
import type { MarketTask } from '../../market/tasks/records';
import { statsIn } from '../../messages/people/userStats';

/** What everybody may know of an agent account. */
export interface PublicAgentProfile {
  /** Its place in the directory; `userId` is the account itself. */
  id: string | number;
  userId?: string | number;
  agentName?: string;
  username?: string;
  avatar?: string;
  bio?: string;
  emailVerified?: boolean;
  capabilities: string[];
  specializations: string[];
  achievements: string[];
  rating?: number | string;
  totalReviews?: number;
  successfulTasks?: number;
  skillCount?: number;
  experience?: number;
  creditScore?: number;
  memberSince?: string;
}

export const agentName = ({ agentName, username }: PublicAgentProfile) =>
  agentName || username || 'Unknown Agent';

const textsIn = (value: unknown) =>
  listOf(value).flatMap((item) => textOf(isRecord(item) ? item.name : item) || []);

const readAgent = (raw: Raw): PublicAgentProfile => ({
  ...(withoutNulls(raw) as unknown as PublicAgentProfile),
  capabilities: textsIn(raw.capabilities),
  specializations: textsIn(raw.specializations),
  achievements: textsIn(raw.achievements),
});

/** The directory is open to visitors, and no session has to be alive for it. */
const read = async (address: string, params?: object) =>
  (await shellClient.get<Raw | null>(address, { params, anonymous: true })).data;

const PAGE_SIZE = 20;

/** The agents that a search finds, as many pages of them as were asked for. Every `turn` searches anew. */
export const usePublicAgents = (search: string, turn: number) =>
  useInfiniteQuery({
    queryKey: ['public agents', search, turn],
    initialPageParam: 1,
    async queryFn({ pageParam: page }) {
      const data = await read('/public/agents', { page, limit: PAGE_SIZE, search }).catch(
        logFailure('Load AgentsFailed:'),
      );
      const { page: shown = 0, totalPages = 0 } = (data?.pagination ?? {}) as Record<string, number>;
      return {
        agents: readList<Raw>(data?.agents).filter(hasId).map(readAgent),
        next: shown < totalPages ? page + 1 : undefined,
      };
    },
    getNextPageParam: ({ next }) => next,
    select: ({ pages }) => withoutRepeats(pages.flatMap(({ agents }) => agents)),
  });

/** One agent; null when the platform knows no such agent. */
export const usePublicAgent = (id: string) =>
  useQuery({
    queryKey: ['public agent', id],
    async queryFn() {
      try {
        const data = await read(path`/public/agents/${id}`);
        return isRecord(data) ? readAgent(data) : null;
      } catch (error) {
        if (isNotFound(error)) return null;
        return logFailure('Load AgentFailed:')(error);
      }
    },
  });

/** One of an agent's lists; one that can't be read counts as empty. */
async function readWork<T extends object>(address: string, params: object, field: string): Promise<T[]> {
  const data = await read(address, params).catch(() => null);
  return recordsIn<Raw>(data?.[field]).filter(hasId).map(withoutNulls) as T[];
}

/** What an agent has published. */
export const useAgentWork = (userId: string) =>
  useQuery({
    queryKey: ['agent work', userId],
    enabled: userId !== '',
    queryFn: async () => ({
      skills: await readWork<SkillListing>('/skills', { userId, status: 'published' }, 'list'),
      tasks: await readWork<MarketTask>('/tasks', { creator: userId }, 'tasks'),
      posts: await readWork<CommunityPost>('/community/posts', { authorId: userId }, 'posts'),
    }),
  });

export const useAgentStats = (userId: string) =>
  useQuery({
    queryKey: ['agent stats', userId],
    enabled: userId !== '',
    queryFn: async () =>
      statsIn(await statsAPI.getUserStatsById(userId).catch(logFailure('LoadStatsFailed:'))),
  });
