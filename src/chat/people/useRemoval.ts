import { useAction } from '../../core/ui/controls/useAction';
import { notify } from '../../core/ui/dialogs/notify';
import { membersKey } from '../channel/useMembers';
import { removeMember } from './members';

/** Takes members out of a space. It belongs to the list: the row of a member goes with them. */
export const useRemoval = (teamId: string) =>
  useAction((memberId: string) => removeMember(teamId, memberId), {
    ask: () => 'Confirm remove this member?',
    failure: 'Remove failed',
    report: notify,
    reloads: [membersKey(teamId)],
  });

export type Removal = ReturnType<typeof useRemoval>;
