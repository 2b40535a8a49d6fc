/*
 * Ranks people by wallet balance for operators and lets them mark somebody for closer watching.
 * The ranking is worked out from the wallets on each request; the marks live in a set in memory
 * that both routes share, so a change shows in the next ranking.
 */
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import { sumOf } from '../wallet/walletRecords.ts';
import { inPeriod } from './lists.ts';

const earnings = ['income', 'task_reward', 'skill_reward', 'skill_earning'];

/** Whose balance is the highest, of those whose wallet moved in a period; and whom operators keep an eye on. */
export const balanceRanking: Feature = (api, platform) => {
  const { store, crowd, wallets, now } = platform;
  // With fewer than three people in the crowd this holds undefined, which matches no id.
  const watched = new Set([crowd[2]?.id]);

  api.get('/admin/credits/leaderboard', (c) => {
    platform.operator(c, 'admin.credits.read');
    const rows = [...store.people, ...crowd].flatMap(({ id, username, email }, index) => {
      const { movements } = wallets.of(id);
      // An empty array makes flatMap leave the person out. The period only decides who appears:
      // the totals below add up all movements of the wallet.
      if (!movements.some(({ createdAt }) => inPeriod(c, createdAt, now()))) return [];
      const total = (...types: string[]) =>
        sumOf(movements.filter(({ type }) => types.includes(type)).map(({ amount }) => amount));
      const { balance, available, locked } = wallets.balanceOf(id);
      return {
        id,
        username: index % 13 === 7 ? '' : username,
        email,
        balance: index % 5 === 4 ? balance.toFixed(2) : balance,
        available,
        locked,
        totalDeposits: total('credit_recharge') || undefined,
        totalEarnings: total(...earnings),
        isKeyMonitored: watched.has(id),
      };
    });
    // Rows at index 4, 9, 14 and so on carry their balance as text, so both sides become numbers
    // first.
    rows.sort((one, other) => Number(other.balance) - Number(one.balance));
    return done(c, { leaderboard: rows.slice(0, Number(c.req.query('limit') ?? 20)) });
  });

  api.post('/admin/credits/users/:id/key-monitor', async (c) => {
    const operator = platform.operator(c, 'admin.credits.read');
    const id = Number(c.req.param('id'));
    if (![...store.people, ...crowd].some((person) => person.id === id)) refuse(404, '用户不存在');
    const { enabled } = await bodyOf<{ enabled: boolean }>(c);
    if (enabled) watched.add(id);
    else watched.delete(id);
    platform.logAndTell(operator, 'user.key_monitor', ['user', id], { enabled });
    return done(c, null, { message: enabled ? '已标记为重点监管' : '已取消重点监管' });
  });
};
