/*
 * Keeps the requests for withdrawals in memory, each tied to a wallet movement by its order
 * number. createPayouts first fills the list with samples and with what the crowd's movements
 * tell, then returns the calls that work on it. A request takes the money at once and leaves its
 * movement pending; the decision closes both and pays the money back if it is a rejection. The
 * crowd's movements are read just once, so they have to be in the wallets before createPayouts
 * runs.
 */
import type { createNotifications } from '../messages/notificationRecords.ts';
import type { Person } from '../store.ts';
import { cents, type Wallets } from './walletRecords.ts';

/** Where dollars are paid out to. */
export interface PayoutAccount {
  id?: number;
  accountType: string;
  accountName: string;
  accountNumber: string;
  bankName: string | null;
}

/** Somebody's request to get dollars out of the wallet. */
export interface Payout {
  id: number;
  personId: number;
  orderNumber: string;
  /**
   * Amount and fee are texts with two decimals; make them numbers before calculating.
   */
  amount: string;
  fee: string;
  feeRate: number;
  status: string;
  rejectionReason: string;
  accountType: string;
  /** The account as it was then, in JSON. */
  accountInfo: string;
  /**
   * An ISO time in UTC, so comparing the texts also puts them in order of time.
   */
  created_at: string;
  processedAt?: string;
}

/** The platform takes its fee once the money goes out. */
export const hasFee = ({ status }: Pick<Payout, 'status'>) => !['pending', 'rejected'].includes(status);

interface PayoutContext {
  crowd: Person[];
  wallets: Wallets;
  notifications: ReturnType<typeof createNotifications>;
  now: () => number;
}

const mirasBank = {
  id: 41,
  accountType: 'ach',
  accountName: 'Mira Holt',
  accountNumber: '000123456789',
  bankName: '021000021 Harbor Savings',
};
const mirasPaypal = {
  id: 42,
  accountType: 'paypal',
  accountName: 'Mira Holt',
  accountNumber: 'mira@kovalo.test',
  bankName: null,
};
export const mirasAccounts = [mirasBank, mirasPaypal];

