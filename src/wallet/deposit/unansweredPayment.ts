import { useStore } from 'zustand';
import { createJSONStorage, persist } from 'zustand/middleware';
import { createStore } from 'zustand/vanilla';
import { ExplainedError } from '../../core/api/errors';
import { reload } from '../../core/api/queries';
import { session, useSession } from '../../core/session/session';
import { storedLanguage, textIn } from '../../core/session/texts';
import { unsentTexts } from '../../core/session/unsentTexts';
import { userIdOf } from '../../core/session/user';
import { expectButton } from '../../core/ui/focus/expectButton';
import { balanceKey } from '../balance';
import type { Attempt } from './depositState';
import { type Confirmation, paymentFailed, paymentOutcome } from './paymentPath';
import { log, messageOf } from './providerElements';

/**
 * The id of the payment that each person has sent last, until its answer comes. Every tab hears of it, and it outlives them,
 * so that nobody pays twice.
 */
const unanswered = createStore(
  persist<Record<string, string | null>>(() => ({}), {
    name: 'pending payments',
    storage: createJSONStorage(() => localStorage),
  }),
);
window.addEventListener('storage', () => void unanswered.persist.rehydrate());

const payer = () => userIdOf(session.getState().user);

export function useUnansweredPayment() {
  const user = useSession((state) => userIdOf(state.user));
  return useStore(unanswered, (state) => state[user]);
}

/** The payment that this tab has sent last: what the page of a bank tells, which names none, is about that one. */
const sentHere = () => unsentTexts(payer()).get('payment');

export function awaitAnswer({ id }: Attempt) {
  unsentTexts(payer()).set('payment', id);
  unanswered.setState({ [payer()]: id });
}

export function settle(id = sentHere() || unanswered.getState()[payer()]) {
  if (sentHere() === id) unsentTexts(payer()).set('payment', '');
  if (unanswered.getState()[payer()] === id) unanswered.setState({ [payer()]: null });
}

/** The provider's own no; what the browser throws tells only that the answer got lost. */
export const saidNo = (error: unknown) =>
  !(error instanceof Error) || typeof (error as { code?: unknown }).code === 'string';

export const noWordYet = () =>
  textIn(storedLanguage())(
    'No answer came, so your payment may have gone through. Check your balance first. Paying again in this form never charges you twice.',
    '没有收到答复，你的付款可能已经成功。请先查看余额。在此表单中重新支付不会重复扣款。',
  );

/** Lets the provider charge a card, and gives the page on which its bank asks for more, if it does. */
export async function charge(attempt: Attempt, confirm: () => Promise<unknown>): Promise<string | undefined> {
  expectButton();
  const isRepeated = sentHere() === attempt.id;
  awaitAnswer(attempt);
  let answer: Confirmation | null;
  try {
    answer = (await confirm()) as Confirmation | null;
  } catch (error) {
    if (!saidNo(error)) {
      void reload(balanceKey);
      throw new ExplainedError(noWordYet());
    }
    // The provider also refuses what it has charged before.
    if (!isRepeated) settle(attempt.id);
    throw new ExplainedError(messageOf(error) || paymentFailed);
  }
  log('confirmed', answer?.status);
  const { page, error } = paymentOutcome(answer);
  if (error) {
    if (answer?.status) settle(attempt.id);
    throw new ExplainedError(error);
  }
  return page;
}
