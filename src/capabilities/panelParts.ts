import type { ReactNode } from 'react';
import { type Language, textIn } from '../core/session/texts';
import { useAction } from '../core/ui/controls/useAction';
import { ask } from '../core/ui/dialogs/browserDialogs';
import { CapabilityError, capabilityFailure } from './failures';
import type { CapabilitiesSnapshot } from './records';
import { canSealSecrets } from './sealing';
import {
  type CapabilityChange,
  capabilitiesKey,
  changeCapabilities,
  needSealingKey,
  type TeamId,
} from './useCapabilities';

/** What the panel hands to its views, and they to their dialogs. */
export interface PanelPartProps {
  teamId: TeamId;
  language: Language;
  snapshot: CapabilitiesSnapshot;
  /** Puts a text into the panel's line for what went wrong; the empty one clears it. */
  report: (text: string) => void;
}

export interface PanelViewProps extends PanelPartProps {
  /** The account that the owner was sent to. */
  focusAccount: string;
  /** What the panel has to tell, for the view to place. */
  children?: ReactNode;
}

interface RowChange extends CapabilityChange {
  /** The row that it is about, where rows show their own work. */
  row?: string;
  question: string;
  /** What a failure says that has no text of its own. */
  failure: string;
}

/** Carries out the changes of a panel's rows, one at a time. */
export function useCapabilityChange({ teamId, language, report }: Omit<PanelPartProps, 'snapshot'>) {
  return useAction(
    (change: RowChange) => {
      report('');
      return changeCapabilities(teamId, change);
    },
    {
      ask: ({ question }) => question,
      confirm: ask,
      failure: (error, { failure }) => capabilityFailure(error, textIn(language), failure),
      report,
      reloads: [capabilitiesKey(teamId)],
    },
  );
}

/** Opens dialogs that ask for a secret, unless none could be sealed now. */
export function useSecretDialog({ teamId, language, snapshot, report }: PanelPartProps) {
  const { run } = useAction(
    async (open: () => void) => {
      report('');
      await needSealingKey(teamId, snapshot);
      if (!canSealSecrets()) throw new CapabilityError('SEALING_UNSUPPORTED');
      open();
    },
    { failure: (error) => capabilityFailure(error, textIn(language), ''), report },
  );
  return run;
}
