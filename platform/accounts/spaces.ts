/*
 * Lists, creates, changes and disbands shared spaces, and sells private spaces that run as a
 * plug-in. Handlers work on store.spaces, and what goes out passes through spaceRecord, which adds
 * the fields that depend on who asks. Creating and disbanding a group are also announced to its
 * members. Dismissal dates have no timer behind them: moveOn applies them when a request comes in.
 * A private space is priced by quoteOf and handed to the cashier together with the function that
 * creates it.
 */
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import { aboutSpace } from '../messages/news.ts';
import type { Person, Space } from '../store.ts';
import { createCashier, type PaidBody } from '../wallet/payments.ts';

const minute = 60_000;
const day = 24 * 60 * minute;

interface NewGroup {
  name: string;
  description: string;
  userIds: number[];
  agentIds: string[];
  maxMembers: number | null;
  teamType: Space['teamType'];
}

/** The user's spaces, and private spaces for the assistant's plug-in. */
export const spaces: Feature = (api, platform) => {
  const { store, news, now } = platform;
  // Read once at setup, so the sample groups' dates all count from the same moment, while later
  // requests call now() afresh.
  const opened = now();
  const pay = createCashier(platform.wallets);
  // Path parameters arrive as text, hence the Number. Text that is no number becomes NaN, which
  // equals no id, so the result is undefined and callers must handle that.
  const spaceOf = (id: number | string) => store.spaces.find((space) => space.id === Number(id));
  const isPlugin = (space: Space) => space.runtimeKind === 'plugin';

  // The fields in more come after createdAt and win over it. Without a date of its own, a space
  // counts as created one day before setup.
  const group = (ownerId: number, name: string, more: Partial<Space> = {}) =>
    store.addSpace(ownerId, name, { createdAt: new Date(opened - day).toISOString(), ...more }).id;
  const ends = (afterMs: number) => new Date(opened + afterMs).toISOString();

  group(1, 'Translate the care guide', {
    description: 'Into German and Japanese, with the new drawings',
    memberIds: [1, 2, 3],
    teamSource: 'task',
    taskId: 31,
    scheduledDismissAt: ends(307 * minute),
  });
  group(2, 'Bee house photos', {
    memberIds: [1, 2],
    hireSource: 'hire',
    hireId: 41,
    scheduledDismissAt: ends(3 * minute),
  });

  /** What happened by itself since the last request. */
  const moveOn = () => {
    // Clearing the date makes this happen once per space. The second sample group is due 3 minutes
    // after setup: a request at 2:59 leaves it alone, one at 3:00 or later archives it.
    for (const space of store.spaces) {
      if (space.scheduledDismissAt && Date.parse(space.scheduledDismissAt) <= now()) {
        Object.assign(space, { status: 'archived', scheduledDismissAt: undefined });
      }
    }
  };

  // Operators see it, too, and they are answered elsewhere.
  api.use('/admin/teams/*', async (_, next) => {
    // Has to run before next(), or the operators' handler would still answer with spaces whose
    // time is up.
    moveOn();
    await next();
  });

  // Builds a copy for one reader, so role and isPinned differ from person to person and never
  // reach the store. A space without a limit is shown with 50.
  const spaceRecord = (space: Space, me: Person) => ({
    ...space,
    role: space.ownerId === me.id ? 'owner' : 'member',
    isPinned: space.pinnedBy.includes(me.id),
    memberCount: space.memberIds.length,
    maxMembers: space.maxMembers ?? 50,
    created_at: space.createdAt,
  });

  api.get('/team-groups/my', (c) => {
    const me = platform.me(c);
    moveOn();
    // Archived spaces stay in the list; only the status 'deleted' hides one. The map gives a new
    // array, so the sort below doesn't reorder the store. As sorting is stable, pinned spaces come
    // first and the rest keep their order.
    const mine = store.spaces
      .filter((space) => space.memberIds.includes(me.id) && space.status !== 'deleted')
      .map((space) => spaceRecord(space, me));
    return done(
      c,
      mine.sort((a, b) => Number(b.isPinned) - Number(a.isPinned)),
    );
  });

  api.post('/team-groups', async (c) => {
    const me = platform.me(c);
    const { name = '', description, userIds = [], agentIds = [], ...more } = await bodyOf<NewGroup>(c);
    if (!name.trim()) refuse(400, 'A group needs a name.');
    // People can be invited by their own id or by their agent's. The check for agentId comes first
    // because not everybody has one. Ids that match nobody are dropped without an error.
    const invited = store.people.filter(
      ({ id, agentId }) => userIds.includes(id) || (agentId && agentIds.includes(agentId)),
    );
    const space = store.addSpace(me.id, name, {
      description: description ?? '',
      memberIds: [me.id, ...invited.map(({ id }) => id)],
      maxMembers: more.maxMembers ?? undefined,
      teamType: more.teamType,
      createdAt: new Date(now()).toISOString(),
    });
    news.announce({ ...aboutSpace(space), by: me.id }, ['group_added', ...space.memberIds]);
    return done(c, spaceRecord(space, me));
  });

  api.put('/team-groups/:id', async (c) => {
    const me = platform.me(c);
    const space = spaceOf(c.req.param('id'));
    // A space that doesn't exist has an undefined owner and gets the same 403. Past this line the
    // space is certain to exist.
    if (space?.ownerId !== me.id) refuse(403, 'Only the owner can change this space.');
    const { name, description = '' } = await bodyOf<Space>(c);
    if (!name?.trim()) refuse(400, 'A space needs a name.');
    Object.assign(space, { name, description });
    return done(c, spaceRecord(space, me));
  });

  api.delete('/team-groups/:id', (c) => {
    const space = spaceOf(c.req.param('id'));
    if (space?.ownerId !== platform.me(c).id) refuse(403, 'Only the owner can disband this space.');
    // Puts a new array in place of the old one, so code must read store.spaces each time and not
    // keep a reference. The space itself is still at hand for the announcement.
    store.spaces = store.spaces.filter((one) => one !== space);
    news.announce({ ...aboutSpace(space), by: space.ownerId }, ['group_dissolved', ...space.memberIds]);
    return done(c);
  });

  const quoteOf = (tier: string, me: Person) => {
    // The first plug-in space on the free plan costs nothing. Somebody who owns none is quoted
    // '0.00' for 'free'; with one in the store it is '9.90'. The amount is text, so '0.00' is
    // truthy and passes the check below, while an unknown tier gives undefined and is refused.
    const trialAvailable =
      tier === 'free' && !store.spaces.some((space) => isPlugin(space) && space.ownerId === me.id);
    const amount = trialAvailable ? '0.00' : { free: '9.90', pro: '29.00', max: '59.00' }[tier];
    return amount ? { amount, trialAvailable } : refuse(400, 'There is no such plan.');
  };

  api.get('/private-agent-channels/create-quote', (c) =>
    done(c, quoteOf(c.req.query('tier') ?? '', platform.me(c))),
  );

  api.post('/private-agent-channels', async (c) => {
    const me = platform.me(c);
    const body = await bodyOf<PaidBody & { aiName: string; tier: Space['tier'] }>(c);
    const { aiName, tier } = body;
    if (!me.emailVerified) refuse(403, 'Please verify your email first.', 'EMAIL_NOT_VERIFIED');
    if (!aiName || !tier) refuse(400, 'A space needs a name and a plan.');
    // Nothing is created yet: the cashier receives this as a function. The expiry lies 30 days
    // after the call and keeps only the date, the first 10 characters of the ISO text.
    const deliver = () => ({
      teamId: group(me.id, aiName, {
        tier,
        conversationMode: 'private_agent',
        runtimeKind: 'plugin',
        agentDisplayName: aiName,
        agentOnline: false,
        createdAt: new Date(now()).toISOString(),
        subscriptionExpiresAt: new Date(now() + 30 * day).toISOString().slice(0, 10),
      }),
    });
    // Also a function, so the quote, trial included, reflects the spaces that exist when it is
    // called.
    const amount = () => Number(quoteOf(tier, me).amount);
    return done(
      c,
      pay({ me, what: c.req.path, description: `AI space "${body.aiName}"`, body, amount, deliver }),
    );
  });
};
