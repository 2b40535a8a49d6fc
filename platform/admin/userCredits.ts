/*
 * Registers the routes by which operators read a person's ledger, correct the balance, and freeze
 * or unfreeze a part of it. The changing routes check the operator, then the account, then what
 * the body asks for. They log only after the wallet has changed, so a refused request leaves no
 * entry.
 */
import type { Context } from 'hono';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import { cents } from '../wallet/walletRecords.ts';
import { pageOf } from './lists.ts';
import { movementsOf } from './userCreditRecords.ts';

/** Operators correct a person's balance and hold a part of it. */
export const userCredits: Feature = (api, platform) => {
  const { store, crowd, wallets, freezes } = platform;

  // Looks through the raw lists without regard to isDeleted, so the wallet of a deleted account
  // can still be read and corrected.
  function ownerOf(c: Context) {
    const id = Number(c.req.param('id'));
    return [...store.people, ...crowd].some((person) => person.id === id) ? id : refuse(404, '用户不存在');
  }

  function amountOf({ amount }: { amount?: unknown }) {
    // The type check turns away text such as "5". Writing !(amount > 0) also catches NaN, which
    // amount <= 0 would let through.
    if (typeof amount !== 'number' || !(amount > 0)) refuse(400, '金额必须大于0');
    return cents(amount);
  }

  api.get('/admin/users/:id{[0-9]+}/ledger', (c) => {
    platform.operator(c, 'admin.users.read');
    const { rows, pagination } = pageOf(c, movementsOf(wallets, ownerOf(c)));
    return done(c, { transactions: rows, pagination });
  });

  api.post('/admin/users/:id{[0-9]+}/credits/adjustable', async (c) => {
    const operator = platform.operator(c, 'admin.credits.read');
    const id = ownerOf(c);
    const body = await bodyOf<{ amount: number; type: string; note: string }>(c);
    const amount = amountOf(body);
    // Any type other than 'increase' takes money away.
    const isMore = body.type === 'increase';
    // Only a decrease is bound by the available balance: with 30 available, taking 30 passes and
    // 31 is refused.
    if (!isMore && amount > wallets.of(id).available) refuse(400, '可用余额不足');
    wallets.move(id, isMore ? amount : -amount, {
      type: isMore ? 'credit' : 'debit',
      description: body.note ?? '',
    });
    platform.logAndTell(operator, 'user.balance', ['user', id], body);
    return done(c, null, { message: '余额已调整' });
  });

  api.post('/admin/users/:id{[0-9]+}/credits/freeze', async (c) => {
    const operator = platform.operator(c, 'admin.credits.read');
    const id = ownerOf(c);
    const body = await bodyOf<{ amount: number; type: string; reason: string }>(c);
    const amount = amountOf(body);
    // freezes.add does not look at the balance, so the check has to stand before it. Freezing
    // exactly what is available is allowed.
    if (amount > wallets.of(id).available) refuse(400, '可用余额不足');
    freezes.add(id, amount, body.type ?? '', body.reason ?? '');
    platform.logAndTell(operator, 'user.freeze', ['user', id], body);
    return done(c, null, { message: '金额已冻结' });
  });

  api.post('/admin/users/:id{[0-9]+}/credits/unfreeze', async (c) => {
    const operator = platform.operator(c, 'admin.credits.read');
    const id = ownerOf(c);
    // The fund that release returns supplies the amount for the log, as the request names only the
    // hold.
    const { amount } = freezes.release(id, (await bodyOf<{ freezeId: number }>(c)).freezeId);
    platform.logAndTell(operator, 'user.unfreeze', ['user', id], { amount });
    return done(c, null, { message: '金额已解冻' });
  });
};
