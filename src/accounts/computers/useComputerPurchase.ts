import { useState } from 'react';
import { apiClient } from '../../core/api/clients';
import { unlessAdded } from '../../core/api/lostAnswers';
import { reload } from '../../core/api/queries';
import { foundPaid, type PaidOrder, usePaidOrder } from '../../core/api/usePaidOrder';
import type { PlanId } from './computerPlans';
import { computersKey, loadComputers, quotesKey, titleOf } from './computers';

interface NewComputer {
  aiName: string;
  plan: PlanId;
}

const ownComputers = {
  queryKey: computersKey,
  queryFn: async ({ signal }: { signal: AbortSignal }) =>
    (await loadComputers({ signal })).map((computer) => ({ ...computer, id: computer.teamId })),
};

/** Without an answer, a new computer with this name tells that it was paid, also before a try with another plan. */
async function send(order: PaidOrder<NewComputer>) {
  const { aiName } = order;
  const outcome = await unlessAdded(() => apiClient.post('/personal-ai', order), {
    list: ownComputers,
    body: { aiName },
    isIt: (computer) => titleOf(computer) === aiName,
  });
  return 'added' in outcome ? foundPaid : outcome.answer;
}

/** The computer that the user is about to buy: what was chosen so far, and its order once it was sent. */
export function useComputerPurchase() {
  const [choice, setChoice] = useState<NewComputer>({ aiName: '', plan: 'basic' });
  const order = usePaidOrder({
    send,
    same: (waiting, { aiName, plan }) => waiting.aiName === aiName && waiting.plan === plan,
    dropOn: ['IDEMPOTENCY_CONFLICT'],
    requote: () => reload(quotesKey),
    keptAs: 'computer order',
  });
  return {
    choice,
    choose: (part: Partial<NewComputer>) => setChoice({ ...choice, ...part }),
    submit: order.submit,
  };
}

export type ComputerPurchase = ReturnType<typeof useComputerPurchase>;
