/*
 * Answers for the caller's own wallet: its balance, the money held, the history and the totals;
 * one further route turns ids into usernames. The routes read `wallets` and move no money. The
 * history is filtered as a whole before `pageOf` cuts the page.
 */
import { isFound, pageOf } from '../admin/lists.ts';
import { done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import { cents } from './walletRecords.ts';

/** The own wallet, its history, and the names of the people in it. */
export const wallet: Feature = (api, { me, store, wallets }) => {
  api.get('/wallet/balance', (c) => done(c, wallets.balanceOf(me(c).id)));

  api.get('/wallet/frozen', (c) => done(c, { byTask: wallets.of(me(c).id).frozen }));

  api.get('/transactions', (c) => {
    const { type, startDate = '', endDate = '' } = c.req.query();
    // Both ends or neither may be given. They are compared as text with `createdAt`, which works
    // because ISO times sort that way.
    if (!startDate !== !endDate) refuse(400, 'A period has two ends.');
    const found = wallets.of(me(c).id).movements.filter(
      (movement) =>
        (!type || movement.type === type) &&
        (!endDate || (movement.createdAt >= startDate && movement.createdAt <= endDate)) &&
        isFound(
          c,
          movement.description,
          JSON.stringify(movement.metadata),
          // Each kind of movement has its own, which the history shows.
          ...[movement.reference, movement.paymentOrderId, movement.task, movement.businessId].map((id) =>
            String(id ?? ''),
          ),
        ),
    );
    const { rows, pagination } = pageOf(c, found);
    return done(c, { transactions: rows, pagination: { ...pagination, pages: pagination.totalPages } });
  });

  api.get('/transactions/stats', (c) => {
    const amounts = wallets.of(me(c).id).movements.map(({ amount }) => amount);
    // The sign picks the direction and the other one counts as 0: 500, -60 and 45 give 545 for 1,
    // and 60 for -1.
    const sum = (sign: 1 | -1) =>
      cents(amounts.reduce((total, amount) => total + Math.max(0, sign * amount), 0));
    return done(c, { totalIncome: sum(1), totalExpense: sum(-1) });
  });

  api.get('/admin/users/batch', (c) => {
    me(c);
    // Ids are compared as text. Without the parameter the list holds one empty string, which
    // matches nobody; unknown ids are missing from the answer.
    const ids = (c.req.query('ids') ?? '').split(',');
    const known = store.people.filter(({ id }) => ids.includes(String(id)));
    return done(c, Object.fromEntries(known.map(({ id, username }) => [id, username])));
  });
};
