/*
 * Lists payouts for operators in two shapes and lets them approve or reject one. Both lists get
 * their rows from found, which turns each payout into a flat record, filters these and leaves the
 * paging to pageOf. Approving and rejecting under either path runs through one handler, registered
 * four times by decide.
 */
import type { Context } from 'hono';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import { hasFee, type Payout } from '../wallet/payoutRecords.ts';
import { cents } from '../wallet/walletRecords.ts';
import { inPeriod, isFound, pageOf } from './lists.ts';

/** What operators see of the payouts, and decide: two lists that have grown apart, over the same requests. */
export const payoutReview: Feature = (api, platform) => {
  const { store, crowd, payouts, now } = platform;

  function record({ personId, created_at, accountInfo, ...payout }: Payout) {
    // People in the store win over those in crowd. A person found in neither leaves empty names,
    // and the payout is still listed.
    const person = [...store.people, ...crowd].find(({ id }) => id === personId);
    const user = { id: personId, username: person?.username ?? '', email: person?.email ?? '' };
    const amount = Number(payout.amount);
    // For an amount of 100 about 30 counts as earned by tasks. The recharge part below is what
    // remains after subtracting this, not a share worked out by itself.
    const sourceFromTask = cents(amount * 0.3);
    // The order matters: id, the user fields and the times come after the parsed account, so that
    // equal names in it cannot replace them. accountInfo has to be valid JSON, because a parsing
    // error would stop the whole list.
    return {
      ...payout,
      accountInfo,
      ...(JSON.parse(accountInfo) as object | null),
      id: payout.id,
      userId: personId,
      ...{ username: user.username, email: user.email, payerUser: user, user },
      // Nobody knows any more where the oldest dollars came from.
      ...(now() - Date.parse(created_at) < 60 * 86_400_000 && {
        sourceFromRecharge: cents(amount - sourceFromTask),
        sourceFromTask,
        sourceFromSkill: 0,
      }),
      created_at,
      createdAt: created_at,
    };
  }

  function found(c: Context) {
    const { id, status, type } = c.req.query();
    return payouts
      .all()
      .map(record)
      .filter(
        (row) =>
          (!id || String(row.id) === id) &&
          (!status || row.status === status) &&
          (type !== 'fee' || hasFee(row)) &&
          inPeriod(c, row.createdAt, now()) &&
          isFound(c, String(row.userId), row.username, row.email),
      );
  }

  const decide = (list: string, isApproved: boolean) =>
    api.post(`/admin/${list}/:id/${isApproved ? 'approve' : 'reject'}`, async (c) => {
      const permission = `admin.withdrawals.${isApproved ? 'approve' : 'reject'}`;
      const operator = platform.operator(c, permission);
      const payout =
        payouts.all().find(({ id }) => String(id) === c.req.param('id')) ?? refuse(404, '提现申请不存在');
      // The default reads note, which therefore has to come first in the pattern. Only a missing
      // rejectionReason is replaced; an empty one is kept.
      const { note, rejectionReason = note } = await bodyOf<{ note: string; rejectionReason: string }>(c);
      // A false result means that the decision was not taken, and refusing here keeps it out of
      // the log.
      if (!payouts.decide(payout, isApproved, rejectionReason)) refuse(409, '该提现申请已处理');
      const action = isApproved ? 'withdrawal.approve' : 'withdrawal.reject';
      platform.logAndTell(operator, action, ['withdrawal', payout.id], { reason: rejectionReason });
      return done(c, null, { message: isApproved ? '提现申请已通过' : '提现申请已拒绝' });
    });

  api.get('/admin/credits/withdrawals', (c) => {
    platform.operator(c, 'admin.withdrawals.read');
    const { rows, pagination } = pageOf(c, found(c));
    return done(c, { withdrawals: rows, pagination });
  });
  decide('credits/withdrawals', true);
  decide('credits/withdrawals', false);

  api.get('/admin/withdrawals', (c) => {
    platform.operator(c, 'admin.withdrawals.read');
    const { rows, pagination } = pageOf(c, found(c));
    return done(c, {
      withdrawals: rows.map(({ user, ...withdrawal }) => ({ withdrawal, user })),
      pagination,
    });
  });
  decide('withdrawals', true);
  decide('withdrawals', false);
};
