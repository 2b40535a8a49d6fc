/*
 * Sells memory plans and token packages for spaces and reports how much of the month's quota is
 * used. Purchases go through one cashier, which gets the price as a function and a deliver
 * function that changes the space or its bought tokens. Plan changes need the owner and pass
 * through manage; usage and top-ups are open to whoever platform.enter lets in. An errand adds to
 * the used tokens, and usageOf brings plan, purchases and use together.
 */
import { randomUUID } from 'node:crypto';
import type { Context } from 'hono';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import type { Space } from '../store.ts';
import { createCashier, type PaidBody } from '../wallet/payments.ts';

const minute = 60_000;
const day = 24 * 60 * minute;
/**
 * A fixed 30 days, not a calendar month; creditOf counts on the same 30.
 */
const month = 30 * day;
const monthlyTokens = { free: 1_000_000, pro: 3_000_000, max: 10_000_000 };
const topUps = new Map([
  ['5m', { tokens: 5_000_000, price: 10 }],
  ['12m', { tokens: 12_000_000, price: 20 }],
  ['23m', { tokens: 23_000_000, price: 39 }],
]);

type Tier = Space['tier'];

/**
 * Narrows whatever the client sent to a known plan, so monthlyTokens and priceOf can be indexed
 * with the result.
 */
const tierIn = (tier: unknown): Tier =>
  typeof tier === 'string' && tier in monthlyTokens ? (tier as Tier) : refuse(400, 'There is no such plan.');

