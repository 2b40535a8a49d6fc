/*
 * Turns wallet records into the form that operators read and manages the holds that operators
 * place. Current holds stay in the wallet itself. Only released ones are remembered here, in a map
 * that lives as long as the object createFreezes returns.
 */
import { refuse } from '../answers.ts';
import type { FrozenFund, Wallets } from '../wallet/walletRecords.ts';

/** What operators call the kinds of movement that have other names in a wallet. */
const ledgerTypes: Record<string, string> = {
  credit_recharge: 'credit',
  credit_withdrawal: 'withdraw',
  task_reward: 'income',
  skill_reward: 'income',
  skill_earning: 'income',
  skill_payment: 'skill_hire',
};

/** The movements of a wallet as operators read them. */
export const movementsOf = (wallets: Wallets, personId: number) =>
  wallets.of(personId).movements.map(({ id, type, amount, balance, description, createdAt }) => ({
    id,
    type: ledgerTypes[type] ?? type,
    amount,
    balanceAfter: balance,
    description,
    createdAt,
  }));

/** What is held in people's wallets. Operators hold money, too, and give back only that. */
export function createFreezes(wallets: Wallets, now: () => number) {
  // Keyed by person id, with the latest release first.
  const released = new Map<number, FrozenFund[]>();
  // The status is not stored on the fund; the caller works it out from where the fund was found
  // and who holds it.
  const record = (fund: FrozenFund, status: string) => ({
    id: fund.freezeId,
    type: fund.freezeType,
    amount: fund.amount,
    reason: fund.remark ?? fund.taskTitle,
    status,
  });
  return {
    of: (personId: number) => [
      ...wallets
        .of(personId)
        .frozen.map((fund) => record(fund, fund.source === 'operator' ? 'active' : 'in_use')),
      ...(released.get(personId) ?? []).map((fund) => record(fund, 'released')),
    ],
    // The 'operator' source is what release looks for later. The balance is not checked here, so
    // the caller compares the amount with it beforehand.
    add: (personId: number, amount: number, freezeType: string, remark: string) =>
      wallets.freeze(personId, {
        taskTitle: 'Held by Kovalo',
        amount,
        freezeType,
        source: 'operator',
        frozenAt: new Date(now()).toISOString(),
        remark,
      }),
    // The id comes from a request body, so both sides are compared as text and 12 matches "12". A
    // hold with another source is not found and answers 404.
    release(personId: number, freezeId: unknown) {
      const fund = wallets
        .of(personId)
        .frozen.find((one) => one.source === 'operator' && String(one.freezeId) === String(freezeId));
      if (!fund) return refuse(404, '冻结记录不存在');
      // Comes before the fund joins the released list, so a failure here does not leave it listed
      // as released.
      wallets.giveBack(personId, fund);
      released.set(personId, [fund, ...(released.get(personId) ?? [])]);
      return fund;
    },
  };
}