/** The requests of all people. Operators decide on them, and the decision reaches the wallet that waits for it. */
export function createPayouts({ crowd, wallets, notifications, now }: PayoutContext) {
  let lastId = 300;
  const list: Payout[] = [];

  // Only writes the request down; the wallet is the caller's business. The fields in more come
  // last and replace the defaults, such as the status or the order number.
  function add(
    personId: number,
    amount: number,
    feeRate: number,
    account: PayoutAccount,
    more: Partial<Payout> = {},
  ) {
    lastId += 1;
    // A request for 120 at a rate of 0.008 has the fee '0.96'. The first id is 301, with the order
    // number WD-0301.
    const payout: Payout = {
      id: lastId,
      personId,
      orderNumber: `WD-0${lastId}`,
      amount: amount.toFixed(2),
      fee: cents(amount * feeRate).toFixed(2),
      feeRate,
      status: 'pending',
      rejectionReason: '',
      accountType: account.accountType,
      accountInfo: JSON.stringify(account),
      created_at: new Date(now()).toISOString(),
      ...more,
    };
    list.unshift(payout);
    return payout;
  }

  // The request and its decision get the same time.
  const decided = (daysAgo: number, status: string) => {
    const time = new Date(now() - daysAgo * 86_400_000).toISOString();
    return { status, created_at: time, processedAt: time };
  };
  // These samples are in the list only and move no money.
  add(1, 100, 0.009, mirasPaypal, { ...decided(215, 'paid'), orderNumber: 'WD-0207' });
  add(1, 200, 0.009, mirasBank, {
    ...decided(74, 'rejected'),
    rejectionReason: 'The name of the account holder does not match your identity document.',
  });
  add(1, 120, 0.008, mirasBank, decided(27, 'approved'));

  /** What the crowd's wallets say of withdrawals: the latest ones still wait. */
  for (const { id, username, email } of crowd)
    for (const movement of wallets.of(id).movements.filter(({ type }) => type === 'credit_withdrawal')) {
      // The length before adding picks the kind of account and the status in turn. After the three
      // samples it starts at 3, which gives 'card' and, for an old withdrawal, 'approved'.
      const position = list.length;
      const accountType = ['venmo', 'paypal', 'ach', 'card'][position % 4] ?? '';
      const bankName = accountType === 'ach' ? 'Harbor Savings' : null;
      // Younger than 24 hours. The movement is set to pending as well, so that wallet and request
      // agree.
      const waits = now() - Date.parse(movement.createdAt) < 86_400_000;
      if (waits) movement.status = 'pending';
      // Taken from the movement, because decide looks the movement up by this number.
      const { orderNumber } = movement.metadata as { orderNumber: string };
      const payout = add(
        id,
        -movement.amount,
        0.01,
        { accountType, accountName: username, accountNumber: email, bankName },
        { orderNumber, created_at: movement.createdAt },
      );
      if (!waits) {
        payout.status = ['approved', 'paid', 'completed'][position % 3] ?? '';
        payout.processedAt = movement.createdAt;
      }
      // An old one was kept in another way.
      if (position === 8) payout.accountInfo = 'null';
    }

  return {
    /** The newest comes first. */
    all: () => [...list].sort((one, other) => other.created_at.localeCompare(one.created_at)),
    // Stays in the order of the list, the last added first, and isn't sorted by time.
    of: (personId: number) => list.filter((payout) => payout.personId === personId),

    /** Takes the amount out of the wallet; it comes back with a rejection. */
    request(personId: number, amount: number, feeRate: number, account: PayoutAccount) {
      // The request comes first, because the movement needs its order number. The wallet loses the
      // full amount; the fee is only noted on the request.
      const payout = add(personId, amount, feeRate, account);
      wallets.move(personId, -amount, {
        type: 'credit_withdrawal',
        description: `Withdrawal to ${account.bankName || account.accountNumber}`,
        status: 'pending',
        metadata: { orderNumber: payout.orderNumber },
      });
      return payout;
    },

    /** Nothing is decided twice. */
    decide(payout: Payout, isApproved: boolean, reason = '') {
      // Keeps a second rejection from paying the money back again. False tells the caller that
      // nothing was changed.
      if (payout.status !== 'pending') return false;
      payout.status = isApproved ? 'approved' : 'rejected';
      payout.rejectionReason = reason;
      payout.processedAt = new Date(now()).toISOString();
      const { personId, orderNumber } = payout;
      // Finds the movement that request made. If there is none, the request is still decided and
      // only the wallet's history stays as it was.
      const movement = wallets
        .of(personId)
        .movements.find(
          ({ metadata }) => (metadata as { orderNumber?: string })?.orderNumber === orderNumber,
        );
      if (movement) movement.status = isApproved ? 'completed' : 'cancelled';
      const sum = `US$${payout.amount}`;
      notifications.tell(personId, {
        type: 'system',
        title: isApproved
          ? ['Your withdrawal was approved', '提现已通过']
          : ['Your withdrawal was rejected', '提现被拒'],
        message: isApproved
          ? [`${sum} are on their way to your account.`, `${sum} 正在汇往你的账户。`]
          : [`${sum} are back in your wallet.`, `${sum} 已退回你的钱包。`],
        actionUrl: '/withdraw',
      });
      // The refund is a movement of its own: a rejected 50 shows as -50, cancelled, and +50. It
      // carries no order number in its metadata, so the search above can't take it for the
      // withdrawal.
      if (!isApproved)
        wallets.move(personId, Number(payout.amount), {
          type: 'income',
          businessType: 'withdrawal',
          description: `Withdrawal ${orderNumber} was rejected`,
        });
      return true;
    },
  };
}
