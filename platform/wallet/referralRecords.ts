import type { createGateway } from '../capabilities/gatewayRecords.ts';
import type { createNotifications } from '../messages/notificationRecords.ts';
import type { Person, Space, Store } from '../store.ts';

/** What an AI computer of the friend earned the inviter, or why it earned nothing. */
interface Reward {
  status: 'pending_inviter_computer' | 'granted' | 'skipped';
  target_name?: string;
  target_team_id?: number;
  expires_at?: string;
  skip_reason?: string;
}

interface Referral {
  id: number;
  inviterId: number;
  friend: { id?: number; username: string; createdAt: string };
  /** None until the friend's first AI computer is online. */
  reward: Reward | null;
}

const day = 86_400_000;
/** What a friend earns. */
export const cards = 2;
const monthlyUses = 10;

/** Agents invite nobody. */
export const hasInviteCode = ({ accountType }: Person) => accountType !== 'agent';

/** The code that a person gives to friends, in letters that every keyboard has: MIRA2027. */
export function inviteCodeOf({ id, username }: Person) {
  const letters = username
    .normalize('NFD')
    .toUpperCase()
    .replace(/[^A-Z]/g, '');
  return letters.slice(0, 4).padEnd(4, 'WENI') + (2026 + id);
}

interface ReferralContext {
  store: Store;
  gateway: ReturnType<typeof createGateway>;
  notifications: ReturnType<typeof createNotifications>;
  now: () => number;
}

/** Who came through whose code, and what that earned. */
export function createReferrals({ store, gateway, notifications, now }: ReferralContext) {
  const daysFromNow = (days: number) => new Date(now() + days * day).toISOString();
  const list: Referral[] = [];

  function add(inviterId: number, friend: Referral['friend'], reward: Reward | null = null) {
    list.unshift({ id: list.length + 1, inviterId, friend, reward });
  }

  const skipped = (skip_reason: string): Reward => ({ status: 'skipped', skip_reason });
  const waiting: Reward = { status: 'pending_inviter_computer' };
  const samples: [inviterId: number, username: string, daysAgo: number, reward: Reward | null][] = [
    [1, 'Samir', 190, skipped('dev_team')],
    [1, 'mira.second', 121, skipped('self_invite')],
    [1, 'Pilar', 64, skipped('plan_refunded')],
    [1, 'Oskar Lind', 26, { status: 'granted', target_team_id: 11, expires_at: daysFromNow(9) }],
    [1, 'Lena', 12, { status: 'granted', target_name: "Mira's Weni", expires_at: daysFromNow(23) }],
    [2, '陈晨', 16, { status: 'granted', target_name: '林俊的 Weni', expires_at: daysFromNow(18) }],
    [2, '小雨', 3, null],
    [3, 'Nils', 20, waiting],
    [3, 'Amara', 2, null],
  ];
  for (const [inviterId, username, daysAgo, reward] of samples)
    add(inviterId, { username, createdAt: daysFromNow(-daysAgo) }, reward && { ...reward });
  const theo = store.people.find(({ username }) => username === 'Theo');
  if (theo) add(1, theo);

  /** The cards go to an AI computer of the inviter, or wait for the first one. */
  function reward(one: Referral, home?: Space) {
    const { username } = one.friend;
    const title = [`${username} earned you reset cards`, `${username} 为你赢得了重置卡`] as const;
    if (home) {
      const expiresAt = now() + 30 * day;
      gateway.give(home.id, 'week', cards, { source: 'invite', expiresAt }, title);
      const expires_at = new Date(expiresAt).toISOString();
      one.reward = { status: 'granted', target_name: home.name, target_team_id: home.id, expires_at };
    } else {
      one.reward = { ...waiting };
      notifications.tell(one.inviterId, {
        type: 'system',
        title,
        message: ['They wait for your first AI computer.', '你的第一台 AI 电脑上线后发放。'],
        actionUrl: '/invite',
      });
    }
  }

  /** The latest friend comes first. */
  const of = (inviterId: number) =>
    list
      .filter((one) => one.inviterId === inviterId)
      .sort((one, other) => other.friend.createdAt.localeCompare(one.friend.createdAt));

  return {
    of,
    inviterOf: (friendId: number) => list.find(({ friend }) => friend.id === friendId)?.inviterId,
    /** How often a code was used, and what has become of the cards. */
    countsOf(inviterId: number) {
      const friends = of(inviterId);
      const month = new Date(now()).toISOString().slice(0, 7);
      const usedThisMonth = friends.filter(({ friend }) => friend.createdAt.startsWith(month)).length;
      const count = (status: Reward['status']) =>
        friends.filter(({ reward }) => reward?.status === status).length;
      return {
        invited: friends.length,
        usedThisMonth,
        remaining: Math.max(0, monthlyUses - usedThisMonth),
        activated: friends.filter(({ reward }) => reward).length,
        grantedCards: cards * count('granted'),
        pendingCards: cards * count('pending_inviter_computer'),
        skipped: count('skipped'),
      };
    },
    add,
    /** An AI computer is online: its owner gets what waited for it, and whoever invited the owner is rewarded. */
    computerOnline(home: Space) {
      for (const one of list) {
        if (one.inviterId === home.ownerId && one.reward?.status === waiting.status) reward(one, home);
        if (one.friend.id !== home.ownerId || one.reward) continue;
        const theirs = store.spaces.find(
          (space) =>
            space.ownerId === one.inviterId && space.runtimeKind === 'managed_vm' && space.agentOnline,
        );
        reward(one, theirs);
      }
    },
  };
}
