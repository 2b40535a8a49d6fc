/*
 * Offers the buttons that block, unblock or report the other person of a conversation. Unblocking
 * runs here at once, whereas blocking and reporting only hand a dialog and its user to the owner
 * through onDialog, who draws it.
 */
import { reason } from '../core/api/errors';
import { IconButton } from '../core/ui/controls/Button';
import { mergeClasses } from '../core/ui/controls/mergeClasses';
import { useAction } from '../core/ui/controls/useAction';
import { notify } from '../core/ui/dialogs/notify';
import { BlockDialog } from './BlockDialog';
import { unblockUser, useIsBlocked } from './blocking';
import { ReportDialog } from './ReportDialog';
import { allThreadsKey, type Participant } from './threads';

/** A dialog about somebody. */
export interface PersonDialog {
  /**
   * The type of BlockDialog stands for both dialogs, so ReportDialog has to get by with the same
   * props, user and onClose.
   */
  Dialog: typeof BlockDialog;
  user: Participant;
}

interface PersonActionsProps {
  user: Participant;
  onDialog: (dialog: PersonDialog) => void;
  className?: string;
}

/** Blocking, unblocking and reporting the other one of a conversation. */
export function PersonActions({ user, onDialog, className }: PersonActionsProps) {
  // isFetched also turns true after a failed check. isBlocked is then undefined unless an earlier
  // answer is there, and the button offers to block.
  const { data: isBlocked, isFetched } = useIsBlocked(user.id);
  const unblock = useAction(() => unblockUser(user.id), {
    failure: (error) => reason(error, 'UnblockFailed'),
    success: 'UnblockSuccess',
    report: notify,
    reloads: [allThreadsKey],
  });
  return (
    <div className={mergeClasses('flex justify-end', className)}>
      {isFetched && (
        <IconButton
          size={36}
          label={isBlocked ? 'Unblock' : 'Block User'}
          title={isBlocked ? 'Unblock' : ''}
          disabled={unblock.busy}
          onClick={() => (isBlocked ? void unblock.run() : onDialog({ Dialog: BlockDialog, user }))}
        >
          {isBlocked ? '✅' : '🚫'}
        </IconButton>
      )}
      <IconButton size={36} label="Report" onClick={() => onDialog({ Dialog: ReportDialog, user })}>
        ⚠️
      </IconButton>
    </div>
  );
}
