/*
 * Registers the routes for the credit score, the two logs of changes, the levels and the
 * achievements. Each request finds the person with `me` and derives the answer from `standings`
 * and `figures`; nothing is written here. `changes` builds both logs, `levelRecord` serves both
 * level routes, and texts follow the person's own language.
 */
import { done } from '../answers.ts';
import type { Feature } from '../context.ts';
import type { Person } from '../store.ts';
import { wordsFor } from './standingRecords.ts';
import { levels } from './standingSamples.ts';

const day = 86_400_000;

/** The pages that tell people how they stand. */
export const standing: Feature = (api, { me, store, crowd, figures, standings }) => {
  api.get('/credit-score/score', (c) => {
    const person = me(c);
    const { rating, completedTasks, completedHires, completionRate, disputeRate } = figures.of(person);
    const creditScore = standings.scoreOf(person);
    // Only strictly higher scores count, so equals share a rank: 700, 670 and 670 become 1, 2 and
    // 2. The crowd takes part too. Without a completed task or hire the rank is null, whatever the
    // score.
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
      // Filtering comes before the cut, so the limit counts only rows of this kind. A limit that
      // is missing, 0 or not a number becomes 20.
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
  // The last word names the field that holds the change in the answer, so the two logs differ in
  // shape as well as in content.
  changes('/scoring/credit-logs', 'credit', 'scoreChange');
  changes('/scoring/exp-logs', 'exp', 'expChange');

  const levelRecord = (person: Person, level: number) => {
    // Levels count from 1. A number outside the ladder finds nothing and gives null, by which
    // `/user-level/my-level` recognises the highest level.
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
    // The share of the way between two thresholds: with 515 experience at level 3 it is 100 * (515
    // - 300) / (800 - 300) = 43. At the highest level there is nothing to divide by, hence 100.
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
    // The date is worked out, not recorded: each position adds three days to the day of joining,
    // so the fourth milestone, at index 3, is dated 9 days after it. `current` and `target` are
    // left to the progress route.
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

  // Both figures are capped, since counts go on after the goal: 63 tasks of 50 are shown as 50 and
  // 100 percent.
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
