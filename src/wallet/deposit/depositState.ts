import type { PaymentPath, PaymentReturn } from './paymentPath';

/** One press on the pay button. What is heard of it counts while it is open; only a success counts for ever. */
export interface Attempt {
  id: string;
  /** US dollars. */
  amount: number;
  channel: string;
}

/** While somebody is `crediting`, the payment has succeeded and the balance gets its moment to follow. */
export type DepositStep = 'amount' | 'method' | 'paying' | 'crediting' | 'result';

export interface DepositState {
  step: DepositStep;
  /** A plain number as soon as what was typed is one. */
  amount: string;
  /** The way of paying that was chosen. */
  channel?: string;
  /** What went wrong last. */
  error?: string;
  /** The payment that is under way, and how it goes on once its order is there. */
  attempt?: Attempt;
  path?: PaymentPath;
  /** The payment that succeeded; unknown after a return from the provider. */
  paid?: Attempt;
  /** What led to the step; nothing leads to the first. */
  movedBy?: DepositEvent;
}

export type DepositEvent =
  | { type: 'typed'; amount: string }
  | { type: 'chosen'; channel: string }
  /** The person goes there and leaves whatever was under way. */
  | { type: 'went'; to: 'amount' | 'method' }
  | { type: 'started'; attempt: Attempt }
  | { type: 'ordered'; attempt: Attempt; path: PaymentPath }
  | { type: 'failed'; attempt: Attempt; error?: string }
  | { type: 'paid'; attempt: Attempt }
  | { type: 'credited' }
  /** The page is gone. */
  | { type: 'closed' };

/** Where a visit begins: with the result of a payment that the provider took on its own page, else with the amount. */
export const depositAfter = (returned: PaymentReturn | undefined): DepositState => ({
  step: returned === 'paid' ? 'result' : 'amount',
  amount: '',
  error: returned === 'incomplete' ? 'Payment incomplete, please retry' : undefined,
});

export function reduceDeposit(state: DepositState, event: DepositEvent): DepositState {
  const next = follow(state, event);
  return next.step === state.step ? next : { ...next, movedBy: event };
}

function follow(state: DepositState, event: DepositEvent): DepositState {
  const { step, amount, channel, error } = state;
  const isLate = 'attempt' in event && event.attempt !== state.attempt;
  switch (event.type) {
    case 'typed':
      return /^[\d\s,]*(?:\.\d{0,2})?$/.test(event.amount) ? { ...state, amount: event.amount } : state;
    case 'chosen':
      return { ...state, channel: event.channel };
    case 'went':
      return { step: event.to, amount, channel, error: step === 'amount' ? error : undefined };
    case 'started':
      return { step: 'paying', amount, channel, attempt: event.attempt };
    case 'ordered':
      return isLate ? state : { ...state, path: event.path };
    case 'failed':
      return isLate ? state : { step: 'method', amount, channel, error: event.error };
    case 'paid':
      return event.attempt === state.paid
        ? state
        : { step: 'crediting', amount, channel, paid: event.attempt };
    case 'credited':
      return { ...state, step: 'result' };
    case 'closed':
      return { ...state, attempt: undefined };
  }
}

/** What speaks against an amount. */
export function amountProblem(text: string): string | undefined {
  const amount = Number(text);
  if (!(amount >= 1)) return 'Please enter a valid USD amount';
  if (amount > 50_000) return 'Maximum single deposit: US$50,000';
  if (amount < 50) return 'Minimum deposit: 50 USD ($50)';
  return undefined;
}
