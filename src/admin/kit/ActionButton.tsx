import type { QueryKey } from '@tanstack/react-query';
import { use } from 'react';
import { Button, type ButtonVariant } from '../../core/ui/controls/Button';
import { type Prompt, withTyped } from '../../core/ui/dialogs/withTyped';
import { OneAtATimeContext } from './OneAtATime';
import { RowButton } from './RowButton';
import { useAdminAction } from './useAdminAction';

interface ActionButtonProps<Result> {
  children: string;
  variant?: ButtonVariant;
  /** It stands in a row of a table. */
  inRow?: boolean;
  disabled?: boolean;
  /** Asks the operator for a text first. */
  prompt?: Prompt;
  /** The question before the work. */
  ask?: string;
  work: (typed: string) => Promise<Result>;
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
export function ActionButton<Result>({
  children,
  variant = 'outline',
  inRow = false,
  disabled,
  prompt,
  ask,
  work,
  failure,
  success,
  reloads,
  done,
}: ActionButtonProps<Result>) {
  const { run, busy } = useAdminAction(work, { ask: () => ask, failure, success, reloads, done });
  const [isOneBusy, setOneBusy] = use(OneAtATimeContext);

  async function carryOut(typed: string | null) {
    setOneBusy(true);
    const hasWorked = await run(typed ?? '');
    setOneBusy(false);
    return hasWorked;
  }

  function start() {
    if (busy || isOneBusy) return;
    void (prompt ? withTyped(prompt, carryOut) : carryOut(''));
  }

  const waits = isOneBusy && !busy;
  const button = { variant, disabled, 'aria-busy': busy, 'aria-disabled': waits, onClick: start, children };
  return inRow ? <RowButton {...button} /> : <Button size="sm" loading={busy} {...button} />;
}
