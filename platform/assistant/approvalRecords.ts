import { randomUUID } from 'node:crypto';
import { later } from '../later.ts';
import type { Live } from '../live.ts';
import { type Approval, earlierApprovals, type Wish } from './approvalSamples.ts';

const LIFETIME = 5 * 60_000;

/** What the assistants ask their owners for. */
export function createApprovals(live: Live, now: () => number) {
  const list = earlierApprovals(now());
  /** What goes on when a request is settled. */
  const waiting = new Map<Approval, () => void>();
  const time = (after = 0) => new Date(now() + after).toISOString();

  const tell = (approval: Approval) =>
    live.send(`team:${approval.teamId}`, 'team:pac-approval', { teamId: approval.teamId, approval });

  /** Ends a request that waits; false for one that is settled already. */
  function settle(approval: Approval, news: Partial<Approval>) {
    if (approval.status !== 'pending') return false;
    Object.assign(approval, news);
    waiting.get(approval)?.();
    tell(approval);
    return true;
  }

  const expire = (approval: Approval) =>
    now() >= Date.parse(approval.expiresAt) && settle(approval, { status: 'expired' });

  return {
    /** Those of a space, the newest first. */
    of(teamId: number) {
      const mine = list.filter((approval) => approval.teamId === teamId);
      mine.forEach(expire);
      return mine;
    },

    /** A request may be decided already when it is made. */
    ask(teamId: number, wish: Wish & Partial<Approval>): Approval {
      const approvalId = randomUUID();
      const approval: Approval = {
        ...{ approvalId, teamId, status: 'pending', createdAt: time(), expiresAt: time(LIFETIME) },
        ...wish,
      };
      list.unshift(approval);
      tell(approval);
      return approval;
    },

    /** Waits until it is decided, or until it is too late for that. */
    settled: (approval: Approval) =>
      new Promise<void>((resolve) => {
        waiting.set(approval, resolve);
        later(LIFETIME, () => expire(approval));
      }),

    decide: (approval: Approval, status: 'approved' | 'denied', grant?: string) =>
      settle(approval, { status, decisionSource: 'owner', decidedAt: time(), ...(grant && { grant }) }),

    withdraw: (approval: Approval) => settle(approval, { status: 'withdrawn', decidedAt: time() }),

    /** The assistant has done what it was allowed to do. */
    use(approval: Approval) {
      Object.assign(approval, { status: 'consumed', consumedAt: time() });
      tell(approval);
    },
  };
}
