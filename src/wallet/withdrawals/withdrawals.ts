import { useQuery } from '@tanstack/react-query';
import { shellClient } from '../../core/api/clients';
import { logFailure } from '../../core/api/logFailure';
import { newest } from '../../core/api/newest';
import { readList, withoutNulls } from '../../core/records';
import type { TextPair } from '../../core/session/texts';
import type { Labels } from '../../core/ui/texts/labels';
import { formatAmount } from '../money';
import { percent } from './withdrawalFees';

/** Dollars on their way out of the wallet. */
export interface WithdrawalRequest {
  id?: number;
  orderNumber?: string;
  /** What was asked for; the fee is taken out of it. */
  amount?: number | string;
  fee?: number | string;
  /** The fee as a part of the amount. */
  feeRate?: number;
  status?: string;
  rejectionReason?: string;
  accountType?: string;
  /** The payout account as it was then, in JSON. */
  accountInfo?: string;
  created_at?: string;
}

/** What the server says of a new request. */
export interface NewWithdrawal extends Pick<WithdrawalRequest, 'orderNumber' | 'amount' | 'fee' | 'feeRate'> {
  /** What will arrive. */
  actualAmount?: number | string;
}

export const withdrawalsKey = ['withdrawals'];

const withdrawals = {
  queryKey: withdrawalsKey,
  async queryFn() {
    const { data } = await shellClient
      .get<{ withdrawals?: unknown } | null>('/wallet/withdrawals', { params: { limit: 50 } })
      .catch(logFailure('Failed to get withdrawal records:'));
    return readList<WithdrawalRequest>(withoutNulls(data?.withdrawals));
  },
};

export const useWithdrawals = () => useQuery(withdrawals);

const newestWithdrawals = newest(
  withdrawals,
  (request) => [`${formatAmount(request.amount)} USD`, destinationOf(request)[0]],
  { isOwn: true },
);

/** Asks for a payout to an account. */
export async function requestWithdrawal(
  amount: number,
  { id: accountId, accountType, accountNumber }: { id: number; accountType?: string; accountNumber?: string },
) {
  const [destination] = destinationOf({ accountType, accountInfo: JSON.stringify({ accountNumber }) });
  const name = `${formatAmount(amount)} USD, ${destination}`;
  const { data } = await shellClient
    .pay<NewWithdrawal | null>('/wallet/withdraw', { amount, accountId }, { name, newest: newestWithdrawals })
    .catch(logFailure('Withdrawal failed:'));
  return data ?? {};
}

export const withdrawalStatuses: Labels = {
  pending: ['Pending review', '待审核', 'warn'],
  approved: ['Completed', '已完成', 'ok'],
  completed: ['Completed', '已完成', 'ok'],
  paid: ['Completed', '已完成', 'ok'],
  rejected: ['Rejected', '已拒绝', 'error'],
};

export const withdrawalFilters = {
  all: ['All', '全部'],
  pending: ['Pending review', '待审核'],
  approved: ['Completed', '已完成'],
  rejected: ['Rejected', '已拒绝'],
} satisfies Record<string, TextPair>;

export type WithdrawalFilter = keyof typeof withdrawalFilters;

export function isListed({ status = '' }: WithdrawalRequest, filter: WithdrawalFilter) {
  if (filter === 'all') return true;
  return (['completed', 'paid'].includes(status) ? 'approved' : status) === filter;
}

/** What arrives of a withdrawal. */
export const netOf = ({ amount, fee }: WithdrawalRequest) => (Number(amount) || 0) - (Number(fee) || 0);

/** The rate that a request was charged, in per cent: the server's, else what its fee comes to. */
export function chargedPercent({ feeRate, amount, fee }: WithdrawalRequest) {
  if (feeRate) return percent(feeRate);
  return Number(amount) > 0 ? percent((Number(fee) || 0) / Number(amount)) : '0';
}

/** "****1234"; nothing without a number. */
export const numberTail = (accountNumber: unknown) =>
  accountNumber ? `****${String(accountNumber).slice(-4)}` : '';

/** Where the dollars go, as far as it can be told without giving the account away. */
export function destinationOf({ accountType, accountInfo }: WithdrawalRequest): TextPair {
  const [english, chinese] =
    accountType === 'venmo'
      ? ['Venmo', 'Venmo']
      : accountType === 'paypal'
        ? ['PayPal', 'PayPal']
        : ['Bank ACH', '银行 ACH'];
  const tail = numberTail(accountNumberIn(accountInfo));
  return [`${english} ${tail}`.trim(), `${chinese} ${tail}`.trim()];
}

function accountNumberIn(json = '') {
  try {
    return (JSON.parse(json) as { accountNumber?: unknown } | null)?.accountNumber;
  } catch {
    return undefined;
  }
}
