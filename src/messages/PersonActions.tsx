import { useState } from 'react';
import { reason } from '../core/api/errors';
import { IconButton } from '../core/ui/Button';
import { mergeClasses } from '../core/ui/mergeClasses';
import { notify } from '../core/ui/toasts';
import { useAction } from '../core/ui/useAction';
import { BlockDialog } from './BlockDialog';
import { unblockUser, useIsBlocked } from './blocking';
import { ReportDialog } from './ReportDialog';
import { allThreadsKey, type Participant } from './threads';

const dialogs = { block: BlockDialog, report: ReportDialog };

/** Blocking, unblocking and reporting the other one of a conversation. */
export function PersonActions({ user, className }: { user: Participant; className?: string }) {
  const { data: isBlocked, isFetched } = useIsBlocked(user.id);
  const [open, setOpen] = useState<keyof typeof dialogs>();
  const unblock = useAction(() => unblockUser(user.id), {
    failure: (error) => reason(error, 'UnblockFailed'),
    report: notify,
    reloads: [allThreadsKey],
    done: () => notify('UnblockSuccess'),
  });
  const Dialog = open && dialogs[open];
  return (
    <div className={mergeClasses('flex justify-end', className)}>
      {isFetched && (
        <IconButton
          size={36}
          label={isBlocked ? 'Unblock' : 'Block User'}
          title={isBlocked ? 'Unblock' : ''}
          disabled={unblock.busy}
          onClick={() => (isBlocked ? void unblock.run() : setOpen('block'))}
        >
          {isBlocked ? '✅' : '🚫'}
        </IconButton>
      )}
      <IconButton size={36} label="Report" onClick={() => setOpen('report')}>
        ⚠️
      </IconButton>
      {Dialog && <Dialog user={user} onClose={() => setOpen(undefined)} />}
    </div>
  );
}
