import { newId } from '../newId';
import type { Envelope } from './client';
import { apiClient } from './clients';
import { codeOf } from './errors';
import type { Wish } from './sendOnce';

/** A price as the server quoted it; it is shown and sent back unchanged. */
export type Amount = number | string;

/** The quote in an answer; one without a price is none, and the load has failed. */
export function quoteIn<Quote extends { amount: Amount }>({
  data,
}: Envelope<Quote | null | undefined>): Quote {
  if (!data || Number.isNaN(Number.parseFloat(String(data.amount)))) {
    throw new Error('The server named no price.');
  }
  return data;
}

export interface Order extends Pick<Wish, 'name' | 'newest' | 'prepare' | 'ended'> {
  /** The price that the person has agreed to. */
  amount: Amount;
  /** Loads the price again once the server has another one. */
  requote?: () => unknown;
}

/** Orders something from the wallet. However often an order is sent until it was answered, it is paid once. */
export async function order<Result>(
  address: string,
  fields: object,
  { amount, requote, ...wish }: Order,
): Promise<Result | undefined> {
  const body = { ...fields, expectedCurrency: 'USD' };
  // An order that got no answer is the same at another price: what it has bought may have changed that.
  const idempotencyKey = { idempotencyKey: newId('order'), expectedAmount: amount };
  try {
    return (await apiClient.pay<Result>(address, body, { ...wish, idempotencyKey })).data;
  } catch (error) {
    if (['QUOTE_CHANGED', 'IDEMPOTENCY_CONFLICT'].includes(codeOf(error) ?? '')) await requote?.();
    throw error;
  }
}
