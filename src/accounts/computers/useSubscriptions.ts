import { useState } from 'react';
import { apiClient } from '../../core/api/clients';
import { statusOf } from '../../core/api/errors';
import { type Amount, order } from '../../core/api/orders';
import { path } from '../../core/api/path';
import { reload } from '../../core/api/queries';
import { useText } from '../../core/session/language';
import { useAction } from '../../core/ui/controls/useAction';
import { notify } from '../../core/ui/dialogs/notify';
import {
  type AiComputerQuotes,
  computersKey,
  newestComputers,
  type PersonalAiComputer,
  quotesKey,
  standingOf,
} from './computers';
import { renewalErrorText } from './errorTexts';

type Question = 'renewal' | 'autoRenewal';

interface Problem {
  text: string;
  /** The answer may be all that got lost: then the computer shows that it was done, and nothing is to be told. */
  isSolved: (now: PersonalAiComputer) => boolean;
}

/**
 * Renewing the user's computers, by hand or by themselves, and changing what they become at the end of their period.
 * All computers share it: one renewal at a time, and one open question of each kind.
 */
export function useSubscriptions(quotes: AiComputerQuotes, onPaid: () => void) {
  const t = useText();
  const [errors, setErrors] = useState<Record<string, Problem>>({});
  const [asked, setAsked] = useState<Partial<Record<Question, PersonalAiComputer['teamId']>>>({});

  function report(text: string, computer: PersonalAiComputer, isSolved: Problem['isSolved'] = () => false) {
    const { teamId } = computer;
    // With the problem goes the question that it has answered.
    if (!text && errors[teamId]?.isSolved(computer))
      setAsked((all) => Object.fromEntries(Object.entries(all).filter(([, asked]) => asked !== teamId)));
    setErrors((all) => ({ ...all, [teamId]: { text, isSolved } }));
  }
  const close = (question: Question) => setAsked((all) => ({ ...all, [question]: undefined }));

  const renewal = useAction(
    (computer: PersonalAiComputer, amount: Amount) => {
      report('', computer);
      return order(
        path`/personal-ai/${computer.teamId}/renewal`,
        {},
        {
          amount,
          name: standingOf(computer),
          newest: newestComputers,
          requote: () => reload(quotesKey),
        },
      );
    },
    {
      failure: (error) => renewalErrorText(error, t),
      report: (text, _, [computer]) => report(text, computer, ({ endsAt }) => endsAt !== computer.endsAt),
      // After a refusal as well: another plan may be due by now.
      reloads: [computersKey],
      done() {
        close('renewal');
        onPaid();
      },
      failed(error) {
        // Its card goes, and the text with it.
        if (statusOf(error) === 404) notify(renewalErrorText(error, t), 'error');
      },
    },
  );

  const autoRenewal = useAction(
    (computer: PersonalAiComputer, enabled: boolean) => {
      report('', computer);
      return apiClient.put(path`/personal-ai/${computer.teamId}/auto-renew`, { enabled });
    },
    {
      failure: t('Could not change auto-renewal. Please retry.', '没能修改自动续费，请重试。'),
      report: (text, _, [computer, enabled]) =>
        report(text, computer, ({ autoRenew = false }) => autoRenew === enabled),
      reloads: [computersKey],
      done: () => close('autoRenewal'),
    },
  );

  return {
    quotes,
    onPaid,
    renewal,
    autoRenewal,
    errorOf(computer: PersonalAiComputer) {
      const problem = errors[computer.teamId];
      return problem?.isSolved(computer) ? undefined : problem?.text;
    },
    reportError: report,
    isAsked: (question: Question, computer: PersonalAiComputer) =>
      asked[question] === computer.teamId && !errors[computer.teamId]?.isSolved(computer),
    ask(question: Question, computer: PersonalAiComputer) {
      report('', computer);
      setAsked((all) => ({ ...all, [question]: computer.teamId }));
    },
    close,
  };
}

export type Subscriptions = ReturnType<typeof useSubscriptions>;

/** The plan that the next renewal buys. */
export const renewalPlan = ({ renewPlan, plan }: PersonalAiComputer) => renewPlan || plan;
