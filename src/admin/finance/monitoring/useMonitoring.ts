import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { expectUnchanged } from '../../../core/api/queries';
import { isRecord, type Raw, recordsIn } from '../../../core/records';
import { useLastKnown } from '../../../core/ui/lists/useLastKnown';
import { adminClient } from '../../kit/adminClient';
import type {
  CreditMonitoringStats,
  CreditRiskAlert,
  MonitoredTransaction,
  MonitoredUser,
  PendingWithdrawal,
} from './monitoring';

export type View = 'dashboard' | 'leaderboard' | 'transactions' | 'withdrawals' | 'risk';

interface Source {
  /** The last part of the address. */
  of: string;
  params: object;
  /** The list's name in the answer. */
  list?: string;
  /** Whether the view that is open loads it. */
  enabled: boolean;
  /** Another view and another period load anew. */
  turn: string;
}

/** One request of the console. The last answer stays until the next one is there. */
function useSource<Row extends object>({ of, params, list = '', enabled, turn }: Source) {
  const key = ['console monitoring', of];
  const source = {
    queryKey: [...key, turn],
    queryFn: async () => {
      const answer = await adminClient.get<Raw>(`/credits/${of}`, { params });
      if (!isRecord(answer.data)) throw new Error('The answer holds no record.');
      return answer.data;
    },
  };
  const { data, isLoading, isError, refetch } = useQuery({ ...source, enabled });
  const last = useLastKnown(data);
  const known = isError ? undefined : last;
  return {
    /** For an action: loads it again, without the line that says so. */
    key,
    data: known,
    rows: known && recordsIn<Row>(known[list]),
    isLoading,
    isLoadingError: isError,
    refetch,
    /** For a decision that would replace another one: see `expectUnchanged`. */
    expect: (part: (rows: Row[]) => unknown) =>
      expectUnchanged(source, known, (answer) => part(recordsIn<Row>(answer[list]))),
  };
}

/** The records behind the views of the monitoring console. */
export function useMonitoring(view: View) {
  const [period, setPeriod] = useState('today');
  const during = (...views: View[]) => ({ enabled: views.includes(view), turn: `${view} ${period}` });

  const stats = useSource({ of: 'stats', params: { period }, ...during('dashboard') });
  const board = useSource<MonitoredUser>({
    of: 'leaderboard',
    params: { limit: 20 },
    list: 'leaderboard',
    ...during('dashboard', 'leaderboard'),
    // The ranking shows what was loaded with the dashboard.
    turn: period,
  });
  const alerts = useSource<CreditRiskAlert>({
    of: 'risk-alerts',
    params: { status: 'pending', limit: 50 },
    list: 'alerts',
    ...during('dashboard', 'risk'),
  });
  const transactions = useSource<MonitoredTransaction>({
    of: 'transactions',
    params: { limit: 50 },
    list: 'transactions',
    ...during('transactions'),
  });
  const withdrawals = useSource<PendingWithdrawal>({
    of: 'withdrawals',
    params: { status: 'pending' },
    list: 'withdrawals',
    ...during('withdrawals'),
  });
  const sources = [stats, board, alerts, transactions, withdrawals];
  const broken = sources.filter(({ isLoadingError }) => isLoadingError);

  return {
    period,
    setPeriod,
    stats: stats.data as CreditMonitoringStats | undefined,
    board,
    alerts,
    transactions,
    withdrawals,
    loading: sources.some(({ isLoading }) => isLoading),
    isLoadingError: broken.length > 0,
    refetch: () => Promise.all(broken.map(({ refetch }) => refetch())),
  };
}

export type Monitoring = ReturnType<typeof useMonitoring>;
