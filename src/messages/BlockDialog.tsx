/*
 * Asks for confirmation before a participant is blocked, and takes an optional reason. The typed
 * text and the user's id go to `blockUser` through `useAction`, which reports the result, reloads
 * the threads and calls `onClose`.
 */
import { useState } from 'react';
import { reason } from '../core/api/errors';
import { Button } from '../core/ui/controls/Button';
import { Textarea } from '../core/ui/controls/fields';
import { useAction } from '../core/ui/controls/useAction';
import { DialogActions, Modal } from '../core/ui/dialogs/Dialog';
import { notify } from '../core/ui/dialogs/notify';
import { blockUser } from './blocking';
import { allThreadsKey, type Participant } from './threads';

interface PersonDialogProps {
  user: Participant;
  /**
   * Serves the Cancel button, the modal's own closing and the end of the action alike.
   */
  onClose: () => void;
}

export function BlockDialog({ user, onClose }: PersonDialogProps) {
  const [why, setWhy] = useState('');
  // The reason is passed on as typed, untrimmed. If nobody writes one it is an empty string, which
  // doesn't hold the blocking back.
  const block = useAction(() => blockUser(user.id, why), {
    failure: (error) => reason(error, 'Block failed'),
    success: 'Block successful',
    report: notify,
    reloads: [allThreadsKey],
    done: onClose,
  });
  // The modal gets the same busy flag that disables both buttons.
  return (
    <Modal lang="en" size="sm" title="Block User" dismiss="escape" busy={block.busy} onClose={onClose}>
      <p className="wrap-anywhere text-kv-body">
        OK to block <strong className="text-kv-ink">{user.username}</strong>? After blocking, this user cannot
        send you messages.
      </p>
      <Textarea
        rows={3}
        placeholder="Enter block reason (optional)"
        aria-label="Enter block reason (optional)"
        value={why}
        onChange={({ target }) => setWhy(target.value)}
        className="mt-4 block"
      />
      <DialogActions>
        <Button variant="secondary" disabled={block.busy} onClick={onClose}>
          Cancel
        </Button>
        <Button variant="danger" loading={block.busy} disabled={block.busy} onClick={block.run}>
          Confirm Block
        </Button>
      </DialogActions>
    </Modal>
  );
}
