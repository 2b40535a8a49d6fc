/*
 * Serves payout accounts and withdrawals, and keeps both in memory, in maps keyed by person. A
 * withdrawal passes its checks, is put at the head of the person's requests and takes its amount
 * from the wallet at once. A timer then settles it: the same request and wallet records are
 * changed in place, the person is notified, and a rejection moves the money back. Accounts can be
 * saved only with an approved identity.
 */
import { bodyOf, done, refuse } from './answers.ts';
import { later } from './later.ts';
import type { Feature } from './platform.ts';
import { cents } from './wallet.ts';

/**
 * Milliseconds between a request and its decision; until then it stays pending.
 */
const reviewMs = 30_000;
const feeRates = [0.01, 0.009, 0.008, 0.007, 0.006, 0.005, 0.005];

interface Account {
  id: number;
  accountType: string;
  accountName: string;
  accountNumber: string;
  bankName: string | null;
  isDefault: 0 | 1;
}

interface Withdrawal {
  id: number;
  orderNumber: string;
  amount: string;
  fee: string;
  feeRate: number;
  status: string;
  rejectionReason: string;
  accountType: string;
  accountInfo: string;
  created_at: string;
}

/** Payout accounts and the requests to pay out to them. */
export const withdrawals: Feature = (api, { me, now, wallets, identities, notifications }) => {
  let lastId = 300;
  const nextId = () => {
    lastId += 1;
    return lastId;
  };

  const bank: Account = {
    id: 41,
    accountType: 'ach',
    accountName: 'Mira Holt',
    accountNumber: '000123456789',
    bankName: '021000021 Harbor Savings',
    isDefault: 0,
  };
  const paypal: Account = {
    id: 42,
    accountType: 'paypal',
    accountName: 'Mira Holt',
    accountNumber: 'mira@kovalo.test',
    bankName: null,
    isDefault: 1,
  };
  const accounts = new Map([[1, [bank, paypal]]]);
  const accountsOf = (personId: number) => accounts.get(personId) ?? [];

  // Builds a pending request without storing it or touching the wallet. For 120 at 0.008 the
  // amount is "120.00" and the fee "0.96", both as text. The account is written out as JSON, so
  // later edits to it don't reach requests already made. With daysAgo, the creation time moves
  // back by whole days of 86,400,000 ms.
  const withdrawal = (amount: number, feeRate: number, account: Account, daysAgo = 0): Withdrawal => {
    const id = nextId();
    return {
      id,
      orderNumber: `WD-0${id}`,
      amount: amount.toFixed(2),
      fee: cents(amount * feeRate).toFixed(2),
      feeRate,
      status: 'pending',
      rejectionReason: '',
      accountType: account.accountType,
      accountInfo: JSON.stringify(account),
      created_at: new Date(now() - daysAgo * 86_400_000).toISOString(),
    };
  };
  // Built oldest first, so ids rise with time from 301 to 303, then reversed, because the list is
  // served newest first. The spread lets an entry replace the order number and the pending status.
  const requests = new Map([
    [
      1,
      [
        { ...withdrawal(100, 0.009, paypal, 215), orderNumber: 'WD-0207', status: 'paid' },
        {
          ...withdrawal(200, 0.009, bank, 74),
          status: 'rejected',
          rejectionReason: 'The name of the account holder does not match your identity document.',
        },
        { ...withdrawal(120, 0.008, bank, 27), status: 'approved' },
      ].reverse(),
    ],
  ]);

  api.get('/wallet/accounts', (c) => done(c, accountsOf(me(c).id)));

  /** Keeps an account as its person typed it. */
  const save = (personId: number, id: number, typed: Partial<Account>) => {
    // The identity is checked on every save, for edits as well as new accounts.
    const identity = identities.statusOf(personId);
    if (identity?.status !== 'approved') refuse(403, 'complete');
    const { accountType = '', accountName = '', accountNumber = '', bankName = null } = typed;
    if (!accountName.trim() || !accountNumber.trim()) refuse(400, 'The account is incomplete.');
    const isDefault = typed.isDefault === 1 ? 1 : 0;
    const account = { id, accountType, accountName, accountNumber, bankName, isDefault } as const;
    // When the saved account is the default, the others lose the mark here, before it is put in,
    // so two defaults can't remain. Copies are changed, not the stored objects.
    const others = accountsOf(personId).map((one) => (isDefault ? { ...one, isDefault: 0 as const } : one));
    const isKnown = others.some((one) => one.id === id);
    // A known id is replaced in its place, which keeps the order of the list; a new one goes to
    // the end.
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
    // Looks only among the person's own accounts, so another person's id gives a 404 as well.
    // Without this check, save would add an account under the id from the address.
    if (!accountsOf(person.id).some((one) => one.id === id)) refuse(404, 'This account does not exist.');
    return done(c, save(person.id, id, await bodyOf<Account>(c)));
  });

  api.get('/wallet/withdrawals', (c) =>
    done(c, { withdrawals: (requests.get(me(c).id) ?? []).slice(0, Number(c.req.query('limit') ?? 50)) }),
  );

  api.post('/wallet/withdraw', async (c) => {
    const { id, levelId } = me(c);
    const { amount = 0, accountId } = await bodyOf<{ amount: number; accountId: number }>(c);
    const account =
      accountsOf(id).find((one) => one.id === accountId) ?? refuse(404, 'This account does not exist.');
    // The negation also refuses NaN, which amount < 100 would let through.
    if (!(amount >= 100)) refuse(400, 'The minimum withdrawal is 100 USD.');
    // From this check to the wallet movement below nothing is awaited, so no other request can run
    // in between and spend the same balance.
    if (amount > wallets.of(id).available) refuse(400, 'The wallet holds too little.');

    const request = withdrawal(amount, feeRates[levelId - 1] ?? 0.01, account);
    requests.set(id, [request, ...(requests.get(id) ?? [])]);
    const { orderNumber } = request;
    // The whole amount leaves the wallet, fee included. The returned record is kept because decide
    // changes its status later.
    const payout = wallets.move(id, -amount, {
      type: 'credit_withdrawal',
      description: `Withdrawal to ${account.bankName || account.accountNumber}`,
      status: 'pending',
      metadata: { orderNumber },
    });

    /** Accounts whose number ends in 0000 don't exist. */
    const decide = () => {
      const isPaid = !account.accountNumber.endsWith('0000');
      // Changes the object that stands in requests, so the next listing shows the decision without
      // another write to the map.
      request.status = isPaid ? 'approved' : 'rejected';
      payout.status = isPaid ? 'completed' : 'cancelled';
      const sum = `US$${amount.toFixed(2)}`;
      notifications.tell(id, {
        type: 'system',
        title: isPaid
          ? ['Your withdrawal was approved', '提现已通过']
          : ['Your withdrawal was rejected', '提现被拒'],
        message: isPaid
          ? [`${sum} are on their way to your account.`, `${sum} 正在汇往你的账户。`]
          : [`${sum} are back in your wallet.`, `${sum} 已退回你的钱包。`],
        actionUrl: '/withdraw',
      });
      if (isPaid) return;
      request.rejectionReason = 'The bank does not know this account.';
      // Gives back the full amount, with the fee, as a movement of its own that names the order.
      wallets.move(id, amount, {
        type: 'income',
        businessType: 'withdrawal',
        description: `Withdrawal ${orderNumber} was rejected`,
      });
    };
    later(reviewMs, decide);

    const { fee, feeRate } = request;
    // The fee is text in the request, hence Number: 200 at 0.009 gives "1.80", and 198.20 is what
    // arrives.
    return done(c, { orderNumber, amount, fee, feeRate, actualAmount: cents(amount - Number(fee)) });
  });
};
