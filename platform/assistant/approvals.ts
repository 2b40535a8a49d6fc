/*
 * Lets the owner list the requests of an AI computer and settle one that is pending, and adds the
 * errands that belong to requests.
 */
import type { Context } from 'hono';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import { approvalErrands } from './approvalErrands.ts';

/** The owner of an AI computer sees what the assistant asks for, and decides it. */
export const approvals: Feature = (api, platform) => {
  platform.errands.push(...approvalErrands(platform));

  // Reading the list also expires what is overdue, so the handlers below see a current status.
  const approvalsOf = (c: Context) => platform.approvals.of(platform.enterComputer(c).id);

  api.get('/personal-ai/:space/approvals', (c) => done(c, approvalsOf(c)));

  api.post('/personal-ai/:space/approvals/:approval/decision', async (c) => {
    const approval =
      approvalsOf(c).find(({ approvalId }) => approvalId === c.req.param('approval')) ??
      refuse(404, 'There is no such request.');
    const { decision, grant } = await bodyOf<{ decision: string; grant: string }>(c);
    if (decision !== 'approve' && decision !== 'deny') refuse(400, 'A decision is "approve" or "deny".');
    // Expiry has a code of its own, so it is tested before the general refusal below.
    if (approval.status === 'expired') refuse(409, 'This request has expired.', 'APPROVAL_EXPIRED');
    const status = decision === 'approve' ? 'approved' : 'denied';
    // Gives false for a request that is no longer pending, so a second decision ends in the 409.
    return platform.approvals.decide(approval, status, grant)
      ? done(c)
      : refuse(409, 'This request is settled.', 'APPROVAL_ALREADY_DECIDED');
  });
};
