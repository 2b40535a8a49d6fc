/*
 * Asks the server to hand a team's agent its current memory again and notifies the user of the
 * outcome. The request function turns each kind of answer into a sentence, which the hook passes
 * on unchanged as its success text.
 */
import { apiClient } from '../core/api/clients';
import { ApiError, codeOf, reason } from '../core/api/errors';
import { logFailure } from '../core/api/logFailure';
import { path } from '../core/api/path';
import { useAction } from '../core/ui/controls/useAction';
import { notify } from '../core/ui/dialogs/notify';

/** Hands the assistant its memory anew; gives the line that says what became of it. */
async function resyncCurrentMemory(teamId: string): Promise<string> {
  const answer = await apiClient
    .act<unknown, { skipped?: boolean; reason?: string }>(
      path`/private-agent-channels/${teamId}/resync-current-memory`,
      {},
    )
    .catch(logFailure('[memory-resync] failed:'));
  // Only a literal `true` counts as skipped, so an answer without the flag is told as queued.
  if (answer.skipped !== true) return 'Memory resync queued. Agent will pick it up shortly.';
  // A resync that is already waiting is an ordinary outcome here, not a failure.
  if (answer.reason === 'resync_already_pending') return 'Memory resync is already pending.';
  return answer.message || 'Memory resync was skipped.';
}

function resyncFailureText(error: unknown) {
  // A code, where there is one, becomes part of the fallback text.
  const code = codeOf(error);
  return reason(
    error instanceof ApiError ? error : undefined,
    code ? `Resync failed (${code}). Please try again.` : 'Resync failed. Please try again.',
  );
}

/** Hands the assistant its memory anew. */
export const useMemoryResync = (teamId: string) =>
  useAction(() => resyncCurrentMemory(teamId), {
    failure: resyncFailureText,
    success: (outcome) => outcome,
    report: notify,
  });
