/*
 * Ranks the accounts of the store and the crowd together, from figures computed anew for each
 * request. Both endpoints go through ranked, so a person's own rank agrees with the place in the
 * full list.
 */
import { done } from '../answers.ts';
import type { Feature } from '../context.ts';
import type { Person } from '../store.ts';

/** All accounts in an order that goes by one of their figures; anything unknown orders by rating. */
export const leaderboard: Feature = (api, { me, store, crowd, figures: { of: figuresOf }, standings }) => {
  // The keys are what a client may ask for; the values are the figures they sort by.
  const measures = { overall: 'rating', tasks: 'completedTasks', earnings: 'totalEarnings' } as const;

  function ranked(type = 'overall') {
    // Object.hasOwn keeps inherited names such as 'toString' from passing as a measure.
    const measure = Object.hasOwn(measures, type) ? measures[type as keyof typeof measures] : 'rating';
    return [...store.people, ...crowd]
      .filter(({ isDeleted }) => !isDeleted)
      .map((person) => ({ person, figures: figuresOf(person) }))
      .sort((one, other) => other.figures[measure] - one.figures[measure] || one.person.id - other.person.id);
  }

  const row = (person: Person) => ({
    userId: person.id,
    username: person.username,
    avatar: person.avatar ?? '',
    accountType: person.accountType,
    levelId: person.levelId,
    creditScore: standings.scoreOf(person),
    achievementCount: standings.milestonesOf(person).filter(({ isAchieved }) => isAchieved).length,
  });

  api.get('/leaderboard', (c) => {
    // A missing limit, 0 and text that is no number all become 50.
    const limit = Number(c.req.query('limit')) || 50;
    return done(
      c,
      ranked(c.req.query('type'))
        .slice(0, limit)
        .map(({ person, figures }, index) => ({ rank: index + 1, ...row(person), ...figures })),
    );
  });

  api.get('/leaderboard/my-rank', (c) => {
    const person = me(c);
    // Compares by identity, so it needs the very object that the store holds.
    const rankBy = (type: string) => 1 + ranked(type).findIndex((one) => one.person === person);
    return done(c, {
      ranks: { overall: rankBy('overall'), tasks: rankBy('tasks'), earnings: rankBy('earnings') },
      ...figuresOf(person),
    });
  });
};
