/*
 * Turns accounting on for the open channel and words the outcome for the user. The hook hands the
 * request to `useAction`, which gets the texts for success and failure, the way to report them and
 * the key of the accounting settings to reload. A request that the server skipped takes the path
 * of success, with a line of its own.
 */
import { accountingKey } from '../../chat/channel/channelSettings';
import { useOpenChat } from '../../chat/view/openChat';
import { shellClient } from '../../core/api/clients';
import { codeOf, reason } from '../../core/api/errors';
import { logFailure } from '../../core/api/logFailure';
import type { Language } from '../../core/session/texts';
import { useAction } from '../../core/ui/controls/useAction';
import { notify } from '../../core/ui/dialogs/notify';
import { accountingAddress } from './ledgers';

/**
 * By the reason that the server gives; one that isn't listed here is shown as it came.
 */
const skipped: Record<string, string> = {
  already_pending: 'Accounting enable is already in progress.',
  already_enabled: 'Accounting is already enabled.',
};

/** Has the assistant set up its ledgers; gives the line that says what became of it. */
async function enableAccounting(teamId: string, languagePreference: Language): Promise<string> {
  const answer = await shellClient
    .act<unknown, { skipped?: boolean; reason?: string | null }>(
      `${accountingAddress(teamId)}/enable`,
      { languagePreference },
      { timeout: 30_000 },
    )
    .catch(logFailure('[accounting-enable] failed:'));
  if (!answer.skipped) return 'Accounting enabled. Agent will set up your accounting templates shortly.';
  // A missing or empty reason ends up as "Accounting enable was skipped: unknown".
  const why = answer.reason || 'unknown';
  return skipped[why] ?? `Accounting enable was skipped: ${why}`;
}

function enableFailure(error: unknown) {
  // The code goes into the fallback text only if there is one: "busy" would give "Enable failed
  // (busy). Please try again."
  const code = codeOf(error);
  return reason(error, `Enable failed${code ? ` (${code})` : ''}. Please try again.`);
}

export function useEnableAccounting() {
  const { teamId, language } = useOpenChat().channel;
  return useAction(() => enableAccounting(teamId, language), {
    failure: enableFailure,
    // The request already resolves to the finished sentence, so it is passed on unchanged.
    success: (outcome) => outcome,
    report: notify,
    reloads: [accountingKey(teamId)],
  });
}
