import { type ActionOptions, useAction } from '../../core/ui/controls/useAction';
import { ask, tell } from '../../core/ui/dialogs/browserDialogs';

/**
 * `useAction` through the browser's own dialogs: they ask the question and tell the failure, if it has a text. `done`
 * waits for no list, which may take for ever here: a dialog closes as soon as its work is done.
 */
export const useAdminAction = <Args extends unknown[], Result>(
  work: (...args: Args) => Promise<Result>,
  options: ActionOptions<Args, Result>,
) =>
  useAction<Args, Result>(work, {
    confirm: ask,
    doneAtOnce: true,
    report: (text) => text && tell(text),
    ...options,
  });
