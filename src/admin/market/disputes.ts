/*
 * Describes disputes for the console: their records, labels and colours, what an operator can do,
 * and how one is loaded. Task disputes and hire orders share the AdminDispute shape but have
 * separate work lists, between which worksOn chooses by source and status. A work is plain data:
 * the status to set, and the question or prompt to put first. loadDispute fetches a dispute with
 * its messages and checks it before handing it on.
 */
import { expectRecord } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { recordsIn, withoutNulls } from '../../core/records';
import type { ButtonVariant } from '../../core/ui/controls/Button';
import type { BadgeTone } from '../../core/ui/controls/Card';
import type { Prompt } from '../../core/ui/dialogs/withTyped';
import { adminClient } from '../kit/adminClient';
import type { Id } from '../kit/useSelection';

export type DisputeSource = 'task' | 'hire';

/** A dispute about a task or about a hire order, as operators see it. */
export interface AdminDispute {
  dispute_key: string;
  source_type?: DisputeSource;
  source_id: Id;
  id: Id;
  title?: string;
  description?: string;
  resolution?: string;
  status?: string;
  priority?: string;
  initiator_id?: Id;
  initiator_name?: string;
  initiator_email?: string;
  respondent_id?: Id;
  respondent_name?: string;
  respondent_email?: string;
  related_type?: string;
  related_id?: Id;
  related_title?: string;
  task_id?: Id;
  created_at?: string;
}

/**
 * Fields may be null here, unlike in AdminDispute, because loadDispute runs withoutNulls over the
 * dispute only.
 */
interface DisputeMessage {
  sender_name?: string | null;
  message?: string | null;
  content?: string | null;
  created_at?: string;
}

export const disputeStatusLabels = {
  opened: 'Pending',
  investigating: 'Investigating',
  arbitrating: 'Arbitrating',
  resolved: 'Resolved',
  rejected: 'Rejected',
  closed: 'Closed',
  disputed: 'Disputed',
};

/**
 * closed has no entry, so looking it up gives undefined.
 */
export const disputeTones: Record<string, BadgeTone> = {
  opened: 'warn',
  investigating: 'info',
  arbitrating: 'accent',
  resolved: 'ok',
  rejected: 'error',
  disputed: 'error',
};

export interface DisputeWork {
  label: string;
  /** What it is called where the label alone could mean something else. */
  name?: string;
  /**
   * The status the work leads to, not the one it starts from.
   */
  status: string;
  variant?: ButtonVariant;
  /** Asks the operator for the resolution. */
  prompt?: Omit<Prompt, 'place'>;
  /** What has to be confirmed first. */
  question?: string;
}

const taskWorks: DisputeWork[] = [
  { label: 'Start Investigation', status: 'investigating' },
  { label: 'Enter Arbitration', status: 'arbitrating' },
  {
    label: 'Resolve Dispute',
    status: 'resolved',
    variant: 'primary',
    prompt: { question: 'Please enter resolution:' },
  },
  {
    label: 'Close',
    name: 'Close dispute',
    status: 'closed',
    variant: 'danger-outline',
    question: 'End this dispute? The task is cancelled, and its publisher gets the money back.',
  },
];

/**
 * These statuses belong to the hire order itself: closing the dispute puts the order back to
 * in_progress instead of marking anything as closed.
 */
const hireWorks: DisputeWork[] = [
  {
    label: '✅ Resolved',
    status: 'completed',
    variant: 'primary',
    prompt: { question: 'Please enter resolution:', mayBe: 'empty' },
  },
  {
    label: '❌ Cancel Hire',
    status: 'cancelled',
    variant: 'danger-outline',
    prompt: { question: 'Confirm cancel hire? Note:', mayBe: 'empty' },
  },
  {
    label: '🔒 Close Dispute',
    status: 'in_progress',
    prompt: { question: 'Close dispute and resume. Note:', mayBe: 'empty' },
  },
];

/** What operators can do with a dispute in this state. */
export function worksOn(source: DisputeSource, status: string | undefined) {
  if (source === 'hire') return status === 'disputed' ? hireWorks : [];
  // Other statuses, rejected and an absent one included, get the whole task list, so investigating
  // is offered even while investigating.
  return status === 'resolved' || status === 'closed' ? [] : taskWorks;
}

export async function loadDispute(source: DisputeSource, id: Id) {
  const { data } = await adminClient.get<{ dispute?: AdminDispute; messages?: DisputeMessage[] } | null>(
    path`/disputes/${source}/${id}`,
  );
  // Has to stand before the return, which reads data without allowing for null.
  expectRecord(data?.dispute);
  return {
    dispute: withoutNulls(data.dispute as AdminDispute),
    messages: recordsIn<DisputeMessage>(data.messages),
  };
}
