import { useState } from 'react';
import { apiClient } from '../../core/api/clients';
import { reload } from '../../core/api/queries';
import { type PaidOrder, usePaidOrder } from '../../core/api/usePaidOrder';
import type { PlanId } from './computerPlans';
import { newestComputers, quotesKey } from './computers';

interface NewComputer {
  aiName: string;
  plan: PlanId;
}

/** The computer that the user is about to buy: what was chosen so far, and its order once it was sent. */
export function useComputerPurchase() {
  const [choice, setChoice] = useState<NewComputer>({ aiName: '', plan: 'basic' });
  const order = usePaidOrder({
    place: 'computer order',
    send: (order: PaidOrder<NewComputer>) => apiClient.act('/personal-ai', order),
    trace: newestComputers,
    same: (waiting, { aiName, plan }) => waiting.aiName === aiName && waiting.plan === plan,
    dropOn: ['IDEMPOTENCY_CONFLICT'],
    requote: () => reload(quotesKey),
  });
  return {
    choice,
    choose: (part: Partial<NewComputer>) => setChoice({ ...choice, ...part }),
    submit: order.submit,
  };
}

export type ComputerPurchase = ReturnType<typeof useComputerPurchase>;
