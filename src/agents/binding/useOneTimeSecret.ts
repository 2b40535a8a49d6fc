import { useState } from 'react';
import { isAnswerLost, reason } from '../../core/api/errors';
import { useAction } from '../../core/ui/controls/useAction';
import { notify } from '../../core/ui/dialogs/notify';
import { regenerateAgentSecret, type SecretKind } from './agentSettings';

/** A secret that the page knows only because it was made a moment ago. It lives nowhere else and goes with the page. */
export function useOneTimeSecret(kind: SecretKind, handedOver = '') {
  const [secret, setSecret] = useState(handedOver);
  const name = kind === 'api' ? 'API' : 'Webhook';
  const { run, busy } = useAction(() => regenerateAgentSecret(kind), {
    ask: () => `OK to regenerate ${name} Secret ?\nOld Secret will be invalidated immediately. `,
    failure: (error) =>
      reason(error, 'RetryGenerateFailed') +
      (isAnswerLost(error)
        ? '. The old secret may be invalid all the same; please regenerate it again.'
        : ''),
    // Only those hear this who have left the page that shows it.
    success: `The ${name} Secret was replaced, but you had left the page that shows the new one. Please regenerate it again.`,
    report: (text, look) => notify(look === 'success' ? 'Secret regenerated' : text, look),
    done: setSecret,
    // What the page still has may be dead.
    failed: (error) => isAnswerLost(error) && setSecret(''),
  });
  return { secret, regenerate: run, busy };
}

export type OneTimeSecret = ReturnType<typeof useOneTimeSecret>;
