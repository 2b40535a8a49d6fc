/*
 * Sends a new persona, or a request to confirm an applied one again, and then writes the expected
 * next state into the cached onboarding data. The status line thus moves to processing without
 * waiting for a read, and the reloads named for both actions bring in the server's own state.
 * Nothing is written locally when a request throws.
 */
import { type OnboardingState, onboardingKey, type PersonaV2State } from '../../chat/channel/onboarding';
import { useOpenChat } from '../../chat/view/openChat';
import type { Envelope } from '../../core/api/client';
import { apiClient } from '../../core/api/clients';
import { ApiError, detailOf } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { apply } from '../../core/api/queries';
import { newId } from '../../core/newId';
import type { Language } from '../../core/session/texts';
import { useAction } from '../../core/ui/controls/useAction';
import { notePersonaChoice } from '../firstSteps/nudgeState';

type Confirmation = { accepted?: boolean; ok?: boolean; reason?: string; observerCode?: string };

/** The server answers a refused repair with a reason of its own. */
function repairFailure(error: unknown) {
  // An error without a server body gives an empty object here and falls through to the general
  // text. Otherwise the first filled field wins, so a reason hides the code.
  const { reason, observerCode, code } = error instanceof ApiError ? error.body : {};
  return String(reason || observerCode || code || detailOf(error));
}

async function repair(teamId: string, applicationId: number) {
  const address = path`/private-agent-channels/${teamId}/onboarding/persona-v2/retry-confirm`;
  const answer: Envelope<unknown, Confirmation> | null = await apiClient.act(address, { applicationId });
  // Success alone isn't enough: { success: true, ok: false } is a refusal, while a missing ok
  // passes. A null answer fails both tests.
  const isAccepted = answer?.accepted === true || (answer?.success === true && answer.ok !== false);
  // The request itself went through, so the refusal is turned into an error by hand; its body lets
  // repairFailure find the reason.
  if (!isAccepted) throw new ApiError({ status: 200, body: answer });
}

/** Changes the persona, or has a change confirmed anew; the page then no longer suggests to choose one. */
export function usePersonaChange(state: OnboardingState, language: Language) {
  const { conversation, channel } = useOpenChat();
  const { teamId } = channel;
  const reloads = [onboardingKey(teamId)];
  // Replaces only the change and leaves the persona keys alone, so the earlier persona can still
  // be named. Without cached state there is nothing to update.
  const accepted = async (silentSoul: PersonaV2State) => {
    notePersonaChoice(conversation);
    await apply<OnboardingState>(onboardingKey(teamId), (latest) => latest && { ...latest, silentSoul });
  };

  const change = useAction(
    async (personaKey: string) => {
      const address = path`/private-agent-channels/${teamId}/onboarding/persona-v2`;
      await apiClient.act(address, { personaKey, language, requestId: newId('req') });
      // The real id isn't known yet. The empty one keeps a repair from being sent for this entry
      // until a read replaces it.
      await accepted({ id: '', status: 'preparing', personaKey });
    },
    { failure: detailOf, reloads },
  );
  const confirmation = useAction(
    async () => {
      const { silentSoul } = state;
      if (!silentSoul?.id) return;
      await repair(teamId, Number(silentSoul.id));
      // Clearing the repair flag matters: it is tested before the status, so left set it would
      // keep the line at pending repair.
      await accepted({ ...silentSoul, status: 'observer_confirm_pending', needsManualRepair: false });
    },
    { failure: repairFailure, reloads },
  );
  return { change, confirmation };
}
