import { useEffect, useEffectEvent, useSyncExternalStore } from 'react';
import { newId } from '../newId';
import { parsed, partOf } from '../records';
import { useSession } from '../session/session';
import { unsentTexts, watchUnsentTexts } from '../session/unsentTexts';
import { userIdOf } from '../session/user';
import type { Envelope } from './client';
import { ApiError, codeOf, isAnswerLost } from './errors';
import { askWhetherToSendAgain, type Trace } from './sendOnce';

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

interface Orders<Fields> {
  /** The orders that wait, by name. */
  waiting: Partial<Record<string, PaidOrder<Fields>>>;
  /** The names of those of which nobody knows whether they were paid. */
  unclear: string[];
}

interface PaidOrderOptions<Fields, Result> {
  /** Where the tab keeps the orders: "plan order". */
  place: string;
  send: (order: PaidOrder<Fields>) => Promise<Envelope<Result>>;
  /** Whether these fields at this price mean the order that waits: then it is sent again as it was. */
  same: (waiting: PaidOrder<Fields>, fields: Fields, amount: Amount) => boolean;
  /** Where to see whether an order was paid, before another one takes its place. */
  trace?: Trace;
  /** The refusals, besides a changed price, that end the order. */
  dropOn?: string[];
  /** Gets the new price when an order ended that way; a promise holds the submission until then. */
  requote: () => unknown;
  /** Orders with different names wait side by side. */
  name?: (fields: Fields) => string;
}

/**
 * Pays once. An order whose outcome isn't known, because the answer was lost or the wallet was short, waits here and
 * is sent again with its key. `submit` fails with the error of the request.
 */
export function usePaidOrder<Fields extends object, Result>({
  place,
  send,
  same,
  trace,
  dropOn = [],
  requote,
  name = () => '',
}: PaidOrderOptions<Fields, Result>) {
  // They outlive the page, and in this tab a reload.
  const kept = unsentTexts(useSession(({ user }) => userIdOf(user)));
  const read = (): Orders<Fields> => ({ waiting: {}, unclear: [], ...partOf(parsed(kept.get(place))) });
  useSyncExternalStore(watchUnsentTexts, () => kept.get(place));

  function keep(name: string, order: PaidOrder<Fields> | undefined, isUnclear = false) {
    const { waiting, unclear } = read();
    const others = unclear.filter((one) => one !== name);
    const orders = {
      waiting: { ...waiting, [name]: order },
      unclear: isUnclear ? [...others, name] : others,
    };
    kept.set(place, JSON.stringify(orders));
  }

  // Whoever leaves takes a refusal for the end.
  const forgetRefused = useEffectEvent(() => {
    const { waiting, unclear } = read();
    for (const name of Object.keys(waiting)) if (!unclear.includes(name)) keep(name, undefined);
  });
  useEffect(() => () => forgetRefused(), []);

  async function submit(fields: Fields, amount: Amount): Promise<Result> {
    const own = name(fields);
    // The next press may come before anything was drawn again.
    const { waiting, unclear } = read();
    let order = waiting[own];
    if (!order || !same(order, fields, amount)) {
      if (unclear.includes(own)) await askWhetherToSendAgain(trace);
      order = {
        ...fields,
        idempotencyKey: newId('order'),
        expectedAmount: amount,
        expectedCurrency: 'USD' as const,
      };
    }
    // Whoever reloads the page now never sees the answer.
    keep(own, order, true);
    try {
      const answer = await send(order);
      // Only the server's own word counts here, not any page that answers in its place.
      if (answer?.success !== true) throw new ApiError({ status: 200, body: answer });
      keep(own, undefined);
      return answer.data;
    } catch (error) {
      const code = codeOf(error) ?? '';
      const isOver = code === 'QUOTE_CHANGED' || dropOn.includes(code);
      keep(own, isOver ? undefined : order, isAnswerLost(error));
      if (isOver) await requote();
      throw error;
    }
  }

  /** `pending` gives the order that waits under a name, or the only one. */
  return { submit, pending: (name = '') => read().waiting[name] };
}

export type PaidOrders<Fields extends object, Result> = ReturnType<typeof usePaidOrder<Fields, Result>>;
