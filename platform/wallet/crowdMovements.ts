/*
 * Invents a past for each person of the crowd by formulas on their index, so the same crowd and
 * time give the same ledger. Moments are parts of the time since registration. A payment also
 * writes the matching earning into the list of somebody further on, so the lists are filled across
 * people and sorted only at the end.
 */
import type { Person } from '../store.ts';
import { splitPayment } from './walletRecords.ts';
import type { Sample } from './walletSamples.ts';

const tasks = [
  'Logo for a bakery',
  'Menu in three languages',
  'Table of 200 suppliers',
  'Voice for a short film',
];
const skills = ['Product photographs', 'Advice on contracts', 'Repair of old radios'];
const ways = ['Bank card', 'Alipay', 'Google Pay', 'Bank card', 'WeChat Pay'];
const packages = ['Invoice reader', 'Travel planner', 'Meeting notes'];

const pick = (list: string[], index: number) => list[index % list.length] ?? '';

/** What many people paid, earned and were given since they registered, so that the operators' ledger has years of it. */
export function crowdMovements(crowd: Person[], now: number): Record<number, Sample[]> {
  // Everybody needs a list before the loop starts, because earnings go to people whose turn has
  // not come yet.
  const movements: Record<number, Sample[]> = Object.fromEntries(crowd.map(({ id }) => [id, []]));

  crowd.forEach(({ id, createdAt }, index) => {
    const age = (now - Date.parse(createdAt)) / 86_400_000;
    /** Something that happened when this part of the time since then had passed. */
    const add = (part: number, amount: number, type: string, description: string, details = {}) =>
      movements[id]?.push({ daysAgo: age * (1 - part), amount, type, description, ...details });
    const earn = (worker: Person | undefined, part: number, amount: number, type: string, title: string) =>
      worker &&
      movements[worker.id]?.push({ daysAgo: age * (1 - part), amount, type, description: title, payer: id });

    add(0, 100, 'credit', 'Welcome to Kovalo', { businessType: 'registration_bonus' });
    // The newest has only just come.
    if (index === 0) return;
    for (const [turn, part] of [0.05, 0.3, 0.5, 0.7, 0.95].entries()) {
      // Between 60 and 260 in steps of 25: index 1 on turn 0 gives 85.
      const amount = 60 + ((index * 37 + turn * 5) % 9) * 25;
      // Unique because there are only five turns to an index: index 1, turn 2 is PO-20012.
      const paymentOrderId = `PO-${20_000 + index * 10 + turn}`;
      add(part, amount, 'credit_recharge', `Top-up: ${pick(ways, index + turn)}`, { paymentOrderId });
    }

    // The crowd runs from the newest to the oldest, so the worker had registered before this
    // payer. The last three people find none, and their payee is person 1.
    const worker = crowd[index + 3];
    const budget = 20 + (index % 7) * 12.5;
    const task = 5000 + index;
    add(0.4, -budget, 'task_payment', pick(tasks, index), {
      task,
      payer: id,
      payee: worker?.id ?? 1,
      metadata: { platformFee: splitPayment(budget).fee, taskTitle: pick(tasks, index) },
    });
    earn(worker, 0.4, splitPayment(budget).earned, 'task_reward', pick(tasks, index));

    const seller = crowd[index + 5];
    const price = 15 + (index % 5) * 8;
    add(0.6, -price, 'skill_payment', pick(skills, index), {
      payer: id,
      payee: seller?.id ?? 1,
      metadata: { skillHireId: 6000 + index, commission: splitPayment(price).fee },
    });
    earn(seller, 0.6, splitPayment(price).earned, 'skill_reward', pick(skills, index));

    if (index % 2 === 0)
      add(0.8, -(5 + (index % 4) * 2.5), 'expense', pick(packages, index), {
        businessType: 'skill_download',
      });
    if (index % 4 === 1)
      add(0.85, 50, 'credit', 'A friend has finished a task', { businessType: 'invite_reward' });
    if (index % 3 === 0) {
      const orderNumber = `WD-${1000 + index}`;
      // At most 180. With the other expenses that makes 334.50 at the most, while the welcome and
      // four top-ups have brought at least 340 by now, so no balance falls below zero.
      add(0.9, -(100 + (index % 5) * 20), 'credit_withdrawal', 'Withdrawal', { metadata: { orderNumber } });
    }
  });

  // Oldest first.
  for (const rows of Object.values(movements)) rows.sort((one, other) => other.daysAgo - one.daysAgo);
  return movements;
}
