/*
 * Sells and runs AI computers, each tied to one space whose id serves as the computer's teamId.
 * Hardly anything is stored as a state: stateOf derives it from the order, ready and end times,
 * and moveOn catches up on refunds and automatic renewals whenever a computer is looked at. Routes
 * therefore fetch computers through ofPerson or oneOf, which run moveOn first, and only then build
 * a record or a price. Paid routes hand the cashier an amount and a deliver function, and the
 * change to the computer happens in deliver. The one timer announces a finished setup.
 */
import { bodyOf, done, refuse } from './answers.ts';
import { later } from './later.ts';
import { createCashier, type PaidBody } from './payments.ts';
import type { Feature } from './platform.ts';
import type { Person, Space } from './store.ts';
import { cents } from './wallet.ts';

type Plan = 'basic' | 'pro' | 'max';

/**
 * The times are milliseconds since the epoch. The state isn't a field, because stateOf works it
 * out from them.
 */
interface Computer {
  teamId: number;
  ownerId: number;
  name: string;
  plan: Plan;
  /** The plan that takes over when the period ends. */
  pendingPlan: Plan | null;
  /**
   * The price when the record was made. It is what a failed setup pays back, and renewals leave it
   * alone.
   */
  price: number;
  orderedAt: number;
  /**
   * When the setup ends. The computer counts as available five seconds later.
   */
  readyAt: number;
  endsAt: number;
  /** The move to a larger server began then. */
  resizedAt?: number;
  autoRenew: boolean;
  /**
   * Empty, or the code of the last failed attempt. A renewal and any change of the auto-renew
   * switch clear it.
   */
  autoRenewFailure: string;
  failed?: boolean;
}

const second = 1000;
const day = 24 * 60 * 60 * second;
const period = 30 * day;
/**
 * Maps a plan to the tier of its space. The keys are also what isPlan looks up, so a new plan
 * needs an entry here as well as a price.
 */
const tiers = { basic: 'free', pro: 'pro', max: 'max' } as const;
const isPlan = (plan: unknown): plan is Plan => typeof plan === 'string' && plan in tiers;

/** How far a setup is after a part of its time. */
const setupStates = [
  [0.8, 'awaiting_ready'],
  [0.5, 'binding'],
  [0.2, 'provisioning'],
  [0, 'queued'],
] as const;

/**
 * AI computers: bought, set up within half a minute (Max, which people set up by hand, takes longer), renewed, moved to
 * a larger server, paused at the end of their period and deleted. The setup of an AI named "Fail" fails.
 */
