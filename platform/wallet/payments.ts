import { refuse } from '../answers.ts';
import type { Person } from '../store.ts';
import type { Wallets } from './walletRecords.ts';

/** What a client sends with everything that costs money. */
export interface PaidBody {
  idempotencyKey?: string;
  expectedAmount?: number | string;
  expectedCurrency?: string;
}

interface Payment<Result> {
  me: Person;
  /** What is bought, as far as the body doesn't say it. */
  what: string;
  /** What the wallet's history calls it. */
  description: string;
  body: PaidBody;
  /** Asked for only when the order is new. */
  amount: () => number;
  deliver: () => Result;
}

/**
 * Takes money for something and delivers it, once for each key: a request that comes again gets the first answer, and
 * the same key for something else is refused.
 */
export function createCashier(wallets: Wallets) {
  const settled = new Map<string, { order: string; result: unknown }>();

  return function pay<Result>({
    me,
    what,
    description,
    body,
    amount: price,
    deliver,
  }: Payment<Result>): Result {
    if (!body.idempotencyKey) refuse(400, 'An idempotency key is missing.', 'IDEMPOTENCY_KEY_REQUIRED');
    const key = `${me.id}:${body.idempotencyKey}`;
    const order = JSON.stringify([what, body]);
    const before = settled.get(key);
    if (before && before.order !== order) {
      refuse(409, 'This key belongs to another order.', 'IDEMPOTENCY_CONFLICT');
    }
    if (before) return before.result as Result;
    const amount = price();
    if (Number(body.expectedAmount) !== amount || body.expectedCurrency !== 'USD') {
      refuse(409, 'The price has changed.', 'QUOTE_CHANGED');
    }
    if (wallets.of(me.id).available < amount)
      refuse(402, 'The wallet holds too little.', 'INSUFFICIENT_BALANCE');
    const result = deliver();
    wallets.move(me.id, -amount, { type: 'expense', description });
    settled.set(key, { order, result });
    return result;
  };
}
