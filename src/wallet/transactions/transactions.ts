import { useInfiniteQuery, useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { shellClient } from '../../core/api/clients';
import { logFailure } from '../../core/api/logFailure';
import { isServerTimeKnown, serverTime } from '../../core/api/serverClock';
import { transactionAPI } from '../../core/api/services';
import { readList, withoutNulls, withoutRepeats } from '../../core/records';
import type { TransactionRecord } from './transactionRecord';

const PAGE_SIZE = 10;
const DAY_MS = 86_400_000;

/** How many days back each time range goes. */
const rangeDays = { all: undefined, '7d': 7, '30d': 30, '90d': 90, '365d': 365 };

export interface TransactionSelection {
  /** A kind of transaction, or "all". */
  type: string;
  range: keyof typeof rangeDays;
  sort: 'date' | 'amount' | 'type';
  search: string;
}

export const firstSelection: TransactionSelection = { type: 'all', range: '30d', sort: 'date', search: '' };

/**
 * The days until now. As long as there is only the device's clock, one more: by a slow one, what has just been paid would
 * be missing.
 */
function periodOf(range: TransactionSelection['range']) {
  const days = rangeDays[range];
  if (!days) return {};
  const now = serverTime();
  return {
    startDate: new Date(now - days * DAY_MS).toISOString(),
    endDate: new Date(isServerTimeKnown() ? now : now + DAY_MS).toISOString(),
  };
}

interface Page {
  transactions?: unknown;
  pagination?: { page?: number; pages?: number } | null;
}

/** Where a page of the list begins: every further one continues what was selected for the first. */
interface Place {
  page: number;
  period?: { startDate?: string; endDate?: string };
}

/** The selected transactions, as many pages of them as were asked for. Every `turn` selects anew. */
export function useTransactions(selection: TransactionSelection, turn: number) {
  return useInfiniteQuery({
    queryKey: ['transactions', selection, turn],
    initialPageParam: { page: 1 } as Place,
    async queryFn({ pageParam: { page, period = periodOf(selection.range) } }) {
      const { type, search } = selection;
      const query = {
        page,
        limit: PAGE_SIZE,
        type: type === 'all' ? undefined : type,
        ...period,
        search: search || undefined,
      };
      const tag = page === 1 ? 'FetchFilterDataFailed:' : 'Load MoreFailed:';
      const { data } = await transactionAPI.getTransactions<Page | null>(query).catch(logFailure(tag));
      const { page: shown = 0, pages = 0 } = data?.pagination ?? {};
      return {
        rows: readList<TransactionRecord>(withoutNulls(data?.transactions)),
        next: shown < pages ? { page: page + 1, period } : undefined,
      };
    },
    getNextPageParam: ({ next }) => next,
    select: ({ pages }) => withoutRepeats(pages.flatMap(({ rows }) => rows)),
  });
}

interface TransactionTotals {
  totalIncome?: number;
  totalExpense?: number;
}

export const totalsKey = ['transaction totals'];

export const useTransactionTotals = () =>
  useQuery({
    queryKey: totalsKey,
    async queryFn() {
      const { data } = await shellClient
        .get<TransactionTotals | null>('/transactions/stats')
        .catch(logFailure('FetchDataFailed:'));
      if (!data) throw new Error('The answer holds no totals.');
      return data;
    },
  });

/** The names of other users, each asked for once while the page is open. */
export function useUserNames() {
  const [names, setNames] = useState<Record<string, string>>({});

  async function lookUp(ids: (string | number | undefined)[]) {
    const unknown = ids.filter((id) => id && !Object.hasOwn(names, id));
    if (unknown.length === 0) return;
    try {
      const params = { ids: unknown.join(',') };
      const { data } = await shellClient.get<Record<string, string> | null>('/admin/users/batch', { params });
      setNames((known) => ({ ...known, ...data }));
    } catch (error) {
      console.error('FetchUsernameFailed:', error);
    }
  }

  return { names, lookUp };
}
