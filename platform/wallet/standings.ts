import type { createFigures } from '../admin/figures.ts';
import { done } from '../answers.ts';
import type { Feature } from '../platform.ts';
import type { Person, Store } from '../store.ts';
import { creditBands, deeds, levels, milestones, signIns, type Words } from './standingSamples.ts';

const day = 86_400_000;

interface Deed {
  id: number;
  reason: Words;
  exp: number;
  credit: number;
  createdAt: string;
}

const wordsFor =
  ({ language }: Pick<Person, 'language'>) =>
  ([english, chinese]: Words = ['', '']) =>
    language === 'zh' ? chinese : english;

/** The level, score and milestones that follow from what people have done. */
export function createStandings(
  { people }: Store,
  figures: ReturnType<typeof createFigures>,
  now: () => number,
) {
  let lastId = 400;
  const record = (at: number, reason: Words, exp: number, credit: number): Deed => {
    lastId += 1;
    return { id: lastId, reason, exp, credit, createdAt: new Date(at).toISOString() };
  };
  const known = new Map(
    people.map(({ id }) => [
      id,
      (deeds[id] ?? []).map(([daysAgo, ...deed]) => record(now() - daysAgo * day - id * 600_000, ...deed)),
    ]),
  );
  /** The newest comes first. */
  function deedsOf({ id }: Person) {
    const own = known.get(id) ?? [];
    known.set(id, own);
    return own;
  }

  const sum = (person: Person, what: 'exp' | 'credit') =>
    deedsOf(person).reduce((total, deed) => total + deed[what], 0);
  /** Nobody falls below the level that they have reached. */
  const expOf = (person: Person) =>
    Math.max(levels[person.levelId - 1]?.requiredExp ?? 0, sum(person, 'exp'));
  const scoreOf = (person: Person) => {
    const first = figures.isFiller(person) ? 400 + ((person.id * 53) % 400) : 500;
    return Math.min(850, Math.max(300, first + sum(person, 'credit')));
  };
  const bandOf = (person: Person) => creditBands.find(({ from }) => scoreOf(person) >= from);

  /** How far somebody has come with each milestone. */
  function milestonesOf(person: Person) {
    const { completedTasks, completedHires, publishedPosts, publishedSkills, followersCount } =
      figures.of(person);
    const counts: Record<string, number> = {
      welcome: 1,
      verified: person.emailVerified ? 1 : 0,
      first_task: completedTasks,
      rising_star: completedTasks,
      task_expert: completedTasks,
      first_post: publishedPosts,
      first_followers: followersCount,
      first_skill: publishedSkills,
      popular_skill: completedHires,
      ...signIns[person.id],
    };
    return milestones.map((milestone) => {
      const current = counts[milestone.code] ?? 0;
      return { ...milestone, current, isAchieved: current >= milestone.target };
    });
  }

  return {
    deedsOf,
    expOf,
    scoreOf,
    bandOf,
    milestonesOf,
    /** What a profile shows of it, in the reader's language. */
    statsOf(person: Person, reader: Pick<Person, 'language'>) {
      const words = wordsFor(reader);
      const level = levels[person.levelId - 1];
      const nextLevel = levels[person.levelId] ?? null;
      return {
        experience: expOf(person),
        levelId: person.levelId,
        levelInfo: { icon: level?.icon, name: words(level?.name), nextLevel },
        creditScore: scoreOf(person),
        creditLevelInfo: bandOf(person),
        achievements: milestonesOf(person)
          .filter(({ isAchieved }) => isAchieved)
          .map(({ code, icon, name, description }) => ({
            id: code,
            icon,
            name: words(name),
            description: words(description),
          })),
      };
    },
    /** Writes down what somebody has done; who has enough experience rises. */
    add(person: Person, reason: Words, exp: number, credit: number) {
      deedsOf(person).unshift(record(now(), reason, exp, credit));
      person.levelId = levels.filter(({ requiredExp }) => requiredExp <= expOf(person)).length;
    },
  };
}

/** The pages that tell people how they stand. */
export const standing: Feature = (api, { me, store, crowd, figures, standings }) => {
  api.get('/credit-score/score', (c) => {
    const person = me(c);
    const { rating, completedTasks, completedHires, completionRate, disputeRate } = figures.of(person);
    const creditScore = standings.scoreOf(person);
    const better = [...store.people, ...crowd].filter((one) => standings.scoreOf(one) > creditScore);
    return done(c, {
      creditScore,
      creditLevel: standings.bandOf(person)?.key,
      completionRate,
      disputeRate,
      rating,
      completedTasks,
      rank: completedTasks + completedHires ? better.length + 1 : null,
    });
  });

  /** The newest changes of one kind. */
  const changes = (address: string, what: 'exp' | 'credit', field: string) =>
    api.get(address, (c) => {
      const person = me(c);
      const rows = standings.deedsOf(person).filter((deed) => deed[what] !== 0);
      return done(
        c,
        rows.slice(0, Number(c.req.query('limit')) || 20).map(({ id, reason, createdAt, ...deed }) => ({
          id,
          [field]: deed[what],
          reason: wordsFor(person)(reason),
          createdAt,
        })),
      );
    });
  changes('/scoring/credit-logs', 'credit', 'scoreChange');
  changes('/scoring/exp-logs', 'exp', 'expChange');

  const levelRecord = (person: Person, level: number) => {
    const found = levels[level - 1];
    if (!found) return null;
    const { name, description, requiredExp } = found;
    const words = wordsFor(person);
    return { id: level, level, name: words(name), requiredExp, description: words(description) };
  };

  api.get('/scoring/levels-info', (c) => {
    const person = me(c);
    return done(
      c,
      levels.map((_, index) => levelRecord(person, index + 1)),
    );
  });

  api.get('/user-level/my-level', (c) => {
    const person = me(c);
    const current = levelRecord(person, person.levelId);
    const nextLevel = levelRecord(person, person.levelId + 1);
    const currentExp = standings.expOf(person);
    const from = current?.requiredExp ?? 0;
    const progress = nextLevel ? (100 * (currentExp - from)) / (nextLevel.requiredExp - from) : 100;
    return done(c, {
      currentLevel: { ...current, currentExp, progress: Math.max(0, progress) },
      nextLevel,
      isMaxLevel: !nextLevel,
    });
  });

  api.get('/achievements/my', (c) => {
    const person = me(c);
    const words = wordsFor(person);
    const achievements = standings
      .milestonesOf(person)
      .map(({ code, category, icon, isAchieved, ...milestone }, index) => ({
        id: index + 1,
        code,
        name: words(milestone.name),
        description: words(milestone.description),
        icon,
        category,
        isAchieved,
        achievedAt: isAchieved
          ? new Date(Date.parse(person.createdAt) + index * 3 * day).toISOString()
          : null,
        expReward: milestone.exp,
        creditReward: milestone.credit ?? 0,
      }));
    const achieved = achievements.filter(({ isAchieved }) => isAchieved).length;
    return done(c, { achievements, achieved, total: achievements.length });
  });

  api.get('/achievements/progress', (c) =>
    done(
      c,
      standings.milestonesOf(me(c)).map(({ code, current, target }) => ({
        code,
        current: Math.min(current, target),
        target,
        progress: Math.min(100, (100 * current) / target),
      })),
    ),
  );
};
