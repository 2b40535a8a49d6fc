/*
 * Offers the wallet's records in the shape of an older page: a balance with totals, a history, and
 * three ways to move money. Nothing is kept here; the routes read and write the same `wallets`.
 * Outgoing sums pass through `checked` and then `take`, so an amount is known to be positive
 * before it is compared and its sign turned.
 */
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import { cents, type Movement } from './walletRecords.ts';

interface MoveBody {
  amount: number;
  paymentMethod: string;
  account: string;
  recipient: string;
  message: string;
}

/** Kinds of the wallet that this older history calls by another name. */
const names: Record<string, string> = {
  credit_recharge: 'recharge',
  credit_withdrawal: 'withdraw',
  transfer: 'transfer_out',
};

const known = ['refund', 'freeze', 'unfreeze', 'penalty', 'platform_fee', 'task_reward', 'skill_reward'];

/**
 * The renamed kinds come first, then those that keep their name, and the sign decides the rest: a
 * `task_payment` of -20 becomes `expense`, a `credit` of 100 `income`.
 */
const typeOf = ({ type, amount }: Movement) =>
  names[type] ?? (known.includes(type) ? type : amount > 0 ? 'income' : 'expense');

/** The wallet as the older balance page sees it. Whoever recharges or withdraws here is believed at once. */
export const credits: Feature = (api, { me, now, store, wallets }) => {
  api.get('/credits/balance', (c) => {
    const { id } = me(c);
    const { movements } = wallets.of(id);
    const { available, locked, balance } = wallets.balanceOf(id);
    // Cutting the time to `2026-05` and parsing it again gives midnight UTC on the first of May.
    // The comparison below is between strings, which works because ISO times of one form sort by
    // time.
    const monthStart = new Date(new Date(now()).toISOString().slice(0, 7)).toISOString();
    const thisMonth = movements.filter(({ createdAt }) => createdAt >= monthStart);
    const sumOf = (rows: Movement[], isCounted: (movement: Movement) => boolean) =>
      cents(rows.filter(isCounted).reduce((sum, { amount }) => sum + Math.abs(amount), 0));
    // Frozen money is still in the wallet, so it is not usage. Withdrawals and transfers to others
    // do count.
    const isUsage = (movement: Movement) => movement.amount < 0 && movement.type !== 'freeze';
    const isRecharge = (movement: Movement) => movement.type === 'credit_recharge';
    return done(c, {
      available,
      availableCredits: available,
      frozenCredits: locked,
      totalCredits: balance,
      monthlyUsage: sumOf(thisMonth, isUsage),
      monthlyRecharge: sumOf(thisMonth, isRecharge),
      totalUsage: sumOf(movements, isUsage),
      totalRecharge: sumOf(movements, isRecharge),
    });
  });

  api.get('/credits/history', (c) =>
    done(
      c,
      wallets.of(me(c).id).movements.map((movement) => ({
        ...movement,
        type: typeOf(movement),
        amount: Math.abs(movement.amount),
      })),
    ),
  );

  // Accepts numbers in text too, such as "25". Zero, negative and unreadable amounts fail the
  // comparison; a negative one would otherwise turn a withdrawal into a top-up.
  const checked = (amount: unknown) =>
    Number(amount) > 0 ? Number(amount) : refuse(400, 'The amount is not valid.');

  // Measured against what is available, not the whole balance, so locked money cannot be spent.
  // Taking exactly all of it is allowed. The move relies on `refuse` not returning.
  function take(personId: number, amount: number, details: Parameters<typeof wallets.move>[2]) {
    if (amount > wallets.of(personId).available) refuse(400, 'The wallet holds too little.');
    wallets.move(personId, -amount, details);
  }

  api.post('/credits/recharge', async (c) => {
    const { amount, paymentMethod } = await bodyOf<MoveBody>(c);
    const description = `Top-up: ${paymentMethod}`;
    wallets.move(me(c).id, checked(amount), { type: 'credit_recharge', description });
    return done(c);
  });

  api.post('/credits/withdraw', async (c) => {
    const { amount, paymentMethod, account } = await bodyOf<MoveBody>(c);
    const description = `Withdrawal to ${account} (${paymentMethod})`;
    take(me(c).id, checked(amount), { type: 'credit_withdrawal', description });
    return done(c);
  });

  api.post('/credits/transfer', async (c) => {
    const { id, username } = me(c);
    const { amount, recipient, message } = await bodyOf<MoveBody>(c);
    const other =
      store.people.find((person) => [person.username, person.email].includes(recipient ?? '')) ??
      refuse(404, 'This user does not exist.');
    if (other.id === id) refuse(400, 'You cannot send dollars to yourself.');
    const dollars = checked(amount);
    // The sender pays first: if the wallet holds too little, the request ends here and the
    // recipient gets nothing.
    take(id, dollars, {
      type: 'transfer',
      description: message || `To ${other.username}`,
      payer: id,
      payee: other.id,
    });
    // Booked as `income`, since `transfer` would appear in the recipient's history as
    // `transfer_out`.
    wallets.move(other.id, dollars, {
      type: 'income',
      businessType: 'transfer',
      description: message || `From ${username}`,
      counterpartyId: id,
      counterpartyName: username,
    });
    return done(c);
  });
};
