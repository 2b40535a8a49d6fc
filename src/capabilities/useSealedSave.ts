import { useState } from 'react';
import { apiClient } from '../core/api/clients';
import { type Language, type TextPair, textIn } from '../core/session/language';
import { useAction } from '../core/ui/useAction';
import { CapabilityError, capabilityFailure } from './failures';
import type { CapabilitiesSnapshot } from './records';
import { sealSecretForComputer } from './sealing';
import { changeCapabilities, type TeamId } from './useCapabilities';

export interface SealedSave {
  address: string;
  /** What is sent beside the secret. */
  settings: object;
  /** As it was typed; empty where the saved one stays. */
  secret: string;
  /** The name under which it is sent. */
  field: 'sealedKey' | 'sealedPassword';
  capability: string;
  provider: string;
}

interface SealedSaveOptions {
  teamId: TeamId;
  snapshot: CapabilitiesSnapshot;
  language: Language;
  /** Empties the field: from here on only the AI computer can read the secret. */
  onSealed: () => void;
  onSaved: () => void;
  /** The dialog's line for what went wrong, where other work than the save writes on it. */
  line?: ErrorLine;
}

export type ErrorLine = readonly [text: string, write: (text: string) => void];

/** The sealed secret, and the name of the key that it is sealed for. */
async function seal({ secret, field, capability, provider }: SealedSave, snapshot: CapabilitiesSnapshot) {
  if (!secret) return {};
  // All of one snapshot: the key of one with the fingerprint of another would pass the server, and never open.
  const { sealingKey, teamId } = snapshot;
  if (!sealingKey) throw new CapabilityError('VM_KEY_UNAVAILABLE');
  const purpose = { teamId, capability, provider };
  return {
    [field]: await sealSecretForComputer(secret, sealingKey.publicKey, purpose),
    keyFingerprint: sealingKey.fingerprint,
  };
}

/** Saves settings together with a secret that only the AI computer can read. */
export function useSealedSave({ teamId, snapshot, language, onSealed, onSaved, line }: SealedSaveOptions) {
  const t = textIn(language);
  const ownLine = useState('');
  const [error, setError] = line ?? ownLine;
  const { run, busy } = useAction(
    async (save: SealedSave) => {
      const sealed = await seal(save, snapshot);
      onSealed();
      await changeCapabilities(teamId, apiClient.put(save.address, { ...save.settings, ...sealed }));
    },
    {
      failure: (cause) =>
        capabilityFailure(cause, t, t('Could not save. Please retry.', '没能保存，请重试。')),
      report: setError,
      done: onSaved,
    },
  );

  /** Saves what a form gives, or tells what is missing there. */
  function submit(save: SealedSave, problem: TextPair | undefined) {
    setError(problem ? t(...problem) : '');
    if (!problem) void run(save);
  }

  return { submit, busy, error, clearError: () => setError('') };
}

export type SealedSaving = ReturnType<typeof useSealedSave>;
