import { useQuery } from '@tanstack/react-query';
import { logFailure } from '../../core/api/logFailure';
import { newest } from '../../core/api/newest';
import { creditAPI } from '../../core/api/services';
import { readList } from '../../core/records';
import { formatAmount } from '../money';

/** What the account holds, and what has come and gone, in US dollars. */
export interface CreditBalance {
  availableCredits?: number;
  /** Held while something is processed. */
  frozenCredits?: number;
  totalCredits?: number;
  monthlyUsage?: number;
  monthlyRecharge?: number;
  totalUsage?: number;
  totalRecharge?: number;
}

export interface CreditHistoryEntry {
  id?: string | number;
  createdAt?: string;
  type?: string;
  description?: string;
  /** Without a sign, which comes from the type. */
  amount?: number;
  /** What was there afterwards. */
  balance?: number;
  status?: string;
}

export const creditBalanceKey = ['credit balance'];
export const creditHistoryKey = ['credit history'];

const logged = logFailure('Failed to fetch balance info:');

export const useCreditBalance = () =>
  useQuery({
    queryKey: creditBalanceKey,
    async queryFn() {
      const { data } = await creditAPI.getCreditBalance<CreditBalance | null>().catch(logged);
      // An empty answer must not pass for an empty account.
      if (!data) throw new Error('The answer holds no balance.');
      return data;
    },
  });

const creditHistory = {
  queryKey: creditHistoryKey,
  queryFn: async () => readList<CreditHistoryEntry>((await creditAPI.getCreditHistory().catch(logged)).data),
};

export const useCreditHistory = () => useQuery(creditHistory);

/** Tells whether dollars have come or gone. */
export const newestMovements = newest(creditHistory, ({ amount, type, description }) => [
  `${formatAmount(amount)} USD`,
  description || type,
]);
