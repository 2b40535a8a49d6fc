import type { Plan } from '../admin/fleet/records.ts';
import type { createNotifications, Pair } from '../messages/notificationRecords.ts';
import type { Space, Store } from '../store.ts';
import { firstQuotas, firstRoutes, type Route } from './gatewaySamples.ts';

const day = 24 * 60 * 60 * 1000;

const windowNames = ['five_hour', 'week'] as const;
export type WindowName = (typeof windowNames)[number];
export const isWindow = (name: unknown): name is WindowName => windowNames.some((one) => one === name);

/** Clears a window of a space's chat quota. */
export interface ResetCard {
  id: number;
  teamId: number;
  window: WindowName;
  status: 'available' | 'used' | 'revoked';
  /** "admin", "bulk:" with the id of the batch, or "invite". */
  source: string;
  grantedAt: number;
  /** 0: never. */
  expiresAt: number;
  usedAt?: number;
  note: string;
}

const plansByTier: Record<Space['tier'], Plan> = { free: 'basic', pro: 'pro', max: 'max' };

/**
 * The capability gateway, which every AI computer's calls go through: operators set its models, quotas and reset cards,
 * and owners see what is left for them.
 */
export function createGateway(
  store: Store,
  { tell }: ReturnType<typeof createNotifications>,
  now: () => number,
) {
  const opened = now();
  let quotas = firstQuotas();
  let lastCard = 4100;
  const cards: ResetCard[] = [];

  function grant(teamId: number, window: WindowName, more: Partial<ResetCard> = {}) {
    lastCard += 1;
    const card: ResetCard = {
      id: lastCard,
      teamId,
      window,
      status: 'available',
      source: 'admin',
      grantedAt: now(),
      expiresAt: 0,
      note: '',
      ...more,
    };
    cards.unshift(card);
  }

  for (const { id, runtimeKind } of store.spaces) {
    if (runtimeKind !== 'managed_vm') continue;
    const batch = { source: 'bulk:spring2027a', grantedAt: opened - 2 * day, note: '新年礼物' };
    grant(id, 'week', { status: 'used', grantedAt: opened - 30 * day, usedAt: opened - 12 * day });
    grant(id, 'five_hour', { status: 'revoked', grantedAt: opened - 9 * day, note: '发错空间' });
    for (const days of [5, 5, 40]) grant(id, 'five_hour', { ...batch, expiresAt: opened + days * day });
    grant(id, 'five_hour');
    grant(id, 'week', { ...batch, expiresAt: opened + 20 * day });
  }

  /** New cards arrive in a space, and its owner hears of them. */
  function give(
    teamId: number,
    window: WindowName,
    count: number,
    more: Partial<ResetCard>,
    title: Pair = ['You have new reset cards', '你收到了新的重置卡'],
  ) {
    for (let index = 0; index < count; index += 1) grant(teamId, window, more);
    const space = store.spaces.find(({ id }) => id === teamId);
    if (!space) return;
    const [english, chinese] = window === 'week' ? ['weekly', '每周'] : ['5-hour', '5 小时'];
    const { name, ownerId } = space;
    tell(ownerId, {
      type: 'system',
      title,
      message: [`${name} · ${english} cards: ${count}`, `${name} · ${chinese}重置卡：${count} 张`],
      actionUrl: `/team-chat?teamId=${teamId}`,
    });
  }

  const planOf = ({ tier }: Space) => plansByTier[tier];

  return {
    routes: [...firstRoutes] as Route[],
    get quotas() {
      return quotas;
    },
    setQuota(plan: Plan, capability: string, units: number, limits?: Record<string, unknown>) {
      quotas = quotas.map((quota) =>
        quota.plan === plan && quota.capability === capability
          ? { ...quota, monthly_units: units, limits: limits ?? quota.limits }
          : quota,
      );
    },
    planOf,
    /** What a plan has in a month. */
    quotaOf: (plan: Plan, capability: string, among = quotas) =>
      among.find((quota) => quota.plan === plan && quota.capability === capability)?.monthly_units ?? 0,
    cards,
    give,
    /** The cards that a space can use, the one that ends first before the others. */
    cardsFor: (space: Space, window: WindowName) =>
      cards
        .filter(
          (card) =>
            card.teamId === space.id &&
            card.window === window &&
            card.status === 'available' &&
            (!card.expiresAt || card.expiresAt > now()),
        )
        .sort(
          (a, b) => (a.expiresAt || Number.POSITIVE_INFINITY) - (b.expiresAt || Number.POSITIVE_INFINITY),
        ),
  };
}
