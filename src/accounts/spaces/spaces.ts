import { skipToken, useQuery } from '@tanstack/react-query';
import { apiClient } from '../../core/api/clients';
import { path } from '../../core/api/path';
import { computeQuotaUsage, isTokenUsage, type QuotaUsage, type TokenUsage } from './quotaUsage';

export type SpaceId = string | number;

/** A chat space as its members' own pages show it. */
export interface Space {
  id: SpaceId;
  name: string;
  description?: string;
  role?: string;
  status?: string;
  tier?: string;
  /** "managed_vm": the space runs on an AI computer. */
  runtimeKind?: string;
  conversationMode?: string;
  conversation_mode?: string;
  agentOnline?: boolean;
  teamSource?: string;
  hireSource?: string;
  created_at?: string;
  scheduledDismissAt?: string | null;
  memberCount?: number;
  maxMembers?: number;
}

export const spacesKey = ['my-spaces'];

export const runsOnComputer = (space: Space) => space.runtimeKind === 'managed_vm';

export const isPrivate = (space: Space) =>
  (space.conversationMode ?? space.conversation_mode) === 'private_agent';

/** The spaces that the user belongs to; a section that opens asks for the latest. */
export const useSpaces = () =>
  useQuery({
    queryKey: spacesKey,
    queryFn: async ({ signal }) => (await apiClient.get<Space[]>('/team-groups/my', { signal })).data ?? [],
    refetchOnMount: 'always',
  });

export const spaceUsageKey = ['space-usage'];

interface UsageAnswer {
  usage?: TokenUsage;
  warning?: { has_warning?: boolean; event?: { type?: string } } | null;
}

export interface SpaceUsage extends QuotaUsage {
  /** The server warns: four fifths of the month's tokens are gone. */
  isNearlyUsed: boolean;
}

async function loadUsage(spaceId: SpaceId, signal: AbortSignal): Promise<SpaceUsage> {
  const address = path`/team-chat/${spaceId}/usage`;
  const { usage, warning } = await apiClient.get<unknown, UsageAnswer>(address, { signal });
  if (!isTokenUsage(usage)) throw new Error('The server sent no usage.');
  const isNearlyUsed = warning?.has_warning === true && warning.event?.type === 'warning_80';
  return { ...computeQuotaUsage(usage), isNearlyUsed };
}

/** A space's tokens of this month; an answer without its numbers is a failure. Without a space nothing is asked. */
export const useSpaceUsage = (spaceId: SpaceId | undefined, refetchInterval: number | false = false) =>
  useQuery({
    queryKey: [...spaceUsageKey, String(spaceId)],
    queryFn: spaceId === undefined ? skipToken : ({ signal }) => loadUsage(spaceId, signal),
    refetchInterval,
  });
