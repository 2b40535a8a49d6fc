import { notify } from '../../core/ui/toasts';
import { useAction } from '../../core/ui/useAction';
import { resyncCurrentMemory, resyncFailureText } from './channelActions';

/** Hands the assistant its memory anew, and tells what became of it wherever the user is by then. */
export const useMemoryResync = (teamId: string) =>
  useAction(async () => notify(await resyncCurrentMemory(teamId)), {
    failure: resyncFailureText,
    report: notify,
  });
