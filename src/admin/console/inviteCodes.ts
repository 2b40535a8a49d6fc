import type { PacReward } from '../../wallet/invitations/rewardStatus';

/** Dollars as the server counts them, without what adding up leaves behind: 0.1 + 0.2 is 0.3. */
export const dollars = (amount: unknown) => Number((Number(amount) || 0).toFixed(2));

/** A person's invitation code with its use and what it earned. */
export interface InviteCodeSummary {
  id: number | string;
  username: string;
  email: string;
  inviteCode: string;
  inviteCount: number;
  usedThisMonth: number;
  /** Of the ten that a month has. */
  remainingThisMonth: number;
  /** Dollars: what is expected, and what has arrived. */
  estimatedReward: number;
  realReward: number;
  /** Reset cards delivered and waiting, and invited people who earn none. */
  pacReward?: { grantedCards?: number | null; pendingCards?: number | null; skipped?: number | null } | null;
}

export interface InviteCodePage {
  list: InviteCodeSummary[];
  page: number;
  totalPages: number;
}

/** Somebody who registered with the code. */
export interface InviteeRecord {
  id: number | string;
  inviteeId: number | string;
  inviteeEmail?: string;
  inviteeRegisteredAt?: string;
  /** The dollars were paid. */
  rewardSent: boolean;
  pacReward?: PacReward | null;
  /** What earned the dollars: a completed task or a hired skill. */
  rewardType?: 'task' | 'skill' | (string & {});
  inviterReward: number;
  inviteeReward: number;
}

export type InviteCounts = Partial<Record<'totalInvites' | 'completed' | 'pending' | 'totalReward', number>>;

export interface InviteCodeDetail {
  inviter?: { username: string; email: string; inviteCode: string; totalInvites: number };
  stats?: InviteCounts;
  list: InviteeRecord[];
  pagination?: { page: number; totalPages: number };
}
