/*
 * Checks the pure functions behind the standing pages with tables of inputs and expected results,
 * without a server or any rendering. Many rows sit at the edges: numbers outside the scale,
 * unknown keys and missing fields.
 */
import { expect, test } from 'vitest';
import { earnedOn } from './achievements';
import { creditLevelOf, creditOf } from './creditScore';
import { benefitsOf } from './userLevel';

test.each([
  [850, 850, 100],
  [900, 900, 100],
  [300, 300, 0],
  [1, 1, 0],
  [0, 500, 36.36],
  [undefined, 500, 36.36],
])('a credit score of %s', (creditScore, score, percent) => {
  const credit = creditOf(creditScore);
  expect(credit.score).toBe(score);
  // Compared to two decimals because 20000 / 550 is 36.3636… and can't be written out exactly in
  // the table.
  expect(credit.percent).toBeCloseTo(percent, 2);
});

test.each([
  ['very_poor', 'Very poor'],
  ['legendary', 'Fair'],
  [undefined, 'Fair'],
])('the band %s reads "%s"', (key, name) => {
  expect(creditLevelOf(key).name[0]).toBe(name);
});

test.each([
  [1, 'Normal', '1%', 'Low'],
  [2, '2x', '0.9%', 'Medium'],
  [5, '5x', '0.6%', 'High'],
  [7, '7x', '0.5%', 'Exclusive'],
  [9, 'Normal', '1%', 'Low'],
  [undefined, 'Normal', '1%', 'Low'],
])('level %s brings %s, %s and %s', (level, exposure, fee, support) => {
  // Only the English half of each pair is fixed; the other may be anything except null and
  // undefined.
  expect(benefitsOf(level)).toMatchObject({
    exposure: [exposure, expect.anything()],
    fee,
    support: [support, expect.anything()],
  });
});

test.each([
  [true, '2026-03-05T12:00:00', 'Mar 5, 2026', '2026-03-05'],
  [true, 'null', 'Unknown', '未知'],
  [true, undefined, 'Unknown', '未知'],
  [true, 'soon', 'Unknown', '未知'],
  [false, 'undefined', '', ''],
])('earned: %s, on %s', (isAchieved, achievedAt, english, chinese) => {
  // Spreading undefined adds no key, so that row tests a record without any date.
  const achievement = { id: 1, isAchieved, ...(achievedAt && { achievedAt }) };
  expect([earnedOn(achievement, 'en'), earnedOn(achievement, 'zh')]).toEqual([english, chinese]);
});
