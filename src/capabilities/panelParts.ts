import type { ReactNode } from 'react';
import type { Envelope } from '../core/api/client';
import { type Language, textIn } from '../core/session/language';
import { ask } from '../core/ui/browserDialogs';
import { useAction } from '../core/ui/useAction';
import { CAPABILITY_ERROR_MESSAGES, capabilityFailure } from './failures';
import type { CapabilitiesSnapshot } from './records';
import { sealingProblem } from './sealing';
import { changeCapabilities, reloadCapabilities, type TeamId } from './useCapabilities';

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
  /** That line, for the view to place. */
  children?: ReactNode;
}

/** Something that a row changes on the server, which answers with the new record. */
export interface CapabilityChange {
  /** The row that it is about, where rows show their own work. */
  row?: string;
  question: string;
  send: () => Promise<Envelope<unknown>>;
  /** What a failure says that has no text of its own. */
  failure: string;
}

/** Carries out the changes of a panel's rows, one at a time. */
export function useCapabilityChange({ teamId, language, report }: Omit<PanelPartProps, 'snapshot'>) {
  return useAction(({ send }: CapabilityChange) => changeCapabilities(teamId, send()), {
    ask: ({ question }) => question,
    confirm: ask,
    failure: (error, { failure }) => capabilityFailure(error, textIn(language), failure),
    report,
    done: () => report(''),
  });
}

/** Opens a dialog that asks for a secret, unless none could be sealed now. */
export function openForSecret({ teamId, language, snapshot, report }: PanelPartProps, open: () => void) {
  const problem = sealingProblem(snapshot);
  report(problem ? textIn(language)(...CAPABILITY_ERROR_MESSAGES[problem]) : '');
  if (!problem) open();
  // The next try finds the key of a computer that has one by then.
  else if (!snapshot.sealingKey) void reloadCapabilities(teamId);
}
