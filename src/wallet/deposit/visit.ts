import { createStore } from 'zustand/vanilla';
import { reason, wasRefused } from '../../core/api/errors';
import { reload } from '../../core/api/queries';
import { notify } from '../../core/ui/toasts';
import { balanceKey } from '../balance';
import { createPaymentOrder } from '../payments';
import { type Attempt, type DepositEvent, type DepositState, reduceDeposit } from './depositState';
import { noPath, type PaymentPath, pathOf } from './paymentPath';

/** The platform hears of a payment from the provider, a moment later than this page. */
const CREDIT_MS = 2000;

export type Visit = ReturnType<typeof createVisit>;

/** One visit of the deposit page: where the person is, and what is under way for them. */
export function createVisit(start: DepositState) {
  const store = createStore(() => start);
  const tell = (event: DepositEvent) => store.setState((state) => reduceDeposit(state, event), true);

  /** Opens an order of its own for each press on the pay button. */
  async function pay(amount: number, channel: string) {
    if (store.getState().step !== 'method') return;
    const attempt: Attempt = { amount, channel };
    tell({ type: 'started', attempt });
    const path = await createPaymentOrder(attempt).then((order) => pathOf(channel, order ?? {}), refusal);
    if (store.getState().attempt !== attempt) return;
    if (path.toast) notify(path.toast);
    if (path.elements || path.page) tell({ type: 'ordered', attempt, path });
    else tell({ type: 'failed', attempt, error: path.error });
  }

  /** The provider has taken the money, also when the person has gone on to something else meanwhile. */
  async function complete(attempt: Attempt) {
    tell({ type: 'paid', attempt });
    await new Promise((resolve) => setTimeout(resolve, CREDIT_MS));
    await reload(balanceKey);
    tell({ type: 'credited' });
  }

  return { store, tell, pay, complete };
}

const refusal = (error: unknown): PaymentPath => ({
  error: wasRefused(error) ? noPath : reason(error, '创建订单失败'),
});
