import { reload } from '../../core/api/queries';
import { type ActionOptions, useAction } from '../../core/ui/controls/useAction';
import { usePresence } from '../../core/ui/controls/useReport';
import { ask, tell } from '../../core/ui/dialogs/browserDialogs';

/**
 * `useAction` through the browser's own dialogs: they ask the question and tell the failure, if it has a text. `done`
 * waits for no list, which may take for ever here: a dialog closes as soon as its work is done.
 */
export function useAdminAction<Args extends unknown[], Result>(
  work: (...args: Args) => Promise<Result>,
  options: ActionOptions<Args, Result>,
) {
  const isPresent = usePresence();
  async function carryOut(...args: Args) {
    try {
      return await work(...args);
    } finally {
      // Whoever left the page meanwhile, and came back, has a list of another visit.
      if (!isPresent()) void reload(['console list']);
    }
  }
  return useAction<Args, Result>(carryOut, {
    confirm: ask,
    doneAtOnce: true,
    report: (text) => tell(text),
    ...options,
  });
}
