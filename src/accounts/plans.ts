import type { Amount } from '../core/api/orders';

/** The smallest plan is "free" for a space and "basic" for an AI computer. */
const labels = new Map([
  ['free', 'Basic'],
  ['basic', 'Basic'],
  ['pro', 'Pro'],
  ['max', 'Max'],
]);

export const planLabel = (plan: string) => labels.get(plan) ?? plan;

/** The price as the server wrote it. */
export const priceText = (amount: Amount | undefined) => (amount === undefined ? '—' : `US$${amount}`);
