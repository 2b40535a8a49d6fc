/*
 * Turns audit log entries into what a list can show: a label and a badge tone for the action, and
 * a short text for the target. Unlisted actions keep their raw name, and an empty one becomes
 * "Unknown Action".
 */
import type { BadgeTone } from '../../core/ui/controls/Card';

export interface AuditLogEntry {
  id: number | string;
  /** What was done: "user.ban". */
  action?: string;
  targetType?: string;
  targetId?: number | string;
  /** Nobody for what the system does by itself. */
  admin?: { username: string } | null;
  ip?: string;
  createdAt: string;
  details?: unknown;
}

const actionLabels: Record<string, string> = {
  'user.ban': 'Ban User',
  'user.unban': 'Unban User',
  'user.balance': 'Adjust Balance',
  'task.approve': 'Approve Task',
  'task.reject': 'Reject Task',
  'task.delete': 'Delete Task',
  'task.force_complete': 'Force Complete Task',
  'task.force_cancel': 'Force Cancel Task',
};

export const actionLabel = (action = '') => actionLabels[action] ?? (action || 'Unknown Action');

export function actionTone(action = ''): BadgeTone {
  if (!action) return 'neutral';
  // Must come before the next test, because "unban" contains "ban": "user.unban" would otherwise
  // get the error tone. "user.balance" matches none of these words and ends as "info".
  if (action.includes('unban')) return 'ok';
  if (/ban|delete|reject|cancel/.test(action)) return 'error';
  return action.includes('approve') ? 'ok' : 'info';
}

/** "user #12" */
export const targetOf = ({ targetType, targetId }: AuditLogEntry) =>
  [targetType, targetId !== undefined && targetId !== null && `#${targetId}`].filter(Boolean).join(' ');
