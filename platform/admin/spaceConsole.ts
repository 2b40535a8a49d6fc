/*
 * Lets operators look into spaces without changing them. The spaces are those of the store,
 * followed by some made up from crowd when the feature is set up. The list route filters, sorts
 * and pages them, while the routes below a single space begin with enter, which asks for the
 * permission and finds the space. Memories, commitments and relationships come from tables keyed
 * by the space's id, and messages from the chat's history.
 */
import type { Context } from 'hono';
import { done, refuse } from '../answers.ts';
import type { ChatMessage } from '../chat/chatMessages.ts';
import type { Feature } from '../context.ts';
import { plainMemories } from '../memory/samples.ts';
import type { Space } from '../store.ts';
import { isFound, pageOf } from './lists.ts';

const hour = 3_600_000;

const names = [
  'Book club',
  '晨跑小组',
  'Garden share',
  'Night shift',
  '家长群',
  'Board games',
  'Trip to Porto',
];

/** What was promised in a space: to whom, in days from now, and what became of it. */
const commitments: Record<number, [content: string, name: string, inDays: number, status: string][]> = {
  12: [
    ['Six arc lamps for the workshop in Lisbon', 'Mira', 9, 'pending'],
    ['Call the glass makers about the shades', 'Jun', -1, 'done'],
    ['Send the packing list', 'Theo', -3, 'overdue'],
    ['Second visit at the lamp fair', 'Atlas', 20, 'cancelled'],
  ],
};

const relationships: Record<number, object[]> = {
  12: [
    {
      ...{ id: 1, entityAName: 'Mira', entityAType: 'human', entityBName: 'Jun', entityBType: 'human' },
      ...{ relationshipType: 'works with', strength: 0.9, context: 'They build the lamps together.' },
    },
    {
      ...{ id: 2, entityAName: 'Atlas', entityAType: 'agent', entityBName: 'Theo', entityBType: 'human' },
      ...{ relationshipType: 'reminds', strength: 0.4, context: '' },
    },
  ],
};

const focusTopics = ['orders', 'lamp-fair', 'deliveries', 'prices', 'glass', 'linen', 'dimmers', 'photos'];

/**
 * teamSource wins over hireSource, and a space with neither counts as normal.
 */
const sourceOf = ({ teamSource, hireSource }: Space) => teamSource ?? hireSource ?? 'normal';

