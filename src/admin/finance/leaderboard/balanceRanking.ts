import type { Id } from '../cells';
import type { Amount } from '../sums';

/** Somebody's balance in the ranking. */
export interface BalanceRankRow {
  id: Id;
  username?: string | null;
  email?: string;
  balance?: Amount;
  available?: Amount;
  /** What is frozen of it. */
  locked?: Amount;
  totalDeposits?: Amount;
  totalEarnings?: Amount;
}

export type Ranked = BalanceRankRow & { place: number };

/** The server has put them in order. */
export const ranked = <Row extends object>(rows: Row[]) =>
  rows.map((row, index) => ({ ...row, place: index + 1 }));

/** What isn't frozen. A number 0 may only mean that it wasn't counted. */
export const spendable = ({ available, balance, locked }: BalanceRankRow) =>
  available || (Number(balance) || 0) - (Number(locked) || 0);
