/*
 * Serves a person's AI computers over HTTP, from the quote and the order to renewal and plan
 * changes, and adds the sample computers at the start. A computer has two sides: a space in the
 * store and a fleet record made from it, which are joined by the space id as `teamId` and have to
 * be kept in step. Routes that touch one computer first look it up among those of the person who
 * asks. Whatever costs money goes to one shared cashier as a price function and a `deliver`
 * function, so the route itself never carries out the order.
 */
import { type Computer, day, type Plan, period, second } from '../admin/fleet/records.ts';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import { later } from '../later.ts';
import type { Person, Space } from '../store.ts';
import { createCashier, type PaidBody } from '../wallet/payments.ts';
import { cents } from '../wallet/walletRecords.ts';

/**
 * The tier that a space gets for its plan; Basic counts as 'free'. It is applied at creation and
 * again at a plan change.
 */
const tiers = { basic: 'free', pro: 'pro', max: 'max' } as const;

/**
 * AI computers as their owners have them: bought, set up, renewed, moved to a larger server, paused at the end of their
 * period and deleted. Operators set up Basic by hand; where none does, it is ready after two minutes, the others after
 * half a minute. The setup of an AI named "Fail" fails.
 */
export const computers: Feature = (api, platform) => {
  const { store, wallets, notifications, referrals, fleet, now } = platform;
  const { isPlan, prices } = fleet;
  const opened = now();
  const pay = createCashier(wallets);

  const space = (owner: number, name: string, plan: Plan) =>
    store.addSpace(owner, name, {
      tier: tiers[plan],
      conversationMode: 'private_agent',
      runtimeKind: 'managed_vm',
      agentDisplayName: name,
      createdAt: new Date(now()).toISOString(),
    });

  // This has to run before the samples below are added: `space` gives them the same runtimeKind,
  // so a later loop would give them a second computer. Those of person 1 get Pro, all others a
  // Basic that ends 19.2 hours after the start.
  for (const one of store.spaces.filter(({ runtimeKind }) => runtimeKind === 'managed_vm')) {
    if (one.ownerId === 1) fleet.addFor(one, 'pro');
    else fleet.addFor(one, 'basic', { endsAt: opened + 0.8 * day, autoRenew: true });
  }
  // Its period is over; five minutes from now it is deleted.
  fleet.addFor(space(1, 'Otto', 'basic'), 'basic', { endsAt: opened - 7 * day + 300 * second });
  fleet.addFor(space(1, 'Ines', 'basic'), 'basic', { failed: true });
  // Its owner has just got it, and nothing is set up yet.
  fleet.addFor(space(1, 'Alma', 'basic'), 'basic', {
    orderedAt: opened - 40 * second,
    setupAt: opened - 40 * second,
    readyAt: opened - 10 * second,
  });

  /** Tells the owner once the first setup is over, which an operator may bring forward, and whoever it earns something. */
  function announceReady(one: Computer, home: Space) {
    // The news comes 6 seconds after `readyAt`, which is read afresh at least every 5 seconds
    // because it may move. With `readyAt` 30 seconds away the wait is 36 seconds, so it looks
    // again after 5, 10 and so on up to 35, then after 36.
    const wait = one.readyAt + 6 * second - now();
    if (wait > 0) return later(Math.min(wait, 5 * second), () => announceReady(one, home));
    // A computer that is not running by then ends the chain: no referral, no news and no further
    // look.
    if (!fleet.isRunning(one)) return;
    referrals.computerOnline(home);
    notifications.tell(one.ownerId, {
      type: 'system',
      title: ['Your AI computer is ready', 'AI 电脑已就绪'],
      message: [`${one.name} is online.`, `${one.name} 已上线。`],
      actionUrl: `/team-chat?teamId=${one.teamId}`,
    });
  }

  // `stateOf` gives a pair: the second part is the state shown to the owner, the first is what
  // `changeOf` checks. A paused computer counts as renewable, so its owner can still pay after the
  // period has ended.
  const record = (one: Computer) => {
    const [, displayState] = fleet.stateOf(one);
    return {
      ...fleet.shared(one),
      agentName: one.name,
      renewPlan: one.pendingPlan ?? '',
      displayState,
      renewable: displayState === 'available' || displayState === 'paused',
      autoRenewFailure: one.autoRenewFailure,
    };
  };

  // Searches only the person's own computers, so somebody else's id gets the same 404 as an
  // unknown one. An id that is no number becomes NaN, which equals nothing, and ends there too.
  const oneOf = (me: Person, teamId: string) =>
    fleet.ofPerson(me.id).find((one) => one.teamId === Number(teamId)) ??
    refuse(404, 'There is no such computer.');

  api.get('/personal-ai/availability', (c) => {
    platform.me(c);
    return done(c, { available: true, pluginCreationAllowed: true });
  });

  api.get('/personal-ai', (c) => done(c, fleet.ofPerson(platform.me(c).id).map(record)));

  api.get('/personal-ai/quote', (c) => {
    platform.me(c);
    const plan = c.req.query('plan');
    if (!isPlan(plan)) refuse(400, 'There is no such plan.', 'PLAN_UNAVAILABLE');
    const setup =
      plan === 'basic'
        ? { provisioning: 'manual', readyWithinMinutes: 1440 }
        : { provisioning: 'automatic', readyWithinMinutes: 10 };
    return done(c, { amount: prices[plan], available: true, ...setup });
  });

  api.post('/personal-ai', async (c) => {
    const me = platform.me(c);
    const body = await bodyOf<PaidBody & { aiName: string; plan: Plan }>(c);
    const { aiName, plan } = body;
    // The length is taken with outer blanks, and the name is kept as it was sent. 100 characters
    // pass, 101 do not.
    if (!aiName?.trim() || aiName.length > 100) refuse(400, 'This is no name.', 'INVALID_AI_NAME');
    if (!isPlan(plan)) refuse(400, 'There is no such plan.', 'PLAN_UNAVAILABLE');
    const deliver = () => {
      // Basic starts its setup after 90 seconds and is ready after 120; the others start at once
      // and are ready after 30. The paid period counts from `readyAt`, so the setup takes nothing
      // off it.
      const setupAt = now() + (plan === 'basic' ? 90 : 0) * second;
      const readyAt = setupAt + 30 * second;
      const home = space(me.id, aiName, plan);
      const times = { orderedAt: now(), setupAt, readyAt, endsAt: readyAt + period };
      announceReady(fleet.addFor(home, plan, times), home);
      return { teamId: home.id };
    };
    const description = `AI computer "${aiName}" for 30 days`;
    return done(c, pay({ me, what: c.req.path, description, body, amount: () => prices[plan], deliver }));
  });

  api.post('/personal-ai/:teamId/renewal', async (c) => {
    const me = platform.me(c);
    const one = oneOf(me, c.req.param('teamId'));
    if (!record(one).renewable) refuse(409, 'This computer is not ready.', 'RENEWAL_NOT_AVAILABLE');
    const body = await bodyOf<PaidBody>(c);
    // A renewal is charged at the plan chosen for the next period: a Basic with 'pro' pending
    // costs the Pro price.
    const amount = () => prices[one.pendingPlan ?? one.plan];
    const description = fleet.renewalOf(one);
    const deliver = () => fleet.renew(one);
    return done(c, pay({ me, what: c.req.path, description, body, amount, deliver }) ?? null);
  });

  api.put('/personal-ai/:teamId/auto-renew', async (c) => {
    const one = oneOf(platform.me(c), c.req.param('teamId'));
    const { enabled } = await bodyOf<{ enabled: boolean }>(c);
    // Only a literal true switches it on. Either choice clears the last failure, so an old message
    // does not outlive it.
    Object.assign(one, { autoRenew: enabled === true, autoRenewFailure: '' });
    return done(c);
  });

  api.put('/personal-ai/:teamId/pending-plan', async (c) => {
    const one = oneOf(platform.me(c), c.req.param('teamId'));
    const { plan } = await bodyOf<{ plan: Plan | null }>(c);
    // Only a request that names a plan is refused on Max; null still passes and clears the choice.
    if (plan && one.plan === 'max') refuse(409, 'Max stays Max.', 'MAX_CANNOT_DOWNGRADE');
    one.pendingPlan = isPlan(plan) ? plan : null;
    return done(c);
  });

  // Quote, price and delivery all come through here, so each checks the plan and the state anew
  // and counts the days left at its own moment.
  const changeOf = (one: Computer, plan: unknown) => {
    if (!isPlan(plan)) refuse(400, 'There is no such plan.', 'PLAN_UNAVAILABLE');
    if (fleet.stateOf(one)[0] !== 'active') {
      refuse(409, 'This computer is not available.', 'PLAN_CHANGE_NOT_AVAILABLE');
    }
    // A day that has begun counts in full. With 9.2 days left and plans at 10 and 40 a month, the
    // change costs (40 - 10) * 10 / 30 = 10.
    const daysLeft = Math.ceil((one.endsAt - now()) / day);
    const monthlyAmount = prices[plan];
    return {
      plan,
      daysLeft,
      monthlyAmount,
      amount: cents(((monthlyAmount - prices[one.plan]) * daysLeft) / 30),
      endsAt: new Date(one.endsAt).toISOString(),
      resize: plan === 'max',
      noDowngrade: plan === 'max',
    };
  };

  api.get('/personal-ai/:teamId/plan-change/quote', (c) =>
    done(c, changeOf(oneOf(platform.me(c), c.req.param('teamId')), c.req.query('plan'))),
  );

  api.post('/personal-ai/:teamId/plan-change', async (c) => {
    const me = platform.me(c);
    const one = oneOf(me, c.req.param('teamId'));
    const body = await bodyOf<PaidBody & { plan: Plan; acceptNoDowngrade?: boolean }>(c);
    if (body.plan === 'max' && !body.acceptNoDowngrade) refuse(400, 'Max needs your consent.');
    const deliver = () => {
      // Has to come before the assignment, since the price difference is worked out from the plan
      // the computer still has.
      const { plan, resize } = changeOf(one, body.plan);
      // The pending plan goes, as the new one takes effect at once. Only Max asks for a resize;
      // any other plan clears an earlier request.
      Object.assign(one, { plan, pendingPlan: null, resize: resize ? { requestedAt: now() } : undefined });
      fleet.log(one, 'plan_changed', { plan });
      const home = store.spaces.find(({ id }) => id === one.teamId);
      if (home) home.tier = tiers[plan];
    };
    const amount = () => changeOf(one, body.plan).amount;
    const description = `AI computer "${one.name}": larger plan`;
    return done(c, pay({ me, what: c.req.path, description, body, amount, deliver }) ?? null);
  });
};
