/*
 * Fills a fleet with 130 made-up computers whose data follows from their index and the opening
 * time. Most are ordinary running ones; every seventh takes the next entry from a list of special
 * cases until that list is used up. A case holds only the fields that differ, and these are laid
 * over the ordinary values.
 */
import type { Person } from '../../store.ts';
import { type Computer, day, type Fleet, type Plan } from './records.ts';

const hour = day / 24;
/**
 * Infinity lies after every clock time, so a setup with this date doesn't come due.
 */
const never = Number.POSITIVE_INFINITY;

type Case = (opened: number) => Partial<Omit<Computer, 'instances' | 'events'>>;

const waiting =
  (hours: number): Case =>
  (opened) => ({ orderedAt: opened - hours * hour, setupAt: never, readyAt: never });

/** Computers in every state that asks something of an operator; the others just run. */
const cases: Case[] = [
  waiting(3),
  waiting(21),
  // Its deadline is over.
  waiting(25),
  // An automatic setup that doesn't end.
  (opened) => ({
    plan: 'pro',
    orderedAt: opened - 2 * hour,
    setupAt: opened - 2 * hour,
    readyAt: opened + 5 * hour,
  }),
  (opened) => ({ plan: 'max', resize: { requestedAt: opened - 4 * hour } }),
  (opened) => ({ plan: 'max', manual: true, resize: { requestedAt: opened - 22 * hour } }),
  (opened) => ({
    plan: 'max',
    resize: { requestedAt: opened - 9 * hour, startedAt: opened - 60_000 },
  }),
  (opened) => ({ plan: 'pro', resize: undefined, silentSince: opened - 5 * hour }),
  (opened) => ({ suspendedAt: opened - 6 * hour }),
  (opened) => ({ suspendedAt: opened - 30 * hour, isOff: true }),
  (opened) => ({ endsAt: opened - 2 * day, isOff: true }),
  () => ({ isOff: true }),
  () => ({ failed: true }),
  () => ({ plan: 'pro', failed: true }),
  (opened) => ({ deletedAt: opened - 3 * day }),
  (opened) => ({ endsAt: opened + 2 * day, autoRenew: true }),
  (opened) => ({ plan: 'pro', endsAt: opened + 5 * day, pendingPlan: 'basic' }),
];

const plans: Plan[] = ['basic', 'pro', 'basic', 'max'];

/** Many more computers, of people who only fill lists. Their spaces exist nowhere else. */
export function fillFleet(fleet: Fleet, owners: Person[], opened: number) {
  for (let index = 0; index < 130; index += 1) {
    const owner = owners[index % owners.length];
    // Indexes 2, 9, 16 and so on take cases 0, 1, 2; the last of the 17 falls on index 114. At 121
    // and 128 the lookup finds nothing and the computer is ordinary.
    const special = index % 7 === 2 ? cases[(index - 2) / 7]?.(opened) : undefined;
    const orderedAt = special?.orderedAt ?? opened - (6 + index * 1.3) * day;
    // Settled before the record is built, because price and manual derive from it. A case without
    // a plan is basic.
    const plan = special?.plan ?? (special ? 'basic' : (plans[index % 4] ?? 'basic'));
    // The case is spread last, so its setupAt of never replaces the one derived from orderedAt.
    fleet.add({
      teamId: 3001 + index,
      ownerId: owner?.id ?? 0,
      name: index % 23 === 9 ? '' : `${owner?.username}'s ${['Weni', 'Nova', 'Kit'][index % 3]}`,
      plan,
      manual: plan === 'basic',
      pendingPlan: null,
      price: fleet.prices[plan],
      orderedAt,
      setupAt: orderedAt,
      readyAt: orderedAt + 30_000,
      endsAt: opened + (8 + (index % 21)) * day,
      autoRenew: index % 3 === 0,
      autoRenewFailure: '',
      ...special,
    });
  }
}
