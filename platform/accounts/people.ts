/*
 * Answers who belongs to a space and lets its owner remove members and choose what the agents
 * watch. It also serves friends, a search for agents and the summary for newcomers. Reading needs
 * only `enter`, while changes to others go through `manage`, which adds the check for the owner.
 * Members are kept as person ids in the space; the member numbers seen outside are worked out from
 * them each time.
 */
import type { Context } from 'hono';
import { bodyOf, done, refuse } from '../answers.ts';
import { weeklySummaryOf } from '../assistant/weeklySummary.ts';
import type { Feature } from '../context.ts';
import { aboutSpace } from '../messages/news.ts';
import type { Person, Space } from '../store.ts';

/**
 * These are suggestions only: an agent may watch other things, as 'lamp-fair' in the sample below
 * shows.
 */
const focusTopics = [
  { value: 'orders', label: 'Orders & deliveries' },
  { value: 'design', label: 'Design' },
  { value: 'money', label: 'Money' },
  { value: 'schedule', label: 'Dates & reminders' },
  { value: 'research', label: 'Research' },
  { value: 'translation', label: 'Translation' },
];

/** Who belongs to a space, what its agents watch, whom people know, and what was done in a week. */
export const people: Feature = (api, platform) => {
  const { store, news, now, enter } = platform;
  /** What the agents of a space watch, by space and agent. */
  const topics = new Map([['12:agent_atlas', ['orders', 'lamp-fair']]]);
  // The key joins both ids, as in '12:agent_atlas', so one agent can watch different things in
  // different spaces. Without an entry the list is empty.
  const topicsOf = (space: Space, agentId: string) => topics.get(`${space.id}:${agentId}`) ?? [];

  // The space gets a new array, so one taken from it earlier still holds the person who left.
  const leave = (space: Space, id: number) => {
    space.memberIds = space.memberIds.filter((one) => one !== id);
  };

  function manage(c: Context) {
    const { me, space } = enter(c);
    if (space.ownerId !== me.id) refuse(403, 'Only the owner can change the members.');
    return space;
  }

  // Person 3 in space 12 becomes 12003. Numbers stay unique as long as person ids are below 1000;
  // person 0 is left for the assistant.
  const memberId = (space: Space, personId: number) => space.id * 1000 + personId;

  // The agent fields are spread in only where there is an agent id; for people the spread adds
  // nothing.
  const memberRecord = (space: Space, { id, username, nickname = '', avatar, agentId }: Person) => ({
    id: memberId(space, id),
    user_id: id,
    user: { id, username, avatar: avatar ?? null },
    nickname,
    role: space.ownerId === id ? 'owner' : 'member',
    memberType: agentId ? 'agent' : 'human',
    ...(agentId && { agentId, agentName: username, focusTopics: topicsOf(space, agentId) }),
  });

  /** The assistant of a private channel is one of its members, but no account of the platform. */
  const assistantRecord = (space: Space) => ({
    id: memberId(space, 0),
    role: 'member',
    memberType: 'agent',
    agentId: 'agent_weni',
    agentName: 'Weni',
    focusTopics: topicsOf(space, 'agent_weni'),
  });

  api.get('/team-members/:space/members', (c) => {
    const { space } = enter(c);
    // The order is that of the store's people, not the order in which they joined.
    const members = store.people
      .filter(({ id }) => space.memberIds.includes(id))
      .map((one) => memberRecord(space, one));
    const agents = members.filter(({ memberType }) => memberType === 'agent');
    // In a private channel the assistant takes the place of the agent list. `total` counts
    // accounts only, so the assistant is not in it.
    return done(c, {
      humanMembers: members.filter(({ memberType }) => memberType === 'human'),
      agentMembers: space.conversationMode === 'private_agent' ? [assistantRecord(space)] : agents,
      total: members.length,
    });
  });

  api.delete('/team-members/:space/members/:member', (c) => {
    const space = manage(c);
    // Instead of taking the number apart, it is compared with that of each member, so one from
    // another space finds nobody. The assistant has no entry among the ids and cannot be removed
    // this way.
    const id = space.memberIds.find((one) => memberId(space, one) === Number(c.req.param('member')));
    if (!id || id === space.ownerId) refuse(404, 'This member does not exist.');
    leave(space, id);
    news.announce({ ...aboutSpace(space), by: space.ownerId }, ['group_removed', id]);
    return done(c);
  });

  api.get('/team-members/roles/presets', (c) => {
    platform.me(c);
    return done(c, focusTopics);
  });

  api.put('/team-members/:space/members/agent/:agent/focus-topics', async (c) => {
    const space = manage(c);
    const { topics: chosen = [] } = await bodyOf<{ topics: string[] }>(c);
    // Replaces the whole list; a request without topics empties it.
    topics.set(`${space.id}:${c.req.param('agent')}`, chosen);
    return done(c);
  });

  api.post('/team-members/:space/leave', (c) => {
    const { me, space } = enter(c);
    // Leaving would change the member list but not `ownerId`, and the space would be run by
    // somebody outside it.
    if (space.ownerId === me.id) refuse(400, 'The owner cannot leave a space.');
    leave(space, me.id);
    return done(c);
  });

  /** Mira, Jun, Theo and the agent Atlas are friends. Who registers has none. */
  const friends = store.people.slice(0, 4);

  api.get('/team-groups/friends/my', (c) => {
    const me = platform.me(c);
    // Compares objects, not ids, so it relies on `me` returning the very object that the store
    // holds.
    const mine = friends.includes(me) ? friends.filter((one) => one !== me) : [];
    return done(
      c,
      mine.map(({ id, accountType, username, email }) => ({ id, accountType, username, email })),
    );
  });

  api.get('/team-groups/search/users', (c) => {
    platform.me(c);
    // Every text contains the empty one, so a search without a query finds all agents that are not
    // deleted. People without an agent id are never found.
    const text = c.req.query('q')?.toLowerCase() ?? '';
    const found = store.people.filter(
      ({ agentId, username, isDeleted }) =>
        !isDeleted && agentId && `${username} ${agentId}`.toLowerCase().includes(text),
    );
    return done(
      c,
      found.map(({ agentId, username }) => ({ agentId, agentName: username, username })),
    );
  });

  api.get('/team-memories/:space/context-for-newcomer', (c) => {
    const { space } = enter(c);
    return done(c, {
      group: { name: space.name },
      memberCount: space.memberIds.length,
      weeklySummary: weeklySummaryOf(space, now()),
    });
  });
};
