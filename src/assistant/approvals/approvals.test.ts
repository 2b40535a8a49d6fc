/*
 * Checks the pure functions behind approvals: their labels, grants, summaries, kinds and outcomes
 * in tables of cases, and then where settled requests land among the messages. Nothing is rendered
 * or fetched.
 */
import { describe, expect, it } from 'vitest';
import { message, minute } from '../../testing/chatSamples';
import { placeApprovalRecords } from './approvalRows';
import {
  approvalActionLabel,
  approvalBadge,
  approvalDecisionKind,
  approvalOutcome,
  approvalSummaryBody,
  isScheduleChangeApproval,
  offersTaskGrant,
} from './approvals';

describe('a request for approval', () => {
  it.each([
    ['browser', 'evaluate', 'Run a script in the browser', 'task'],
    ['browser', 'page_change', 'Change a web page (click / type)', 'task'],
    ['browser', 'upload', 'Upload a file in the browser', ''],
    ['cron', 'edit', 'Create or change a scheduled task', 'schedule'],
    ['automations', 'remove', 'Create or change a scheduled task', ''],
    ['files', 'erase', 'files · erase', ''],
  ])('for %s: %s reads "%s" and offers %j', (tool, action, label, grant) => {
    // 'remove' gets the schedule label but no grant, since the label depends on the tool alone and
    // the grant also on the action.
    const approval = { tool, action };
    expect(approvalActionLabel(approval)[0]).toBe(label);
    expect([offersTaskGrant(approval), isScheduleChangeApproval(approval)]).toEqual([
      grant === 'task',
      grant === 'schedule',
    ]);
  });

  // The first line goes only when it equals "tool: action" exactly. "cron: addition" merely begins
  // like "cron: add" and therefore stays.
  it.each([
    ['cron: add\nEvery day\nat 7', 'Every day\nat 7'],
    ['cron: add', ''],
    ['cron: addition', 'cron: addition'],
    [undefined, ''],
  ])('describes %j as %j', (summary, body) => {
    expect(approvalSummaryBody({ approvalId: 'a', tool: 'cron', action: 'add', summary })).toBe(body);
  });

  // An approval without a decisionSource counts as the owner's, so a bare 'approved' gives
  // 'owner'. An expired request is neither approved nor denied, so even one with 'guardian_model'
  // ends as 'other'; its chat line depends on whether decidedAt is set.
  it.each([
    [{ status: 'pending', decisionSource: 'guardian_rule' }, 'pending', 'Waiting', 'pending'],
    [
      { status: 'consumed', decisionSource: 'guardian_model' },
      'auto_approved',
      'Auto-approved',
      'Approval used',
    ],
    [
      { status: 'denied', decisionSource: 'guardian_rule' },
      'auto_blocked',
      'Auto-blocked',
      'Denied, not run',
    ],
    [{ status: 'denied', decisionSource: 'owner' }, 'owner', 'Denied by you', 'Denied, not run'],
    [{ status: 'approved' }, 'owner', 'Approved by you', 'Approved, waiting to run'],
    [
      { status: 'expired', decisionSource: 'guardian_model' },
      'other',
      'expired',
      'Expired without a decision, not run',
    ],
    [{ status: 'expired', decidedAt: minute(1) }, 'other', 'expired', 'Approved but expired before running'],
    [{ status: 'withdrawn' }, 'other', 'withdrawn', 'Withdrawn by your AI, not run'],
    [{ status: 'lost' }, 'other', 'lost', 'lost'],
  ])('with %j is of the kind "%s", "%s" in the history and "%s" in the chat', (fields, kind, badge, line) => {
    const approval = { approvalId: 'a', ...fields };
    expect(approvalDecisionKind(approval)).toBe(kind);
    expect(approvalBadge(approval)[0][0]).toBe(badge);
    expect(approvalOutcome(approval).text[0]).toBe(line);
  });
});

describe('settled requests', () => {
  // The message without a time can never satisfy the comparison with a record's time, so the
  // search walks past it and no record is placed before it.
  const messages = [message(10), message('own', { createdAt: '' }), message(20), message(30)];
  // decidedAt is set to minute 1 for each timed record, so the expected places come out only if
  // consumedAt takes precedence. Without a time, "some day" does not parse and the record sorts
  // behind everything.
  const settled = (approvalId: string, at: number | undefined) => ({
    approvalId,
    ...(at && { consumedAt: minute(at) }),
    decidedAt: at ? minute(1) : 'some day',
  });
  const place = (hasOlder: boolean) => {
    // Given out of order on purpose, as the function has to sort them by time itself.
    const records = [
      ...[settled('unknown', undefined), settled('late', 31), settled('second', 19), settled('first', 12)],
      ...[settled('same', 30), settled('early', 9)],
    ];
    const { before, atEnd = [] } = placeApprovalRecords(messages, records, hasOlder);
    const keys = (rows: readonly { key: string }[]) => rows.map(({ key }) => key.replace('approval-', ''));
    return Object.fromEntries(
      [...(before ?? []), ['end', atEnd] as const].map(([id, rows]) => [id, keys(rows)]),
    );
  };

  it('stand before the first message that came after them, in their own order', () => {
    // 'first' (12) and 'second' (19) both go before message 20. 'same' (30) goes before message
    // 30, because an equal time counts as after. 'late' (31) finds no later message and goes to
    // the end.
    const placed = { 20: ['first', 'second'], 30: ['same'], end: ['late', 'unknown'] };
    expect(place(false)).toEqual({ 10: ['early'], ...placed });
    // 'early' (9) precedes the oldest loaded message. With older messages still to come its true
    // place is unknown, so it is held back instead of being put before message 10.
    expect(place(true)).toEqual(placed);
  });
});
