import { useState } from 'react';
import { useStore } from 'zustand';
import { createStore, type StoreApi } from 'zustand/vanilla';
import { newId } from '../newId';
import { session } from '../session/session';
import { unsentTexts } from '../session/unsentTexts';
import { userIdOf } from '../session/user';
import type { Envelope } from './client';
import { ApiError, codeOf } from './errors';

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

export type PaidOrder<Fields> = Fields & {
  /** One order has one key for as long as it is sent, so that it is charged once. */
  idempotencyKey: string;
  expectedAmount: Amount;
  expectedCurrency: 'USD';
};

/** The orders whose outcome isn't known, by name. */
type OrderBook<Fields> = StoreApi<{
  waiting: Partial<Record<string, PaidOrder<Fields>>>;
  /** One of them is on its way. */
  isSending: boolean;
}>;

const newOrderBook = <Fields>(): OrderBook<Fields> => createStore(() => ({ waiting: {}, isSending: false }));

const books = new Map<string, OrderBook<never>>();

/**
 * The orders of the signed-in user that outlive the page, and in this tab a reload: whoever comes back sends them again
 * as they were, and they are paid once.
 */
function keptOrders<Fields>(place: string) {
  const userId = userIdOf(session.getState().user);
  const key = `${userId} ${place}`;
  const known = books.get(key) as OrderBook<Fields> | undefined;
  if (known) return known;
  const book = newOrderBook<Fields>();
  const kept = unsentTexts(userId);
  book.setState({ waiting: JSON.parse(kept.get(place) || '{}') });
  book.subscribe(({ waiting }) => kept.set(place, JSON.stringify(waiting)));
  books.set(key, book as OrderBook<never>);
  return book;
}

/** For `send`: the answer got lost, and a record tells that the order was paid. */
export const foundPaid = { success: true, data: undefined };

interface PaidOrderOptions<Fields, Result> {
  send: (order: PaidOrder<Fields>) => Promise<Envelope<Result>>;
  /** Whether these fields at this price mean the order that waits: then it is sent again as it was. */
  same: (waiting: PaidOrder<Fields>, fields: Fields, amount: Amount) => boolean;
  /** The refusals, besides a changed price, that end the order. */
  dropOn?: string[];
  /** Gets the new price when an order ended that way; a promise holds the submission until then. */
  requote: () => unknown;
  /** Orders with different names wait side by side. */
  name?: (fields: Fields) => string;
  /** Where the tab keeps the orders, which then outlive the page: "plan order". */
  keptAs?: string;
}

/**
 * Pays once. An order whose outcome isn't known, because the answer was lost or the wallet was short, waits here and
 * is sent again with its key. `submit` fails with the error of the request.
 */
export function usePaidOrder<Fields extends object, Result>({
  send,
  same,
  dropOn = [],
  requote,
  name = () => '',
  keptAs,
}: PaidOrderOptions<Fields, Result>) {
  const [own] = useState(newOrderBook<Fields>);
  const orders = keptAs ? keptOrders<Fields>(keptAs) : own;
  const { waiting, isSending } = useStore(orders);
  const keep = (place: string, order: PaidOrder<Fields> | undefined) =>
    orders.setState(({ waiting }) => ({ waiting: { ...waiting, [place]: order } }));

  async function submit(fields: Fields, amount: Amount): Promise<Result> {
    const place = name(fields);
    // The next press may come before anything was drawn again.
    const before = orders.getState().waiting[place];
    const order =
      before && same(before, fields, amount)
        ? before
        : {
            ...fields,
            idempotencyKey: newId('order'),
            expectedAmount: amount,
            expectedCurrency: 'USD' as const,
          };
    keep(place, order);
    orders.setState({ isSending: true });
    try {
      const answer = await send(order);
      // Only the server's own word counts here, not any page that answers in its place.
      if (answer?.success !== true) throw new ApiError({ status: 200, body: answer });
      keep(place, undefined);
      return answer.data;
    } catch (error) {
      const code = codeOf(error) ?? '';
      if (code === 'QUOTE_CHANGED' || dropOn.includes(code)) {
        keep(place, undefined);
        await requote();
      }
      throw error;
    } finally {
      orders.setState({ isSending: false });
    }
  }

  /** `pending` gives the order that waits under a name, or the only one. */
  return { submit, pending: (place = '') => waiting[place], isSending };
}

export type PaidOrders<Fields extends object, Result> = ReturnType<typeof usePaidOrder<Fields, Result>>;
