import { useMemo, useState } from 'react';
import { useStore } from 'zustand';
import { createReplyRows } from '../../chat/view/list/replyRows';
import type { RowSource } from '../../chat/view/list/rowViews';
import { useOpenChat } from '../../chat/view/openChat';
import { AccountActionChips } from './AccountActionChips';
import type { AccountNudgeRule } from './accountNudgeRules';
import { accountActions } from './accountNudges';
import { useAccounts } from './useSetup';

const kind = 'account-actions';

function useAccountActionRows() {
  const { conversation, channel } = useOpenChat();
  const messages = useStore(conversation.store, (state) => state.messages);
  const { data, isPending } = useAccounts();
  // An account that is connected is not offered while that is still being read.
  const isKnown = channel.isComputerOwner && !isPending;
  const [rowsOf] = useState(() => createReplyRows<AccountNudgeRule>(kind));
  return useMemo(
    () => rowsOf(isKnown ? accountActions(messages, data) : new Map()),
    [rowsOf, messages, data, isKnown],
  );
}

/** The accounts to connect, below the replies that needed them. */
export const accountActionRows: RowSource = {
  useRows: useAccountActionRows,
  views: { [kind]: AccountActionChips },
};
