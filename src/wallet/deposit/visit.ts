import { createStore } from 'zustand/vanilla';
import { reason, wasDeclined } from '../../core/api/errors';
import { reload } from '../../core/api/queries';
import { newId } from '../../core/newId';
import { readStored } from '../../core/session/storage';
import { storedLanguage, textIn } from '../../core/session/texts';
import { notify } from '../../core/ui/dialogs/notify';
import { balanceKey } from '../balance';
import { formatUsd } from '../money';
import { createPaymentOrder } from '../payments';
import { type Attempt, type DepositEvent, type DepositState, reduceDeposit } from './depositState';
import { noPath, type PaymentPath, pathOf } from './paymentPath';
import { awaitAnswer, settle } from './unansweredPayment';

/** The platform hears of a payment from the provider, a moment later than this page. */
const CREDIT_MS = 2000;

export type Visit = ReturnType<typeof createVisit>;

/** One visit of the deposit page: where the person is, and what is under way for them. */
export function createVisit(start: DepositState) {
  const store = createStore(() => start);
  const user = readStored('userId');
  let isShown = false;
  const tell = (event: DepositEvent) => store.setState((state) => reduceDeposit(state, event), true);

  /** Opens an order of its own for each press on the pay button. */
  async function pay(amount: number, channel: string) {
    if (store.getState().step !== 'method') return;
    const attempt: Attempt = { id: newId('payment'), amount, channel };
    tell({ type: 'started', attempt });
    const path = await createPaymentOrder({ amount, channel }).then(
      (order) => pathOf(channel, order ?? {}),
      refusal,
    );
    if (store.getState().attempt !== attempt) return;
    if (path.toast) notify(path.toast, 'info');
    // From there on only the balance or a return can tell.
    if (path.page) awaitAnswer(attempt);
    if (path.elements || path.page) tell({ type: 'ordered', attempt, path });
    else tell({ type: 'failed', attempt, error: path.error });
  }

  /** The provider has taken the money, also when the person has gone on to something else meanwhile. */
  async function complete(attempt: Attempt) {
    settle(attempt.id);
    tell({ type: 'paid', attempt });
    await new Promise((resolve) => setTimeout(resolve, CREDIT_MS));
    await reload(balanceKey);
    tell({ type: 'credited' });
    if (isShown || readStored('userId') !== user) return;
    const t = textIn(storedLanguage());
    const amount = formatUsd(attempt.amount);
    notify(t(`Top-up successful: +${amount}`, `充值成功：+${amount}`), 'success');
  }

  /** The answer got lost: the provider may have taken the money. */
  function lose(attempt: Attempt) {
    awaitAnswer(attempt);
    tell({ type: 'failed', attempt });
    void reload(balanceKey);
  }

  /** The person sees this visit, until the returned stop. */
  function open() {
    isShown = true;
    return () => {
      isShown = false;
      tell({ type: 'closed' });
    };
  }

  return { store, tell, pay, complete, lose, open };
}

const refusal = (error: unknown): PaymentPath => ({
  error: wasDeclined(error) ? noPath : reason(error, '创建订单失败'),
});
