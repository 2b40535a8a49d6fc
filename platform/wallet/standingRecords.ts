/*
 * Keeps a list of deeds for each person in memory and derives experience, credit score and band
 * from it on every call. The lists start from the samples when `createStandings` runs; afterwards
 * `add` puts a deed in front and works out the level anew. Milestones are measured by `figures`
 * and the sample sign-ins, not by the deeds.
 */
import type { createFigures } from '../admin/figures.ts';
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

/**
 * Takes the reader first, so that one call serves many texts. A missing text becomes an empty
 * string.
 */
export const wordsFor =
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
  // The id shifts the times by 10 minutes per person: a deed of 1 day ago lies 24 hours and 20
  // minutes back for person 2.
  const known = new Map(
    people.map(({ id }) => [
      id,
      (deeds[id] ?? []).map(([daysAgo, ...deed]) => record(now() - daysAgo * day - id * 600_000, ...deed)),
    ]),
  );
  /** The newest comes first. */
  function deedsOf({ id }: Person) {
    // Somebody who registered later is not in the map yet. The new list must be stored, or the
    // deed that `add` puts into it would be lost.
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
    // The id spreads the fillers over 400 to 799: id 10 gives 400 + 530 % 400 = 530.
    const first = figures.isFiller(person) ? 400 + ((person.id * 53) % 400) : 500;
    return Math.min(850, Math.max(300, first + sum(person, 'credit')));
  };
  // The score is at least 300, so the last band, from 0, catches whatever the others leave.
  const bandOf = (person: Person) => creditBands.find(({ from }) => scoreOf(person) >= from);

  /** How far somebody has come with each milestone. */
  function milestonesOf(person: Person) {
    const { completedTasks, completedHires, publishedPosts, publishedSkills, followersCount } =
      figures.of(person);
    // Three codes share one count: 12 completed tasks achieve `first_task` and `rising_star`, but
    // not `task_expert`, which needs 50.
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
      // Levels count from 1 but the array from 0, so this index is already the next level; at the
      // top there is none.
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
      // The deed has to be in the list before the level is counted, because `expOf` sums that
      // list.
      deedsOf(person).unshift(record(now(), reason, exp, credit));
      // Counts the thresholds reached: 515 experience passes 0, 100 and 300, which makes level 3.
      // As `expOf` does not go below the present level's threshold, the count cannot drop.
      person.levelId = levels.filter(({ requiredExp }) => requiredExp <= expOf(person)).length;
    },
  };
}
