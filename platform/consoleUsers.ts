/*
 * Serves the operators' list of accounts, the figures for their dashboard and the batch actions on
 * accounts. At the start it copies people and crowd into one array of its own, and bans and
 * deletions replace that array instead of touching the store. The list and the dashboard read the
 * same array, so a deleted account disappears from both. Wallet amounts are not part of the copy
 * and are looked up per request.
 */
import { bodyOf, done, refuse } from './answers.ts';
import { inPeriod, isFound, pageOf } from './consoleLists.ts';
import type { Feature } from './platform.ts';
import type { Person } from './store.ts';

/** The accounts as operators manage and count them: the platform's people and many who only fill the list. */
export const consoleUsers: Feature = (api, platform) => {
  const { store, crowd, wallets, now } = platform;
  // Invents what a person's record doesn't hold from the id, so it stays the same on every start.
  // Id 11 is banned, and id 1 gets the code KV63Z, which is 7919 in base 36.
  const record = (
    person: Pick<Person, 'id' | 'username' | 'email' | 'emailVerified' | 'role' | 'createdAt'>,
  ) => ({
    ...person,
    isBanned: person.id % 11 === 0,
    invite_code: person.id % 3 === 0 ? '' : `KV${(person.id * 7919).toString(36).toUpperCase()}`,
    inviterEmail: person.id % 4 === 0 ? 'mira@kovalo.test' : undefined,
    isTest: person.id % 9 === 0,
  });
  // People of the store show their real wallet, the others a made-up one: id 12 gives 444 % 400,
  // so 44.00, with 20.00 frozen. Without frozen money the field is undefined and drops out of the
  // JSON.
  const walletOf = (id: number) => {
    const { balance, locked } = store.people.some((person) => person.id === id)
      ? wallets.balanceOf(id)
      : { balance: (id * 37) % 400, locked: id % 6 === 0 ? 20 : 0 };
    return { walletBalance: balance.toFixed(2), frozenBalance: locked ? locked.toFixed(2) : undefined };
  };
  // Names the fields one by one so that nothing else of a person gets into the answers.
  let users = [...store.people, ...crowd].map(({ id, username, email, emailVerified, role, createdAt }) =>
    record({ id, username, email, emailVerified, role, createdAt }),
  );

  api.get('/admin/dashboard/stats', (c) => {
    platform.operator(c);
    // Counts the last 24 hours, not the calendar day.
    const newUsers = users.filter((user) => now() - Date.parse(user.createdAt) < 86_400_000).length;
    return done(c, {
      today: { newUsers, transactionAmount: 412.5 },
      pending: { withdrawals: 4 },
      totals: { users: users.length, transactionAmount: 98_304.2 },
    });
  });

  api.get('/admin/users', (c) => {
    platform.operator(c, 'admin.users.read');
    // All of these are strings, and a missing or empty one doesn't filter. Any status other than
    // "banned" selects the accounts that are not banned.
    const { status, role, emailVerified, excludeTestAccounts } = c.req.query();
    const found = users.filter(
      (user) =>
        inPeriod(c, user.createdAt, now()) &&
        (!status || user.isBanned === (status === 'banned')) &&
        (!role || user.role === role) &&
        (!emailVerified || String(user.emailVerified) === emailVerified) &&
        !(excludeTestAccounts === 'true' && user.isTest) &&
        isFound(c, user.username, user.email),
    );
    const { rows, pagination } = pageOf(c, found);
    // Counted over everything found, not just the page, so the figures stay the same while paging.
    const banned = found.filter((user) => user.isBanned).length;
    return done(c, {
      users: rows.map((user) => ({ ...user, ...walletOf(user.id) })),
      pagination,
      stats: { total: found.length, active: found.length - banned, banned },
    });
  });

  /** One of the three works on many accounts; each leaves its trace in the audit log. */
  const batch = (work: string, change: (ids: number[]) => void, told: string) =>
    api.post(`/admin/users/batch-${work}`, async (c) => {
      const operator = platform.operator(c, 'admin.users.ban');
      // The rest of the body goes into the audit log as details, once per account.
      const { userIds = [], ...details } = await bodyOf<{ userIds: number[] }>(c);
      // Has to come before the change, so an empty choice alters nothing and leaves no trace.
      if (userIds.length === 0) refuse(400, '请选择用户');
      change(userIds);
      for (const id of userIds) platform.audit(operator, `user.${work}`, ['user', id], details);
      return done(c, null, { message: `${told} ${userIds.length} 个用户` });
    });

  // Returns the change that batch will run. It builds new objects, and it overrides the ban that
  // was derived from the id.
  const setBanned = (isBanned: boolean) => (ids: number[]) => {
    users = users.map((user) => (ids.includes(user.id) ? { ...user, isBanned } : user));
  };
  batch('ban', setBanned(true), '已封禁');
  batch('unban', setBanned(false), '已解封');
  batch(
    'delete',
    (ids) => {
      users = users.filter((user) => !ids.includes(user.id));
    },
    '已删除',
  );
};
