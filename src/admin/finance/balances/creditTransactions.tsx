/*
 * Requests the credit transactions of one business type and describes the table columns that show
 * them. A caller loads rows with `transactionsOf` and passes the columns from `transactionColumns`
 * to its table, choosing the heading of the user column and a sign.
 */
import { formatMinute } from '../../../core/ui/texts/dates';
import type { Column } from '../../kit/AdminTable';
import { adminClient } from '../../kit/adminClient';
import { usd } from '../../kit/formats';
import type { Id } from '../cells';

/** One movement of a business type. */
export interface AdminCreditTransaction {
  id: Id;
  userId?: Id;
  user?: { username?: string; email?: string } | null;
  amount?: number | string;
  description?: string;
  createdAt?: string;
}

/** The latest movements of a business type, `limit` at most. */
export const transactionsOf = (business_type: string, limit: number) =>
  adminClient.get<{ transactions?: AdminCreditTransaction[] }>('/credits/transactions', {
    params: { business_type, limit },
  });

/**
 * The sign is just text before the formatted amount and doesn't depend on its value. `||` lets an
 * empty username fall back to the id, then to '-'.
 */
export const transactionColumns = (user: string, sign = ''): Column<AdminCreditTransaction>[] => [
  { head: 'ID', cell: ({ id }) => id },
  { head: user, cell: ({ userId, user }) => user?.username || userId || '-' },
  { head: '邮箱', cell: ({ user }) => user?.email || '-' },
  { head: '金额', figure: true, cell: ({ amount }) => `${sign}${usd(amount)}` },
  { head: '描述', whole: true, cell: ({ description }) => description || '-' },
  { head: '时间', cell: ({ createdAt }) => formatMinute(createdAt) || '-' },
];