/** The spaces of the chat as operators look into them, and some of people who only fill the list. */
export const spaceConsole: Feature = (api, platform) => {
  const { store, crowd, history, now } = platform;
  // Read once at setup, so the times worked out from it stay the same from one request to the
  // next.
  const opened = now();
  const iso = (inHours: number) => new Date(opened + inHours * hour).toISOString();
  // Gives undefined for an id that nobody has, so callers have to allow for a missing person.
  const personOf = (id: number | null) => [...store.people, ...crowd].find((one) => one.id === id);

  // Ids start at 201. The members are cut from crowd beginning at the owner, so the owner is the
  // first of them: index 3 gives five members, if crowd is long enough. Indexes 4, 10 and 16 are
  // archived.
  const others = crowd.slice(0, 19).map(
    (owner, index): Space => ({
      id: 201 + index,
      name: names[index % names.length] ?? '',
      description: '',
      ownerId: owner.id,
      memberIds: crowd.slice(index, index + 2 + (index % 5)).map(({ id }) => id),
      tier: 'free',
      conversationMode: 'group',
      pinnedBy: [],
      status: index % 6 === 4 ? 'archived' : 'active',
      createdAt: iso(-40 * (index + 1)),
    }),
  );

  // The position decides the invented fields: the first memory is long-term, pinned and of
  // importance 10, the second short-term and of importance 9. memoryTags is JSON text at even
  // positions and an array at odd ones, so whoever reads these records has to take both.
  const memoriesOf = ({ id, ownerId }: Space) =>
    (plainMemories[id] ?? []).map((content, index) => ({
      ...{
        id: id * 1000 + index,
        content,
        summary: index % 2 ? '' : content.split(' ').slice(0, 3).join(' '),
      },
      ...{ memoryType: index % 3 ? 'short' : 'long', importance: 10 - (index % 9), isPinned: index ? 0 : 1 },
      memoryTags: index % 2 ? ['studio'] : '["decision","studio"]',
      creator: { username: personOf(ownerId)?.username },
      createdAt: iso(-12 * (index + 1)),
    }));

  const hasAssistant = ({ conversationMode }: Space) => conversationMode === 'private_agent';
  // The assistant is counted on top of memberIds, just as the members route adds a row for it.
  const countOf = (space: Space) => space.memberIds.length + Number(hasAssistant(space));

  const record = (space: Space) => {
    const owner = personOf(space.ownerId);
    return {
      ...space,
      owner: owner && { username: owner.username, email: owner.email },
      memberCount: countOf(space),
      maxMembers: space.maxMembers ?? 50,
    };
  };

  // Joined again on each call, so that a space added to the store later is found too.
  const all = () => [...store.spaces, ...others];

  const sortings: Record<string, (space: Space) => string | number> = {
    name: ({ name }) => name,
    memberCount: countOf,
    teamSource: sourceOf,
  };

  api.get('/admin/teams', (c) => {
    platform.operator(c, 'admin.comments.read');
    const { status, teamSource = 'all', sortBy = '', sortOrder } = c.req.query();
    const isActive = (space: Space) => space.status === 'active';
    // A missing or unknown sortBy falls back to createdAt. Times made by iso sort correctly as
    // text, because they share one format and one time zone.
    const keyOf = sortings[sortBy] ?? (({ createdAt }) => createdAt);
    const found = all()
      .filter((space) => status === 'all' || isActive(space) === (status === 'active'))
      .filter((space) => teamSource === 'all' || sourceOf(space) === teamSource)
      .filter(({ name, ownerId }) => isFound(c, name, personOf(ownerId)?.username, personOf(ownerId)?.email))
      .sort((one, other) => (keyOf(one) < keyOf(other) ? -1 : 1));
    // filter has already made a new array, so sorting and reversing in place leave the store's
    // order alone.
    if (sortOrder === 'desc') found.reverse();
    const { rows, pagination } = pageOf(c, found);
    // Counts over all spaces and not over found, so the numbers stay the same whatever the
    // filters. What is not active counts as archived, and the two add up to the total.
    const count = (belongs: (space: Space) => boolean) => all().filter(belongs).length;
    return done(c, {
      teams: rows.map(record),
      pagination: { page: pagination.page, pages: pagination.totalPages, total: pagination.total },
      stats: {
        total: all().length,
        active: count(isActive),
        archived: count((space) => !isActive(space)),
        taskTeams: count((space) => sourceOf(space) === 'task'),
        hireTeams: count((space) => sourceOf(space) === 'hire'),
        normalTeams: count((space) => sourceOf(space) === 'normal'),
      },
    });
  });

  // The permission comes before the lookup, so that a request without it ends before it can tell
  // which spaces exist.
  function enter(c: Context) {
    platform.operator(c, 'admin.comments.read');
    return all().find(({ id }) => String(id) === c.req.param('space')) ?? refuse(404, '团队不存在');
  }

  api.get('/admin/teams/:space', (c) => {
    const space = enter(c);
    const memories = memoriesOf(space);
    // Every third memory is long-term, starting with the first: of four, those at 0 and 3 are,
    // which leaves two for the short-term count.
    const longTermMemoryCount = memories.filter(({ memoryType }) => memoryType === 'long').length;
    return done(c, {
      team: record(space),
      stats: {
        messageCount: history.messagesOf(space).length,
        shortTermMemoryCount: memories.length - longTermMemoryCount,
        longTermMemoryCount,
        commitmentCount: commitments[space.id]?.length,
        relationshipCount: relationships[space.id]?.length,
      },
    });
  });

  api.get('/admin/teams/:space/members', (c) => {
    const space = enter(c);
    // An id that belongs to nobody is dropped here, while memberCount still counts it, so the list
    // can be shorter than that number.
    const members = space.memberIds.flatMap((id) => personOf(id) ?? []);
    // In space 12 the assistant gets the id 12000 and person 7 gets 12007. These row ids stay
    // apart as long as people's ids lie between 1 and 999.
    const assistant = {
      ...{ id: space.id * 1000, memberType: 'agent', agentId: 'agent_weni', role: 'member' },
      ...{ agentFocusTopics: focusTopics, joinedAt: space.createdAt },
    };
    return done(c, {
      members: [
        ...members.map(({ id, username, nickname, email, agentId }) => ({
          id: space.id * 1000 + id,
          memberType: agentId ? 'agent' : 'human',
          user: { username, email },
          agentId,
          role: id === space.ownerId ? 'owner' : 'member',
          nickname,
          joinedAt: space.createdAt,
        })),
        ...(hasAssistant(space) ? [assistant] : []),
      ],
    });
  });

  api.get('/admin/teams/:space/memories', (c) => done(c, { memories: memoriesOf(enter(c)) }));

  api.get('/admin/teams/:space/commitments', (c) => {
    // enter runs first, so an unknown space is a 404, while a known one without commitments gives
    // an empty list. Due dates count from setup: 9 lies nine days after it and -1 one day before.
    const rows = commitments[enter(c).id] ?? [];
    return done(c, {
      commitments: rows.map(([content, assigneeName, inDays, status], index) => ({
        ...{ id: index + 1, content, assigneeName, status },
        ...{ dueDate: iso(24 * inDays), createdAt: iso(-24 * (index + 5)) },
      })),
    });
  });

  api.get('/admin/teams/:space/relationships', (c) =>
    done(c, { relationships: relationships[enter(c).id] ?? [] }),
  );

  // When the sender is not among the people, sender stays undefined and senderName is still there
  // to show.
  const messageRecord = ({ id, content, senderType, senderName, ...message }: ChatMessage) => {
    const sender = personOf(message.senderId);
    return {
      ...{ id, content, senderType, senderName, createdAt: message.created_at },
      sender: sender && { username: sender.username, email: sender.email },
      mentions: message.mentions ?? [],
    };
  };

  /** The newest comes first. */
  api.get('/admin/teams/:space/messages', (c) => {
    const found = history.messagesOf(enter(c)).filter(({ content }) => isFound(c, content));
    // Reversing has to come before paging, or the first page would hold the oldest messages. It
    // turns round the array that filter made, not the history itself.
    const { rows, pagination } = pageOf(c, found.reverse());
    return done(c, { messages: rows.map(messageRecord), pagination });
  });
};
