import { useState } from 'react';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { apiClient } from '../../core/api/clients';
import { codeOf } from '../../core/api/errors';
import { path } from '../../core/api/path';
import type { TextPair } from '../../core/session/texts';
import { useAction } from '../../core/ui/controls/useAction';
import type { PrivateApproval } from './approvals';
import { approvalsKey, markDecided } from './usePrivateApprovals';

export interface Decision {
  decision: 'approve' | 'deny';
  /** What is allowed besides the one action. */
  grant?: 'task' | 'schedule_read' | undefined;
}

/** Refusals after which there is nothing left to decide. */
const overTexts = new Map<string | undefined, TextPair>([
  [
    'APPROVAL_EXPIRED',
    ['This request expired. Ask your AI to try again.', '这个请求已过期，请让 AI 重新发起。'],
  ],
  ['APPROVAL_ALREADY_DECIDED', ['Your AI no longer needs this approval.', 'AI 已不再需要这个批准。']],
]);

const notSaved: TextPair = ['Could not save your decision. Please retry.', '没能保存你的决定，请重试。'];

/** Answers the requests of the assistant, one at a time. */
export function useDecision(pending: readonly PrivateApproval[]) {
  const { conversation, channel } = useOpenChat();
  const t = useChatText();
  const [failure, setFailure] = useState<{ text: string; approvalId: string }>();

  const { run, pending: sent } = useAction(
    async ({ approvalId }: PrivateApproval, decision: Decision) => {
      setFailure(undefined);
      try {
        await apiClient.act(path`/personal-ai/${channel.teamId}/approvals/${approvalId}/decision`, decision);
        markDecided(conversation, approvalId);
      } catch (error) {
        if (overTexts.has(codeOf(error))) markDecided(conversation, approvalId);
        throw error;
      }
    },
    {
      failure: (error) => t(...(overTexts.get(codeOf(error)) ?? notSaved)),
      report: (text, _, [{ approvalId }]) => setFailure({ text, approvalId }),
      reloads: [approvalsKey(channel.teamId)],
    },
  );

  // When only the answer was lost, the request is settled, and there is nothing to retry.
  const canRetry = pending.some(({ approvalId }) => approvalId === failure?.approvalId);
  const isPastRetry = failure?.text === t(...notSaved) && !canRetry;
  return {
    decide: run,
    /** The request whose decision is on its way. */
    sent: sent && { approvalId: sent[0].approvalId, ...sent[1] },
    error: isPastRetry ? undefined : failure?.text,
    clearError: () => setFailure(undefined),
  };
}
