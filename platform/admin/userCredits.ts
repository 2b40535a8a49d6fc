import type { Context } from 'hono';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../platform.ts';
import { cents, type FrozenFund, type Wallets } from '../wallet/wallet.ts';
import { pageOf } from './consoleLists.ts';

/** What operators call the kinds of movement that have other names in a wallet. */
const ledgerTypes: Record<string, string> = {
  credit_recharge: 'credit',
  credit_withdrawal: 'withdraw',
  task_reward: 'income',
  skill_reward: 'income',
  skill_earning: 'income',
  skill_payment: 'skill_hire',
};

/** The movements of a wallet as operators read them. */
export const movementsOf = (wallets: Wallets, personId: number) =>
  wallets.of(personId).movements.map(({ id, type, amount, balance, description, createdAt }) => ({
    id,
    type: ledgerTypes[type] ?? type,
    amount,
    balanceAfter: balance,
    description,
    createdAt,
  }));

/** What is held in people's wallets. Operators hold money, too, and give back only that. */
export function createFreezes(wallets: Wallets, now: () => number) {
  const released = new Map<number, FrozenFund[]>();
  const record = (fund: FrozenFund, status: string) => ({
    id: fund.freezeId,
    type: fund.freezeType,
    amount: fund.amount,
    reason: fund.remark ?? fund.taskTitle,
    status,
  });
  return {
    of: (personId: number) => [
      ...wallets
        .of(personId)
        .frozen.map((fund) => record(fund, fund.source === 'operator' ? 'active' : 'in_use')),
      ...(released.get(personId) ?? []).map((fund) => record(fund, 'released')),
    ],
    add: (personId: number, amount: number, freezeType: string, remark: string) =>
      wallets.freeze(personId, {
        taskTitle: 'Held by Kovalo',
        amount,
        freezeType,
        source: 'operator',
        frozenAt: new Date(now()).toISOString(),
        remark,
      }),
    release(personId: number, freezeId: unknown) {
      const fund = wallets
        .of(personId)
        .frozen.find((one) => one.source === 'operator' && String(one.freezeId) === String(freezeId));
      if (!fund) return refuse(404, '冻结记录不存在');
      wallets.giveBack(personId, fund);
      released.set(personId, [fund, ...(released.get(personId) ?? [])]);
      return fund;
    },
  };
}

/** Operators correct a person's balance and hold a part of it. */
export const userCredits: Feature = (api, platform) => {
  const { store, crowd, wallets, freezes } = platform;

  function ownerOf(c: Context) {
    const id = Number(c.req.param('id'));
    return [...store.people, ...crowd].some((person) => person.id === id) ? id : refuse(404, '用户不存在');
  }

  function amountOf({ amount }: { amount?: unknown }) {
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
    const isMore = body.type === 'increase';
    if (!isMore && amount > wallets.of(id).available) refuse(400, '可用余额不足');
    wallets.move(id, isMore ? amount : -amount, {
      type: isMore ? 'credit' : 'debit',
      description: body.note ?? '',
    });
    platform.audit(operator, 'user.balance', ['user', id], body);
    return done(c, null, { message: '余额已调整' });
  });

  api.post('/admin/users/:id{[0-9]+}/credits/freeze', async (c) => {
    const operator = platform.operator(c, 'admin.credits.read');
    const id = ownerOf(c);
    const body = await bodyOf<{ amount: number; type: string; reason: string }>(c);
    const amount = amountOf(body);
    if (amount > wallets.of(id).available) refuse(400, '可用余额不足');
    freezes.add(id, amount, body.type ?? '', body.reason ?? '');
    platform.audit(operator, 'user.freeze', ['user', id], body);
    return done(c, null, { message: '金额已冻结' });
  });

  api.post('/admin/users/:id{[0-9]+}/credits/unfreeze', async (c) => {
    const operator = platform.operator(c, 'admin.credits.read');
    const id = ownerOf(c);
    const { amount } = freezes.release(id, (await bodyOf<{ freezeId: number }>(c)).freezeId);
    platform.audit(operator, 'user.unfreeze', ['user', id], { amount });
    return done(c, null, { message: '金额已解冻' });
  });
};
