import { useMemo } from 'react';
import { useStore } from 'zustand';
import { once } from '../../chat/model/lists';
import type { TeamMessage } from '../../chat/model/records';
import { timeOf } from '../../chat/model/times';
import type { RowSource } from '../../chat/view/list/rowViews';
import type { PanelRows } from '../../chat/view/list/timeline';
import { useOpenChat } from '../../chat/view/openChat';
import { ApprovalLogItem, type ApprovalRow } from './ApprovalLogItem';
import { approvalRecordTime, type PrivateApproval } from './approvals';
import { usePrivateApprovals } from './usePrivateApprovals';

const rowOf = once(
  (approval: PrivateApproval): ApprovalRow => ({
    kind: 'approval',
    key: `approval-${approval.approvalId}`,
    approval,
  }),
);

/** Behind everything, when nothing says when it was settled. */
const settledAt = once(
  (approval: PrivateApproval) => Date.parse(approvalRecordTime(approval) ?? '') || Number.MAX_VALUE,
);

/**
 * Puts each settled request before the first message that came after it. One that is older than all of them waits until
 * the older messages are here.
 */
export function placeApprovalRecords(
  messages: readonly TeamMessage[],
  records: readonly PrivateApproval[],
  hasOlder: boolean,
): PanelRows<ApprovalRow> {
  const before = new Map<string, ApprovalRow[]>();
  const atEnd: ApprovalRow[] = [];
  let index = 0;
  for (const record of records.toSorted((a, b) => settledAt(a) - settledAt(b))) {
    let next = messages[index];
    for (; next && !(timeOf(next) >= settledAt(record)); next = messages[index]) index += 1;
    const place = next ? before.get(next.id) : atEnd;
    if (place) place.push(rowOf(record));
    else if (next && (index > 0 || !hasOlder)) before.set(next.id, [rowOf(record)]);
  }
  return { before, atEnd };
}

function useApprovalRows() {
  const { store } = useOpenChat().conversation;
  const messages = useStore(store, (state) => state.messages);
  const hasOlder = useStore(store, (state) => state.hasOlder);
  const { records } = usePrivateApprovals();
  return useMemo(() => placeApprovalRecords(messages, records, hasOlder), [messages, records, hasOlder]);
}

/** The settled requests, among the messages. */
export const approvalRows: RowSource = { useRows: useApprovalRows, views: { approval: ApprovalLogItem } };
