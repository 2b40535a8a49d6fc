import type { PlatformContext } from '../context.ts';
import type { Space } from '../store.ts';
import type { Approval, Wish } from './approvalSamples.ts';

/** What the guardian says to a request: where the owner wants it, new reminders need nobody else's consent. */
export function guardianDecision(
  { vmSettings, now }: PlatformContext,
  space: Space,
  { tool, action }: Wish,
): Partial<Approval> {
  const { guardianAutoApprovalEnabled, guardianAutoApprovalAvailable } = vmSettings.of(space);
  const isRoutine = tool === 'automations' && action === 'add';
  if (!guardianAutoApprovalEnabled || !guardianAutoApprovalAvailable || !isRoutine) return {};
  return { status: 'approved', decisionSource: 'guardian_rule', decidedAt: new Date(now()).toISOString() };
}
