import { useState } from 'react';
import { apiClient } from '../../core/api/clients';
import { statusOf } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { reload } from '../../core/api/queries';
import { type Amount, type PaidOrder, usePaidOrder } from '../../core/api/usePaidOrder';
import { useText } from '../../core/session/language';
import { useAction } from '../../core/ui/controls/useAction';
import { toasted } from '../../core/ui/dialogs/notify';
import {
  type AiComputerQuotes,
  computersKey,
  newestComputers,
  type PersonalAiComputer,
  quotesKey,
} from './computers';
import { renewalErrorText } from './errorTexts';

type Question = 'renewal' | 'autoRenewal';

/** `endsAt` is the end of the period that the renewal follows: the next period has an order of its own. */
type Renewal = Pick<PersonalAiComputer, 'teamId' | 'endsAt'>;

/**
 * Renewing the user's computers, by hand or by themselves, and changing what they become at the end of their period.
 * All computers share it: one renewal at a time, and one open question of each kind.
 */
export function useSubscriptions(quotes: AiComputerQuotes, onPaid: () => void) {
  const t = useText();
  const [errors, setErrors] = useState<Record<string, string>>({});
  const [asked, setAsked] = useState<Partial<Record<Question, PersonalAiComputer['teamId']>>>({});

  const report = (text: string, { teamId }: PersonalAiComputer) =>
    setErrors((all) => ({ ...all, [teamId]: text }));
  const close = (question: Question) => setAsked((all) => ({ ...all, [question]: undefined }));

  const order = usePaidOrder({
    place: 'renewals',
    send: ({ teamId, endsAt: _, ...order }: PaidOrder<Renewal>) =>
      apiClient.act(path`/personal-ai/${teamId}/renewal`, order),
    trace: newestComputers,
    same: (waiting, { endsAt }, amount) => waiting.expectedAmount === amount && waiting.endsAt === endsAt,
    dropOn: ['IDEMPOTENCY_CONFLICT'],
    requote: () => reload(quotesKey),
    name: ({ teamId }: Renewal) => String(teamId),
  });

  const renewal = useAction(
    (computer: PersonalAiComputer, amount: Amount) => {
      report('', computer);
      const { teamId, endsAt } = computer;
      return order.submit({ teamId, endsAt }, amount);
    },
    {
      failure: (error) => renewalErrorText(error, t),
      report,
      // After a refusal as well: another plan may be due by now.
      reloads: [computersKey],
      done() {
        close('renewal');
        onPaid();
      },
      failed(error) {
        // Its card goes, and the text with it.
        if (statusOf(error) === 404) toasted.report(renewalErrorText(error, t));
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
      report,
      reloads: [computersKey],
      done: () => close('autoRenewal'),
    },
  );

  return {
    quotes,
    onPaid,
    renewal,
    autoRenewal,
    errorOf: ({ teamId }: PersonalAiComputer) => errors[teamId],
    reportError: report,
    isAsked: (question: Question, { teamId }: PersonalAiComputer) => asked[question] === teamId,
    ask: (question: Question, { teamId }: PersonalAiComputer) =>
      setAsked((all) => ({ ...all, [question]: teamId })),
    close,
  };
}

export type Subscriptions = ReturnType<typeof useSubscriptions>;

/** The plan that the next renewal buys. */
export const renewalPlan = ({ renewPlan, plan }: PersonalAiComputer) => renewPlan || plan;
