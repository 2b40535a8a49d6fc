import { useQuery } from '@tanstack/react-query';
import { apiClient } from '../../core/api/clients';
import { wasDeclined } from '../../core/api/errors';
import { logFailure } from '../../core/api/logFailure';
import { withoutNulls } from '../../core/records';
import type { PacReward } from './rewardStatus';

interface InviteCode {
  invite_code?: string;
  /** The link with the code in it, as the server builds it. */
  inviteUrl?: string;
  inviteCount?: number;
  /** Those of this month. */
  remainingUses?: number;
}

export interface InviteListEntry {
  id: number | string;
  invitee?: { username?: string; createdAt?: string };
  createdAt?: string;
  pacReward?: PacReward;
}

interface InviteStats {
  invited?: number;
  /** Friends who have activated an AI computer. */
  activated?: number;
  grantedCards?: number;
  /** Those that wait for the inviter's first AI computer. */
  pendingCards?: number;
}

interface InviteConfig {
  /** The weekly reset cards that one friend earns. */
  pacReward?: { cards?: number };
}

/** A refused part is left out; a request that fails takes the others along. */
const read = <T>(address: string, params?: object) =>
  apiClient.get<T | null>(address, { params }).then(
    ({ data }) => withoutNulls(data ?? {}) as Partial<T>,
    (error) => {
      if (wasDeclined(error)) return undefined;
      throw error;
    },
  );

async function loadInvitations() {
  const [code, friends, config] = await Promise.all([
    read<InviteCode>('/invite/my-code'),
    read<{ list: InviteListEntry[]; stats: InviteStats }>('/invite/my-invites', { limit: 50, offset: 0 }),
    read<InviteConfig>('/invite/config'),
  ]);
  return { code, friends, config };
}

export const invitationsKey = ['invited friends'];

/** The user's code, who came with it, and what that earns. */
export const useInvitations = (enabled: boolean) =>
  useQuery({
    queryKey: invitationsKey,
    queryFn: () => loadInvitations().catch(logFailure('LoadFailed:')),
    enabled,
  });
