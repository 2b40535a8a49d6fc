/*
 * Asks for a reason and an optional description and reports a user with them. The fields live in a
 * form filed under the user's id, and the submit button starts the action only once a reason is
 * chosen. When the report has gone through, the form is forgotten and the dialog closes; a failure
 * leaves both as they are.
 */
import { reason as reasonOf } from '../core/api/errors';
import { reportAPI } from '../core/api/services';
import { useWaitingForm } from '../core/session/useWaitingForm';
import { Button } from '../core/ui/controls/Button';
import { FieldLabel, Select, Textarea } from '../core/ui/controls/fields';
import { useAction } from '../core/ui/controls/useAction';
import { DialogActions, Modal } from '../core/ui/dialogs/Dialog';
import { notify } from '../core/ui/dialogs/notify';
import type { Participant } from './threads';

/**
 * The keys are what is sent as the reason, the values what the select shows, in this order. The
 * first entry is the starting choice and counts as none.
 */
const reasons = {
  '': 'Please select a reason',
  spam: 'Spam',
  harassment: 'Harassment',
  inappropriate_content: 'Inappropriate content',
  scam: 'Scam',
  other: 'Other',
};

export function ReportDialog({ user, onClose }: { user: Participant; onClose: () => void }) {
  // The key holds the id, as in "report on user 2", so words about one person don't turn up in a
  // report on another.
  const { form, change, forget } = useWaitingForm(`report on user ${user.id}`, {
    reason: '',
    description: '',
  });
  const { reason, description } = form;
  const report = useAction(
    async () => {
      // The reported one and the target are the same here, as the report is about a user. The
      // spread adds reason and description.
      await reportAPI.submitReport({ reportedId: user.id, type: 'user', targetId: user.id, ...form });
      // Not reached if the request throws, so a failed report keeps its words for another try.
      forget();
    },
    {
      failure: (error) => reasonOf(error, 'Report failed'),
      success: 'Report submitted successfully',
      report: notify,
      done: onClose,
    },
  );
  return (
    <Modal lang="en" size="sm" title="Report User" dismiss="escape" busy={report.busy} onClose={onClose}>
      <p className="wrap-anywhere text-kv-body">
        Report User <strong className="text-kv-ink">{user.username}</strong>
      </p>
      <div className="mt-4 flex flex-col gap-4">
        <FieldLabel>
          Report Reason
          <Select value={reason} onChange={({ target }) => change({ reason: target.value })}>
            {Object.entries(reasons).map(([value, label]) => (
              <option key={value} value={value}>
                {label}
              </option>
            ))}
          </Select>
        </FieldLabel>
        <FieldLabel>
          DetailedDescription(Optional)
          <Textarea
            rows={3}
            placeholder="Describe the situation"
            value={description}
            onChange={({ target }) => change({ description: target.value })}
          />
        </FieldLabel>
      </div>
      <DialogActions>
        <Button variant="secondary" disabled={report.busy} onClick={onClose}>
          Cancel
        </Button>
        <Button
          loading={report.busy}
          disabled={report.busy}
          onClick={() => (reason ? void report.run() : notify('Please select a reason', 'error'))}
        >
          Submit Report
        </Button>
      </DialogActions>
    </Modal>
  );
}
