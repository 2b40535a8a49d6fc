import { Button } from '../core/ui/Button';
import { ask } from '../core/ui/browserDialogs';
import { recordsKey } from '../core/ui/RecordTabs';
import { notify } from '../core/ui/toasts';
import { type ActionOptions, useAction } from '../core/ui/useAction';

interface DeleteOwnProps {
  noun: string;
  work: () => Promise<unknown>;
  failure: ActionOptions<[], unknown>['failure'];
}

/** Deletes what the user wrote, on its card in a list of their own. */
export function DeleteOwn({ noun, work, failure }: DeleteOwnProps) {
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
