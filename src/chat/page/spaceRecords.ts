/*
 * Fetches a space's members and its token usage through cached queries. Both keys start with
 * channelKey, so whatever is cached for one space can be refreshed or dropped together by that
 * prefix. Each hook gives back data alone, which is undefined until a first answer arrives.
 */
import { useQuery } from '@tanstack/react-query';
import { computeQuotaUsage, type QuotaUsage, type TokenUsage } from '../../accounts/spaces/quotaUsage';
import { apiClient } from '../../core/api/clients';
import { path } from '../../core/api/path';
import { readMembers } from '../model/readRecords';
import { channelKey } from './channelSettings';

export const useMembers = (teamId: string) =>
  useQuery({
    queryKey: [...channelKey(teamId), 'members'],
    queryFn: async ({ signal }) =>
      readMembers((await apiClient.get(path`/team-members/${teamId}/members`, { signal })).data),
  }).data;

type UsageAnswer = {
  usage?: TokenUsage;
  warning?: { has_warning?: boolean; event?: { type?: string } } | null;
};

const MINUTE = 60_000;

export type SpaceUsage = {
  quota: QuotaUsage | undefined;
  /** Four fifths of the month's tokens are gone. */
  isNearlyUsed: boolean;
};

/**
 * An answer without usage leaves quota undefined. The warning counts only if it is switched on and
 * its event is 'warning_80'; a null warning gives false.
 */
async function loadUsage(teamId: string, signal: AbortSignal): Promise<SpaceUsage> {
  const { usage, warning } = await apiClient.get<unknown, UsageAnswer>(path`/team-chat/${teamId}/usage`, {
    signal,
  });
  return {
    quota: usage && computeQuotaUsage(usage),
    isNearlyUsed: warning?.has_warning === true && warning.event?.type === 'warning_80',
  };
}

/** The tokens that the space has used this month; nothing until they are known. */
export const useSpaceUsage = (teamId: string) =>
  useQuery({
    queryKey: [...channelKey(teamId), 'usage'],
    // The signal lets the query cancel a request that nobody waits for any more.
    queryFn: ({ signal }) => loadUsage(teamId, signal),
    refetchInterval: MINUTE,
  }).data;