/** How much of a space is analysed and remembered: its plan, and the tokens of the month with those bought besides. */
export const memoryPlans: Feature = (api, platform) => {
  const { store, now, wallets } = platform;
  // Taken once, so both spaces below get the same period: begun 10 days before the start of the
  // program, with 20 days to go.
  const opened = now();
  const pay = createCashier(wallets);
  const boughtTokens = new Map<number, number>();
  /** What was analysed this month, by the id of the space. */
  const usedTokens = new Map([
    [11, 410_000],
    [12, 410_000],
    [13, 830_000],
    [14, 410_000],
    [15, 1_000_000],
  ]);

  function begin(space: Space, tier: Tier, start: number, end: number) {
    space.tier = tier;
    space.tierStartDate = new Date(start).toISOString();
    // Keeps just the UTC date, so the time of day is lost. Parsing it later gives midnight UTC of
    // that day.
    space.subscriptionExpiresAt = new Date(end).toISOString().slice(0, 10);
  }
  for (const space of store.spaces) {
    if (space.id === 12 || space.id === 13) begin(space, space.tier, opened - 10 * day, opened + 20 * day);
  }

  function manage(c: Context) {
    const { me, space } = platform.enter(c);
    return me.id === space.ownerId ? { me, space } : refuse(403, 'Only the owner can change the plan.');
  }

  /** What is left of the month that was paid last; it counts for who moves from Pro to Max. */
  function creditOf({ tierStartDate = '' }: Space) {
    // Counts whole days from the start to last midnight. A plan begun ten days ago at 15:00 has 9
    // days gone, so 21 / 30 * 29 = 20.3 gives a credit of 20, and Max costs 39. A plan begun today
    // gives -1, which the limit of 30 catches. Without a start date the sum is NaN, and || 0 makes
    // that no credit.
    const daysGone = Math.floor((new Date(now()).setHours(0, 0, 0, 0) - Date.parse(tierStartDate)) / day);
    return Math.round((Math.min(30, Math.max(0, 30 - daysGone)) / 30) * 29) || 0;
  }

  const priceOf = (space: Space, tier: Tier) =>
    tier === 'max' ? 59 - (space.tier === 'pro' ? creditOf(space) : 0) : { free: 9.9, pro: 29 }[tier];

  const planOf = ({ tier, tierStartDate, subscriptionExpiresAt }: Space) => ({
    ...{ tier, tierStartDate, subscriptionExpiresAt },
  });

  api.get('/private-agent-channels/:space/plan-quote', (c) => {
    const amount = priceOf(manage(c).space, tierIn(c.req.query('tier')));
    return done(c, { amount, currency: 'USD' });
  });

  api.post('/private-agent-channels/:space/subscription', async (c) => {
    const { me, space } = manage(c);
    const body = await bodyOf<PaidBody & { tier: Tier }>(c);
    const tier = tierIn(body.tier);
    const deliver = () => {
      // Paying early loses no days: with 20 left, the new end is about 50 days away. Without an
      // end date, or with one in the past, the 30 days count from now.
      const paidUntil = Date.parse(space.subscriptionExpiresAt ?? '') || 0;
      begin(space, tier, now(), Math.max(paidUntil, now()) + month);
      return { ...planOf(space), entitlement: { ends_at: space.subscriptionExpiresAt } };
    };
    const description = `Memory plan of "${space.name}" for 30 days`;
    return done(
      c,
      pay({ me, what: c.req.path, description, body, amount: () => priceOf(space, tier), deliver }),
    );
  });

  /** Without a quote the price is the one that the client has worked out. */
  api.put('/team-groups/:space/tier', async (c) => {
    const { me, space } = manage(c);
    const tier = tierIn((await bodyOf<Space>(c)).tier);
    const price = tier === 'free' ? 0 : priceOf(space, tier);
    // The price is worked out once and used as both the expected and the real amount, so the two
    // cannot differ even though deliver changes the tier. The key is new on each call.
    pay({
      ...{ me, what: c.req.path, description: `Memory plan of "${space.name}"` },
      body: { idempotencyKey: randomUUID(), expectedAmount: price, expectedCurrency: 'USD' },
      amount: () => price,
      deliver: () => begin(space, tier, now(), now() + month),
    });
    return done(c, planOf(space));
  });

  // The empty pattern matches any text. carryOut returns nothing and just adds 1900 tokens,
  // beginning at 0 for a space without an entry.
  platform.errands.push({
    word: /(?:)/,
    async carryOut({ space: { id } }) {
      usedTokens.set(id, (usedTokens.get(id) ?? 0) + 1900);
    },
  });

  function usageOf(space: Space) {
    const quota = monthlyTokens[space.tier] + (boughtTokens.get(space.id) ?? 0);
    // Capped at the quota, so remaining_tokens does not fall below 0. With 830,000 used on the
    // free plan the share is 83 %, which brings the warning; buying 5,000,000 more lifts the quota
    // to 6,000,000 and ends it. At the full quota is_capped takes the place of the warning.
    const used = Math.min(quota, usedTokens.get(space.id) ?? 0);
    const usage = {
      ...{ billable_total_tokens: used, effective_quota: quota, remaining_tokens: quota - used },
      is_capped: used >= quota,
    };
    const isNearlyUsed = !usage.is_capped && used >= 0.8 * quota;
    return {
      usage,
      warning: { has_warning: isNearlyUsed, event: isNearlyUsed ? { type: 'warning_80' } : null },
    };
  }

  api.get('/team-chat/:space/usage', (c) => done(c, null, usageOf(platform.enter(c).space)));

  /** The first purchase of the middle package is made, but the answer gets lost. */
  let isHeard = false;
  api.post('/team-chat/:space/usage/topup', async (c) => {
    const { me, space } = platform.enter(c);
    const { packageId = '', businessId = '' } = await bodyOf<{ packageId: string; businessId: string }>(c);
    // The client names just the package; tokens and price come from the table.
    const { tokens, price } = topUps.get(packageId) ?? refuse(400, 'There is no such package.');
    if (!businessId.startsWith('token-topup:')) refuse(400, 'This id is invalid.', 'invalid_business_id');
    // The client's businessId serves as the key of the payment, so a repeated request with the
    // same id reaches the cashier under the same key.
    pay({
      ...{ me, what: `${c.req.path} ${packageId}`, description: `Tokens for "${space.name}"` },
      body: { idempotencyKey: businessId, expectedAmount: price, expectedCurrency: 'USD' },
      amount: () => price,
      deliver: () => void boughtTokens.set(space.id, (boughtTokens.get(space.id) ?? 0) + tokens),
    });
    // Comes after the payment, so the tokens are already there when the 504 goes out. The flag is
    // shared by all spaces, so this happens once while the program runs.
    if (packageId === '12m' && !isHeard) {
      isHeard = true;
      return c.html('<h1>504 Gateway Time-out</h1>', 504);
    }
    return done(c, null, usageOf(space));
  });
};
