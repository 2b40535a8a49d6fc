import { type Sample, walletSamples } from './walletSamples.ts';

export const cents = (amount: number) => Math.round(amount * 100) / 100;

/** What several amounts come to, whichever way they went. */
export const sumOf = (amounts: number[]) => cents(amounts.reduce((sum, amount) => sum + Math.abs(amount), 0));

/** The platform's part of what people pay each other. */
const feeRate = 0.1;

/** What the platform keeps of a payment, and what the other side gets. */
export function splitPayment(amount: number) {
  const fee = cents(amount * feeRate);
  return { fee, earned: cents(amount - fee) };
}

/** One change of a wallet, as its person reads it in the history. */
export interface Movement {
  id: number;
  /** The kind, such as "expense", "refund" or "credit_recharge". */
  type: string;
  /** By how much more, or less, can be spent. */
  amount: number;
  /** What can be spent afterwards. */
  balance: number;
  status: string;
  createdAt: string;
  description: string;
  /** The business behind it, who else took part, and further details by kind. */
  [detail: string]: unknown;
}

/** Money that is held for a task or a hire, or by an operator. */
export interface FrozenFund {
  freezeId: number;
  taskId?: number;
  taskTitle: string;
  taskStatus?: string;
  taskBudget?: number;
  amount: number;
  freezeType: string;
  source: 'task' | 'skill_hire' | 'operator';
  frozenAt: string;
  remark?: string;
}

interface Wallet {
  /** US dollars that can be spent. */
  available: number;
  frozen: FrozenFund[];
  /** The newest comes first. */
  movements: Movement[];
}

/**
 * The wallets of all people, with what happened in them before. Money moves only through `move` and `freeze`, so that
 * the history is complete.
 */
export function createWallets(now: () => number, more: Record<number, Sample[]>) {
  const wallets = new Map<number, Wallet>();
  let lastId = 7000;
  const nextId = () => {
    lastId += 1;
    return lastId;
  };

  /** A person's wallet; at first it is empty. */
  function of(personId: number): Wallet {
    const known = wallets.get(personId) ?? { available: 0, frozen: [], movements: [] };
    wallets.set(personId, known);
    return known;
  }

  /** Adds dollars, or takes them when the amount is negative. The movement may be changed later: its status, say. */
  function move(
    personId: number,
    amount: number,
    details: { type: string; description: string } & Partial<Movement>,
  ): Movement {
    const wallet = of(personId);
    wallet.available = cents(wallet.available + amount);
    const movement = {
      id: nextId(),
      amount,
      balance: wallet.available,
      status: 'completed',
      createdAt: new Date(now()).toISOString(),
      ...details,
    };
    if (amount !== 0) wallet.movements.unshift(movement);
    return movement;
  }

  function freeze(personId: number, fund: Omit<FrozenFund, 'freezeId'>) {
    // Not a copy, which would keep the state of today.
    of(personId).frozen.unshift(Object.assign(fund, { freezeId: nextId() }));
    move(personId, -fund.amount, {
      type: 'freeze',
      description: fund.taskTitle,
      businessType: fund.source,
      businessId: fund.taskId,
      createdAt: fund.frozenAt,
    });
  }

  const heldIn = (personId: number, source: FrozenFund['source'], taskId: number) =>
    of(personId).frozen.filter((fund) => fund.source === source && fund.taskId === taskId);

  /** Gives back all that is held for a task or a hire. */
  function release(personId: number, source: FrozenFund['source'], taskId: number) {
    for (const fund of heldIn(personId, source, taskId)) giveBack(personId, fund);
  }

  function giveBack(personId: number, fund: FrozenFund) {
    const { frozen } = of(personId);
    frozen.splice(frozen.indexOf(fund), 1);
    move(personId, fund.amount, {
      type: 'unfreeze',
      description: fund.taskTitle,
      businessType: fund.source,
      businessId: fund.taskId,
    });
  }

  for (const [personId, rows] of Object.entries({ ...walletSamples, ...more })) {
    for (const { daysAgo, amount, hold, ...details } of rows) {
      const createdAt = new Date(now() - daysAgo * 86_400_000).toISOString();
      if (hold) freeze(Number(personId), { ...hold, amount, frozenAt: createdAt });
      else move(Number(personId), amount, { ...details, createdAt });
    }
  }

  return {
    of,
    /** The movements of all wallets, the newest first. */
    movements: () =>
      [...wallets]
        .flatMap(([personId, { movements }]) => movements.map((movement) => ({ ...movement, personId })))
        .sort((one, other) => other.createdAt.localeCompare(one.createdAt)),
    move,
    freeze,
    release,
    giveBack,
    heldFor: (personId: number, source: FrozenFund['source'], taskId: number) =>
      cents(heldIn(personId, source, taskId).reduce((sum, { amount }) => sum + amount, 0)),
    /** The three figures of a wallet: the whole, what is held of it, and what can be spent. */
    balanceOf(personId: number) {
      const { available, frozen } = of(personId);
      const locked = cents(frozen.reduce((sum, { amount }) => sum + amount, 0));
      return { balance: cents(available + locked), locked, available };
    },
  };
}

export type Wallets = ReturnType<typeof createWallets>;
