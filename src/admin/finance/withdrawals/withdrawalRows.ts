import { isRecord, textOf } from '../../../core/records';
import type { Id, StatusLabels } from '../cells';

/** Somebody's request to be paid out, as the review of the dollar ledger has it. */
export interface AdminWithdrawalRow {
  id: Id;
  userId: Id;
  username?: string;
  email?: string;
  amount?: number | string;
  fee?: number | string | null;
  orderNumber?: string;
  accountType?: string;
  /** The payout account, in JSON. */
  accountInfo?: string;
  sourceFromRecharge?: number;
  sourceFromTask?: number;
  sourceFromSkill?: number;
  status?: string;
  created_at?: string;
}

export const reviewStatuses = {
  pending: ['待处理', 'warn'],
  approved: ['已批准', 'info'],
  rejected: ['已拒绝', 'error'],
  completed: ['已完成', 'ok'],
} satisfies StatusLabels;

const methods: Record<string, string> = { venmo: 'Venmo', paypal: 'PayPal', ach: 'Bank ACH' };

export const methodOf = ({ accountType = '' }: AdminWithdrawalRow) =>
  (Object.hasOwn(methods, accountType) && methods[accountType]) || 'Bank Card';

/** Whose account it is and where; nothing when the text holds no account. */
export function payoutAccountOf({ accountInfo }: AdminWithdrawalRow) {
  let account: unknown;
  try {
    account = JSON.parse(accountInfo ?? '');
  } catch {
    return undefined;
  }
  if (!isRecord(account)) return undefined;
  const { accountName, accountNumber, bankName } = account;
  return {
    name: textOf(accountName),
    place: [textOf(accountNumber) || '无账号', textOf(bankName)].filter(Boolean).join(' | '),
  };
}
