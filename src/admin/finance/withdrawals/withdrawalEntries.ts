import { labelIn } from '../../kit/labelIn';
import type { Id, StatusLabels } from '../cells';

/** A request to be paid out, as the older list has it. */
export interface AdminWithdrawalEntry {
  withdrawal: {
    id: Id;
    amount?: number | string;
    accountType?: string;
    accountName?: string;
    accountNumber?: string;
    bankName?: string | null;
    status?: string;
    createdAt?: string;
    processedAt?: string | null;
    txHash?: string | null;
    rejectionReason?: string | null;
  };
  user?: { username?: string } | null;
}

export const entryStatuses = {
  pending: ['待审核', 'warn'],
  approved: ['已通过', 'info'],
  rejected: ['已拒绝', 'error'],
  paid: ['已支付', 'ok'],
} satisfies StatusLabels;

export type Decision = 'approve' | 'reject' | 'markPaid';

/** What can be decided about a request in this state. */
export const decisionsOn = (status: string | undefined): Decision[] =>
  status === 'pending' ? ['approve', 'reject'] : status === 'approved' ? ['markPaid'] : [];

const methods: Record<string, string> = { venmo: 'Venmo', paypal: 'PayPal', ach: 'Bank ACH' };

export const methodLabel = (type?: string) => labelIn(methods, type);
