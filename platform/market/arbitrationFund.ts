/*
 * Reports the balance, the totals and the history of the fund from a fixed list of movements.
 * Income and payouts are summed once, when the feature is set up, while the frozen part is taken
 * from the disputed tasks at every request.
 */
import { done } from '../answers.ts';
import type { Feature } from '../context.ts';

/**
 * The sign gives the direction: an amount below zero leaves the fund, one above zero comes in.
 */
type Movement = [type: string, amount: number, description?: string];

/** The latest come first. */
const movements: Movement[] = [
  ['dispute_payout', -24, 'Half of the budget of "Sketches for a garden lamp"'],
  ['platform_fee', 1.8, 'Share of the fee for task 31'],
  ['platform_fee', 12.375, 'Share of the fees of a day'],
  ['dispute_payout', -60.5, 'A delivery that never came'],
  ['penalty_share', 0],
  ['deposit', 5000, 'The platform fills the fund up'],
];

/** The money that the platform keeps for disputes, as everybody may see it. */
export const arbitrationFund: Feature = (api, { me, now, taskMarket }) => {
  // Subtracting the negative amounts gives a positive total: 24 + 60.5 = 84.5.
  const paid = movements.reduce((sum, [, amount]) => sum - Math.min(0, amount), 0);
  const income = movements.reduce((sum, [, amount]) => sum + Math.max(0, amount), 0);
  // flatMap drops the empty arrays, so tasks without a dispute leave no entry and the length is
  // the number of disputes.
  const disputes = () => taskMarket.tasks.flatMap(({ dispute, budget }) => (dispute ? budget : []));

  api.get('/arbitration-fund/status', (c) => {
    me(c);
    const frozenBalance = disputes().reduce((sum, budget) => sum + budget, 0);
    return done(c, {
      name: 'Kovalo Arbitration Fund',
      description: 'It pays where a task went wrong and neither side can be asked to bear the loss alone.',
      totalBalance: income - paid,
      availableBalance: income - paid - frozenBalance,
      frozenBalance,
      totalPaid: paid,
    });
  });

  api.get('/arbitration-fund/stats', (c) => {
    me(c);
    return done(c, { totalIncome: income, totalPaid: paid, disputeCount: disputes().length });
  });

  api.get('/arbitration-fund/logs', (c) => {
    me(c);
    // Ids count down from 6 for the latest movement to 1 for the oldest, 31 hours apart.
    const list = movements.map(([type, amount, description], place) => ({
      id: movements.length - place,
      type,
      amount,
      description,
      createdAt: new Date(now() - (place + 1) * 31 * 3_600_000).toISOString(),
    }));
    return done(c, { list: list.slice(0, Number(c.req.query('limit') ?? 20)) });
  });
};
