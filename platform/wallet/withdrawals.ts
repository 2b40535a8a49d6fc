/*
 * Registers the wallet routes for payout accounts and withdrawals on the api it is given. Accounts
 * live in a map in this closure, keyed by person, while withdrawal requests are kept by payouts
 * and balances by wallets. Saving an account needs an approved identity. A withdrawal names a
 * saved account by its id, becomes a request through payouts, and is decided later by a timer,
 * after the response has been prepared.
 */
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import { later } from '../later.ts';
import { mirasAccounts, type PayoutAccount } from './payoutRecords.ts';
import { cents } from './walletRecords.ts';

const reviewMs = 5 * 60_000;
/**
 * Indexed by levelId - 1: level 1 pays 1 %, level 3 pays 0.8 %. A level outside the list falls
 * back to 1 % where the rate is read.
 */
const feeRates = [0.01, 0.009, 0.008, 0.007, 0.006, 0.005, 0.005];

interface Account extends PayoutAccount {
  id: number;
  isDefault: 0 | 1;
}

/** Payout accounts and the requests to pay out to them. */
export const withdrawals: Feature = (api, { me, payouts, wallets, identities }) => {
  let lastId = 400;
  const nextId = () => {
    lastId += 1;
    return lastId;
  };

  const accounts = new Map<number, Account[]>([
    [1, mirasAccounts.map((account, index) => ({ ...account, isDefault: index === 1 ? 1 : 0 }))],
  ]);
  const accountsOf = (personId: number) => accounts.get(personId) ?? [];

  api.get('/wallet/accounts', (c) => done(c, accountsOf(me(c).id)));

  /** Keeps an account as its person typed it. */
  const save = (personId: number, id: number, typed: Partial<Account>) => {
    const identity = identities.statusOf(personId);
    if (identity?.status !== 'approved') refuse(403, 'complete');
    const { accountType = '', accountName = '', accountNumber = '', bankName = null } = typed;
    if (!accountName.trim() || !accountNumber.trim()) refuse(400, 'The account is incomplete.');
    const isDefault = typed.isDefault === 1 ? 1 : 0;
    const account = { id, accountType, accountName, accountNumber, bankName, isDefault } as const;
    // A new default takes the mark from the other accounts, so saving one with isDefault 1 leaves
    // it the only default. Saving with 0 leaves their marks as they are.
    const others = accountsOf(personId).map((one) => (isDefault ? { ...one, isDefault: 0 as const } : one));
    const isKnown = others.some((one) => one.id === id);
    accounts.set(
      personId,
      isKnown ? others.map((one) => (one.id === id ? account : one)) : [...others, account],
    );
    return account;
  };

  api.post('/wallet/accounts', async (c) => done(c, save(me(c).id, nextId(), await bodyOf<Account>(c))));

  api.put('/wallet/accounts/:id', async (c) => {
    const person = me(c);
    const id = Number(c.req.param('id'));
    if (!accountsOf(person.id).some((one) => one.id === id)) refuse(404, 'This account does not exist.');
    return done(c, save(person.id, id, await bodyOf<Account>(c)));
  });

  api.get('/wallet/withdrawals', (c) =>
    done(c, { withdrawals: payouts.of(me(c).id).slice(0, Number(c.req.query('limit') ?? 50)) }),
  );

  api.post('/wallet/withdraw', async (c) => {
    const { id, levelId } = me(c);
    const { amount = 0, accountId } = await bodyOf<{ amount: number; accountId: number }>(c);
    const account =
      accountsOf(id).find((one) => one.id === accountId) ?? refuse(404, 'This account does not exist.');
    // Written as a negation so that NaN, for which every comparison is false, is refused too.
    if (!(amount >= 100)) refuse(400, 'The minimum withdrawal is 100 USD.');
    if (amount > wallets.of(id).available) refuse(400, 'The wallet holds too little.');

    const request = payouts.request(id, amount, feeRates[levelId - 1] ?? 0.01, account);
    // Without an operator it goes on by itself. Accounts whose number ends in 0000 don't exist.
    const isKnown = !account.accountNumber.endsWith('0000');
    // The decision works on the request and account captured here, so a later edit of the account
    // number doesn't change the outcome.
    later(reviewMs, () =>
      payouts.decide(request, isKnown, isKnown ? '' : 'The bank does not know this account.'),
    );

    const { orderNumber, fee, feeRate } = request;
    // The fee comes out of the amount: 200 at 0.009 costs 1.80, and 198.20 arrives.
    return done(c, { orderNumber, amount, fee, feeRate, actualAmount: cents(amount - Number(fee)) });
  });
};
