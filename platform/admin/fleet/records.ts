import type { Space, Store } from '../../store.ts';
import type { createWallets } from '../../wallet/walletRecords.ts';

export type Plan = 'basic' | 'pro' | 'max';

/** A server that a computer runs on, or ran on: one for each generation. */
interface Instance {
  id: string;
  generation: number;
  provider: 'tencent_lighthouse' | 'tencent_cvm' | 'simulated';
  cloudInstanceId: string;
  /** When its startup code was made. */
  linkedAt: number;
  revoked?: boolean;
  /** An operator has deleted it in the cloud. */
  isGone?: boolean;
}

export interface Computer {
  teamId: number;
  ownerId: number;
  name: string;
  plan: Plan;
  /** The plan that takes over when the period ends. */
  pendingPlan: Plan | null;
  price: number;
  orderedAt: number;
  /** Operators set it up. */
  manual: boolean;
  /** Its setup begins then; until then it waits for somebody. */
  setupAt: number;
  /** This setup is done then. */
  readyAt: number;
  /** It was usable before: its server has been replaced since. */
  firstReadyAt?: number;
  endsAt: number;
  autoRenew: boolean;
  autoRenewFailure: string;
  failed?: boolean;
  /** An operator paused it. */
  suspendedAt?: number;
  deletedAt?: number;
  /** Its server has been shut down, which is done by hand where the setup was. */
  isOff?: boolean;
  /** Nothing has been heard of it since. */
  silentSince?: number;
  /** The move to a larger server. */
  resize?: { requestedAt: number; startedAt?: number; doneAt?: number };
  /** Its space, where the platform knows it. */
  home?: Space;
  instances: Instance[];
  events: { id: number; at: number; type: string; detail?: object }[];
}

export const second = 1000;
export const day = 24 * 60 * 60 * second;
export const period = 30 * day;

/** How far a setup is after a part of its time. */
const setupStates = [
  [0.8, 'awaiting_ready'],
  [0.5, 'binding'],
  [0.2, 'provisioning'],
] as const;

/** A server that restarts is away for so long. */
const RESTART = 12 * second;

const isPlan = (plan: unknown): plan is Plan => plan === 'basic' || plan === 'pro' || plan === 'max';

