import { skipToken, useQuery } from '@tanstack/react-query';
import { readSpaces } from '../../chat/model/readRecords';
import { apiClient } from '../../core/api/clients';
import { warnOfFailure } from '../../core/api/logFailure';
import { path } from '../../core/api/path';
import { apply } from '../../core/api/queries';
import { readList } from '../../core/records';
import { computeQuotaUsage, isTokenUsage, type QuotaUsage, type TokenUsage } from './quotaUsage';

export type SpaceId = string | number;

export const spacesKey = ['my-spaces'];

/** The spaces that the user belongs to. */
export const useSpaces = () =>
  useQuery({
    queryKey: spacesKey,
    queryFn: async ({ signal }) =>
      readSpaces(readList((await apiClient.get('/team-groups/my', { signal })).data)),
  });

export const spaceUsageKey = ['space-usage'];

export interface UsageAnswer {
  usage?: TokenUsage;
  warning?: { has_warning?: boolean; event?: { type?: string } } | null;
}

export interface SpaceUsage extends QuotaUsage {
  /** The server warns: four fifths of the month's tokens are gone. */
  isNearlyUsed: boolean;
}

function readUsage({ usage, warning }: UsageAnswer): SpaceUsage | undefined {
  const isNearlyUsed = warning?.has_warning === true && warning.event?.type === 'warning_80';
  return isTokenUsage(usage) ? { ...computeQuotaUsage(usage), isNearlyUsed } : undefined;
}

async function loadUsage(spaceId: SpaceId, signal: AbortSignal): Promise<SpaceUsage> {
  const address = path`/team-chat/${spaceId}/usage`;
  const answer = await apiClient
    .get<unknown, UsageAnswer>(address, { signal })
    .catch(warnOfFailure('[TeamChat] usage refresh failed:'));
  const usage = readUsage(answer);
  if (!usage) throw new Error('The server sent no usage.');
  return usage;
}

/** Shows what the answer of an action says of a space's tokens, if anything. */
export async function applyUsage(spaceId: SpaceId, answer: UsageAnswer) {
  const usage = readUsage(answer);
  if (usage) await apply([...spaceUsageKey, String(spaceId)], usage);
}

/** A space's tokens of this month; an answer without its numbers is a failure. Without a space nothing is asked. */
export const useSpaceUsage = (spaceId: SpaceId | undefined, refetchInterval: number | false = false) =>
  useQuery({
    queryKey: [...spaceUsageKey, String(spaceId)],
    queryFn: spaceId === undefined ? skipToken : ({ signal }) => loadUsage(spaceId, signal),
    refetchInterval,
  });
