/*
 * Describes hire orders for operators and reads a single one from the server. The detail loader
 * checks that the answer holds an order, then hands back the order, its operations and its escrow
 * side by side. The labels and tones are tables keyed by the order's status, for whoever draws it.
 */
import { expectRecord } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { recordsIn, withoutNulls } from '../../core/records';
import type { BadgeTone } from '../../core/ui/controls/Card';
import { adminClient } from '../kit/adminClient';

/** A hire order as operators see it. */
export interface AdminSkillHire {
  id: number;
  skill_title?: string;
  buyer_name?: string;
  buyer_email?: string;
  seller_name?: string;
  seller_email?: string;
  budget?: number | string;
  status?: string;
  requirements?: string;
  delivery_message?: string;
  created_at?: string;
  accepted_at?: string;
  first_delivered_at?: string;
  last_delivered_at?: string;
  completed_at?: string;
}

interface AdminHireOperation {
  operator_name?: string | null;
  action?: string;
  created_at?: string;
}

interface HireAnswer {
  hire?: AdminSkillHire;
  operations?: AdminHireOperation[];
  escrow?: { amount?: number | string; status?: string } | null;
}

export const hireStatusLabels = {
  pending: 'Pending',
  pending_payment: '',
  accepted: 'Accept',
  rejected: 'Rejected',
  cancelled: 'Cancel',
  in_progress: 'In Progress',
  delivered: 'Deliver',
  completed: 'Completed',
  disputed: 'Dispute',
  cancellation_pending: 'Cancel',
};

/**
 * The keys are plain strings, so the compiler accepts a lookup of any status. One without an
 * entry, such as cancelled, gives undefined.
 */
export const hireTones: Record<string, BadgeTone> = {
  pending: 'warn',
  pending_payment: 'warn',
  accepted: 'info',
  rejected: 'error',
  in_progress: 'accent',
  delivered: 'info',
  completed: 'ok',
  disputed: 'error',
  cancellation_pending: 'warn',
};

export type HireOutcome = 'completed' | 'cancelled';

/**
 * A rejected, disputed or cancellation_pending order is not over by this test, and neither is one
 * without a status.
 */
export const isHireOver = ({ status }: AdminSkillHire) => status === 'completed' || status === 'cancelled';

export async function loadAdminHireDetail(id: AdminSkillHire['id']) {
  const { data } = await adminClient.get<HireAnswer | null>(path`/skill-hires/${id}`);
  // The answer may be null and its order is optional, so this check has to come before data is
  // read below.
  expectRecord(data?.hire);
  return {
    hire: withoutNulls(data.hire as AdminSkillHire),
    operations: recordsIn<AdminHireOperation>(data.operations),
    escrow: data.escrow,
  };
}
