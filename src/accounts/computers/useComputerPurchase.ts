import { useState } from 'react';
import { apiClient } from '../../core/api/clients';
import { reload } from '../../core/api/queries';
import { type Amount, type PaidOrder, usePaidOrder } from '../../core/api/usePaidOrder';
import type { PlanId } from './computerPlans';
import { quotesKey, reloadComputers } from './computers';

interface NewComputer {
  aiName: string;
  plan: PlanId;
}

/** The computer that the user is about to buy: what was chosen so far, and its order once it was sent. */
export function useComputerPurchase() {
  const [choice, setChoice] = useState<NewComputer>({ aiName: '', plan: 'basic' });
  const order = usePaidOrder({
    send: (order: PaidOrder<NewComputer>) => apiClient.post('/personal-ai', order),
    same: (waiting, { aiName, plan }) => waiting.aiName === aiName && waiting.plan === plan,
    dropOn: ['IDEMPOTENCY_CONFLICT'],
    requote: () => reload(quotesKey),
  });
  return {
    choice,
    choose: (part: Partial<NewComputer>) => setChoice({ ...choice, ...part }),
    /** The list follows a failure as well: the answer may be all that got lost. */
    submit: (computer: NewComputer, amount: Amount) =>
      order.submit(computer, amount).finally(() => void reloadComputers()),
  };
}

export type ComputerPurchase = ReturnType<typeof useComputerPurchase>;
