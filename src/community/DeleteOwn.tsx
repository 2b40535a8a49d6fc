/*
 * Draws a delete button that asks first, runs the deletion it is given, reports the outcome and
 * has the surrounding lists load again.
 */
import { Button } from '../core/ui/controls/Button';
import { type ActionOptions, useAction } from '../core/ui/controls/useAction';
import { ask } from '../core/ui/dialogs/browserDialogs';
import { notify } from '../core/ui/dialogs/notify';
import { recordsKey } from '../core/ui/lists/RecordTabs';

interface DeleteOwnProps {
  /**
   * Completes the question: "post" gives "Are you sure you want to delete this post?".
   */
  noun: string;
  work: () => Promise<unknown>;
  failure: ActionOptions<[], unknown>['failure'];
}

/** Deletes what the user wrote, on its card in a list of their own. */
export function DeleteOwn({ noun, work, failure }: DeleteOwnProps) {
  // The button is disabled while the work runs, so one deletion cannot be started twice.
  const { run, busy } = useAction(work, {
    ask: () => `Are you sure you want to delete this ${noun}?`,
    confirm: ask,
    report: notify,
    success: 'Deleted successfully',
    failure,
    reloads: [recordsKey],
  });
  return (
    <Button variant="danger-outline" size="sm" loading={busy} disabled={busy} onClick={run}>
      Delete
    </Button>
  );
}
