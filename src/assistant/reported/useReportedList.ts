import type { RecordOptions } from '../../chat/channel/channelRecord';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { applyAnswer } from '../../core/api/queries';
import { useLeaveGuard } from '../../core/ui/controls/leaveGuards';
import { useAction } from '../../core/ui/controls/useAction';
import { useProblem } from '../../core/ui/controls/useProblem';
import { ask } from '../../core/ui/dialogs/browserDialogs';
import type { ReportedEntry, ReportedSource } from './reportedList';

interface ListOptions<List> extends RecordOptions<List> {
  /** The text of an action that didn't reach the server. */
  failure: string;
  /** Some actions ask first; false asks nothing. */
  asks?: boolean;
}

/** A list that the AI computer of the open space reports, and what its owner does with it: one thing at a time. */
export function useReportedList<List, Entry extends ReportedEntry, Action extends string>(
  { record: [useRecord, keyOf], read, actions, send }: ReportedSource<List, Entry, Action>,
  { failure, asks = true, ...options }: ListOptions<List>,
) {
  const t = useChatText();
  const { teamId } = useOpenChat().channel;
  const problem = useProblem();
  const record = useRecord(teamId, options);

  async function carryOut({ id }: Entry, action: Action) {
    problem.clear();
    await applyAnswer<unknown, List>(keyOf(teamId), send(teamId, id, action), read);
  }
  const { run, busy, pending } = useAction(carryOut, {
    ask: (entry, action) => {
      const question = asks && actions[action].question?.(entry);
      return question ? t(...question) : undefined;
    },
    confirm: ask,
    failure,
    report: problem.report,
    reloads: [keyOf(teamId)],
  });
  useLeaveGuard(busy);

  return {
    list: record.data,
    isLost: record.isError,
    refetch: record.refetch,
    change: run,
    /** What is on its way to the server. */
    sent: pending && { id: pending[0].id, action: pending[1] },
    /** What went wrong, until the list has been read again. */
    problem: problem.unlessReadSince(record.dataUpdatedAt),
  };
}