/** All AI computers with the rules of their life, for their owners and for operators. */
export function createFleet(
  store: Pick<Store, 'spaces'>,
  wallets: ReturnType<typeof createWallets>,
  now: () => number,
) {
  const list: Computer[] = [];

  /** Of thirty days. */
  const prices: Record<Plan, number> = { basic: 29.9, pro: 59.9, max: 119.9 };

  const log = (one: Computer, type: string, detail?: object) =>
    void one.events.unshift({ id: one.teamId * 1000 + one.events.length, at: now(), type, detail });

  const addInstance = (one: Computer, provider: Instance['provider'], cloudInstanceId: string) => {
    const generation = (one.instances[0]?.generation ?? 0) + 1;
    const id = `${one.teamId}-${generation}`;
    one.instances.unshift({ id, generation, provider, cloudInstanceId, linkedAt: now() });
  };

  /** Takes a computer into the fleet. Whoever has it for a while has a server, too. */
  function add(one: Omit<Computer, 'instances' | 'events'>) {
    const added: Computer = { ...one, instances: [], events: [] };
    const hasServer = !one.manual || one.readyAt < now();
    const serial = (one.teamId * 7_919_001).toString(36).padStart(8, '0').slice(-8);
    if (hasServer && one.manual) addInstance(added, 'tencent_lighthouse', `lhins-${serial}`);
    else if (hasServer) addInstance(added, 'tencent_cvm', `ins-${serial}`);
    for (const instance of added.instances) instance.linkedAt = one.orderedAt;
    log(added, 'created', { plan: one.plan });
    Object.assign(added.events[0] ?? {}, { at: one.orderedAt });
    list.push(added);
    return added;
  }

  /** The computer of a space, whose assistant is online for as long as it runs. */
  function addFor(home: Space, plan: Plan, more: Partial<Computer> = {}) {
    const started = now() - 11 * day;
    const times = { orderedAt: started, setupAt: started, readyAt: started, endsAt: now() + 19 * day };
    const added = add({
      teamId: home.id,
      ownerId: home.ownerId,
      name: home.name,
      plan,
      manual: plan === 'basic',
      pendingPlan: null,
      price: prices[plan],
      ...times,
      autoRenew: false,
      autoRenewFailure: '',
      ...more,
      home,
    });
    Object.defineProperty(home, 'agentOnline', { get: () => isRunning(added), enumerable: true });
    return added;
  }

  const renewalOf = ({ name }: Computer) => `AI computer "${name}": renewal for 30 days`;

  const renew = (one: Computer) => {
    one.plan = one.pendingPlan ?? one.plan;
    one.pendingPlan = null;
    one.endsAt = Math.max(one.endsAt, now()) + period;
    one.autoRenewFailure = '';
    log(one, 'renewed', { plan: one.plan });
  };

  /** What happened by itself since the last request. */
  const moveOn = (one: Computer) => {
    if (one.name === 'Fail' && !one.failed && now() > one.orderedAt + 10 * second) {
      one.failed = true;
      log(one, 'provisioning_failed', { code: 'INSTANCE_CREATE_FAILED' });
      wallets.move(one.ownerId, one.price, {
        type: 'income',
        businessType: 'refund',
        description: `AI computer "${one.name}" could not be set up`,
      });
    }
    // Nobody came, so that a server comes by itself: a demonstration goes on without operators.
    if (one.instances.length === 0 && !one.failed && now() > one.setupAt) {
      addInstance(one, 'simulated', `sim-${one.teamId}`);
    }
    if (one.autoRenew && !one.failed && !one.deletedAt && now() > one.endsAt - day) {
      const price = prices[one.pendingPlan ?? one.plan];
      if (wallets.of(one.ownerId).available < price) one.autoRenewFailure = 'INSUFFICIENT_BALANCE';
      else {
        wallets.move(one.ownerId, -price, { type: 'expense', description: renewalOf(one) });
        renew(one);
      }
    }
  };

  const hasSpace = ({ teamId }: Computer) => store.spaces.some(({ id }) => id === teamId);

  /** Brings all up to date. A computer ends with its space. */
  function settle() {
    for (const one of list) {
      if (one.home && !hasSpace(one)) one.deletedAt ??= now();
      moveOn(one);
    }
  }

  /** Where it stands in its life, and what its owner sees of that. */
  const stateOf = (one: Computer) => {
    const { failed, deletedAt, suspendedAt, setupAt, readyAt, endsAt } = one;
    if (failed) return ['failed', 'failed'] as const;
    if (deletedAt || now() > endsAt + 7 * day) return ['deleted', 'deleted'] as const;
    if (suspendedAt || now() > endsAt) return ['suspended', 'paused'] as const;
    if (now() > readyAt + 5 * second) return ['active', one.isOff ? 'starting' : 'available'] as const;
    if (now() > readyAt) return ['active', 'starting'] as const;
    const part = now() < setupAt ? 0 : (now() - setupAt) / (readyAt - setupAt);
    return [setupStates.find(([from]) => part >= from)?.[1] ?? 'queued', 'provisioning'] as const;
  };

  /** Why the computer of a space can't be used any more, or not now. */
  const closureOf = (space: Space) => {
    const one = list.find(({ home }) => home === space);
    const [state] = one ? stateOf(one) : [];
    if (state === 'suspended') return one?.suspendedAt ? 'paused' : 'expired';
    return state === 'deleted' ? state : undefined;
  };

  const isRunning = (one: Computer) => {
    moveOn(one);
    const restarted = one.resize?.startedAt ?? 0;
    return stateOf(one)[1] === 'available' && !one.silentSince && now() > restarted + RESTART;
  };

  const resizeStateOf = ({ resize }: Computer) => {
    if (!resize) return '';
    if (resize.doneAt) return 'done';
    return resize.startedAt ? 'in_progress' : 'queued';
  };

  const firstReadyOf = ({ firstReadyAt, readyAt, failed }: Computer) =>
    firstReadyAt ?? (now() > readyAt && !failed ? readyAt : undefined);

  const timeOf = (at: number | undefined) => (at === undefined ? null : new Date(at).toISOString());

  /** What owners and operators read alike. */
  const shared = (one: Computer) => {
    const [state, displayState] = stateOf(one);
    const isExpired = state === 'suspended' && !one.suspendedAt;
    return {
      teamId: one.teamId,
      name: one.name,
      plan: one.plan,
      pendingPlan: one.pendingPlan,
      state,
      resizeState: resizeStateOf(one),
      endsAt: firstReadyOf(one) ? timeOf(one.endsAt) : null,
      autoRenew: one.autoRenew,
      provisioning: one.manual ? 'manual' : 'automatic',
      readyBy: one.manual && displayState === 'provisioning' ? timeOf(one.orderedAt + day) : null,
      suspendReason: state === 'suspended' ? (isExpired ? 'expired' : 'admin') : '',
      deleteAfter: isExpired ? timeOf(one.endsAt + 7 * day) : null,
    };
  };

  return {
    list,
    isPlan,
    prices,
    log,
    add,
    addFor,
    addInstance,
    renewalOf,
    renew,
    moveOn,
    stateOf,
    closureOf,
    isRunning,
    firstReadyOf,
    timeOf,
    shared,
    settle,
    /** Those whose space is still there. */
    ofPerson(id: number) {
      settle();
      return list.filter((one) => one.ownerId === id && hasSpace(one));
    },
  };
}

export type Fleet = ReturnType<typeof createFleet>;
