import { useMemo } from 'react';
import { useStore } from 'zustand';
import { createStore, type StoreApi } from 'zustand/vanilla';
import { channelRecord } from '../../chat/channel/channelRecord';
import type { Conversation } from '../../chat/engine/openConversation';
import { once } from '../../chat/model/lists';
import { useOpenChat } from '../../chat/view/openChat';
import { apiClient } from '../../core/api/clients';
import { statusOf } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { readList } from '../../core/records';
import { isGuardians, isPending, type PrivateApproval } from './approvals';

export async function loadApprovals(teamId: string, signal: AbortSignal) {
  const { data } = await apiClient.get(path`/personal-ai/${teamId}/approvals`, { signal });
  return readList<PrivateApproval>(data);
}

/** Null where the server shows none. */
async function followApprovals(teamId: string, signal: AbortSignal) {
  try {
    return await loadApprovals(teamId, signal);
  } catch (error) {
    if ([403, 404].includes(statusOf(error))) return null;
    throw error;
  }
}

export const [useApprovals, approvalsKey] = channelRecord('approvals', followApprovals, {
  onResume: true,
  onRun: true,
  event: 'team:pac-approval',
});

const BUSY_PERIOD_MS = 4000;
const PERIOD_MS = 20_000;

/** What was decided here since the space was opened: the server's list may not know of it yet. */
const decidedIn = once<Conversation, StoreApi<ReadonlySet<string>>>(() => createStore(() => new Set()));

/** The request is settled, whatever the list says. */
export const markDecided = (conversation: Conversation, approvalId: string) =>
  decidedIn(conversation).setState((decided) => new Set(decided).add(approvalId), true);

/** The requests of the open space: those that wait for its owner, and those that are settled without the guardian's. */
export function usePrivateApprovals() {
  const { conversation, channel } = useOpenChat();
  const { data } = useApprovals(channel.teamId, {
    enabled: channel.hasApprovals,
    every(list) {
      const isBusy = conversation.isRunning(conversation.store.getState()) || list?.some(isPending);
      return isBusy ? BUSY_PERIOD_MS : PERIOD_MS;
    },
  });
  const decided = useStore(decidedIn(conversation));
  const approvals = channel.hasApprovals ? data : undefined;
  return useMemo(() => {
    const list = approvals ?? [];
    return {
      /** A new one comes after those that are being read. */
      pending: list
        .filter((approval) => isPending(approval) && !decided.has(approval.approvalId))
        .toSorted((a, b) => Date.parse(a.createdAt ?? '') - Date.parse(b.createdAt ?? '') || 0),
      records: list.filter((approval) => !isPending(approval) && !isGuardians(approval)),
    };
  }, [approvals, decided]);
}
