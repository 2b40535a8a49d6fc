import { useState } from 'react';
import { apiClient } from '../core/api/clients';
import { type TextPair, textIn } from '../core/session/texts';
import { useAction } from '../core/ui/controls/useAction';
import { CapabilityError, capabilityFailure } from './failures';
import type { PanelPartProps } from './panelParts';
import type { CapabilitiesSnapshot } from './records';
import { sealSecretForComputer } from './sealing';
import { capabilitiesKey, changeCapabilities } from './useCapabilities';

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

interface SealedSaveOptions extends PanelPartProps {
  /** Empties the field: from here on only the AI computer can read the secret. */
  onSealed: () => void;
  onSaved: () => void;
}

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
export function useSealedSave({ teamId, snapshot, language, report, onSealed, onSaved }: SealedSaveOptions) {
  const t = textIn(language);
  const [error, setError] = useState<{ text: string }>();
  const { run, busy } = useAction(
    async (save: SealedSave) => {
      const sealed = await seal(save, snapshot);
      onSealed();
      await changeCapabilities(teamId, {
        send: () => apiClient.put(save.address, { ...save.settings, ...sealed }),
      });
    },
    {
      failure: (cause) =>
        capabilityFailure(cause, t, t('Could not save. Please retry.', '没能保存，请重试。')),
      report: (text) => setError({ text }),
      reloads: [capabilitiesKey(teamId)],
      done: onSaved,
    },
  );

  function clearError() {
    report('');
    setError(undefined);
  }

  /** Saves what a form gives, or tells what is missing there. */
  function submit(save: SealedSave, problem: TextPair | undefined) {
    clearError();
    if (problem) setError({ text: t(...problem) });
    else void run(save);
  }

  return {
    submit,
    busy,
    /** What went wrong last, another object each time. */
    error,
    clearError,
  };
}

export type SealedSaving = ReturnType<typeof useSealedSave>;
