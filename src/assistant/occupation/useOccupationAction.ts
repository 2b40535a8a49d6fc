import { useOpenChat } from '../../chat/view/openChat';
import { detailOf } from '../../core/api/errors';
import { useLeaveGuard } from '../../core/ui/controls/leaveGuards';
import { useAction } from '../../core/ui/controls/useAction';
import { ask } from '../../core/ui/dialogs/browserDialogs';
import { changeOccupation, type OccupationChange, occupationKey } from './useOccupation';

/** The lines at the head of the panel; an empty one is not there. */
export interface OccupationNews {
  error?: string;
  info?: string;
}

/** Changes one of the lines. */
export type Tell = (news: OccupationNews) => void;

interface Words {
  /** Asked first. */
  question?: string;
  /** Told afterwards. */
  info?: string;
}

/** Carries out the changes that a control makes, and tells the panel what became of them. */
export function useOccupationAction(tell: Tell) {
  const { teamId } = useOpenChat().channel;
  const { run, busy } = useAction(
    async (change: OccupationChange, words?: Words) => {
      const info = words?.info;
      tell({ error: '', ...(info && { info: '' }) });
      await changeOccupation(teamId, change);
      if (info) tell({ info });
    },
    {
      ask: (_, words?: Words) => words?.question,
      confirm: ask,
      failure: detailOf,
      report: (error) => tell({ error }),
      reloads: [occupationKey(teamId)],
    },
  );
  useLeaveGuard(busy);
  return { run, busy };
}

export type OccupationAction = ReturnType<typeof useOccupationAction>;
