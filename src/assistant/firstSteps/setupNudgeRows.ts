/*
 * Puts at most one setup suggestion into the chat timeline, as a row keyed to the reply it belongs
 * under. The hook gathers the messages, the saved decisions, the occupation and the waiting
 * approvals, nextSetupNudge picks from them, and the result names the row by the id of its anchor
 * message.
 */
import { useMemo } from 'react';
import { useStore } from 'zustand';
import { composerRun } from '../../chat/model/runs';
import type { RowSource } from '../../chat/view/list/rowViews';
import type { PanelRows } from '../../chat/view/list/timeline';
import { useOpenChat } from '../../chat/view/openChat';
import { usePrivateApprovals } from '../approvals/usePrivateApprovals';
import { SetupNudgeCard, type SetupNudgeRow } from './SetupNudgeCard';
import { nextSetupNudge, type SetupNudge } from './setupNudges';
import { useHasOccupation, useNudgeState } from './useSetup';

const rowsOf = (nudge: SetupNudge['kind']): SetupNudgeRow[] => [
  { kind: 'setup-nudge', key: `setup-${nudge}`, nudge },
];
/**
 * Built once, so a given kind hands the timeline the same array and row object each time the memo
 * runs again.
 */
const rows = { persona: rowsOf('persona'), occupation: rowsOf('occupation') };

function useSetupNudgeRows(): PanelRows<SetupNudgeRow> {
  const { conversation, user } = useOpenChat();
  const messages = useStore(conversation.store, (store) => store.messages);
  const state = useNudgeState();
  // Until it is known, there is one.
  const hasOccupation = useHasOccupation() !== false;
  const isWaiting = usePrivateApprovals().pending.length > 0;
  return useMemo(() => {
    const isBusy = isWaiting || !!composerRun(messages, user.userId);
    // The state is undefined until the settings are read, and stays so for somebody who doesn't
    // own the computer. Both end in the empty result below.
    const nudge = state && nextSetupNudge({ messages, state, hasOccupation, isBusy });
    return nudge ? { after: new Map([[nudge.anchor.id, rows[nudge.kind]]]) } : {};
  }, [messages, user, state, hasOccupation, isWaiting]);
}

/** What could still be set up, below the latest reply. */
export const setupNudgeRows: RowSource = {
  useRows: useSetupNudgeRows,
  views: { 'setup-nudge': SetupNudgeCard },
};