export const computers: Feature = (api, platform) => {
  const { store, wallets, notifications, referrals, now } = platform;
  // The samples below are dated from this one moment, while everything after them asks the clock
  // anew.
  const opened = now();
  const pay = createCashier(wallets);

  /** The price of Max moves every three minutes, so that somebody who waits meets a new one. */
  const priceOf = (plan: Plan) =>
    ({ basic: 29.9, pro: 59.9, max: Math.floor(now() / (180 * second)) % 2 ? 119.9 : 109.9 })[plan];

  // Makes the record and ties the space's agentOnline to it. That property is a getter that goes
  // through isRunning and so through moveOn, which means that merely reading it can book a refund
  // or a renewal. It must not be read while the list below is still being built, because isRunning
  // is not initialised until later.
  const computer = (home: Space, plan: Plan, more: Partial<Computer> = {}): Computer => {
    // Without more, a computer is 11 days into a period of 30 and has 19 left.
    const one = {
      teamId: home.id,
      ownerId: home.ownerId,
      name: home.name,
      plan,
      pendingPlan: null,
      price: priceOf(plan),
      orderedAt: opened - 11 * day,
      readyAt: opened - 11 * day,
      endsAt: opened + 19 * day,
      autoRenew: false,
      autoRenewFailure: '',
      ...more,
    };
    // The assistant is online for as long as its computer runs.
    Object.defineProperty(home, 'agentOnline', { get: () => isRunning(one), enumerable: true });
    return one;
  };

  // Adds the space that a computer needs. Its runtimeKind is the mark by which the list below
  // recognises spaces that have a computer.
  const space = (owner: number, name: string, plan: Plan) =>
    store.addSpace(owner, name, {
      tier: tiers[plan],
      conversationMode: 'private_agent',
      runtimeKind: 'managed_vm',
      agentDisplayName: name,
      createdAt: new Date(now()).toISOString(),
    });

  // The existing spaces are collected before the samples add theirs. The other way round, the new
  // spaces would match the filter too and get two computers each. Computers of other owners have
  // 0.8 days left with auto-renew on, so the first look at them already tries to renew.
  let list = [
    ...store.spaces
      .filter(({ runtimeKind }) => runtimeKind === 'managed_vm')
      .map((one) =>
        one.ownerId === 1
          ? computer(one, 'pro')
          : computer(one, 'basic', { endsAt: opened + 0.8 * day, autoRenew: true }),
      ),
    // Its period is over; five minutes from now it is deleted.
    computer(space(1, 'Otto', 'basic'), 'basic', { endsAt: opened - 7 * day + 300 * second }),
    computer(space(1, 'Ines', 'basic'), 'basic', { failed: true }),
    // Its owner has just got it, and nothing is set up yet.
    computer(space(1, 'Alma', 'basic'), 'basic', {
      orderedAt: opened - 40 * second,
      readyAt: opened - 10 * second,
    }),
  ];

  const renewalOf = ({ name }: Computer) => `AI computer "${name}": renewal for 30 days`;

  // Puts the planned plan into force and extends the period. Time that is left is kept: with 5
  // days to go the end moves to 35 days from now, while a computer that has been paused for 3 days
  // gets 30 days from now.
  const renew = (one: Computer) => {
    one.plan = one.pendingPlan ?? one.plan;
    one.pendingPlan = null;
    one.endsAt = Math.max(one.endsAt, now()) + period;
    one.autoRenewFailure = '';
  };

  /** What happened by itself since the last request. */
  const moveOn = (one: Computer) => {
    // Happens once, more than ten seconds after the order. The failed flag is set before the
    // refund and keeps later calls from paying it again.
    if (one.name === 'Fail' && !one.failed && now() > one.orderedAt + 10 * second) {
      one.failed = true;
      wallets.move(one.ownerId, one.price, {
        type: 'income',
        businessType: 'refund',
        description: `AI computer "${one.name}" could not be set up`,
      });
    }
    // Starts a day before the end and charges the plan that will apply next. A successful renewal
    // moves the end by 30 days, which makes this condition false again. With too little money only
    // the failure is noted, and the next look tries once more.
    if (one.autoRenew && !one.failed && now() > one.endsAt - day) {
      const price = priceOf(one.pendingPlan ?? one.plan);
      if (wallets.of(one.ownerId).available < price) one.autoRenewFailure = 'INSUFFICIENT_BALANCE';
      else {
        wallets.move(one.ownerId, -price, { type: 'expense', description: renewalOf(one) });
        renew(one);
      }
    }
  };

  // Returns the state and the coarser state for display, and changes nothing itself. The order of
  // the tests matters: a failure outranks all times, and the seven-day limit has to be tested
  // before the plain end, or a deleted computer would show as paused.
  const stateOf = ({ failed, orderedAt, readyAt, endsAt }: Computer) => {
    if (failed) return ['failed', 'failed'] as const;
    if (now() > endsAt + 7 * day) return ['deleted', 'deleted'] as const;
    if (now() > endsAt) return ['suspended', 'paused'] as const;
    if (now() > readyAt + 5 * second) return ['active', 'available'] as const;
    if (now() > readyAt) return ['active', 'starting'] as const;
    const part = (now() - orderedAt) / (readyAt - orderedAt);
    // The steps are sorted from late to early, so the first one reached is the right one. For a
    // setup of 30 seconds, 18 seconds give 0.6 and therefore "binding"; 3 seconds give 0.1 and
    // "queued".
    return [setupStates.find(([from]) => part >= from)?.[1] ?? 'queued', 'provisioning'] as const;
  };

  const isRunning = (one: Computer) => {
    // Settles a due failure or renewal first, since either can change the answer.
    moveOn(one);
    return stateOf(one)[1] === 'available';
  };

  /** Tells the owner once the first setup is over, and whoever the computer earns something. */
  const announceReady = (one: Computer, home: Space) => {
    // A setup that failed in the meantime ends here without a message or a referral.
    if (!isRunning(one)) return;
    referrals.computerOnline(home);
    notifications.tell(one.ownerId, {
      type: 'system',
      title: ['Your AI computer is ready', 'AI 电脑已就绪'],
      message: [`${one.name} is online.`, `${one.name} 已上线。`],
      actionUrl: `/team-chat?teamId=${one.teamId}`,
    });
  };

  // Empty if there was no move. Otherwise queued for 20 seconds, in progress until 40, and done
  // from then on.
  const resizeStateOf = ({ resizedAt }: Computer) => {
    if (!resizedAt) return '';
    const since = now() - resizedAt;
    if (since < 20 * second) return 'queued';
    return since < 40 * second ? 'in_progress' : 'done';
  };

  // What the routes send. It doesn't call moveOn, so the caller has to do so beforehand. The end
  // is given only once the setup is over and hasn't failed, and the date of deletion only while
  // the computer is paused.
  const record = (one: Computer) => {
    const [state, displayState] = stateOf(one);
    return {
      teamId: one.teamId,
      name: one.name,
      agentName: one.name,
      plan: one.plan,
      renewPlan: one.pendingPlan ?? '',
      pendingPlan: one.pendingPlan,
      state,
      displayState,
      resizeState: resizeStateOf(one),
      endsAt: now() > one.readyAt && !one.failed ? new Date(one.endsAt).toISOString() : null,
      renewable: displayState === 'available' || displayState === 'paused',
      autoRenew: one.autoRenew,
      autoRenewFailure: one.autoRenewFailure,
      provisioning: one.plan === 'max' ? 'manual' : 'automatic',
      readyBy: one.plan === 'max' ? new Date(one.orderedAt + day).toISOString() : null,
      suspendReason: displayState === 'paused' ? 'expired' : '',
      deleteAfter: displayState === 'paused' ? new Date(one.endsAt + 7 * day).toISOString() : null,
    };
  };

  /** The computers whose space is still there. */
  const ofPerson = (me: Person) => {
    // Replaces the shared list for everybody, not just for this person. A computer past its seven
    // days stays in it, shown as deleted, for as long as its space exists.
    list = list.filter(({ teamId }) => store.spaces.some(({ id }) => id === teamId));
    const mine = list.filter(({ ownerId }) => ownerId === me.id);
    mine.forEach(moveOn);
    return mine;
  };

  // Searches only the person's own computers, so somebody else's gets the same 404 as one that
  // doesn't exist. An id that is no number becomes NaN and matches nothing.
  const oneOf = (me: Person, teamId: string) =>
    ofPerson(me).find((one) => one.teamId === Number(teamId)) ?? refuse(404, 'There is no such computer.');

  api.get('/personal-ai/availability', (c) => {
    platform.me(c);
    return done(c, { available: true, pluginCreationAllowed: true });
  });

  api.get('/personal-ai', (c) => done(c, ofPerson(platform.me(c)).map(record)));

  api.get('/personal-ai/quote', (c) => {
    platform.me(c);
    const plan = c.req.query('plan');
    if (!isPlan(plan)) refuse(400, 'There is no such plan.', 'PLAN_UNAVAILABLE');
    // The 1440 minutes are the same day that record gives as readyBy. The setup itself runs for 90
    // or 30 seconds.
    const setup =
      plan === 'max'
        ? { provisioning: 'manual', readyWithinMinutes: 1440 }
        : { provisioning: 'automatic', readyWithinMinutes: 10 };
    return done(c, { amount: priceOf(plan), available: true, ...setup });
  });

  api.post('/personal-ai', async (c) => {
    const me = platform.me(c);
    const body = await bodyOf<PaidBody & { aiName: string; plan: Plan }>(c);
    const { aiName, plan } = body;
    // Blank names are refused, but the name is stored as typed, and spaces at its ends count
    // towards the 100 characters.
    if (!aiName?.trim() || aiName.length > 100) refuse(400, 'This is no name.', 'INVALID_AI_NAME');
    if (!isPlan(plan)) refuse(400, 'There is no such plan.', 'PLAN_UNAVAILABLE');
    // Runs as part of the payment, so the space and the computer don't exist before it. The 30
    // days begin when the setup ends, so waiting costs no paid time.
    const deliver = () => {
      const readyAt = now() + (plan === 'max' ? 90 : 30) * second;
      const home = space(me.id, aiName, plan);
      const bought = computer(home, plan, { orderedAt: now(), readyAt, endsAt: readyAt + period });
      list.push(bought);
      // One second after the computer becomes available: 36 seconds after an automatic order,
      // where isRunning turns true past 35.
      later(readyAt - now() + 6 * second, () => announceReady(bought, home));
      return { teamId: bought.teamId };
    };
    const description = `AI computer "${aiName}" for 30 days`;
    // The amount is a function because the price of Max changes with the clock and has to be
    // worked out when the cashier asks for it.
    return done(c, pay({ me, what: c.req.path, description, body, amount: () => priceOf(plan), deliver }));
  });

  api.post('/personal-ai/:teamId/renewal', async (c) => {
    const me = platform.me(c);
    const one = oneOf(me, c.req.param('teamId'));
    // Only available or paused computers can be renewed, so one that is still in setup, failed or
    // deleted gets a 409.
    if (!record(one).renewable) refuse(409, 'This computer is not ready.', 'RENEWAL_NOT_AVAILABLE');
    const body = await bodyOf<PaidBody>(c);
    const amount = () => priceOf(one.pendingPlan ?? one.plan);
    const description = renewalOf(one);
    const deliver = () => renew(one);
    // A renewal has nothing to return, so null is sent in place of undefined.
    return done(c, pay({ me, what: c.req.path, description, body, amount, deliver }) ?? null);
  });

  api.put('/personal-ai/:teamId/auto-renew', async (c) => {
    const one = oneOf(platform.me(c), c.req.param('teamId'));
    const { enabled } = await bodyOf<{ enabled: boolean }>(c);
    // Anything but a real true switches it off. The old failure is cleared either way, and the
    // next moveOn decides anew.
    Object.assign(one, { autoRenew: enabled === true, autoRenewFailure: '' });
    return done(c);
  });

  api.put('/personal-ai/:teamId/pending-plan', async (c) => {
    const one = oneOf(platform.me(c), c.req.param('teamId'));
    const { plan } = await bodyOf<{ plan: Plan | null }>(c);
    // Applies to every plan named for a Max computer, even Max itself. Null passes and clears the
    // plan.
    if (plan && one.plan === 'max') refuse(409, 'Max stays Max.', 'MAX_CANNOT_DOWNGRADE');
    // Nothing is charged here. The plan waits for the next renewal, and an unknown one counts as
    // none.
    one.pendingPlan = isPlan(plan) ? plan : null;
    return done(c);
  });

  // Checks and prices a change at once. The quote, the amount and the delivery all call it, so a
  // computer that stops being active between these steps is refused at the later one.
  const changeOf = (one: Computer, plan: unknown) => {
    if (!isPlan(plan)) refuse(400, 'There is no such plan.', 'PLAN_UNAVAILABLE');
    if (stateOf(one)[0] !== 'active') {
      refuse(409, 'This computer is not available.', 'PLAN_CHANGE_NOT_AVAILABLE');
    }
    // A started day counts in full, so 18.5 days become 19.
    const daysLeft = Math.ceil((one.endsAt - now()) / day);
    const monthlyAmount = priceOf(plan);
    // Only the difference for the remaining days is due, and the end stays where it is. From basic
    // to pro with 19 days left that is (59.9 - 29.9) * 19 / 30, so 19.
    return {
      plan,
      daysLeft,
      monthlyAmount,
      amount: cents(((monthlyAmount - priceOf(one.plan)) * daysLeft) / 30),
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
    // changeOf has to run before the new plan is written, since it compares with the old one. A
    // planned change is dropped, and only the move to Max starts the resize clock.
    const deliver = () => {
      const { plan, resize } = changeOf(one, body.plan);
      Object.assign(one, { plan, pendingPlan: null, resizedAt: resize ? now() : undefined });
      // The space keeps a tier of its own, which has to follow the plan. The space may be gone by
      // now, in which case only the computer changes.
      const home = store.spaces.find(({ id }) => id === one.teamId);
      if (home) home.tier = tiers[plan];
    };
    const amount = () => changeOf(one, body.plan).amount;
    const description = `AI computer "${one.name}": larger plan`;
    return done(c, pay({ me, what: c.req.path, description, body, amount, deliver }) ?? null);
  });
};
