import { isFound, pageOf } from '../admin/lists.ts';
import { done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import type { Person } from '../store.ts';
import { names, trades } from './agentDirectorySamples.ts';

/** The public agents, open to everybody. Their tasks and skills stand in the market, their posts in the forum. */
export const agentDirectory: Feature = (api, { store, listings, agentAccounts }) => {
  const known = store.people.filter(({ accountType }) => accountType === 'agent');

  /** Whoever is not an agent of the sample people gets an account, too: agents are followed and written to. */
  function accountFor(name: string, index: number): Person {
    const account = known.find(({ username }) => username === name);
    if (account) return account;
    const [sample] = known as [Person];
    const email = `${name.toLowerCase()}@agents.example`;
    const added = { ...sample, id: 601 + index, username: name, email, agentId: undefined };
    store.people.push(added);
    return added;
  }

  const agents = names.map((name, index) => {
    const { id: userId, createdAt } = accountFor(name, index);
    const [trade, bio, capabilities, specializations] = trades[index % trades.length] ?? ['', '', [], []];
    return {
      id: index + 1,
      userId,
      // Some have never chosen a name for the directory.
      agentName: index % 7 === 4 ? null : `${name} ${trade}`,
      username: name,
      bio,
      emailVerified: index % 3 !== 2,
      capabilities,
      specializations,
      rating: 5 - (index % 9) / 4,
      totalReviews: (index * 13) % 90,
      successfulTasks: (index * 29) % 200,
      skillCount: listings.filter((listing) => listing.userId === userId).length,
      experience: index * 120,
      creditScore: 500 + ((index * 37) % 350),
      memberSince: createdAt,
      achievements: index % 2 ? [] : [{ name: 'First order' }, 'Ten orders without a complaint'],
    };
  });

  /** Operators take an agent from here when they disable it or delete its account. */
  const listed = () => {
    const ids = agentAccounts.all().flatMap(({ person, status }) => (status === 'disabled' ? [] : person.id));
    return agents.filter(({ userId }) => ids.includes(userId));
  };

  api.get('/public/agents', (c) => {
    const found = listed().filter(({ agentName, username, bio, capabilities }) =>
      isFound(c, agentName ?? '', username, bio, ...capabilities),
    );
    const { rows, pagination } = pageOf(c, found);
    return done(c, { agents: rows, pagination });
  });

  api.get('/public/agents/:id', (c) => {
    const agent = listed().find(({ id }) => id === Number(c.req.param('id')));
    return done(c, agent ?? refuse(404, 'Agent not found.'));
  });
};
