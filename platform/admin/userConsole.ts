/*
 * Registers the operator routes for the dashboard counts, the user list, batch bans, lifts and
 * deletions, and the details and movements of one user. Each route asks platform.operator first.
 * The answers are built afresh from the people in the store joined with the crowd, so a batch
 * change shows in the next read. Rows come from users(), which leaves deleted accounts out, and
 * walletOf adds the balances where a route shows them.
 */
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import { hasInviteCode, inviteCodeOf } from '../wallet/referralRecords.ts';
import { sumOf } from '../wallet/walletRecords.ts';
import { inPeriod, isFound, pageOf } from './lists.ts';
import { movementsOf } from './userCreditRecords.ts';

/** The accounts as operators manage and count them: the platform's people and many who only fill the list. */
export const userConsole: Feature = (api, platform) => {
  const { store, crowd, wallets, payouts, referrals, suspensions, now } = platform;
  // The spread makes a new array, so sorting leaves store.people and crowd in their own order. The
  // entries are still the shared person objects, and the delete batch relies on that.
  const everybody = () => [...store.people, ...crowd].sort((one, other) => one.id - other.id);
  // Runs once, while the routes are registered: crowd members whose id divides by 11, such as 121,
  // start out suspended.
  for (const { id } of crowd) if (id % 11 === 0) suspensions.begin(id, '垃圾信息');
  const walletOf = (id: number) => {
    const { available, locked } = wallets.balanceOf(id);
    // Amounts become text with two decimals, so 12.5 reads "12.50". When nothing is locked the
    // field is undefined, not "0.00".
    return { walletBalance: available.toFixed(2), frozenBalance: locked ? locked.toFixed(2) : undefined };
  };
  const users = () =>
    everybody()
      .filter(({ isDeleted }) => !isDeleted)
      .map((person) => {
        const { id, username, email, emailVerified, role, createdAt } = person;
        // The inviter is looked up among everybody, deleted accounts included, so the email stays
        // on the row after the inviter is deleted.
        const inviterId = referrals.inviterOf(id);
        return {
          id,
          username,
          email,
          emailVerified,
          role,
          createdAt,
          isBanned: !!suspensions.of(id),
          banReason: suspensions.of(id)?.reason,
          invite_code: hasInviteCode(person) ? inviteCodeOf(person) : '',
          inviterEmail: everybody().find((one) => one.id === inviterId)?.email,
          isTest: id % 9 === 0,
        };
      });

  api.get('/admin/dashboard/stats', (c) => {
    platform.operator(c);
    // Today means the last 24 hours, not the calendar day: at 09:00, a sign-up from 10:00 the day
    // before is 23 hours old and still counts.
    const isToday = ({ createdAt }: { createdAt: string }) => now() - Date.parse(createdAt) < 86_400_000;
    const movements = wallets.movements();
    const turnover = (rows: typeof movements) => sumOf(rows.map(({ amount }) => amount));
    return done(c, {
      today: {
        newUsers: users().filter(isToday).length,
        transactionAmount: turnover(movements.filter(isToday)),
      },
      pending: { withdrawals: payouts.all().filter(({ status }) => status === 'pending').length },
      totals: { users: users().length, transactionAmount: turnover(movements) },
    });
  });

  api.get('/admin/users', (c) => {
    platform.operator(c, 'admin.users.read');
    const { status, role, emailVerified, excludeTestAccounts } = c.req.query();
    // A filter that is absent or empty lets every user through. With status, 'banned' picks the
    // banned and any other value picks the rest. emailVerified is compared as text, because query
    // values are strings.
    const found = users().filter(
      (user) =>
        inPeriod(c, user.createdAt, now()) &&
        (!status || user.isBanned === (status === 'banned')) &&
        (!role || user.role === role) &&
        (!emailVerified || String(user.emailVerified) === emailVerified) &&
        !(excludeTestAccounts === 'true' && user.isTest) &&
        isFound(c, user.username, user.email),
    );
    const { rows, pagination } = pageOf(c, found);
    // Counted over all matches, not over the page: 45 matches with 5 banned give 40 active,
    // whatever the page size.
    const banned = found.filter((user) => user.isBanned).length;
    return done(c, {
      users: rows.map((user) => ({ ...user, ...walletOf(user.id) })),
      pagination,
      stats: { total: found.length, active: found.length - banned, banned },
    });
  });

  /** One of the three works on many accounts; each leaves its trace in the audit log. */
  const batch = (
    work: string,
    change: (id: number, details: { reason?: string; duration?: string }) => void,
    told: string,
  ) =>
    api.post(`/admin/users/batch-${work}`, async (c) => {
      const operator = platform.operator(c, 'admin.users.ban');
      // What remains beside userIds goes to both the change and the log entry. A missing list
      // becomes an empty one and is refused below.
      const { userIds = [], ...details } = await bodyOf<{
        userIds: number[];
        reason: string;
        duration: string;
      }>(c);
      if (userIds.length === 0) refuse(400, '请选择用户');
      for (const id of userIds) {
        change(id, details);
        platform.logAndTell(operator, `user.${work}`, ['user', id], details);
      }
      return done(c, null, { message: `${told} ${userIds.length} 个用户` });
    });

  batch('ban', (id, { reason, duration }) => suspensions.begin(id, reason, duration), '已封禁');
  // Handed over without its object, so suspensions.end must work without `this`.
  batch('unban', suspensions.end, '已解封');
  batch(
    'delete',
    (id) => {
      // Deleting only sets a flag on the shared person object; users() then skips it. An id that
      // nobody has changes nothing.
      for (const person of everybody()) if (person.id === id) person.isDeleted = true;
    },
    '已删除',
  );

  // Searches users(), so a deleted account answers 404 just like an unknown one.
  const userOf = (id: string) => users().find((user) => String(user.id) === id) ?? refuse(404, '用户不存在');

  api.get('/admin/users/:id{[0-9]+}', (c) => {
    platform.operator(c, 'admin.users.read');
    const user = userOf(c.req.param('id'));
    // Only people in the store are searched for a phone. For a crowd member the empty object
    // stands in and phone is undefined.
    const { phone } = (store.people.find(({ id }) => id === user.id) ?? {}) as { phone?: string };
    const { balance, locked } = wallets.balanceOf(user.id);
    // 'income' is the name that movementsOf gives to task and skill rewards and skill earnings, so
    // the filter has to follow that renaming. Amounts of 20 and 5.5 make a total of "25.50".
    const earned = movementsOf(wallets, user.id).filter(({ type }) => type === 'income');
    return done(c, {
      user: {
        ...user,
        ...walletOf(user.id),
        phone,
        status: user.isBanned ? 'banned' : 'active',
        totalEarnings: earned.reduce((sum, { amount }) => sum + amount, 0).toFixed(2),
      },
      wallet: { balance, frozenAmount: locked, frozenRecords: platform.freezes.of(user.id) },
    });
  });

  api.get('/admin/users/:id{[0-9]+}/transactions', (c) => {
    platform.operator(c, 'admin.users.read');
    const { id } = userOf(c.req.param('id'));
    const { type: asked, limit = 50 } = c.req.query();
    // The asked type is compared with the renamed kinds: 'withdraw' finds what the wallet calls
    // credit_withdrawal.
    const transactions = movementsOf(wallets, id).filter(({ type }) => !asked || type === asked);
    return done(c, { transactions: transactions.slice(0, Number(limit)) });
  });
};
