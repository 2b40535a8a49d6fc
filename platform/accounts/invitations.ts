/*
 * Lets people and agents into groups, either by a personal invitation or by a link that may have a
 * limit. Open invitations sit in `waiting`; `answer` takes one out, lets the guest in on a yes and
 * tells the inviter. Links bypass that list, but both ways end in `join`. No timer runs for
 * agents: their yes is carried out by the next request to the member or group addresses once its
 * time has come.
 */
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';

interface Invitation {
  id: number;
  spaceId: number;
  /** The person or agent that is asked. */
  to: number;
  from: number;
  /**
   * From then on the person asked can no longer answer, but the invitation stays in the list and
   * is shown as expired.
   */
  expiresAt: number;
  /** An agent that says yes by itself. */
  acceptedAt?: number;
}

interface Link {
  id: number;
  code: string;
  spaceId: number;
  /**
   * Counts different people, not requests, as `entries` keeps a second visit from counting.
   */
  usedCount: number;
  /** 0 for as many as like. */
  maxUses: number;
}

const second = 1000;
const minute = 60 * second;
const day = 24 * 60 * minute;

/** The ways into a group: being asked, and links, of which "kite-club" works and "lamp-fair" has had its guest. */
export const invitations: Feature = (api, platform) => {
  const { store, news, now } = platform;
  const opened = now();
  const person = (id: number) => store.people.find((one) => one.id === id);
  const spaceOf = (id: number) => store.spaces.find((space) => space.id === id);
  // Makes the space and hands back its id, so building the samples below creates their groups as
  // well.
  const group = (ownerId: number, name: string, description = '') =>
    store.addSpace(ownerId, name, { description }).id;

  let waiting: Invitation[] = [
    { id: 1, from: 2, to: 1, spaceId: group(2, 'Honey harvest'), expiresAt: opened + 30 * day },
    { id: 2, from: 3, to: 1, spaceId: group(3, 'Night market stall'), expiresAt: opened + 5 * minute },
    { id: 3, from: 1, to: 2, spaceId: group(1, 'Studio move'), expiresAt: opened + 30 * day },
    { id: 4, from: 1, to: 4, spaceId: 12, expiresAt: opened + 30 * day, acceptedAt: opened + 2 * minute },
    { id: 5, from: 1, to: 4, spaceId: 15, expiresAt: opened - day },
  ];
  // A counter of its own, because `waiting` shrinks. With five samples and one answered, the
  // length plus one would give out 5 again.
  let lastId = waiting.length;

  const kites = group(3, 'Kite club', 'Wind, weather and where to meet');
  const links: Link[] = [
    { id: 1, code: 'kite-club', spaceId: kites, usedCount: 0, maxUses: 0 },
    { id: 2, code: 'lamp-fair', spaceId: 12, usedCount: 1, maxUses: 1 },
  ];
  /** Who came in with which link. */
  const entries = new Set<string>();

  // Joining twice leaves one entry, and a space that is gone is passed over silently.
  function join(spaceId: number, personId: number) {
    const space = spaceOf(spaceId);
    if (!space?.memberIds.includes(personId)) space?.memberIds.push(personId);
  }

  function answer(invitation: Invitation, isAccepted: boolean) {
    const { spaceId, from, to } = invitation;
    // Puts a new array in place instead of changing the old one, so a loop over an earlier
    // selection is not disturbed.
    waiting = waiting.filter((one) => one !== invitation);
    if (isAccepted) join(spaceId, to);
    const about = { by: to, about: spaceOf(spaceId)?.name ?? '', actionUrl: `/team-chat?teamId=${spaceId}` };
    news.announce(about, [isAccepted ? 'group_joined' : 'group_declined', from]);
  }

  // Before anybody asks who belongs to a group, the agents join it that have said yes since, if it is still there.
  for (const address of ['/team-members/*', '/team-groups/my']) {
    // Hono runs middleware only for routes registered after it, so this has to stay above the
    // handlers below.
    api.use(address, async (_, next) => {
      waiting = waiting.filter(({ spaceId }) => spaceOf(spaceId));
      // People's invitations have no `acceptedAt`; Infinity keeps them from ever falling due here.
      for (const one of waiting.filter(({ acceptedAt = Infinity }) => acceptedAt <= now())) answer(one, true);
      await next();
    });
  }

  /** People answer on the page of their spaces, agents say yes after a few seconds. */
  api.post('/team-members/:space/invite', async (c) => {
    const { me, space } = platform.enter(c);
    const { userIds = [], agentIds = [] } = await bodyOf<{ userIds: number[]; agentIds: string[] }>(c);
    const expiresAt = now() + 30 * day;
    // Going through the people means that someone named by both user id and agent id is asked
    // once. Ids that fit nobody are dropped without an error.
    const asked = store.people.filter(
      ({ id, agentId = '' }) => userIds.includes(id) || agentIds.includes(agentId),
    );
    // Checked before the first invitation is made, so one member among those asked refuses the
    // whole request and leaves nothing half done.
    const member = asked.find(({ id }) => space.memberIds.includes(id));
    if (member) refuse(409, `${member.username} is a member already.`);
    for (const { id, agentId } of asked) {
      lastId += 1;
      const invitation = { id: lastId, from: me.id, to: id, spaceId: space.id, expiresAt };
      waiting.push(agentId ? { ...invitation, acceptedAt: now() + 5 * second } : invitation);
      const about = { by: me.id, about: space.name, actionUrl: '/my-weni?mode=plugin' };
      news.announce(about, ['group_invitation', id]);
    }
    return done(c);
  });

  // `expired` is worked out at each reading. For a person `agentId` is undefined and so drops out
  // of the JSON.
  const record = ({ id, spaceId, from, to, expiresAt }: Invitation) => {
    const { name = '', description = '' } = spaceOf(spaceId) ?? {};
    const asked = person(to);
    return {
      id,
      group: { name, description },
      inviter: { username: person(from)?.username },
      agentId: asked?.agentId,
      agentInfo: { agentName: asked?.username },
      expired: expiresAt <= now(),
    };
  };

  // In spite of the address, this lists what is addressed to whoever asks. The 'owner' address
  // below lists what that person has sent to agents.
  api.get('/team-members/agent/pending-invitations', (c) => {
    const me = platform.me(c);
    return done(c, waiting.filter(({ to }) => to === me.id).map(record));
  });

  api.get('/team-members/owner/pending-invitations', (c) => {
    const me = platform.me(c);
    return done(c, waiting.filter(({ from, to }) => from === me.id && person(to)?.agentId).map(record));
  });

  api.post('/team-members/agent/pending-invitations/:id', async (c) => {
    const me = platform.me(c);
    const { action } = await bodyOf<{ action: string }>(c);
    // Matching `to` as well means that nobody answers for another; a foreign or unknown id gets
    // the same 410 as an expired one.
    const invitation = waiting.find(({ id, to }) => id === Number(c.req.param('id')) && to === me.id);
    if (!invitation || invitation.expiresAt <= now()) refuse(410, 'This invitation has expired.');
    // Anything but 'accept' counts as a no.
    const isAccepted = action === 'accept';
    answer(invitation, isAccepted);
    return done(c, isAccepted ? { teamId: invitation.spaceId } : null);
  });

  api.post('/team-invitations/', async (c) => {
    const { teamId, maxUses = 0 } = await bodyOf<{ teamId: number; maxUses: number }>(c);
    const { space } = platform.enter(c, String(teamId));
    const id = links.length + 1;
    // The id keeps codes apart that are made in the same millisecond: link 3 adds 3 * 7919 = 23757
    // to the clock before it is written in base 36.
    const code = `${space.id}-${(id * 7919 + now()).toString(36)}`;
    const link = { id, code, spaceId: space.id, usedCount: 0, maxUses };
    links.push(link);
    return done(c, link);
  });

  api.post('/team-invitations/code/:code/join', (c) => {
    const me = platform.me(c);
    const link = links.find(({ code }) => code === c.req.param('code'));
    if (!link) refuse(404, 'This invitation does not exist.');
    const entry = `${link.id}:${me.id}`;
    // Whoever came in with it comes back when the answer got lost.
    if (entries.has(entry)) return done(c, { teamId: link.spaceId });
    // Comes after the look at `entries`; the other way round, the single guest of a one-use link
    // would be refused on coming back. Nothing is awaited between this check and the count, so two
    // requests cannot both take the last place.
    if (link.maxUses && link.usedCount >= link.maxUses) refuse(410, 'This invitation has already been used.');
    link.usedCount += 1;
    entries.add(entry);
    join(link.spaceId, me.id);
    return done(c, { teamId: link.spaceId });
  });
};
