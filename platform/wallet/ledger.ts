/*
 * Gives operators lists and totals of what happened in everybody's wallets. Recharges, expenses,
 * hires and commissions each turn wallet movements into rows, and list wraps such a function in an
 * endpoint that checks the permission, filters, pages and sums. The overview runs the same
 * functions over the entries of a period, so its totals follow the same rules as the lists. Only
 * withdrawals come from the payout requests instead. Nothing is stored here; each request computes
 * its figures anew.
 */
import type { Context } from 'hono';
import { inPeriod, isFound, pageOf } from '../admin/lists.ts';
import { done } from '../answers.ts';
import type { Feature } from '../context.ts';
import { hasFee } from './payoutRecords.ts';
import { cents, type Movement, splitPayment, sumOf } from './walletRecords.ts';

/** A movement as the operators' ledger has it: with its person. */
type Entry = Movement & { personId: number };

/** What the lists have in common, and what they can be searched by. */
interface LedgerRow {
  amount: number;
  createdAt: string;
  status?: string;
  userId?: number;
  username?: string;
  email?: string;
}

const total = (rows: { amount: number }[]) => ({
  amount: sumOf(rows.map(({ amount }) => amount)),
  count: rows.length,
});

/** The operators' view of all wallets: each kind of dollar movement as a list, and their totals. */
export const ledger: Feature = (api, platform) => {
  const { store, crowd, wallets, payouts, taskMarket, hireMarket, now } = platform;
  // Includes deleted accounts, because old movements still need a name and balances still count.
  // Head counts use accounts instead.
  const everybody = () => [...store.people, ...crowd];
  const accounts = () => everybody().filter(({ isDeleted }) => !isDeleted);
  // An id that nobody has gives empty texts, so a row can still be built and searched.
  const userOf = (id: unknown) => {
    const { username = '', email = '' } = everybody().find((person) => person.id === id) ?? {};
    return { username, email };
  };
  const isOf = (type: string) => (entry: Entry) => entry.type === type;
  const isBusiness = (type: string) => (entry: Entry) => entry.businessType === type;
  // A movement without metadata gives undefined here, which the callers treat as no such detail.
  const detail = ({ metadata }: Entry, name: string) => (metadata as Record<string, unknown>)?.[name];

  /** Top-ups; some never came to an end and are in no wallet. */
  const recharges = (entries: Entry[]) =>
    entries.filter(isOf('credit_recharge')).flatMap((entry) => {
      // Each top-up gives a completed row, and some give an unfinished one as well, made up from
      // the same movement. The payment method is the description without its prefix: 'Top-up:
      // Alipay' becomes 'Alipay'.
      const { id, personId, amount, description, paymentOrderId, createdAt } = entry;
      const recharge = {
        id: String(id),
        userId: personId,
        ...userOf(personId),
        amount,
        paymentMethod: description.replace(/^Top-up(: | by )/, ''),
        orderId: paymentOrderId,
        status: 'completed',
        createdAt,
      };
      // An odd id makes it failed, an even one pending. Movement 15 leaves 4 when divided by 11,
      // so it adds the failed row '15-1'; movement 26 adds the pending row '26-1'.
      const broken = { ...recharge, id: `${id}-1`, status: id % 2 ? 'failed' : 'pending', orderId: null };
      return id % 11 === 4 ? [recharge, broken] : [recharge];
    });

  // Payments stand in the wallet as negative amounts; the sign is turned so that the list shows
  // what was spent.
  const expenses = (entries: Entry[]) =>
    entries.filter(isOf('task_payment')).map((entry) => ({
      id: entry.id,
      taskId: entry.task,
      taskTitle: entry.description,
      publisherId: entry.personId,
      publisherName: userOf(entry.personId).username,
      workerId: entry.payee,
      workerName: userOf(entry.payee).username,
      amount: -entry.amount,
      createdAt: entry.createdAt,
    }));

  /** A hire stands here once: with the money that is held for it, and then with the payment. */
  const isHeld = (entry: Entry) =>
    isOf('freeze')(entry) &&
    isBusiness('skill_hire')(entry) &&
    wallets.heldFor(entry.personId, 'skill_hire', Number(entry.businessId)) > 0;
  // Undefined when no hire has this id; the row then has no seller and an empty seller name.
  const sellerOf = (hireId: unknown) => hireMarket.hires.find(({ id }) => id === hireId)?.sellerId;

  const hires = (entries: Entry[]) =>
    entries
      .filter((entry) => isOf('skill_payment')(entry) || isHeld(entry))
      .map((entry) => {
        // Takes the payee where the movement names one, and otherwise finds the seller through the
        // hire.
        const sellerId = entry.payee ?? sellerOf(entry.businessId);
        return {
          id: entry.id,
          skillId: detail(entry, 'skillHireId') ?? entry.businessId,
          skillTitle: entry.description,
          buyerId: entry.personId,
          buyerName: userOf(entry.personId).username,
          sellerId,
          sellerName: userOf(sellerId).username,
          amount: -entry.amount,
          status: entry.type === 'freeze' ? 'pending' : 'completed',
          createdAt: entry.createdAt,
        };
      });

  /** The platform's part of what people pay each other. It stands on both sides, and counts where the money left. */
  const commissions = (entries: Entry[]) =>
    entries.flatMap((entry) => {
      // The receiving side is skipped, or a fee that is noted on both sides would count twice.
      if (entry.amount > 0) return [];
      const { id, task, description, createdAt } = entry;
      // Gives a list of one row or none, so that a missing or zero amount adds nothing when it is
      // spread below.
      const book = (businessType: string, businessId: unknown, amount: unknown) =>
        amount ? [{ id, businessType, businessId, amount: Number(amount), description, createdAt }] : [];
      // One movement can give several rows, and they share its id. For a cancelled task the
      // platform earns only the fee part of the penalty, not the whole of it.
      return [
        ...book('task', task, detail(entry, 'platformFee')),
        ...book('skill_hire', detail(entry, 'skillHireId'), detail(entry, 'commission')),
        ...book('task_cancellation', task, splitPayment(Number(detail(entry, 'penalty') ?? 0)).fee),
      ];
    });

  /** One of the lists. Amounts of older records are texts, as in many a ledger that has grown. */
  function list<Row extends LedgerRow>(
    address: string,
    name: string,
    rowsIn: (entries: Entry[]) => Row[],
    more: (found: Row[]) => object = () => ({}),
  ) {
    api.get(`/admin/credits/${address}`, (c) => {
      platform.operator(c, 'admin.credits.read');
      // Rows of a list that has no status, such as the expenses, all drop out once a status is
      // asked for.
      const { status } = c.req.query();
      const found = rowsIn(wallets.movements()).filter((row) => {
        const { userId, username, email } = row;
        return (
          inPeriod(c, row.createdAt, now()) &&
          (!status || row.status === status) &&
          isFound(c, String(userId), username, email)
        );
      });
      // Paging comes after the filter, and the totals below get all found rows, so they don't
      // change from page to page.
      const { rows, pagination } = pageOf(c, found);
      // The fifth row of a page, the tenth and so on carry their amount as text: 12.5 becomes
      // '12.50'. This happens after the rows are chosen, so the totals still add numbers.
      const written = rows.map((row, index) =>
        index % 5 === 4 ? { ...row, amount: row.amount.toFixed(2) } : row,
      );
      return done(c, { [name]: written, pagination, ...more(found) });
    });
  }

  // Only completed top-ups count towards the amount; pending and failed ones are merely counted.
  list('recharges', 'recharges', recharges, (found) => {
    const withStatus = (status: string) => found.filter((row) => row.status === status);
    return {
      stats: {
        totalAmount: total(withStatus('completed')).amount,
        successCount: withStatus('completed').length,
        pendingCount: withStatus('pending').length,
        failedCount: withStatus('failed').length,
      },
    };
  });
  list('task-expenses', 'expenses', expenses);
  // Penalties for cancelled tasks are in the total but have no figure of their own, so fromTasks
  // and fromSkills can add up to less than totalAmount.
  list('commissions', 'commissions', commissions, (found) => {
    const from = (type: string) => total(found.filter((row) => row.businessType === type)).amount;
    const totalAmount = total(found).amount;
    return {
      summary: { totalAmount, count: found.length, fromTasks: from('task'), fromSkills: from('skill_hire') },
    };
  });
  list('skill-hires', 'hires', hires, (found) => ({
    summary: { totalAmount: total(found).amount, count: found.length },
  }));

  // Raw movements, without the period and the search of the other lists. Filtering comes before
  // the limit, so the limit counts matching entries.
  api.get('/admin/credits/transactions', (c) => {
    platform.operator(c, 'admin.credits.read');
    const { business_type: business, limit = 50 } = c.req.query();
    const transactions = wallets
      .movements()
      .filter((entry) => !business || isBusiness(business)(entry))
      .slice(0, Number(limit))
      .map((entry: Entry) => ({
        ...entry,
        // A sale stands in the ledger as what came in.
        amount: business ? Math.abs(entry.amount) : entry.amount,
        userId: entry.personId,
        user: userOf(entry.personId),
        counterparty: entry.payee ? userOf(entry.payee) : null,
        source: 'ledger',
      }));
    return done(c, { transactions });
  });

  api.get('/admin/credits/overview', (c) => {
    platform.operator(c, 'admin.credits.read');
    return done(c, overviewOf(c));
  });

  /** The overview's totals, under the names that the monitoring console has for them. */
  api.get('/admin/credits/stats', (c) => {
    platform.operator(c, 'admin.credits.read');
    // Takes out the three totals that get other names; the rest is passed on as it is.
    const { totalRecharge, totalWithdraw, taskExpense, ...totals } = overviewOf(c);
    const bonuses = (type: string) =>
      total(
        wallets.movements().filter((entry) => isBusiness(type)(entry) && inPeriod(c, entry.createdAt, now())),
      );
    // netFlow comes after the spread and so replaces the overview's. With 500 recharged, 200
    // withdrawn, 100 spent on tasks and 90 earned by them, the overview says 290 and this says
    // 300.
    return done(c, {
      ...totals,
      recharge: totalRecharge,
      withdrawal: totalWithdraw,
      taskPayment: taskExpense,
      registrationBonus: bonuses('registration_bonus'),
      inviteBonus: bonuses('invite_reward'),
      totalAvailable: totals.availableBalance,
      userCount: totals.totalUsers,
      netFlow: cents(totalRecharge.amount - totalWithdraw.amount),
    });
  });

  // The period limits the sums of money and their sources. Balances, the number of users, waiting
  // withdrawals and the figures for today are the same whatever period is asked for.
  function overviewOf(c: Context) {
    const entries = wallets.movements().filter(({ createdAt }) => inPeriod(c, createdAt, now()));
    const requests = payouts.all();
    // Rejected requests are left out, as their money went back to the wallet; pending ones count
    // already.
    const asked = requests.filter(
      (payout) => payout.status !== 'rejected' && inPeriod(c, payout.created_at, now()),
    );
    const totalRecharge = total(recharges(entries).filter(({ status }) => status === 'completed'));
    const totalWithdraw = total(asked.map(({ amount }) => ({ amount: Number(amount) })));
    const taskExpense = total(expenses(entries));
    const skillHire = total(hires(entries));
    // What came into the wallets, by origin. Bonuses for top-ups have the type 'credit' and so
    // fall under other.
    const sources = {
      recharge: totalRecharge.amount,
      taskIncome: total(entries.filter(isOf('task_reward'))).amount,
      skillHire: total(entries.filter(isOf('skill_reward'))).amount,
      other: total(entries.filter((entry) => entry.amount > 0 && entry.type === 'credit')).amount,
    };
    // Without any income the divisor is 1, which makes each share 0 instead of NaN.
    const income = sumOf(Object.values(sources)) || 1;
    // With 300 from recharges and 100 from tasks, rechargePercent is 75 and taskIncomePercent 25.
    // Each share is rounded by itself, so three equal sources give 33 each and 99 together.
    const shares = Object.entries(sources).map(([name, amount]) => [
      `${name}Percent`,
      Math.round((amount / income) * 100),
    ]);
    const balances = everybody().map(({ id }) => wallets.balanceOf(id));
    // Means the last 24 hours, not the calendar day. Takes ISO texts as well as milliseconds.
    const isToday = (time: string | number) => now() - new Date(time).getTime() < 86_400_000;

    // Texts from the payouts are made numbers before they are added. Active users are counted
    // through a Set, so somebody with many movements today counts once.
    return {
      totalRecharge,
      totalWithdraw,
      taskExpense,
      platformCommission: total(commissions(entries)),
      skillHire,
      withdrawalFee: total(asked.filter(hasFee).map(({ fee }) => ({ amount: Number(fee) }))),
      agentSkillSale: total(entries.filter(isBusiness('skill_download'))),
      totalSubsidy: total(
        entries.filter((entry) =>
          ['registration_bonus', 'invite_reward'].some((type) => isBusiness(type)(entry)),
        ),
      ),
      totalBalance: sumOf(balances.map(({ balance }) => balance)),
      availableBalance: sumOf(balances.map(({ available }) => available)),
      netFlow: cents(totalRecharge.amount - totalWithdraw.amount - taskExpense.amount + sources.taskIncome),
      totalUsers: accounts().length,
      pendingWithdrawals: requests.filter(({ status }) => status === 'pending').length,
      todayNewUsers: accounts().filter(({ createdAt }) => isToday(createdAt)).length,
      todayNewTasks: taskMarket.tasks.filter(({ createdAt }) => isToday(createdAt)).length,
      todayCompletedTasks: taskMarket.tasks.filter(
        (task) => task.status === 'completed' && isToday(task.since),
      ).length,
      activeUsers: new Set(
        wallets.movements().flatMap((entry) => (isToday(entry.createdAt) ? [entry.personId] : [])),
      ).size,
      sourceDistribution: { ...sources, ...Object.fromEntries(shares) },
    };
  }
};
