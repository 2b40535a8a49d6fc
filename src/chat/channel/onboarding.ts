import { useRef } from 'react';
import { shellClient } from '../../core/api/clients';
import { path } from '../../core/api/path';
import { isRecord } from '../../core/records';
import { channelRecord } from './channelRecord';

/** The latest change of the assistant's persona. */
export type PersonaV2State = {
  id: number | string;
  status: string;
  personaKey?: string;
  needsManualRepair?: boolean;
  errorCode?: string;
};

const pending = ['preparing', 'queued', 'plugin_applied', 'observer_confirm_pending'];

/** A change of persona is on its way, from the platform through the assistant and back. */
export const isPersonaV2Pending = (change: PersonaV2State | null | undefined) =>
  pending.includes(change?.status ?? '');

/** It goes on by itself; one that needs a repair waits for the owner. */
export const isPersonaV2Moving = (change: PersonaV2State | null | undefined) =>
  isPersonaV2Pending(change) && !change?.needsManualRepair;

/** How far a private channel has been set up. */
export type OnboardingState = {
  language?: string;
  completed?: boolean;
  selectedPersonaKey?: string;
  personaKey?: string;
  v2Enabled: boolean;
  silentSoul: PersonaV2State | null;
};

type OnboardingAnswer = {
  success?: boolean;
  onboarding?: Partial<OnboardingState>;
  v2Enabled?: unknown;
  silentSoul?: PersonaV2State | null;
};

export function normalizeOnboarding(answer: OnboardingAnswer): OnboardingState | undefined {
  const { success, onboarding, v2Enabled, silentSoul } = answer;
  if (success !== true || !isRecord(onboarding)) return undefined;
  return { ...onboarding, v2Enabled: !!v2Enabled, silentSoul: silentSoul ?? null };
}

async function loadOnboarding(teamId: string, signal: AbortSignal): Promise<OnboardingState> {
  const address = path`/private-agent-channels/${teamId}/onboarding`;
  const state = normalizeOnboarding(await shellClient.get<unknown, OnboardingAnswer>(address, { signal }));
  if (!state) throw new Error('bad_payload');
  return state;
}

const PERSONA_FOLLOW_MS = 60_000;
const PERSONA_PERIOD_MS = 1500;

export const [useOnboarding, onboardingKey] = channelRecord('onboarding', loadOnboarding, {
  onShow: true,
  onResume: true,
});

/** The state of the persona, read often for a while whenever a change of the persona is on its way, whoever began it. */
export function useFollowedOnboarding(teamId: string, enabled: boolean) {
  const movingSince = useRef<number>(undefined);
  return useOnboarding(teamId, {
    enabled,
    every(state) {
      if (!isPersonaV2Moving(state?.silentSoul)) movingSince.current = undefined;
      else movingSince.current ??= Date.now();
      const { current: since } = movingSince;
      return since && Date.now() - since < PERSONA_FOLLOW_MS ? PERSONA_PERIOD_MS : false;
    },
  });
}
