/*
 * Keeps the name and plan being chosen in local state and places the order for a computer. The
 * submit function works on the computer and amount it is handed, not on that state, so the caller
 * decides what is bought.
 */
import { useState } from 'react';
import { type Amount, order } from '../../core/api/orders';
import { reload } from '../../core/api/queries';
import { planLabel } from '../plans';
import type { PlanId } from './computerPlans';
import { newestComputers, quotesKey } from './computers';

interface NewComputer {
  aiName: string;
  plan: PlanId;
}

/** The computer that the user is about to buy. */
export function useComputerPurchase() {
  const [choice, setChoice] = useState<NewComputer>({ aiName: '', plan: 'basic' });
  return {
    choice,
    // A part replaces only the fields it names; the others come from the choice of this render.
    choose: (part: Partial<NewComputer>) => setChoice({ ...choice, ...part }),
    submit: (computer: NewComputer, amount: Amount) =>
      order('/personal-ai', computer, {
        amount,
        name: `${computer.aiName}, ${planLabel(computer.plan)}`,
        newest: newestComputers,
        requote: () => reload(quotesKey),
      }),
  };
}

export type ComputerPurchase = ReturnType<typeof useComputerPurchase>;
