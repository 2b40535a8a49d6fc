import type { QueryKey } from '@tanstack/react-query';
import { use } from 'react';
import { Button, type ButtonVariant } from '../../core/ui/controls/Button';
import { OneAtATimeContext } from './OneAtATime';
import { RowButton } from './RowButton';
import { useAdminAction } from './useAdminAction';

interface ActionButtonProps<Result, Details> {
  children: string;
  variant?: ButtonVariant;
  /** It stands in a row of a table. */
  inRow?: boolean;
  disabled?: boolean;
  /** What the operator has to tell first (`askForText`, or `askFor` where an empty text is an answer); null ends it. */
  details?: () => Details | null;
  /** The question before the work. */
  ask?: string;
  work: (details: Details) => Promise<Result>;
  /** The text of a failure: always this one, or made from the error. An empty one says nothing. */
  failure: string | ((error: unknown) => string);
  /** The text of a success, told before anything loads: the row and its button may then be gone. */
  success?: string | ((result: Result) => string);
  /** What is loaded again whatever came of it (`list.key`), since the answer may be all that got lost. */
  reloads?: QueryKey[];
  /** Follows a success, if the button is still there. */
  done?: (result: Result) => void;
}

/**
 * A button whose work begins with the browser's own question and tells its failure in the same way. Each has an action
 * of its own, so that other rows stay usable meanwhile.
 */
export function ActionButton<Result, Details = void>({
  children,
  variant = 'outline',
  inRow = false,
  disabled,
  details,
  ask,
  work,
  failure,
  success,
  reloads,
  done,
}: ActionButtonProps<Result, Details>) {
  const { run, busy } = useAdminAction(work, { ask: () => ask, failure, success, reloads, done });
  const [isOneBusy, setOneBusy] = use(OneAtATimeContext);

  async function start() {
    if (busy || isOneBusy) return;
    const told = details?.();
    if (details && told === null) return;
    setOneBusy(true);
    await run(told as Details);
    setOneBusy(false);
  }

  const waits = isOneBusy && !busy;
  const button = { variant, disabled, 'aria-busy': busy, 'aria-disabled': waits, onClick: start, children };
  return inRow ? <RowButton {...button} /> : <Button size="sm" loading={busy} {...button} />;
}
