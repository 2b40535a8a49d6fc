import { http } from '../../core/api/clients';
import { path } from '../../core/api/path';
import { isRecord } from '../model/readRecords';
import { useChannelRecord } from './channelRecord';

/** The latest change of the assistant's persona. */
export type PersonaV2State = {
  id: number | string;
  status: string;
  personaKey?: string;
  needsManualRepair?: boolean;
  errorCode?: string;
};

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
  const state = normalizeOnboarding(await http.get<unknown, OnboardingAnswer>(address, { signal }));
  if (!state) throw new Error('bad_payload');
  return state;
}

export const useOnboarding = (teamId: string, enabled = true) =>
  useChannelRecord(teamId, 'onboarding', loadOnboarding, { enabled });
